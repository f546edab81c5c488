/*
 * Starts jobs on real threads and checks in which order their answers arrive. The callbacks from
 * note() gather numbers in done while a test turns, so a test first starts its work, then turns
 * until a condition holds, and only then compares.
 */
#include <algorithm>
#include <gmock/gmock.h>
#include <thread>

#include "support/TurnUntil.h"

namespace kv {
namespace {

using namespace std::chrono_literals;

/// With real threads, which other tests do without.
struct BackgroundTest : testing::Test {
    BackgroundTest() { background::hasThreads = true; }
    ~BackgroundTest() { background::hasThreads = false; }

    // Stands before jobs and so is destroyed after it: the callbacks write here through the
    // fixture.
    std::vector<int> done;
    Subscriptions jobs;

    std::function<void(int)> note() {
        return [this](int number) { done.push_back(number); };
    }
};

TEST_F(BackgroundTest, WorkThatBelongsTogetherIsDoneInOrder) {
    std::vector<int> worked;
    // Every third job sleeps, so jobs running side by side would overtake it. The list has no lock
    // and relies on one job ending before the next begins.
    for (int i = 0; i < 20; ++i)
        jobs += inBackground(
            [&worked, i] {
                if (i % 3 == 0) std::this_thread::sleep_for(1ms);
                worked.push_back(i);
                return i;
            },
            note());
    EXPECT_TRUE(isBackgroundBusy());
    EXPECT_TRUE(turnUntilAllIsLoaded());
    EXPECT_TRUE(std::ranges::is_sorted(worked));
    EXPECT_EQ(done, worked);
    EXPECT_EQ(done.size(), 20u);
}

TEST_F(BackgroundTest, WorkThatStandsAloneDoesNotWaitForTheRest) {
    if (std::thread::hardware_concurrency() < 4) GTEST_SKIP() << "one worker only";
    std::atomic<bool> isFree = false;
    jobs += inParallel(
        [&] {
            while (!isFree)
                std::this_thread::yield();
            return 1;
        },
        note());
    jobs += inParallel([] { return 2; }, note());
    EXPECT_TRUE(turnUntil([&] { return done.size() == 1; }));
    // Set only after 2 has arrived, which makes the order 2, 1 certain.
    isFree = true;
    EXPECT_TRUE(turnUntil([&] { return done.size() == 2; }));
    EXPECT_THAT(done, testing::ElementsAre(2, 1));
}

TEST_F(BackgroundTest, WhoLetsGoIsNotTold) {
    Subscription job = inParallel([] { return 1; }, note());
    job.end();
    EXPECT_TRUE(turnUntilAllIsLoaded());
    EXPECT_TRUE(done.empty());
}

}  // namespace
}  // namespace kv
