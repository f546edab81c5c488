/*
 * Sorts a campaign map into one of three fixed kinds and answers from that kind how many entries
 * and resets the day allows and what a reset costs.
 */
#include "campaign/StageKind.h"

#include <algorithm>

#include "campaign/PveLockModel.h"
#include "player/tables/StageTables.h"
#include "protocol/BattleCodes.h"

namespace kv {

namespace {
constexpr StageKind HARD{CITY_TYPE::CITY_TRUNK_DIFFICULT, 3, 3, 25, &VipTemplet::nResetMap};
constexpr StageKind HERO{CITY_TYPE::CITY_TRUNK_HERO, 1, 1, 50, &VipTemplet::nResetHeroMap};
constexpr StageKind NORMAL{CITY_TYPE::CITY_TRUNK, 0, 10, 0, nullptr};
}  // namespace

const StageKind* StageKind::ofMap(u32 mapId) {
    const CityTemplete* stage = CityTempleteData::getTemplete(mapId);
    if (!stage) return nullptr;
    if (stage->nCityType == HARD.cityType) return &HARD;
    // Every city type other than the two above counts as NORMAL.
    return stage->nCityType == HERO.cityType ? &HERO : &NORMAL;
}

// Also 0 for a kind without a limit, so callers have to ask isLimited() first.
i64 StageKind::entriesLeft(u32 mapId) const {
    const CITY_INFO* stage = PveLockModel::getInstance().getCityInfo(mapId);
    return std::max<i64>(0, entries - (stage ? stage->m_nDiffPass : 0));
}

i64 StageKind::priceOfReset(u32 resetsToday) const {
    constexpr u32 MOST_DOUBLINGS = 30;
    // Whole division makes the steps: for HARD, 0 to 2 resets cost 25, 3 to 5 cost 50, 6 cost 100.
    // The cap keeps the shift within 64 bits.
    return resetPrice << std::min(resetsToday / 3, MOST_DOUBLINGS);
}

u32 StageKind::resetsAllowed(u32 vipLevel) const {
    const VipTemplet* vip = VipData::getTemplet(vipLevel);
    // NORMAL has a null maxResets, which must not be applied to the templet.
    return vip && maxResets ? vip->*maxResets : 0;
}

}  // namespace kv
