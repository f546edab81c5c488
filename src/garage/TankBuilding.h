#pragma once

#include "player/tables/TankTables.h"

namespace kv {

/// Builds a tank from its drawings, if the player says yes; or shows where drawings are to be had.
void buildTank(const TankBaseTemplet& tank);

}  // namespace kv
