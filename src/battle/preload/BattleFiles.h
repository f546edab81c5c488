#pragma once

#include <string>
#include <vector>

#include "resources/cache/PreloadBase.h"

namespace kv {

/// A picture, sheet, animation or sound of a battle, by its path in `ResourcesPools`.
struct BattleFile {
    std::string path;
    PreloadBase::FileType type;

    friend bool operator==(const BattleFile&, const BattleFile&) = default;
};

/// The map's own sheets, and everything that the players, opponents and objects of the present battle can
/// show: BattleModel and MapModel say who is there. Each file is named once.
std::vector<BattleFile> filesOfBattle();

/// What all battles show.
std::vector<BattleFile> filesOfAllBattles();

}  // namespace kv
