#pragma once

#include "resources/tables/GameTableEntry.h"

namespace kv {

/// All tables of the game. Their order is the order of the packed table file.
GameTableList gameTables();

}  // namespace kv
