/*
 * Checks that whole() turns any floating-point value into an integer without overflow: fractions
 * are cut off, values out of range stop at the nearest limit, and NaN gives 0.
 */
#include <cmath>
#include <gtest/gtest.h>

#include "platform/base/Whole.h"

namespace kv {
namespace {

TEST(Whole, CutsTowardZeroAndStopsAtTheLimits) {
    EXPECT_EQ(whole<i32>(2.99), 2);
    EXPECT_EQ(whole<i32>(-2.99), -2);
    EXPECT_EQ(whole<u32>(-0.5), 0u);
    EXPECT_EQ(whole<u32>(-7), 0u);
    EXPECT_EQ(whole<u32>(1e20), 4294967295u);
    EXPECT_EQ(whole<i32>(-INFINITY), std::numeric_limits<i32>::min());
    EXPECT_EQ(whole<u8>(255.9), 255);
    EXPECT_EQ(whole<i32>(NAN), 0);
}

}  // namespace
}  // namespace kv
