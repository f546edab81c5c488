/*
 * Checks everything driven by time: frame callbacks, repeating timers, the server's clock, and the
 * formatting of durations and dates. The tests move a clock by hand with advance() or play(), so
 * nothing waits and the results are exact. Callbacks append letters to a string, which shows both
 * how often and in which order they ran.
 */
#include <ctime>
#include <gtest/gtest.h>

#include "core/CTime.h"
#include "core/FrameManager.h"
#include "core/GameText.h"
#include "core/ServerTimeManager.h"
#include "platform/motion/Clock.h"

namespace kv {
namespace {

/// How often a callback that keeps the frame rate is called in a turn of this length.
int framesAfter(i64 milliseconds) {
    int calls = 0;
    auto counter = FrameManager::getInstance().keepFrameRate([&] { ++calls; });
    // One short turn comes first and its calls are thrown away, so that just the turn of the given
    // length is counted.
    clock().advance(50);
    calls = 0;
    clock().advance(milliseconds);
    return calls;
}

TEST(TimeTest, SlowFramesAreMadeUpUnlessTheGameWasPaused) {
    // Up to 100 milliseconds a turn is one call. Above that the counts are the time at 24 frames a
    // second, rounded to the nearest: 145 gives 3.48 and so 3, 146 gives 3.504 and so 4. From 1000
    // on it is taken as a pause and nothing is made up.
    const std::pair<i64, int> CASES[] = {{100, 1},  {101, 2},  {104, 2},  {105, 3},  {145, 3}, {146, 4},
                                         {480, 12}, {979, 23}, {999, 24}, {1000, 1}, {5000, 1}};
    for (const auto& [milliseconds, frames] : CASES)
        EXPECT_EQ(framesAfter(milliseconds), frames) << milliseconds;
}

// Enter comes before exit although exit subscribed first. The 500 millisecond turn adds one pair
// of brackets, however many frames it makes up for.
TEST(TimeTest, AFrameBeginsAndEndsOnceAndStopsCallingThoseWhoLeave) {
    std::string order;
    auto& frames = FrameManager::getInstance();
    auto exit = frames.atExitFrame([&] { order += ")"; });
    auto enter = frames.atEnterFrame([&] { order += "("; });
    // Declared apart from its assignment because the callback captures it in order to end itself.
    Subscription once;
    once = frames.keepFrameRate([&] {
        order += "1";
        once.end();
    });
    clock().advance(50);
    clock().advance(500);
    EXPECT_EQ(order, "1()()");
}

TEST(TimeTest, IntervalsAreRoundedUpToTenthsOfASecond) {
    std::string order;
    auto& time = TimeManager::getInstance();
    Subscription once;
    once = time.add(
        [&] {
            order += "x";
            once.end();
        },
        0);
    auto slow = time.add([&] { order += "b"; }, 250);
    auto fast = time.add([&] { order += "a"; }, 150);
    // At 600 and 1200 both timers are due, and b goes first because it was added first. An
    // interval of 0 runs on the first step.
    for (int i = 0; i < 12; ++i)
        clock().advance(100);
    EXPECT_EQ(order, "xababaababa") << "b each 300, a each 200 milliseconds";
}

TEST(TimeTest, TheServerSecondsRunOnBetweenTwoAnswers) {
    auto& server = ServerTimeManager::getInstance();
    int updates = 0;
    auto update = server.getMessage(ServerTimeEvent::SERVER_TIME_UPDATE, [&] { ++updates; });
    clock().play(3000);
    EXPECT_EQ(CTime::getTimestamp(), 0u);

    server.setServerUtcSecond(1000);
    // This is 256 below 2^32, so the counter wraps during the next ten seconds and ends at 10000 -
    // 256 = 9744.
    server.setServerMillisecond(0xffffff00);
    clock().play(10000);
    EXPECT_EQ(CTime::getTimestamp(), 1010u);
    EXPECT_EQ(server.serverMillisecond(), 10000u - 0x100);
    server.setServerUtcSecond(1008);
    server.setServerUtcSecond(1008);
    EXPECT_EQ(CTime::getTimestamp(), 1008u);
    // The three calls that set the second are counted, the repeated 1008 included; setting the
    // milliseconds is not.
    EXPECT_EQ(updates, 3);
}

// A unit that has begun counts in full: 82801 seconds are 23 hours and one second, hence 24 hours,
// shown as one day. Negative times are not split into days.
TEST(TimeTest, DurationsCountWhatHasBegun) {
    for (const auto& [seconds, text] : {std::pair{0, "0小时"},
                                        {3600, "1小时"},
                                        {3601, "2小时"},
                                        {82801, "1天"},
                                        {86400, "1天"},
                                        {90000, "1天1小时"},
                                        {-90000, "-25小时"}})
        EXPECT_EQ(CTime::secondToDayAndHours(seconds), text) << seconds;
    for (const auto& [seconds, text] :
         {std::pair{0, "0分钟"}, {59, "1分钟"}, {3600, "1小时"}, {3660, "1小时1分钟"}})
        EXPECT_EQ(CTime::secondToHoursAndMinute(seconds), text) << seconds;
    EXPECT_EQ(CTime::secondToDay(86401), 2);

    EXPECT_EQ(CTime::secondToMinuteAndSecond(65), "01:05");
    EXPECT_EQ(CTime::secondToMinuteAndSecond(6000), "100:00");
    EXPECT_EQ(CTime::secondToMinuteAndSecond(65, GameText::TIME_TEXT6), "01分05秒");
    for (const auto& [seconds, text] : {std::pair{0, "00:00:00"}, {3661, "01:01:01"}, {360000, "100:00:00"}})
        EXPECT_EQ(CTime::secondToHHMMSS(seconds), text);
}

TEST(TimeTest, DatesAreThoseOfTheDevice) {
    // In a POSIX zone the sign is reversed, so UTC-8 lies east of Greenwich. The C library takes
    // over the new value with tzset().
    setenv("TZ", "UTC-8", 1);  // eight hours ahead
    tzset();
    const u32 second = CTime::changeTimeToUtc("2026-3-1 0:30:05");
    EXPECT_EQ(second, 1772296205u);
    EXPECT_EQ(CTime::utc2Date(second), "2026/03/01");
    // Midnight is hour 24 for H but 0 for J, and E gives 0 for this Sunday.
    EXPECT_EQ(CTime::utc2Date(second, "H:NN:SS JJ E|J M-D"), "24:30:05 00 0|0 3-1");
    EXPECT_EQ(CTime::utc2Date(second, GameText::TIME_TEXT8), "2026年03月01日 00时30分");
    for (const char* text : {"", "2026-3-1", "2026-3 0:30:05", "a-b-c d:e:f"})
        EXPECT_EQ(CTime::changeTimeToUtc(text), 0u) << text;

    EXPECT_TRUE(CTime::isTheSameDate(second, second + 80000));
    // The moment is 1805 seconds after midnight, so going back 1806 lands on the day before.
    EXPECT_FALSE(CTime::isTheSameDate(second, second - 1806));
    ServerTimeManager::getInstance().setServerUtcSecond(second);
    EXPECT_EQ(CTime::getTodayOfMonth(), 1);

    // A begun day counts as a whole one, and an end before the start gives 0.
    for (const auto& [later, days] : {std::pair{0u, 0u}, {1u, 1u}, {86400u, 1u}, {86401u, 2u}})
        EXPECT_EQ(CTime::distanceDay(second, second + later), days);
    EXPECT_EQ(CTime::distanceDay(second, 0), 0u);
    EXPECT_EQ(CTime::getDayCountOfMonth(2024, 2), 29);
    EXPECT_EQ(CTime::getDayCountOfMonth(2023, 2), 28);
    EXPECT_EQ(CTime::getDayCountOfMonth(2024, 12), 31);
}

}  // namespace
}  // namespace kv
