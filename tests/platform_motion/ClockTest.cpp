/*
 * Pins down what a turn of Clock does: which listeners it calls, in which order, and what happens
 * to timers that are made, cancelled or overdue during it. advance() is one turn however much time
 * it covers, while play() lets the same time pass in small turns; several tests rest on that
 * difference. Timers live as long as the Subscription that is kept for them. The last test checks
 * that the ambience, which follows the shared clock, stops by itself.
 */
#include <gmock/gmock.h>
#include <memory>
#include <string>

#include "platform/motion/Ambience.h"

namespace kv {
namespace {

using testing::ElementsAre;

TEST(Clock, ATurnHandsOutInItsStatedOrder) {
    Clock time;
    std::string order;
    Subscriptions kept;
    kept += time.frame.listen([&](f64 seconds) { order += "frame" + std::to_string(seconds).substr(0, 4); });
    kept += time.tick.listen([&] { order += "tick "; });
    // Made before the two of 20 ms but due later. Timers go by due time, and equal ones by the
    // order in which they were made.
    kept += time.after(30, [&] { order += "30 "; });
    kept += time.after(20, [&] { order += "20 "; });
    kept += time.after(20, [&] { order += "20' "; });
    kept += time.turn.listen([&] { order += "turn "; });
    time.advance(50);
    EXPECT_EQ(order, "turn 20 20' 30 tick frame0.05");
}

TEST(Clock, TimersFireWhenDueAndNeverInTheTurnThatMadeThem) {
    Clock time;
    int calls = 0;
    Subscription timer;
    // A std::function, so that the callback can name itself. It replaces its own subscription
    // while it runs.
    const std::function<void()> again = [&] {
        ++calls;
        timer = time.after(0, again);
    };
    timer = time.after(0, again);
    EXPECT_EQ(calls, 0);
    time.advance(0);
    EXPECT_EQ(calls, 1);
    // One call only, though the new timer is due at once and 1000 ms pass: it was made in the turn
    // before, and the one it makes now waits again.
    time.advance(1000);
    EXPECT_EQ(calls, 2);

    // Assigning drops the waiting timer of 0 ms, or the count would rise in the next turn.
    timer = time.after(100, [&] { calls = 10; });
    time.advance(99);
    EXPECT_EQ(calls, 2);
    time.advance(1);
    EXPECT_EQ(calls, 10);
    EXPECT_FALSE(timer.isActive());
}

TEST(Clock, ARepeatingTimerKeepsItsRhythmAndMakesNothingUp) {
    Clock time;
    std::vector<i64> calls;
    auto timer = time.every(100, [&] { calls.push_back(time.now()); });
    for (const i64 step : {99, 6, 94, 1, 250, 49, 1})
        time.advance(step);
    // The turns end at 99, 105, 199, 200, 450, 499 and 500. Being late at 105 doesn't move the
    // next call from 200, and 300 and 400, both missed by 450, bring one call together.
    EXPECT_THAT(calls, ElementsAre(105, 200, 450, 500));
}

TEST(Clock, ACountedTimerReportsItsEndAfterTheLastCall) {
    Clock time;
    std::string order;
    auto timer = time.repeat(
        1000, 2, [&] { order += "call "; }, [&] { order += "end "; });
    // With no calls to make the end still comes, but in the next turn and not inside repeat().
    auto none = time.repeat(
        1000, 0, [&] { order += "never "; }, [&] { order += "none "; });
    EXPECT_EQ(order, "");
    time.play(10'000);
    EXPECT_EQ(order, "none call call end ");
    EXPECT_FALSE(timer.isActive());

    order.clear();
    timer = time.repeat(
        10, 1, [&] { timer.end(); }, [&] { order += "end "; });
    time.play(100);
    EXPECT_EQ(order, "") << "who cancels in the last call hears of no end";
}

TEST(Clock, ATimerEndsWithItsOwnerEvenBetweenTwoThatAreDue) {
    Clock time;
    auto owner = std::make_unique<Subscription>();
    int calls = 0;
    // Both timers are due in the same turn. The first destroys the second, which must not be
    // called even so.
    auto first = time.after(10, [&] { owner.reset(); });
    *owner = time.after(10, [&] { ++calls; });
    time.advance(10);
    EXPECT_EQ(calls, 0);
}

TEST(Clock, TicksTwentyFourTimesASecondWhateverTheDisplayShows) {
    for (const i64 framesPerSecond : {200, 60, 30, 24}) {
        Clock time;
        int ticks = 0;
        auto listening = time.tick.listen([&] { ++ticks; });
        for (i64 frame = 1; frame <= 10 * framesPerSecond; ++frame)
            time.advance(frame * 1000 / framesPerSecond - time.now());
        EXPECT_EQ(ticks, 240) << framesPerSecond;
    }
    Clock time;
    int ticks = 0;
    auto listening = time.tick.listen([&] { ++ticks; });
    time.advance(5000);
    EXPECT_EQ(ticks, 1) << "a slow turn is one tick";
    time.play(1000);
    // 1 and 24 more: the ticks missed in the slow turn aren't made up.
    EXPECT_EQ(ticks, 25);
}

TEST(Clock, TheDateCanBeSetAndGoesOnWithTheTime) {
    Clock time;
    EXPECT_GT(time.date(), 1'700'000'000'000);
    time.advance(10);
    // The 10 ms before don't count any more: 5000 + 20.
    time.setDate(5000);
    time.advance(20);
    EXPECT_EQ(time.date(), 5020);
}

TEST(Ambience, RestsWhenNobodyIsThere) {
    // Called before time passes, because the check below counts all of the 10,000 ms.
    ambience();
    clock().play(10'000);
    EXPECT_EQ(ambience().now(), 10'000);
    wakeAmbience();
    clock().play(400'000);
    const i64 rested = ambience().now();
    // About 301,000 ms after being woken at 10,000 the ambience stands still, although the clock
    // went on to 410,000.
    EXPECT_NEAR(double(rested), 311'000, 100);
    clock().play(1000);
    EXPECT_EQ(ambience().now(), rested);
    wakeAmbience();
    clock().play(1000);
    EXPECT_EQ(ambience().now(), rested + 1000);

    restAmbience();
    clock().play(60'000);
    // After restAmbience() it runs on for about one second, then stands still for the rest of the
    // minute.
    EXPECT_NEAR(double(ambience().now()), double(rested + 2000), 100);
}

}  // namespace
}  // namespace kv
