#pragma once

#include <optional>
#include <vector>

#include "core/ModelBase.h"
#include "protocol/StoreMessages.h"

namespace kv {

struct ShopEvent {
    /// Other goods have come.
    static constexpr Message<> PAGE_INIT{"pageInit"};
};

/// What a store offers at one of its places.
struct GoodsStruct {
    STORE_GOODS m_goods;
    u32 m_storeType = 0;  // STORE_TYPE
    u32 m_pos = 0;
    bool m_isSold = false;
};

/// The goods of the store that was opened last.
class ShopModel : public ModelBase {
public:
    static ShopModel& getInstance();

    /// `askedAt` is the server's second in which somebody asked for them.
    void setGoodsInfo(const NotifyStoreMerchandise& store, u32 askedAt = 0);
    /// For another character.
    void reset() { setGoodsInfo({}); }
    const std::vector<GoodsStruct>& goodsList() const { return m_currentGoodsList; }
    u32 nextUpdate() const { return m_store.m_nextRefresh; }
    /// Seconds until it pays to ask for others. Nothing when the server has named a time that was over before
    /// anybody asked.
    std::optional<i64> secondsToNextGoods() const;
    // The next goods that are paid for, and how often that has happened today.
    u32 nextPurchase() const { return m_store.m_nextPurchase; }
    u32 purchaseTimes() const { return m_store.m_purchaseTimes; }
    /// Other goods may have come since somebody looked at these.
    bool isStillOffered(const GoodsStruct& goods) const;

    /// What was bought in the mall last, until the server has said yes; 0 for nothing.
    u32 lastBuyItemId = 0;

private:
    ShopModel() = default;

    NotifyStoreMerchandise m_store;
    bool m_isUpdateToCome = false;
    std::vector<GoodsStruct> m_currentGoodsList;
};

}  // namespace kv
