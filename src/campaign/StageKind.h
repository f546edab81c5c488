#pragma once

#include "player/tables/LevelTables.h"

namespace kv {

/// What the difficulties of the campaign differ in.
struct StageKind {
    u32 cityType;                ///< CITY_TYPE
    i64 entries;                 ///< a day; 0: as many as one likes
    u32 sweeps;                  ///< that can be done at once
    i64 resetPrice;              ///< diamonds for new entries; doubles with every third time of the day
    u32 VipTemplet::*maxResets;  ///< how often the VIP level allows that

    /// Nothing for a map that is no stage.
    static const StageKind* ofMap(u32 mapId);

    bool isLimited() const { return entries > 0; }
    /// How many entries of the day are left; never below 0.
    i64 entriesLeft(u32 mapId) const;
    i64 priceOfReset(u32 resetsToday) const;
    u32 resetsAllowed(u32 vipLevel) const;
};

}  // namespace kv
