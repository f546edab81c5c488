#pragma once

#include "theme/Pictures.h"

namespace kv {

/// The dark band along the upper edge of a screen of 1920 x 1080. It goes on beside the design area, in
/// windows of another shape.
inline Part<C2DImage> topBand() {
    constexpr f64 BEYOND = 960;
    return part<C2DImage>(ui("main/m0_0.png")).anchored({.left = -BEYOND, .right = -BEYOND});
}

}  // namespace kv
