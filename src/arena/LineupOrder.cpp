/*
 * Gives a tank its sort key from TankBaseData; a null tank or one without a row gets the largest
 * u32.
 */
#include "arena/LineupOrder.h"

#include <limits>

#include "player/tables/TankTables.h"

namespace kv {

u32 placeInLineup(const TankPtr& tank) {
    const auto* row = tank ? TankBaseData::getTemplet(tank->m_tpltId) : nullptr;
    return row ? row->nSortVal : std::numeric_limits<u32>::max();
}

}  // namespace kv
