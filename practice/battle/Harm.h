#pragma once

#include "practice/battle/World.h"

// What hits do: damage, repairs, and what becomes of who is destroyed.

namespace kv::field {

/// Tanks hit with what they are better at; their guns fire shells.
Attack attackOf(const Thing& attacker, const SkillTemplet& skill, i32 level);

/// `percent` of the attack's power, less what armour, shields and the front plate take.
void hurt(World& world, Thing& target, const Attack& attack, i32 percent);
/// Damage that nothing holds off.
void wound(World& world, Thing& target, const Attack& attack, i32 points, bool isCritical = false);
void repair(World& world, Thing& target, i32 points, UINT64 by, u32 skillId = 0);

/// Energy for the skills that wait for it, told to the players.
void addEnergy(World& world, Vehicle& vehicle, const f64 (&amounts)[2]);

}  // namespace kv::field
