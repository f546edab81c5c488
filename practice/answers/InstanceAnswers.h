#pragma once

#include "player/tables/ItemTables.h"
#include "practice/PracticeServer.h"
#include "protocol/RewardRecords.h"

namespace kv {

// The activities of the campaign. Entries, tanks and cards count for a day, which begins at five.

/// The chapter is open today, with entries left, and the tank that goes hasn't fought there yet.
bool mayEnterInstance(PracticePlayer& player, u32 mapId);
/// The battle has begun: this tank can't enter the chapter again today.
void useTankInInstance(PracticePlayer& player, u32 mapId);
/// What the player takes home. A victory, with any stars, costs an entry.
SettleAwardInfo settleInstance(PracticePlayer& player, u32 mapId, i32 stars);

/// The player uses a card. False when one is in force already.
bool multiplyRewards(PracticePlayer& player, const ItemTemplet& card);

}  // namespace kv
