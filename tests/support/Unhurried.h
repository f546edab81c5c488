#pragma once

#include <algorithm>
#include <gtest/gtest.h>

#include "support/Drive.h"
#include "support/TurnUntil.h"

namespace kv {

/// Lets time pass, but no faster than other threads load what plays meanwhile.
inline void stepUnhurried(Drive& drive, i64 milliseconds) {
    constexpr i64 STEP = 100;
    for (; milliseconds > 0; milliseconds -= STEP) {
        drive.step(std::min(milliseconds, STEP));
        ASSERT_TRUE(turnUntilAllIsLoaded());
    }
}

}  // namespace kv
