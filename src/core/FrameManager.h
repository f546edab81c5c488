#pragma once

#include <functional>

#include "platform/base/Signal.h"
#include "platform/motion/Clock.h"

namespace kv {

/// Calls back with the game's frames, 24 times a second, as long as the subscription is held.
class FrameManager {
public:
    static constexpr i64 FRAME_RATE = Clock::TICKS_PER_SECOND;
    using Call = std::function<void()>;

    static FrameManager& getInstance();

    Subscription atEnterFrame(Call call) { return m_enterFrame.listen(std::move(call)); }
    Subscription atExitFrame(Call call) { return m_exitFrame.listen(std::move(call)); }
    /// For those who count: after a slow frame it is called as often as it was missed. A pause of a second or
    /// more is not made up.
    Subscription keepFrameRate(Call call) { return m_fixedRate.listen(std::move(call)); }

private:
    FrameManager();
    void enterFrame();
    void exitFrame();

    Signal<> m_enterFrame, m_exitFrame, m_fixedRate;
    i64 m_renderStartTime = 0;
    bool m_isInFrame = false;
    Subscriptions m_subscriptions;
};

/// Calls back every so many milliseconds, rounded up to whole tenths of a second, as long as the subscription
/// is held. What comes late is not made up.
class TimeManager {
public:
    using Call = std::function<void()>;

    static TimeManager& getInstance();

    Subscription add(Call call, i64 interval);

private:
    TimeManager();

    Signal<> m_tick;
    Subscription m_timer;
};

}  // namespace kv
