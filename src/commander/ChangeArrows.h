#pragma once

#include "platform/display/Layout.h"
#include "platform/motion/SmallMotions.h"
#include "theme/Pictures.h"

namespace kv {

/// The arrows between what goes in and what comes out of a bench. They light up one after the other.
inline Part<C2DImage> changeArrows(const Rect& place) {
    auto arrows = part<C2DImage>(ui("char/change_arrows.png"))
                      .at(place.x, place.y)
                      .sized(place.width, place.height)
                      .touch(Touch::NONE);
    runLight(std::static_pointer_cast<C2DImage>(arrows.node()));
    return arrows;
}

}  // namespace kv
