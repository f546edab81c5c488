#pragma once

#include "platform/base/Types.h"

namespace kv {

/// Directions and distances on the map, whose y axis points down.
struct CMath {
    /// From point 1 to point 2, clockwise from "right", -π to π.
    static f64 getRadian(i32 x1, i32 y1, i32 x2, i32 y2);
    /// From point 1 to point 2 in whole degrees, clockwise from "up". Up and to the left is negative.
    static i32 getRotation(i32 x1, i32 y1, i32 x2, i32 y2);
    /// The same direction as 0 to 359; whole turns to the left come out as 360.
    static i32 getRotationIn360(i32 degrees);
    static f64 getDistance(i32 x1, i32 y1, i32 x2, i32 y2);

    static f64 angleToRadian(f64 degrees);
    static f64 radianToAngle(f64 radians);
};

}  // namespace kv
