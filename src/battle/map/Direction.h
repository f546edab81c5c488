#pragma once

#include <array>
#include <cmath>
#include <numbers>

#include "platform/base/Types.h"

namespace kv {

/// The eight ways in which tanks drive and shoot, clockwise, and none. The numbers travel in messages.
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

/// Where a direction leads on the map, whose y axis points down.
struct Heading {
    i32 x = 0, y = 0;  ///< -1, 0 or 1
    i32 degrees = 0;   ///< clockwise from up, 0 to 315
};

/// Nowhere for NONE, and for numbers that are no directions.
constexpr Heading headingOf(i32 direction) {
    constexpr std::array<Heading, 8> HEADINGS{{{-1, -1, 315},
                                               {0, -1, 0},
                                               {1, -1, 45},
                                               {1, 0, 90},
                                               {1, 1, 135},
                                               {0, 1, 180},
                                               {-1, 1, 225},
                                               {-1, 0, 270}}};
    return direction >= 0 && direction < DirectionType::NONE ? HEADINGS[static_cast<std::size_t>(direction)]
                                                             : Heading{};
}

constexpr bool isDirection(i32 direction) {
    return direction >= 0 && direction < DirectionType::NONE;
}
constexpr bool isDiagonal(i32 direction) {
    return isDirection(direction) && direction % 2 == 0;
}
/// The way back; NONE stays NONE.
constexpr i32 oppositeOf(i32 direction) {
    return isDirection(direction) ? (direction + 4) % 8 : DirectionType::NONE;
}

/// The direction that comes nearest to an offset: each covers an eighth of the circle. RIGHT for none.
inline i32 directionTo(i32 x, i32 y) {
    constexpr f64 EIGHTH = std::numbers::pi / 4;
    // A border belongs to the direction that comes first when turning clockwise from the left.
    const i32 eighths = static_cast<i32>(std::ceil(std::atan2(f64(y), f64(x)) / EIGHTH - 0.5));
    return (eighths + DirectionType::RIGHT + 8) % 8;
}

}  // namespace kv
