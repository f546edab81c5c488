#pragma once

#include "core/tables/GameTable.h"

namespace kv {

/// One link in the chain of what a skill does.
struct SkillEffectTemplet {
    u32 nId{};
    i32 iEffect{};     ///< PROPS_EFFECT_TYPE
    f64 fEffectVal{};  ///< for some kinds a buff or a prop
    u32 nNextId{};     ///< 0 ends the chain

    KV_COLUMNS(nId, iEffect, fEffectVal, nNextId)
    u32 key() const { return nId; }
};
using SkillEffectData = KeyedTable<SkillEffectTemplet>;

/// An effect that stays on an object for a while.
struct BuffTemplet {
    u32 nBuffId{};
    std::string szBuffName, szBuffDesc;
    i32 iAspect{};      ///< speed: 1 shows the speed effect in place of the animation
    u32 nEffectType{};  ///< BUFF_TYPE
    std::string szBuffAnim;
    bool isKeepBuffEffect{};  ///< shown even when the player has switched skill effects off
    i32 iBuffLayer{};
    std::string szIcon;
    u32 nTankId{};      ///< the tank that it belongs to, or 0
    f64 fEffectValA{};  ///< for BUT_OFFSET a skill
    u32 iTime{};        ///< milliseconds that it lasts, if nothing else is said

    KV_COLUMNS(nBuffId, translated(szBuffName), translated(szBuffDesc), iAspect, nEffectType, szBuffAnim,
               as("iIsKeepBuff", isKeepBuffEffect), iBuffLayer, as("szBuffIcon", szIcon), nTankId,
               fEffectValA, iTime)
    u32 key() const { return nBuffId; }
};
class BuffTempletData : public KeyedTable<BuffTemplet> {
public:
    using Buffs = std::vector<const BuffTemplet*>;

    /// The buffs of a tank; empty when it has none.
    static Buffs getTankBuffList(u32 tankId) {
        return select([=](const BuffTemplet& buff) { return tankId != 0 && buff.nTankId == tankId; });
    }
    static Buffs getAllTankBuff() {
        return select([](const BuffTemplet& buff) { return buff.nTankId != 0; });
    }
};

/// What the field shows of an opponent's hit points.
namespace LifeType {
inline constexpr i32 SHOW_ALL = 0;
inline constexpr i32 HIDE_ALL = 1;  // neither its bar nor what it loses
inline constexpr i32 HIDE_LIFE_BAR = 2;
}  // namespace LifeType

/// How the player's fire picks an opponent.
namespace FireType {
inline constexpr u32 AUTO = 0;
inline constexpr u32 MANUAL = 1;  // only when the player taps it
inline constexpr u32 CAN_NOT = 2;
}  // namespace FireType

/// A computer opponent.
struct AINpcTemplet {
    u32 nTemplateId{};
    std::string szName;
    i32 nType{};      ///< 4, 5, 9 and 10 are bosses
    u32 nArmsId{};    ///< a row of AINpcArmsData
    i32 iLifeType{};  ///< LifeType
    bool isShowName{}, canEatProp{};
    u32 nFireType{};  ///< FireType
    bool canRotateCannon{};

    KV_COLUMNS(nTemplateId, translated(szName), nType, nArmsId, as("iIsHideLife", iLifeType), isShowName,
               as("getProps", canEatProp), nFireType, as("iCanRotate", onWhenZero(canRotateCannon)))
    u32 key() const { return nTemplateId; }
};
class AINpcData : public KeyedTable<AINpcTemplet> {
public:
    static constexpr i32 NO_HP = -1;  ///< most hit points of one that has none to report
};

/// What a computer opponent looks like and fights with.
struct AINpcArmsTemplet {
    u32 nTemplateId{}, exhibitId{};  ///< exhibitId: a row of TankExhibitData
    i32 iWidth{}, iHeight{};         ///< box that a tap must hit, in map pixels
    i32 fHpCoef{};                   ///< -1: cannot be hurt, and is no target
    u32 nSkillId{};
    i32 iBuffId1{}, iBuffId2{}, iBuffId3{};

    KV_COLUMNS(nTemplateId, exhibitId, iWidth, iHeight, fHpCoef, nSkillId, iBuffId1, iBuffId2, iBuffId3)
    u32 key() const { return nTemplateId; }
};
using AINpcArmsData = KeyedTable<AINpcArmsTemplet>;

}  // namespace kv
