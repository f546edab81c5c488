#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "resources/cache/PreloadBase.h"
#include "resources/tables/GameTableEntry.h"

namespace kv {

/// What lies above the loaders, but has to be loaded. The application fills it in when it starts.
struct ResourceNeeds {
    /// In the order of the packed file.
    GameTableList gameTables;
    // The ids in the tables of maps and tanks.
    std::function<std::vector<u32>()> allMapIds = [] { return std::vector<u32>(); };
    std::function<std::vector<u32>()> allTankIds = [] { return std::vector<u32>(); };
    /// The resources that all battles share.
    std::function<std::unique_ptr<PreloadBase>()> makeBattleLoadCommon;
};

inline ResourceNeeds& resourceNeeds() {
    static ResourceNeeds needs;
    return needs;
}

}  // namespace kv
