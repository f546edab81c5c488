#pragma once

#include "platform/base/Types.h"

namespace kv {

/// What the player can ask of the arena besides a battle. All that costs something is asked first, and the
/// server's notices show what has come of it.
struct ChallengeTool {
    static constexpr i32 CLEAR_COOL_COST = 50;  // diamonds

    /// More challenges for today.
    static void showResetCountAsk();
    /// The next challenge at once.
    static void showClearCoolAsk();
    static void reqChangeEnemy();
};

}  // namespace kv
