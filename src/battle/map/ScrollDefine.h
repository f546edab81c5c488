#pragma once

#include "battle/map/RoomKinds.h"

namespace kv {

/// How much of the map the screen of a battle shows, in map pixels: the less, the larger everything is drawn.
struct ScrollDefine {
    static inline i32 STANDARD_WIDTH = 960, STANDARD_HEIGHT = 540;

    /// Before each battle. Tanks that fight by themselves are seen from nearer.
    static void setStandard(i32 roomType) {
        STANDARD_WIDTH = isAutomatic(roomType) ? 960 : 1280;
        STANDARD_HEIGHT = STANDARD_WIDTH * 9 / 16;
    }
};

}  // namespace kv
