#pragma once

#include <algorithm>

#include "platform/base/Whole.h"
#include "player/TankInstanceTool.h"

namespace kv {

/// The bars of a tank have a picture for each percent.
struct TankBars {
    static constexpr i32 TOTAL_FRAME = 100;

    /// Without a need, nothing is reached.
    static i32 step(f64 owned, f64 needed) {
        return needed > 0 ? std::clamp(whole<i32>(owned / needed * TOTAL_FRAME), 0, TOTAL_FRAME) : 0;
    }
    static i32 expStep(const TankInstance& tank) {
        return step(tank.m_iExp, TankInstanceTool::getTankUpExp(i32(tank.m_level)));
    }
};

}  // namespace kv
