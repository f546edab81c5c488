#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "platform/base/Signal.h"
#include "platform/base/Types.h"

namespace kv {

/// The time that everything in the game goes by, in milliseconds since the start.
///
/// It stands still until somebody calls `advance`: the main loop once for each frame that it shows, a test as
/// often as it likes. One `advance` is one turn of the loop, in this order:
///  1. `turn`: what arrived from outside is handed out (network answers, files);
///  2. the timers that are due, by the time at which they were due, then by age;
///  3. `tick`, when a 24th of a second is over: the game's own frame, at most once in a turn;
///  4. `frame`, with the seconds since the last one: tweens, flights, skeletons, drawing.
///
/// A timer never fires inside the call that made it, nor in the turn that made it. Like a repeating timer, a
/// tick that was missed in a slow turn is not made up: who counts ticks compares `now()` with the last time.
class Clock {
public:
    using Call = std::function<void()>;

    static constexpr int TICKS_PER_SECOND = 24;

    Clock() = default;
    Clock(const Clock&) = delete;
    Clock& operator=(const Clock&) = delete;

    i64 now() const { return m_now; }

    /// Calls once, when this many milliseconds are over. 0 or less means the next turn.
    Subscription after(i64 milliseconds, Call call);
    /// Calls again and again, the first time after one interval, until the subscription ends.
    Subscription every(i64 milliseconds, Call call);
    /// Calls this many times, then reports the end right after the last call. No times at all: only the end,
    /// in the next turn.
    Subscription repeat(i64 milliseconds, i64 times, Call call, Call atEnd);

    Signal<> turn;
    Signal<> tick;
    Signal<f64> frame;

    /// One turn that took this long. Does nothing inside a turn.
    void advance(i64 milliseconds);
    /// One turn up to the present of the machine's own steady clock: what the main loop calls.
    void advanceToPresent();
    /// As many smooth turns as it takes, one for each tick: what a test calls to let time pass.
    void play(i64 milliseconds);

    /// Milliseconds since 1970: the machine's date, or the one that was set, which then goes on with `now()`.
    i64 date() const;
    void setDate(i64 millisecondsSince1970);

private:
    struct Timer : Subscription::Life {
        i64 due;
        i64 interval;
        i64 callsLeft;  ///< counts down to 0; FOR_EVER never does
        Call call;
        Call atEnd;
    };
    static constexpr i64 FOR_EVER = -1;

    Subscription start(i64 milliseconds, i64 times, Call call, Call atEnd);
    void fireTimers();
    void fire(Timer& timer);
    void sendTick();

    i64 m_now = 0;
    i64 m_nextTick = 1;
    bool m_advancing = false;
    std::vector<std::shared_ptr<Timer>> m_timers;  ///< by age
    std::optional<i64> m_machineStart;             ///< what the machine's clock said when this one stood at 0
    std::optional<i64> m_dateAtStart;
};

/// The clock of the game. Another `Clock` can live beside it for a part that is paused or thrown away with
/// all that moves in it: it stands still unless `clock().frame` advances it.
Clock& clock();

}  // namespace kv
