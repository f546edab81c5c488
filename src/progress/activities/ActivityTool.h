#pragma once

namespace kv {

/// Rules of the activities.
struct ActivityTool {
    /// The investment plan is bought, and one of its steps can be claimed.
    static bool checkInvestActAward();
};

}  // namespace kv
