/*
 * Works out directions and distances between whole-numbered points, widening to f64 before
 * subtracting so that far-apart points can't overflow.
 */
#include "core/CMath.h"

#include <cmath>
#include <cstdlib>
#include <numbers>

namespace kv {

f64 CMath::getRadian(i32 x1, i32 y1, i32 x2, i32 y2) {
    return std::atan2(f64(y2) - y1, f64(x2) - x1);
}

i32 CMath::getRotation(i32 x1, i32 y1, i32 x2, i32 y2) {
    if (x1 == x2) return y2 < y1 ? 0 : 180;
    // The 90 moves the zero from "right" to "up": a target straight to the right gives 0 + 90 =
    // 90.
    return static_cast<i32>(radianToAngle(getRadian(x1, y1, x2, y2))) + 90;
}

i32 CMath::getRotationIn360(i32 degrees) {
    if (degrees >= 0) return degrees % 360;
    // -45 becomes 360 - 45 = 315.
    return 360 - std::abs(degrees % 360);
}

f64 CMath::getDistance(i32 x1, i32 y1, i32 x2, i32 y2) {
    return std::hypot(f64(x2) - x1, f64(y2) - y1);
}

f64 CMath::angleToRadian(f64 degrees) {
    return degrees * (std::numbers::pi / 180);
}
f64 CMath::radianToAngle(f64 radians) {
    return radians * (180 / std::numbers::pi);
}

}  // namespace kv
