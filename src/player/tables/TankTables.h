#pragma once

#include <array>

#include "core/tables/GameTable.h"
#include "platform/base/Whole.h"

namespace kv {

/// A tank as it is before any level, star or grade: its name, its skills and what it costs to build.
struct TankBaseTemplet {
    u32 nTankId{}, nType{};
    std::string szName, szDesc;
    u32 nBullet{};                                   ///< skill of the normal shot
    u32 nSkill1{}, nSkill2{}, nSkill3{}, nSkill4{};  ///< skills of the slots 0 to 3
    u32 nBattleDis{}, nSortVal{}, nFireRange{};      ///< lists of tanks are in the order of nSortVal
    u32 nItemId{}, iItemCount{}, iCoin{};            ///< design material, its count and the gold to build it
    u32 nStar{};                                     ///< star of a newly obtained tank
    u32 nHp{}, nAttack{}, nArmor{}, nEgArmor{};      ///< shown when a star is gained
    std::string szSelectSound;                       ///< played when the tank window shows the tank

    KV_COLUMNS(nTankId, nType, translated(szName), translated(szDesc), nBullet, nSkill1, nSkill2, nSkill3,
               nSkill4, nBattleDis, nSortVal, nFireRange, nItemId, iItemCount, iCoin, nStar, nHp, nAttack,
               nArmor, nEgArmor, szSelectSound)
    u32 key() const { return nTankId; }
};
using TankBaseData = KeyedTable<TankBaseTemplet>;

/// What each level adds to a tank's attributes.
struct TankUpTemplet {
    u32 nTankId{};
    f64 iHp{}, iAttack{}, iEgAtk{}, iArmor{}, iEgArmor{}, iCentesis{}, iEgCtsis{};

    KV_COLUMNS(nTankId, as("fHp", iHp), as("fAttack", iAttack), as("fEgAtk", iEgAtk), as("fArmor", iArmor),
               as("fEgArmor", iEgArmor), as("fCentesis", iCentesis), as("fEgCtsis", iEgCtsis))
    u32 key() const { return nTankId; }
};
using TankUpData = KeyedTable<TankUpTemplet>;

/// A tank at one of its stars: how it looks, and by how many percent its attributes grow.
struct TankStarTemplet {
    u32 nTankId{}, nExternal{}, nStar{};  ///< nExternal: a row of TankExhibitData
    i32 iHp{}, iAttack{}, iEgAtk{}, iArmor{}, iEgArmor{}, iCentesis{}, iEgCtsis{};

    KV_COLUMNS(nTankId, nExternal, nStar, iHp, iAttack, iEgAtk, iArmor, iEgArmor, iCentesis, iEgCtsis)
    auto key() const { return std::pair(nTankId, nStar); }
};
/// `getTemplet(tankId, star)`
using TankStarData = ListedTable<TankStarTemplet>;

/// A tank at one of its grades: the power and the flat bonuses, and the six pieces of equipment that it
/// wears.
struct TankStrengthenTemplet {
    u32 nTankId{}, nLevel{}, nPower{};  ///< nLevel: the grade, 0 to 9
    i32 iHp{}, iAttack{}, iEgAtk{}, iArmor{}, iEgArmor{};
    i32 iCp{}, iCe{}, iCpd{};  ///< critical hits, physical and energy; critical damage
    u32 iCed{};
    i32 iCentesis{};
    u32 iEgCtsis{};
    i32 iFireRate{};
    f64 iSpeed{}, iRegSp1{}, iRegSp2{}, iKillSp1{}, iKillSp2{}, iHarmSp1{}, iHarmSp2{};
    f64 nItemId1{}, nItemId2{}, nItemId3{}, nItemId4{}, nItemId5{}, nItemId6{};  ///< see `equipment`

    KV_COLUMNS(nTankId, nLevel, nPower, iHp, iAttack, iEgAtk, iArmor, iEgArmor, iCp, iCe, iCpd, iCed,
               iCentesis, iEgCtsis, iFireRate, iSpeed, iRegSp1, iRegSp2, iKillSp1, iKillSp2, iHarmSp1,
               iHarmSp2, nItemId1, nItemId2, nItemId3, nItemId4, nItemId5, nItemId6)
    auto key() const { return std::pair(nTankId, nLevel); }
    /// The items that the six slots take.
    std::array<u32, 6> equipment() const {
        return {whole<u32>(nItemId1), whole<u32>(nItemId2), whole<u32>(nItemId3),
                whole<u32>(nItemId4), whole<u32>(nItemId5), whole<u32>(nItemId6)};
    }
};
/// `getTemplet(tankId, grade)`
using TankStrengthData = ListedTable<TankStrengthenTemplet>;

}  // namespace kv
