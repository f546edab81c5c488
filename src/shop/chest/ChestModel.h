#pragma once

#include <map>
#include <vector>

#include "core/ModelBase.h"
#include "protocol/StoreMessages.h"
#include "protocol/TankMessages.h"

namespace kv {

struct ChestEvent {
    /// The server has told how the chests stand.
    static constexpr Message<> DATA_INIT{"dataInit"};
};

/// One of the chests that open for free now and then.
struct ChestState {
    CHEST_CONFIG config;
    u32 lastFree = 0;  // server second of the last free opening
    u32 freeUsed = 0;
};

/// How the chests stand, and what the last one held.
class ChestModel : public ModelBase {
public:
    static ChestModel& getInstance();

    void setCharChestInfo(const NotifyCharChest& notice);
    /// For another character.
    void reset();
    /// Until the server has told, there are no prices.
    bool isKnown() const { return m_isKnown; }
    const ChestState& gold() const { return m_gold; }
    const ChestState& cash() const { return m_cash; }
    u32 solePrice() const { return m_solePrice; }
    /// Item ids of what the VIP chest offers: for the week, 0 for nothing, and for today.
    u32 soleWeekHots() const { return m_soleWeekHots; }
    const std::vector<u32>& soleDayHots() const { return m_soleDayHots; }

    /// The CHEST_TYPE that was opened last. What it gives comes later.
    u32 lastOpenChest() const { return m_lastOpenChest; }
    void setLastOpenChest(u32 chestType);
    void setOpendTankInfo(const NotifyGiveTank& notice);
    /// The tank that this item of the result stands for, or nothing.
    const NotifyGiveTank* opendTank(u32 itemId) const;

private:
    ChestModel() = default;

    bool m_isKnown = false;
    ChestState m_gold, m_cash;
    u32 m_solePrice = 0, m_soleWeekHots = 0;
    std::vector<u32> m_soleDayHots;
    u32 m_lastOpenChest = 0;
    std::map<u32, NotifyGiveTank> m_opendTank;
};

}  // namespace kv
