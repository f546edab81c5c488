#pragma once

#include "practice/PracticeServer.h"
#include "practice/answers/Day.h"
#include "protocol/ChapterMessages.h"
#include "protocol/RewardRecords.h"

namespace kv {

/// How far a player has come on the stages of the campaign.
struct StageRecords {
    std::map<u32, CITY_INFO> stages;  ///< by map
    Today<bool> hasFreshEntries;

    bool hasPassed(u32 mapId) const;
    /// Passed with so many stars. Returns what has become of the stage.
    const CITY_INFO& pass(u32 mapId, i32 stars);
};

/// Starts the battle of a stage, whatever it costs and whoever may fight there.
bool startStage(PracticeServer& server, PracticePlayer& player, u32 mapId);
/// The player enters a stage, and pays the stamina for it. False when that isn't allowed.
bool fightOnStage(PracticeServer& server, PracticePlayer& player, u32 mapId);

/// What a stage gives the player for so many stars; 0 is a defeat.
SettleAwardInfo rewardOfStage(PracticePlayer& player, u32 mapId, i32 stars, bool isFirstTime);

}  // namespace kv
