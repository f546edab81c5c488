#pragma once

#include "core/GUITools.h"
#include "platform/display/Layout.h"
#include "theme/Pictures.h"

namespace kv {

/// The dark band along the upper edge of a screen of 1920 x 1080. It goes on beside the design area, in
/// windows of another shape.
inline Part<C2DImage> topBand() {
    constexpr f64 BEYOND = 960;
    return part<C2DImage>(ui("main/m0_0.png")).anchored({.left = -BEYOND, .right = -BEYOND});
}

/// Parts of a screen of 1920 x 1080 that stand at the edges of the window, whatever its shape.
inline Part<Node> windowEdges(std::initializer_list<AnyPart> parts) {
    auto edges = part<Node>().touch(Touch::CHILDREN).with(parts);
    GUITools::stageSize(*edges.node());
    return edges;
}

}  // namespace kv
