#pragma once

#include <functional>
#include <string>
#include <vector>

#include "protocol/TankRecords.h"

namespace kv {

/// What a battle asks the features that stand on it. The application fills it in when it starts.
struct BattleNeeds {
    using Uuids = std::vector<std::string>;

    /// The player's tanks that attack in the arena.
    std::function<Uuids()> getArenaTanks = [] { return Uuids(); };
    /// The player's tanks that fight in the expedition, and those of the opponent.
    std::function<Uuids()> getExpeditionTanks = [] { return Uuids(); };
    std::function<std::vector<TankInstance>()> getExpeditionEnemies = [] {
        return std::vector<TankInstance>();
    };
};

inline BattleNeeds& battleNeeds() {
    static BattleNeeds needs;
    return needs;
}

}  // namespace kv
