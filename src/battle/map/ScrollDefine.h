#pragma once

#include "platform/base/Types.h"

namespace kv {

/// How much of the map the screen of a battle shows, in map pixels: the less, the larger everything is drawn.
/// Set before each battle, together with `GlobalData::scaleInBattle`.
struct ScrollDefine {
    static inline i32 STANDARD_WIDTH = 960, STANDARD_HEIGHT = 540;
};

}  // namespace kv
