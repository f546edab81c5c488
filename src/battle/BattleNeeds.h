#pragma once

#include <functional>
#include <string>
#include <vector>

#include "protocol/TankRecords.h"

namespace kv {

/// Who leads a lineup, as the loading screen shows it.
struct LineupLeader {
    u32 avatar = 0, level = 0;  // avatar: an item
    std::string name;
};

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
    std::function<LineupLeader()> getExpeditionLeader = [] { return LineupLeader(); };
};

inline BattleNeeds& battleNeeds() {
    static BattleNeeds needs;
    return needs;
}

}  // namespace kv
