#pragma once

#include <optional>

#include "practice/battle/World.h"

// What a battle is about: who has won, and where to go for it.

namespace kv::field {

/// The side that has won, CAMP_NONE for nobody, or nothing while the battle goes on. `isEverybodyThere` means
/// that no more opponents will come.
std::optional<i32> winnerOf(World& world, bool isEverybodyThere);
/// In happy battles, where all have one camp, only who leads has won.
bool hasWon(const World& world, const Vehicle& vehicle, i32 winCamp);

/// Where a side needs this vehicle when it has nobody to fight.
CPoint objectiveOf(World& world, const Vehicle& vehicle);

/// Shows who holds a flag.
void hoist(World& world, Flag& flag);
/// How it stands, for who counts destroyed tanks or flags.
NotifyCampKillNum scoreOf(const World& world);
void tellScore(World& world);
/// Flags change sides, and give points to who holds them.
void countFlags(World& world);

}  // namespace kv::field
