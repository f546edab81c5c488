#include "shop/ShopModel.h"

#include <algorithm>
#include <tuple>

#include "core/CTime.h"

namespace kv {

namespace {

// Seconds by which the client can take it for later than it is on the server.
constexpr i64 CLOCKS_DIFFER = 2;

auto contentOf(const STORE_GOODS& goods) {
    return std::tuple(goods.m_nItemId, goods.m_nQuantity, goods.m_nPrice, goods.m_nCurrency);
}

}  // namespace

ShopModel& ShopModel::getInstance() {
    static ShopModel model;
    return model;
}

void ShopModel::setGoodsInfo(const NotifyStoreMerchandise& store, u32 askedAt) {
    constexpr u32 PLACES_THAT_CAN_BE_SOLD = 32;  // bits of the mask
    m_store = store;
    m_isUpdateToCome = store.m_nextRefresh != 0 && i64{store.m_nextRefresh} + CLOCKS_DIFFER >= askedAt;
    m_currentGoodsList.clear();
    for (u32 pos = 0; pos < store.m_storeGoods.size(); ++pos)
        m_currentGoodsList.push_back(
            {.m_goods = store.m_storeGoods[pos],
             .m_storeType = store.m_storeType,
             .m_pos = pos,
             .m_isSold = pos < PLACES_THAT_CAN_BE_SOLD && (store.m_soldStatus >> pos & 1) != 0});
    dispatchMsg(ShopEvent::PAGE_INIT);
}

std::optional<i64> ShopModel::secondsToNextGoods() const {
    if (!m_isUpdateToCome) return std::nullopt;
    return std::max(i64{m_store.m_nextRefresh} - CTime::getTimestamp(), i64{0}) + 1;
}

bool ShopModel::isStillOffered(const GoodsStruct& goods) const {
    constexpr i64 ON_THE_WAY = 3;  // the client's second may be late, and a purchase takes its time, too
    if (goods.m_storeType != m_store.m_storeType) return true;  // nothing newer is known of that store
    if (const auto left = secondsToNextGoods(); left && *left <= ON_THE_WAY) return false;
    if (goods.m_pos >= m_currentGoodsList.size()) return false;
    const GoodsStruct& now = m_currentGoodsList[goods.m_pos];
    return !now.m_isSold && contentOf(now.m_goods) == contentOf(goods.m_goods);
}

}  // namespace kv
