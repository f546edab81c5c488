#pragma once

#include <functional>

#include "platform/base/Subscription.h"
#include "platform/base/Types.h"

namespace kv {

/// Long work in small pieces, as many of them in a frame as fit: the screen keeps moving.
struct SlicedWork {
    /// Does one piece, and tells whether more are left.
    std::function<bool()> step;
    /// After the work of a frame, as long as more is left.
    std::function<void()> progress;
    /// Once, on the frame after the last piece.
    std::function<void()> done;
    /// No piece begins in a frame after so many milliseconds. The first one always does.
    i64 budget = 40;
};

/// Begins with the next frame. The work stops when the subscription ends.
Subscription workInSlices(SlicedWork work);

}  // namespace kv
