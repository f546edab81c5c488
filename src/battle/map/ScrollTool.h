#pragma once

#include "platform/base/Types.h"

namespace kv {

/// A rectangle of the map, in map pixels.
struct MapArea {
    i32 left = 0, top = 0, right = 0, bottom = 0;
};

/// What of the map the screen shows.
struct ScrollTool {
    /// With the camera at this place, or where it stands now.
    static MapArea getVisibleArea(i32 cameraX, i32 cameraY);
    static MapArea getVisibleArea();
    /// Some of a box with this middle can be seen.
    static bool isInScroll(i32 x, i32 y, i32 halfWidth = 0, i32 halfHeight = 0);
};

}  // namespace kv
