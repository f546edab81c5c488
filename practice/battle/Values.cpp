/*
 * Works out the numbers with which a tank, an opponent or a map object enters a battle. A player's
 * tank is put together from its growth, star and grade rows, its equipment and the commander's
 * gains, while the map's own fighters are scaled from a common tank by a level. levelForPower
 * turns a recommended power into such a level. Nothing here keeps state, and a missing table row
 * gives the default values, with 1 hit point and no attack.
 */
#include "practice/battle/Values.h"

#include <algorithm>
#include <cmath>

#include "battle/map/MapRecords.h"
#include "battle/tables/SkillTables.h"
#include "player/TankInstanceTool.h"
#include "player/tables/MapTables.h"
#include "player/tables/TankTables.h"
#include "practice/battle/BattleSetup.h"

namespace kv::field {
namespace {

/// How a common tank grows with each level: opponents are measured by it.
constexpr f64 TANK_HP = 90, TANK_ATTACK = 12, TANK_ARMOUR = 5;

// Fractions are cut off and the result is at least 1: 4.8 a level gives 4 at level 1 and 14 at
// level 3.
i32 grown(f64 each, i32 level) {
    return std::max(1, static_cast<i32>(each * level));
}

}  // namespace

FightValues valuesOf(const TankInstance& tank, const CommanderGains& gains) {
    const auto* growth = TankUpData::getTemplet(tank.m_tpltId);
    const auto* star = TankStarData::getTemplet(tank.m_tpltId, u32{tank.m_star});
    const auto* grade = TankStrengthData::getTemplet(tank.m_tpltId, u32{tank.m_grade});
    if (!growth || !star || !grade) return {};
    const auto worn = TankInstanceTool::getEffectEquipTempletList(tank);
    // Takes a pointer to a column, so that one loop adds up whichever value is asked for; without
    // equipment the sum is 0.
    const auto sum = [&](auto member) {
        i32 total = 0;
        for (const EquipTemplet* piece : worn)
            total += piece->*member;
        return total;
    };
    const auto value = [&](f64 each, i32 percent, auto flat, auto member) {
        return TankInstanceTool::getPropertyValue(each, percent, static_cast<i32>(flat), sum(member),
                                                  tank.m_level);
    };
    using Equip = EquipTemplet;
    // At least one shot a minute, since the interval below divides by it: 40 shots give 60,000 /
    // 40 = 1500 ms.
    const i32 shotsAMinute = std::max(1, grade->iFireRate + sum(&Equip::iFireRate));
    return {
        .hp = std::max(1, gains.hp.with(TankInstanceTool::getMaxHp(tank))),
        .attack = gains.attack.with(value(growth->iAttack, star->iAttack, grade->iAttack, &Equip::iAttack)),
        .armour = gains.armour.with(value(growth->iArmor, star->iArmor, grade->iArmor, &Equip::iArmor)),
        .piercing = gains.piercing.with(
            value(growth->iCentesis, star->iCentesis, grade->iCentesis, &Equip::iCentesis)),
        .energyAttack =
            gains.energyAttack.with(value(growth->iEgAtk, star->iEgAtk, grade->iEgAtk, &Equip::iEgAtk)),
        .energyArmour = gains.energyArmour.with(
            value(growth->iEgArmor, star->iEgArmor, grade->iEgArmor, &Equip::iEgArmor)),
        .energyPiercing = gains.energyPiercing.with(
            value(growth->iEgCtsis, star->iEgCtsis, grade->iEgCtsis, &Equip::iEgCtsis)),
        .criticalChance = grade->iCp + sum(&Equip::iCp),
        .criticalDamage = grade->iCpd + sum(&Equip::iCpd),
        .speed = static_cast<i32>(grade->iSpeed) + sum(&Equip::iSpeed),
        .fireInterval = 60'000 / shotsAMinute,
        .energyPerSecond = {grade->iRegSp1 + sum(&Equip::iRegSp1), grade->iRegSp2 + sum(&Equip::iRegSp2)},
        .energyPerKill = {grade->iKillSp1 + sum(&Equip::iKillSp1), grade->iKillSp2 + sum(&Equip::iKillSp2)},
        .energyPerHarm = {grade->iHarmSp1 + sum(&Equip::iHarmSp1), grade->iHarmSp2 + sum(&Equip::iHarmSp2)}};
}

FightValues valuesOf(const AINpcTemplet& opponent, i32 level) {
    const auto* arms = AINpcArmsData::getTemplet(opponent.nArmsId);
    if (!arms) return {};
    constexpr i32 HEAVY = 100, BOSS = 500;  // percent of a tank's hit points
    const i32 hp = arms->fHpCoef;
    // A boss is heavy too, so the choices below must ask for the boss first.
    const bool isBoss = hp >= BOSS, isHeavy = hp >= HEAVY;
    // A negative coefficient is passed on as it is, and isStanding leaves such a vehicle out; 250
    // percent at level 4 gives 225 * 4 = 900.
    return {.hp = hp < 0 ? hp : grown(TANK_HP * hp / 100, level),
            .attack = grown(TANK_ATTACK * (isBoss    ? 0.6
                                           : isHeavy ? 0.5
                                                     : 0.4),
                            level),
            .armour = grown(TANK_ARMOUR * (isHeavy ? 1 : 0.6), level),
            .speed = isBoss    ? 70
                     : isHeavy ? 90
                               : 130,
            .fireInterval = isBoss    ? 2600
                            : isHeavy ? 2200
                                      : 1900};
}

FightValues valuesOf(const NpcTemplet& object, i32 level) {
    // Hit points are counted in common tanks: a base at level 10 has 90 * 12 * 10 = 10,800.
    const auto of = [&](f64 tanks) { return grown(TANK_HP * tanks, level); };
    switch (object.iType) {
        case NpcType::BASE: return {.hp = of(12), .armour = grown(TANK_ARMOUR, level)};
        case NpcType::CANNON:
            return {.hp = of(2),
                    .attack = grown(TANK_ATTACK * 0.5, level),
                    .armour = grown(TANK_ARMOUR, level),
                    .fireInterval = 1600};
        case NpcType::REPAIRE: return {.hp = -1};
        default: return {.hp = of(object.isShowLifeBar ? 1 : 0.1)};
    }
}

i32 levelForPower(u32 recommendedPower) {
    // 1000 for who has just begun; each of the 25 stages asks for 260 more than the one before, and a little.
    const f64 above = std::max(0.0, f64(recommendedPower) - 1000);
    // Solves 12 n * n + 260 n = above for the level n: power 4800 leaves 3800, the root is 500,
    // and (500 - 260) / 24 = 10. A power up to 1000 leaves 0, which is raised to level 1.
    return std::max(1, static_cast<i32>(std::lround((std::sqrt(260.0 * 260 + 48 * above) - 260) / 24)));
}

}  // namespace kv::field
