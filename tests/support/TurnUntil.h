#pragma once

#include <chrono>
#include <functional>
#include <thread>

#include "platform/base/Turn.h"
#include "platform/motion/Clock.h"

namespace kv {

/// Turns the loop, without moving the clock, until something has come through a real socket or from another
/// thread. False after a minute: the machine may be busy.
inline bool turnUntil(const std::function<bool()>& condition) {
    const auto deadline = std::chrono::steady_clock::now() + std::chrono::minutes(1);
    while (!condition()) {
        if (std::chrono::steady_clock::now() > deadline) return false;
        clock().advance(0);
        endTurn();
        std::this_thread::sleep_for(std::chrono::microseconds(100));
    }
    return true;
}

}  // namespace kv
