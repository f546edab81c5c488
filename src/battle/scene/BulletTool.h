#pragma once

#include "player/tables/SkillData.h"

namespace kv {

struct BulletTool {
    /// What a shot looks like whose skill doesn't say.
    static constexpr u32 NORMAL_BULLET_EXHIBIT_ID = 1;

    /// The skills of normal shots: a player's tank gives them the look that goes with its turret.
    static constexpr bool isNormalBullet(u32 skillId) { return skillId == 1 || skillId == 17; }

    /// A row of BulletExhibitTableData.
    static u32 exhibitOf(u32 skillId) {
        const auto* skill = SkillData::getTemplet(skillId);
        return skill ? static_cast<u32>(skill->iBulletEffectId) : NORMAL_BULLET_EXHIBIT_ID;
    }
};

}  // namespace kv
