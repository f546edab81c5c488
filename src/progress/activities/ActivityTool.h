#pragma once

#include "platform/base/Types.h"

namespace kv {

/// Requests and rules of the activities.
struct ActivityTool {
    // What comes of them is told by the server: claimed awards, and the character's investment.
    static void requestLevelAward(u32 award);
    static void requestBuyInvestItem();
    static void requestGetbackInvestCash(u32 step);

    /// An award for the commander's level can be claimed.
    static bool checkOpenServreActLevelAward();
    /// The investment plan is bought, and one of its steps can be claimed.
    static bool checkInvestActAward();
};

}  // namespace kv
