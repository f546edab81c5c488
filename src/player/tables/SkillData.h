#pragma once

#include "core/tables/GameTable.h"

namespace kv {

/// A shot or a skill: what it waits for, how far it goes, how it looks, and the first of its effects.
struct SkillTemplet {
    u32 nId{};
    std::string szName;
    u32 nType{};
    std::string szDesc, szUpDesc;  ///< szUpDesc: what a new level adds, split at "#ENTER#"
    std::string szIconPath1;
    i32 iCoolTime{}, iSp{};              ///< waits for time (ms) when that is above 0, else for energy
    i32 iStackCount{}, iLifeTime{};      ///< iLifeTime: flight over the full range in ms
    u32 nTrigger{};                      ///< SKILL_TRIGGER_TYPE
    f64 fCondition{};                    ///< BULLET_FLAG_BIT, used as an integer
    i32 iRange{}, iRangeLimit{};         ///< map pixels; 1: farther targets are refused
    i32 iSType{}, iSRangeType{};         ///< iSType: SKILL_TARGET_TYPE
    i32 iSelectRange{}, iSRangeParam{};  ///< how near a tap must be to its target
    i32 iBulletEffectId{}, iSkillEffectId{}, iChargeEffectId{};  ///< bullet looks, or 0
    f64 fEffect{};     ///< first effect, a row of SkillEffectData, or 0
    u32 iReadyTime{};  ///< charging, ms
    std::string szSkillNameAnim;

    KV_COLUMNS(nId, translated(szName), nType, translated(szDesc), translated(szUpDesc), szIconPath1,
               iCoolTime, iSp, iStackCount, iLifeTime, nTrigger, fCondition, iRange, iRangeLimit, iSType,
               iSRangeType, iSelectRange, iSRangeParam, iBulletEffectId, iSkillEffectId, iChargeEffectId,
               fEffect, iReadyTime, szSkillNameAnim)
    u32 key() const { return nId; }
};
class SkillData : public KeyedTable<SkillTemplet> {
public:
    static constexpr u32 MAX_SKILL_LEVEL = 5;
};

}  // namespace kv
