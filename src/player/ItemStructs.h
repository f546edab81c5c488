#pragma once

#include <string>

#include "platform/display/Geometry.h"
#include "protocol/ItemMessages.h"

// What the windows about items are opened with.

namespace kv {

/// The tip of an item whose cell is pressed.
struct ItemTipStruct {
    u32 itemId = 0;
    u32 upLevel = 0;  ///< of the commander's equipment
    // Where the tip must not lie, in pixels of the stage.
    Rect cell;
    Point finger;
};

/// Where an item can be won. Without any place, the window says so in these words.
struct ItemChannelInitStruct {
    u32 itemId = 0;
    u32 needNum = 0;
    std::string noChannelDesc;
};

/// The equipment that belongs into a slot (0 to 5) of a tank.
struct TankEquipInfoStruct {
    u32 equipId = 0;
    std::string tankUuid;
    u32 equipSlot = 0;
};

/// Something that is missing, and how much of it the player needs: the window that sells it at once.
struct BuyMeterialStruct {
    u32 itemId = 0;
    u32 count = 1;
};

}  // namespace kv
