/*
 * Keeps what the server last said about the chests, and the tanks won from the chest opened last.
 * A notice replaces the prices and then tells listeners through DATA_INIT.
 */
#include "shop/chest/ChestModel.h"

namespace kv {

ChestModel& ChestModel::getInstance() {
    static ChestModel model;
    return model;
}

void ChestModel::setCharChestInfo(const NotifyCharChest& notice) {
    constexpr u32 HOT_ITEM_ID_DIFF = 10000;  // the server adds it
    m_isKnown = true;
    m_gold = {notice.m_goldConfig, notice.m_goldLast, notice.m_goldTimes};
    m_cash = {notice.m_cashConfig, notice.m_cashLast, notice.m_cashTimes};
    m_solePrice = notice.m_solePrice;
    // An empty list leaves the earlier hot items in place.
    if (!notice.m_soleHots.empty()) {
        m_soleDayHots.clear();
        for (const u32 id : notice.m_soleHots)
            m_soleDayHots.push_back(id - HOT_ITEM_ID_DIFF);
        // The first id is the week's, the rest are the day's: 10007 and 10012 give 7 for the week
        // and 12 for the day.
        m_soleWeekHots = m_soleDayHots.front();
        m_soleDayHots.erase(m_soleDayHots.begin());
    }
    dispatchMsg(ChestEvent::DATA_INIT);
}

void ChestModel::reset() {
    // Cleared by hand, as the empty notice below wouldn't do it.
    m_soleWeekHots = 0;
    m_soleDayHots.clear();
    setLastOpenChest(0);
    setCharChestInfo({});
    // Must follow setCharChestInfo, which sets it to true.
    m_isKnown = false;
}

void ChestModel::setLastOpenChest(u32 chestType) {
    m_lastOpenChest = chestType;
    m_opendTank.clear();
}

void ChestModel::setOpendTankInfo(const NotifyGiveTank& notice) {
    if (notice.m_bType == NotifyGiveTank::TANK_CHEST) m_opendTank[notice.m_nItemId] = notice;
}

const NotifyGiveTank* ChestModel::opendTank(u32 itemId) const {
    const auto tank = m_opendTank.find(itemId);
    return tank == m_opendTank.end() ? nullptr : &tank->second;
}

}  // namespace kv
