#pragma once

#include "campaign/instances/ActInstanceTool.h"
#include "practice/PracticeLink.h"

// The day of the game, which begins at five in the morning.

namespace kv {

inline u32 serverSecond() {
    return u32(clock().date() / 1000);
}

/// What a player does within a day: the next one finds it as new.
///     Today<u32> uses;
///     ++*uses;
template <class Counts>
class Today {
public:
    Counts& operator*() {
        const u32 now = serverSecond();
        if (!ActInstanceTool::isTheSameDay(std::exchange(m_lastLook, now), now)) m_counts = {};
        return m_counts;
    }
    Counts* operator->() { return &**this; }

private:
    Counts m_counts{};
    u32 m_lastLook = serverSecond();
};

/// Calls each morning that finds the player there.
inline void everyMorning(PracticeLink& link, Clock::Call call) {
    constexpr i64 MINUTE = 60'000;
    link.every(MINUTE, [call = std::move(call), last = serverSecond()]() mutable {
        const u32 now = serverSecond();
        if (!ActInstanceTool::isTheSameDay(std::exchange(last, now), now)) call();
    });
}

}  // namespace kv
