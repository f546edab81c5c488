#pragma once

#include "platform/base/Types.h"

namespace kv {

/// When the chests open, and when for free. The VIP chest never does that.
struct ChestTool {
    static bool isChestCanFreeOpenNow();
    static bool checkChestCanFreeOpen(u32 chestType);
    /// Seconds until the next free opening is due, whether or not there is one left.
    static u32 getChestFreeLeftSec(u32 chestType);
    static u32 getChestFreeTimes(u32 chestType);
    static bool isGoldenChestOpen() { return true; }
    static bool isCashChestOpen();
};

}  // namespace kv
