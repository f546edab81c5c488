#pragma once

#include "platform/base/Types.h"

namespace kv {
struct CommanderGains;
struct AINpcTemplet;
struct NpcTemplet;
struct TankInstance;
}  // namespace kv

namespace kv::field {

/// What a tank, an opponent or a turret can do in a battle.
struct FightValues {
    i32 hp = 1;
    i32 attack = 0, armour = 0, piercing = 0;
    i32 energyAttack = 0, energyArmour = 0, energyPiercing = 0;
    i32 criticalChance = 0, criticalDamage = 0;                                 ///< percent
    i32 speed = 0;                                                              ///< map pixels a second
    i32 fireInterval = 1000;                                                    ///< ms between two shots
    f64 energyPerSecond[2] = {}, energyPerKill[2] = {}, energyPerHarm[2] = {};  ///< of the first two skills
};

/// A tank as its owner has raised it: level, stars, grade and equipment count, and what the commander adds.
FightValues valuesOf(const TankInstance& tank, const CommanderGains& gains);
/// The map's own opponents and objects grow with the stage.
FightValues valuesOf(const AINpcTemplet& opponent, i32 level);
FightValues valuesOf(const NpcTemplet& object, i32 level);

/// The level of tanks for which a stage with this recommended power is meant.
i32 levelForPower(u32 recommendedPower);

}  // namespace kv::field
