/*
 * Moves game time forward in turns: `advance` adds to `m_now` once, then sends its signals and
 * fires the due timers, so all of them see the same time within a turn. Timers stay in `m_timers`,
 * where an ended one is only marked, until `fireTimers` drops it in a later turn.
 */
#include "platform/motion/Clock.h"

#include <algorithm>
#include <chrono>

#include "platform/base/Log.h"

namespace kv {

namespace {
/// Some 140 million years: a due time never overflows, whatever a server sent as a delay.
constexpr i64 LONGEST_WAIT = i64{1} << 62;

/// When the n-th tick is due. Rounded down, like the times of a display that shows 24 frames a second.
i64 timeOfTick(i64 n) {
    // Whole seconds are split off first, which keeps the product small and each second exact: tick
    // 25 is due at 1000 + 1 * 1000 / 24 = 1041.
    return n / Clock::TICKS_PER_SECOND * 1000 + n % Clock::TICKS_PER_SECOND * 1000 / Clock::TICKS_PER_SECOND;
}

template <class MachineClock>
i64 millisecondsOf() {
    const auto time = MachineClock::now().time_since_epoch();
    return std::chrono::duration_cast<std::chrono::milliseconds>(time).count();
}
}  // namespace

Subscription Clock::after(i64 milliseconds, Call call) {
    return start(milliseconds, 1, std::move(call), {});
}

Subscription Clock::every(i64 milliseconds, Call call) {
    return start(milliseconds, FOR_EVER, std::move(call), {});
}

Subscription Clock::repeat(i64 milliseconds, i64 times, Call call, Call atEnd) {
    // A count of 0 must not reach `fire`: it would step down to -1, which is FOR_EVER.
    if (times <= 0) return after(0, std::move(atEnd));
    return start(milliseconds, times, std::move(call), std::move(atEnd));
}

Subscription Clock::start(i64 milliseconds, i64 times, Call call, Call atEnd) {
    auto timer = std::make_shared<Timer>();
    timer->interval = std::clamp<i64>(milliseconds, 0, LONGEST_WAIT);
    timer->due = m_now + timer->interval;
    timer->callsLeft = times;
    timer->call = std::move(call);
    timer->atEnd = std::move(atEnd);
    m_timers.push_back(timer);
    return Subscription(std::move(timer));
}

void Clock::advance(i64 milliseconds) {
    if (m_advancing) return logLine("The clock was advanced from inside a turn; ignored");
    m_advancing = true;
    struct AtEnd {
        bool& advancing;
        ~AtEnd() { advancing = false; }
    } atEnd{m_advancing};

    const i64 before = m_now;
    m_now += std::max<i64>(milliseconds, 0);
    turn.send();
    fireTimers();
    sendTick();
    frame.send(static_cast<f64>(m_now - before) / 1000);
}

void Clock::advanceToPresent() {
    const i64 present = millisecondsOf<std::chrono::steady_clock>();
    // The first call sets the origin so that it advances by 0; later ones advance by the real time
    // between them.
    if (!m_machineStart) m_machineStart = present - m_now;
    advance(present - *m_machineStart - m_now);
}

void Clock::play(i64 milliseconds) {
    const i64 end = m_now + milliseconds;
    // Stops at each tick on the way: from 0, `play(100)` makes turns at 41, 83 and 100.
    while (m_now < end)
        advance(std::min(timeOfTick(m_nextTick), end) - m_now);
}

void Clock::sendTick() {
    if (m_now < timeOfTick(m_nextTick)) return;
    // Counting restarts at the present second, so a long gap costs at most 24 steps. At 1100 it
    // goes from 24 to 27, due at 1125.
    m_nextTick = m_now / 1000 * TICKS_PER_SECOND;
    while (timeOfTick(m_nextTick) <= m_now)
        ++m_nextTick;
    tick.send();
}

i64 Clock::date() const {
    return m_dateAtStart ? *m_dateAtStart + m_now : millisecondsOf<std::chrono::system_clock>();
}

void Clock::setDate(i64 millisecondsSince1970) {
    m_dateAtStart = millisecondsSince1970 - m_now;
}

void Clock::fireTimers() {
    // Ended timers are destroyed last: what their calls hold may come back here.
    const auto ended = std::stable_partition(m_timers.begin(), m_timers.end(),
                                             [](const auto& timer) { return timer->alive; });
    const std::vector<std::shared_ptr<Timer>> forgotten(ended, m_timers.end());
    m_timers.erase(ended, m_timers.end());

    // Calls may add timers to `m_timers`, so the due ones are copied out first. An earlier call
    // may also end a later timer, hence the second look at `alive`.
    std::vector<std::shared_ptr<Timer>> due;
    for (const auto& timer : m_timers)
        if (timer->due <= m_now) due.push_back(timer);
    std::ranges::stable_sort(due, {}, [](const auto& timer) { return timer->due; });
    for (const auto& timer : due)
        if (timer->alive) fire(*timer);
}

void Clock::fire(Timer& timer) {
    const bool isLast = timer.callsLeft != FOR_EVER && --timer.callsLeft == 0;
    if (isLast && !timer.atEnd) timer.alive = false;
    if (!isLast) {
        // Skips the missed times but keeps the rhythm: with an interval of 100, due at 100 and
        // fired at 350, it is next due at 400.
        const i64 missed = timer.interval > 0 ? (m_now - timer.due) / timer.interval : 0;
        timer.due += (missed + 1) * timer.interval;
    }
    if (timer.call) timer.call();
    // A timer with an `atEnd` is still alive during its last call, so ending it there also cancels
    // the report.
    if (isLast && timer.alive) {
        timer.alive = false;
        if (timer.atEnd) timer.atEnd();
    }
}

Clock& clock() {
    static Clock theClock;
    return theClock;
}

}  // namespace kv
