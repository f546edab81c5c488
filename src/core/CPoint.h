#pragma once

#include "platform/base/Types.h"

namespace kv {

/// A place on the map or the screen in whole pixels.
struct CPoint {
    i32 x = 0, y = 0;

    bool isZero() const { return x == 0 && y == 0; }
    friend bool operator==(const CPoint&, const CPoint&) = default;
};

}  // namespace kv
