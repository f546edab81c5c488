#pragma once

#include <deque>
#include <string>
#include <vector>

#include "player/TankInstanceModel.h"
#include "player/tables/EquipTables.h"
#include "theme/StatRow.h"

namespace kv {

struct TankAttributes {
    /// What a tank can do now. Empty where a table lacks it.
    static std::vector<Stat> of(const TankInstance& tank);
    /// What a piece of equipment adds, each in words: "生命+120".
    static std::deque<std::string> gainsOf(const EquipTemplet& equip);
};

}  // namespace kv
