#pragma once

#include <chrono>
#include <functional>
#include <thread>

#include "platform/base/Turn.h"
#include "platform/io/Background.h"
#include "platform/motion/Clock.h"

namespace kv {

/// Turns the loop, without moving the clock, until something has come through a real socket or from another
/// thread. False after a minute: the machine may be busy.
[[nodiscard]] inline bool turnUntil(const std::function<bool()>& condition) {
    const auto deadline = std::chrono::steady_clock::now() + std::chrono::minutes(1);
    while (!condition()) {
        if (std::chrono::steady_clock::now() > deadline) return false;
        clock().advance(0);
        endTurn();
        std::this_thread::sleep_for(std::chrono::microseconds(100));
    }
    return true;
}
/// For what both ends of a connection in this process still have to say, whatever that is.
inline void turnTimes(int count) {
    static_cast<void>(turnUntil([&] { return count-- == 0; }));
}
/// Until all that was asked for beside the game has been handed out.
[[nodiscard]] inline bool turnUntilAllIsLoaded() {
    return turnUntil([] { return !isBackgroundBusy(); });
}

}  // namespace kv
