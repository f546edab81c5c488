#pragma once

#include "practice/battle/Harm.h"

// Firing guns and using skills, and the flight of everything that is fired.

namespace kv::field {

/// Uses what a vehicle has in a slot, the gun in slot 0. False when the rules forbid it: destroyed, stunned,
/// not ready yet, out of range. Ask as often as you like.
bool useSkill(World& world, Vehicle& vehicle, u8 slot, const Aim& aim);
/// A turret of the map fires.
void fireTurret(World& world, Structure& turret, CPoint at);

/// Skills that had to charge are released.
void releaseCharges(World& world);
void flyShots(World& world);

/// Who has a rocket ready for attackers sends it.
void hitBack(World& world, Vehicle& vehicle, const Attack& attack);

/// How near a skill is to being ready.
void tellSkill(World& world, const Vehicle& vehicle, const ReadySkill& skill);

}  // namespace kv::field
