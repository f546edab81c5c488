#include "shop/ShopModel.h"

#include <tuple>

#include "core/CTime.h"

namespace kv {

namespace {

auto contentOf(const STORE_GOODS& goods) {
    return std::tuple(goods.m_nItemId, goods.m_nQuantity, goods.m_nPrice, goods.m_nCurrency);
}

}  // namespace

ShopModel& ShopModel::getInstance() {
    static ShopModel model;
    return model;
}

void ShopModel::setGoodsInfo(const NotifyStoreMerchandise& store) {
    constexpr u32 PLACES_THAT_CAN_BE_SOLD = 32;  // bits of the mask
    m_store = store;
    m_currentGoodsList.clear();
    for (u32 pos = 0; pos < store.m_storeGoods.size(); ++pos)
        m_currentGoodsList.push_back(
            {.m_goods = store.m_storeGoods[pos],
             .m_storeType = store.m_storeType,
             .m_pos = pos,
             .m_isSold = pos < PLACES_THAT_CAN_BE_SOLD && (store.m_soldStatus >> pos & 1) != 0});
    dispatchMsg(ShopEvent::PAGE_INIT);
}

bool ShopModel::isStillOffered(const GoodsStruct& goods) const {
    if (goods.m_storeType != m_store.m_storeType) return true;  // nothing newer is known of that store
    if (m_store.m_nextRefresh != 0 && m_store.m_nextRefresh <= CTime::getTimestamp()) return false;
    if (goods.m_pos >= m_currentGoodsList.size()) return false;
    const GoodsStruct& now = m_currentGoodsList[goods.m_pos];
    return !now.m_isSold && contentOf(now.m_goods) == contentOf(goods.m_goods);
}

}  // namespace kv
