#pragma once

#include <algorithm>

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

    /// How large the battle is drawn: about the same part of the map fills every stage.
    static f64 battleScale(i32 stageWidth, i32 stageHeight) {
        // The nearest hundredth; of two, the larger one.
        const auto hundredths = [](i32 stage, i32 standard) {
            return (200 * stage + standard) / (2 * standard);
        };
        return std::max(hundredths(stageWidth, STANDARD_WIDTH), hundredths(stageHeight, STANDARD_HEIGHT)) /
               100.0;
    }
};

}  // namespace kv
