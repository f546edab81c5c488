#pragma once

#include "player/TankInstanceModel.h"

namespace kv {

/// Where a tank stands in lineups: by its number in the table. One that the player no longer has comes last.
u32 placeInLineup(const TankPtr& tank);

/// The player's tank with this uuid, if there is one.
inline TankPtr ownTank(const std::string& uuid) {
    return TankInstanceModel::getInstance().getTank(uuid);
}

}  // namespace kv
