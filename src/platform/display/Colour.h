#pragma once

#include <algorithm>
#include <array>

#include "platform/base/Types.h"

namespace kv {

/// A colour as it is written in a layout: 0xRRGGBB and how opaque it is.
struct Colour {
    u8 red = 0, green = 0, blue = 0, alpha = 255;

    constexpr Colour() = default;
    constexpr Colour(u32 rgb, double opacity = 1)
        : red(u8(rgb >> 16)),
          green(u8(rgb >> 8)),
          blue(u8(rgb)),
          alpha(u8(std::clamp(opacity, 0.0, 1.0) * 255 + 0.5)) {}
    constexpr u32 rgb() const { return u32(red) << 16 | u32(green) << 8 | blue; }
    friend constexpr bool operator==(Colour, Colour) = default;
};

/// Four rows (red, green, blue, alpha) of four factors and an offset in 0 to 255 units; the result is
/// clamped.
using ColourMatrix = std::array<float, 20>;

}  // namespace kv
