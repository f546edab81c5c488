#pragma once

#include <map>

#include "practice/PracticePlayer.h"
#include "practice/battle/BattleSetup.h"
#include "protocol/RewardRecords.h"

// What players are given and shown when a battle is over.

namespace kv {

/// Pays the reward: experience for the commander and the tanks, money and items.
void handOut(PracticePlayer& player, const BattleSetup& setup, const BattleOutcome& outcome,
             const SettleAwardInfo& reward);

/// The end of the battle, with what everybody earned.
void tellResult(const PracticePlayer& player, u32 sceneId, const BattleSetup& setup,
                const BattleOutcome& outcome, const std::map<u32, SettleAwardInfo>& rewards);

}  // namespace kv
