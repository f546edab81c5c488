#pragma once

#include "practice/battle/BattleHall.h"

namespace kv {

/// What a match against other players gives, and what it does to the rating of the tank that fought.
SettleAwardInfo rewardOfMatch(PracticePlayer& player, const BattleOutcome& outcome);
/// The same without a rating.
SettleAwardInfo rewardOfFreeBattle(PracticePlayer& player, const BattleOutcome& outcome);

/// A battle on any map at once: what the console's "battle ID" does. Others who are at home are taken along
/// into matches, and computers fill the places that are left.
bool tryBattle(PracticeServer& server, PracticePlayer& player, u32 mapId);

}  // namespace kv
