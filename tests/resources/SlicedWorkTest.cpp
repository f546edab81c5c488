/*
 * Tests workInSlices() by turning the clock by hand and noting the order in which its callbacks
 * come.
 */
#include <gtest/gtest.h>

#include "platform/motion/Clock.h"
#include "resources/load/SlicedWork.h"

namespace kv {
namespace {

TEST(SlicedWork, DoesAtLeastOnePieceInAFrameAndEndsOneFrameLater) {
    std::string told;
    int left = 3;
    const auto work = workInSlices({.step = [&] { return told += '.', --left > 0; },
                                    .progress = [&] { told += '+'; },
                                    .done = [&] { told += '!'; },
                                    .budget = 0});
    EXPECT_EQ(told, "");
    // A budget of 0 allows one step a frame. The third step returns false, so no progress follows
    // it; the end is told in the fourth frame, and the fifth adds nothing.
    for (const char* expected : {".+", ".+.+", ".+.+.", ".+.+.!", ".+.+.!"}) {
        clock().advance(16);
        EXPECT_EQ(told, expected);
    }
}

TEST(SlicedWork, StopsWithItsSubscription) {
    int steps = 0;
    Subscription work;
    // The step ends its own subscription and still asks for more, which must be ignored.
    work = workInSlices({.step = [&] { return ++steps, work.end(), true; },
                         .progress = [] { FAIL(); },
                         .done = [] { FAIL(); }});
    clock().play(200);
    EXPECT_EQ(steps, 1);
}

}  // namespace
}  // namespace kv
