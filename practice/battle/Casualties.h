#pragma once

#include "practice/battle/World.h"
#include "protocol/BattleMessages.h"

// What becomes of those who are destroyed, and how players come back.

namespace kv::field {

/// Called once for everything that has no hit points left. `byCamp` is the side that did it.
void onDestroyed(World& world, Thing& thing, i32 byCamp);

/// When a player's lost tank comes back, and what brings it back before. Nothing of one that still drives.
void tellLoss(World& world, const Vehicle& tank);

/// What another life costs the player now; nothing while none is for sale.
std::optional<NotifyBuyLifeInfo> lifeForSale(const World& world, const Vehicle& tank);

/// Puts a tank on the field, whole and at a starting place, and shows it to everybody.
void returnTank(World& world, Vehicle& tank);
void returnTanks(World& world);

/// Shows a tank to a player: as his or her own, or as somebody else's.
void showTank(World& world, const Vehicle& tank, u32 accountId);

}  // namespace kv::field
