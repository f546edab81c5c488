#pragma once

#include <array>
#include <cmath>
#include <numbers>

#include "platform/base/Types.h"

namespace kv {

/// The eight ways in which everything on the map drives, turns and fires, as the messages carry them. "Up" is
/// towards smaller y.
namespace DirectionType {
inline constexpr i32 UP_LEFT = 0;
inline constexpr i32 UP = 1;
inline constexpr i32 UP_RIGHT = 2;
inline constexpr i32 RIGHT = 3;
inline constexpr i32 DOWN_RIGHT = 4;
inline constexpr i32 DOWN = 5;
inline constexpr i32 DOWN_LEFT = 6;
inline constexpr i32 LEFT = 7;
inline constexpr i32 NONE = 8;
}  // namespace DirectionType

/// Where a direction leads.
struct Way {
    i32 x = 0, y = 0;  ///< in squares, -1 to 1
    i32 rotation = 0;  ///< in degrees, clockwise from up, -135 to 180

    constexpr bool isDiagonal() const { return x != 0 && y != 0; }
};

/// By DirectionType.
inline constexpr std::array<Way, 8> WAYS{{
    {-1, -1, -45},
    {0, -1, 0},
    {1, -1, 45},
    {1, 0, 90},
    {1, 1, 135},
    {0, 1, 180},
    {-1, 1, -135},
    {-1, 0, -90},
}};

constexpr bool isDirection(i32 direction) {
    return direction >= 0 && direction < DirectionType::NONE;
}

/// Nowhere, for NONE and for what is no direction.
constexpr Way wayOf(i32 direction) {
    return isDirection(direction) ? WAYS[static_cast<std::size_t>(direction)] : Way{};
}

/// The direction that leads to this side of each axis; only the signs count.
constexpr i32 directionOf(i32 x, i32 y) {
    for (i32 direction = 0; direction < DirectionType::NONE; ++direction) {
        const Way way = wayOf(direction);
        if (way.x == (x > 0) - (x < 0) && way.y == (y > 0) - (y < 0)) return direction;
    }
    return DirectionType::NONE;
}

constexpr i32 oppositeOf(i32 direction) {
    return isDirection(direction) ? (direction + 4) % 8 : DirectionType::NONE;
}

/// How far two ways lie apart, 0 to 180 degrees.
constexpr i32 degreesBetween(i32 rotation, i32 other) {
    const i32 turn = (rotation - other + 540) % 360 - 180;
    return turn < 0 ? -turn : turn;
}

/// The direction that comes nearest to an offset: each covers an eighth of the circle. RIGHT for no offset.
inline i32 nearestDirection(i32 x, i32 y) {
    constexpr f64 EIGHTH = std::numbers::pi / 4;
    // A border belongs to the direction that comes first when turning clockwise from the left.
    const i32 eighths = static_cast<i32>(std::ceil(std::atan2(f64(y), f64(x)) / EIGHTH - 0.5));
    return (eighths + DirectionType::RIGHT + 8) % 8;
}

}  // namespace kv
