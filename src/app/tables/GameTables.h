#pragma once

#include <string>
#include <vector>

#include "resources/tables/GameTableEntry.h"

namespace kv {

/// All tables of the game. Their order is the order of the packed table file.
GameTableList gameTables();

/// Fills them at once from the files of an application package, where no player waits for a frame. Returns
/// the files that can't be read.
[[nodiscard]] std::vector<std::string> readGameTables(const std::string& package);

}  // namespace kv
