#pragma once

#include <functional>
#include <optional>
#include <string>

#include "platform/base/Types.h"

namespace kv {

struct NotifySettleAward;

/// What the player's notices hand to the features, and what the rules ask them. They stand on this room, so
/// it can't call them: each fills its slots when it starts. Until then nothing happens, and the answer is no.
struct PlayerNeeds {
    // The shell
    /// The settings that the server keeps, CHAR_SETTING_FLAG_BIT.
    std::function<void(u32 word)> initSettingFlag = [](u32) {};

    // Rooms and battles
    std::function<void(const std::string& charUuid, u32 elo)> updateCharElo = [](auto&, u32) {};
    /// Rewards of a battle, for its result screen; the kind is ST_BATTLE_AWARD, ST_SOLO_ADD or ST_PVP_AWARD.
    std::function<void(const NotifySettleAward&)> setBattleReward = [](auto&) {};

    // The campaign
    /// The first stage of the main line is passed.
    std::function<bool()> isFirstStagePassed = [] { return false; };

    // The garage
    /// The tank that the new-tank window shows, if it is open.
    std::function<std::optional<u32>()> getShownNewTank = []() -> std::optional<u32> { return {}; };
};

inline PlayerNeeds& playerNeeds() {
    static PlayerNeeds needs;
    return needs;
}

}  // namespace kv
