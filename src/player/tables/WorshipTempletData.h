#pragma once

#include "core/tables/GameTable.h"

namespace kv {

/// One level of one research. A research ends at the level after which there is no row.
struct WorshipTemplet {
    u32 nType{}, nLevel{};  ///< WORSHIP_ATTR_TYPE, 1 to 6; levels from 0
    u32 nUpVal{};           ///< tech points to the next level
    u32 nAttrVal{};         ///< bonus in hundredths of a percent
    u32 nPower{};

    KV_COLUMNS(nType, nLevel, nUpVal, nAttrVal, nPower)
    auto key() const { return std::pair(nType, nLevel); }
};
/// `getTemplet(type, level)`
using WorshipTempletData = ListedTable<WorshipTemplet>;

}  // namespace kv
