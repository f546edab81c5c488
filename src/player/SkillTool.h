#pragma once

#include <string>

#include "protocol/TankRecords.h"

namespace kv {

/// A skill's sound, and where it is used: it is heard only when that place is in sight.
struct SkillUseSoundStruct {
    std::string soundName;
    i32 usePosX = 0, usePosY = 0, destX = 0, destY = 0;  // pixels of the battle map
};

/// Rules on the four skills of a tank, which lie in the slots 0 to 3. The last three open with the tank's
/// grade.
struct SkillTool {
    /// -1 when the skill is not one of the tank's.
    static i32 getSkillIndex(u32 tankId, u32 skillId);
    static u32 getSkillLevel(const TankInstance& tank, u32 skillId);
    static bool isSkillUnlock(const TankInstance& tank, u32 skillId);
    /// A skill stays below the level of its tank, those of the last two slots 20 and 40 levels below.
    static bool canSkillUpgrade(u32 skillLevel, i32 slot, u32 tankLevel);
    static u32 getUpgradeNeedGold(const TankInstance& tank, u32 skillId);
    /// To raise a skill from this level.
    static u32 getUpgradeGold(i32 slot, u32 skillLevel);

    /// Diamonds for the next set of skill points; doubles with every third purchase of the day.
    static u32 getBuySkillPointCost(i32 bought);
    /// Offers skill points, or what a higher VIP level would allow.
    static void showBuySkillPointAsk();

    /// What the skill does at a level, with the numbers filled in.
    static std::string getSkillDesc(u32 skillId, u32 level);
};

}  // namespace kv
