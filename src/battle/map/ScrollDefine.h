#pragma once

#include <algorithm>

#include "battle/map/RoomKinds.h"

namespace kv {

/// How much of the map the screen of a battle shows, in map pixels: the less, the larger everything is drawn.
struct ScrollDefine {
    static inline i32 STANDARD_WIDTH = 960, STANDARD_HEIGHT = 540;
    static inline bool SHOWS_ALL = false;

    /// Before each battle. Tanks that fight by themselves are seen from nearer, and all at once: nobody leads
    /// the camera to those beside the stage.
    static void setStandard(i32 roomType) {
        SHOWS_ALL = isAutomatic(roomType);
        STANDARD_WIDTH = SHOWS_ALL ? 960 : 1280;
        STANDARD_HEIGHT = STANDARD_WIDTH * 9 / 16;
    }

    /// How large the battle is drawn: about the same part of the map fills every stage.
    static f64 battleScale(i32 stageWidth, i32 stageHeight) {
        // The nearest hundredth
        const auto hundredths = [](i32 stage, i32 standard) {
            return (200 * stage + standard) / (2 * standard);
        };
        const i32 across = hundredths(stageWidth, STANDARD_WIDTH),
                  down = hundredths(stageHeight, STANDARD_HEIGHT);
        return (SHOWS_ALL ? std::min(across, down) : std::max(across, down)) / 100.0;
    }
};

}  // namespace kv
