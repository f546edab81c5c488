#pragma once

#include "practice/battle/BattleHall.h"

namespace kv {

/// What a match against other players gives, and what it does to the rating of the tank that fought.
SettleAwardInfo rewardOfMatch(PracticePlayer& player, const BattleOutcome& outcome);

/// A battle on any map at once, with as many computers as it takes: what the console's "battle ID" does.
bool tryBattle(PracticeServer& server, PracticePlayer& player, u32 mapId);

}  // namespace kv
