#pragma once

#include <string>
#include <vector>

#include "net/NetMessage.h"
#include "protocol/ItemMessages.h"
#include "protocol/MessageType.h"
#include "protocol/RewardRecords.h"

// Stores, chests and the diamond mall. The width of a store's type differs from message to message.

namespace kv {

/// An offer of a store. Its place in the list is its number.
struct STORE_GOODS {
    u32 m_nItemId{};
    u16 m_nQuantity{};
    u32 m_nPrice{};    // for all pieces together
    u8 m_nCurrency{};  // COIN_TYPE

    void fields(auto& wire) { wire(m_nItemId, m_nQuantity, m_nPrice, m_nCurrency); }
};

/// Asks for the offers of a store.
struct RequestOpenStore : NetMessage<MSG_REQUEST_OPEN_STORE> {
    u32 m_storeType{};

    void fields(auto& wire) { wire(m_storeType); }
};

/// The offers of a store.
struct NotifyStoreMerchandise : NetMessage<MSG_NOTIFY_STORE_MERCHANDISE> {
    u16 m_storeType{};
    u32 m_soldStatus{};     // bit n: offer n is sold
    u32 m_nextRefresh{};    // UTC second of the next free offers
    u32 m_purchaseTimes{};  // offers paid for today
    u32 m_nextPurchase{};   // price of the next new offers
    std::vector<STORE_GOODS> m_storeGoods;

    void fields(auto& wire) {
        wire(m_storeType, m_soldStatus, m_nextRefresh, m_purchaseTimes, m_nextPurchase, m_storeGoods);
    }
};

/// Pays for new offers.
struct RequestRefreshStore : NetMessage<MSG_REQUEST_REFRESH_STORE> {
    u16 m_storeType{};

    void fields(auto& wire) { wire(m_storeType); }
};

/// Buys an offer. A purchase that went through is answered without a body.
struct RequestStorePurchase : NetMessage<MSG_REQUEST_STORE_PURCHASE> {
    u16 m_storeType{}, m_itemPos{};

    void fields(auto& wire) { wire(m_storeType, m_itemPos); }
};

/// Why a store sold nothing.
struct NotifyStoreError : NetMessage<MSG_NOTIFY_STORE_ERROR> {
    static constexpr i32 NO_ENOUGH_COIN = 1;
    static constexpr i32 ITEM_SOLDOUT = 2;
    static constexpr i32 DATABASE_ERROR = 3;

    u32 m_errorNo{};

    void fields(auto& wire) { wire(m_errorNo); }
};

/// Opens a VIP store for good.
struct RequestStoreEnable : NetMessage<MSG_REQUEST_STORE_ENABLE> {
    u32 m_storeType{};

    void fields(auto& wire) { wire(m_storeType); }
};

/// The rules of one kind of chest.
struct CHEST_CONFIG {
    u8 nChestType{}, nCoinType{};
    u16 nFreeTimes{};
    u32 nInterval{};  // seconds between two free openings
    u32 nSinglePrice{}, nBatchPrice{};

    void fields(auto& wire) { wire(nChestType, nCoinType, nFreeTimes, nInterval, nSinglePrice, nBatchPrice); }
};

/// Asks for the state of the chests.
struct RequestChestUI : NetMessage<MSG_REQUEST_CHEST_UI> {
    void fields(auto&) {}
};

/// The state of the chests: free openings and prices.
struct NotifyCharChest : NetMessage<MSG_NOTIFY_CHAR_CHEST> {
    u32 m_goldLast{};  // server second of the last free opening
    u32 m_cashLast{};
    u16 m_goldTimes{};  // free openings used
    u16 m_cashTimes{};
    u32 m_solePrice{};
    CHEST_CONFIG m_goldConfig, m_cashConfig;
    std::vector<u32> m_soleHots;  // featured items, each plus 10000; the first for the week

    void fields(auto& wire) {
        wire(m_goldLast, m_cashLast, m_goldTimes, m_cashTimes, m_solePrice, m_goldConfig, m_cashConfig,
             m_soleHots);
    }
};

/// Opens a chest.
struct RequestChestOpen : NetMessage<MSG_REQUEST_CHEST_OPEN> {
    u16 m_chestType{};
    u8 m_isBatch{}, m_isFree{};

    void fields(auto& wire) { wire(m_chestType, m_isBatch, m_isFree); }
};

/// What was in the chest.
struct NotifyChestResult : NetMessage<MSG_NOTIFY_CHEST_RESULT> {
    std::vector<SettleItemInfo> m_result;

    void fields(auto& wire) { wire(m_result); }
};

/// Why a chest stays closed.
struct NotifyChestError : NetMessage<MSG_NOTIFY_CHEST_ERROR> {
    static constexpr i32 NO_ENOUGH_COIN = 1;
    static constexpr i32 NO_FREE_TIMES = 2;
    static constexpr i32 DATABASE_ERROR = 3;

    u32 m_errorNo{};

    void fields(auto& wire) { wire(m_errorNo); }
};

/// How something was bought. The client only buys in the mall.
namespace GOODS_BUY_TYPE {
inline constexpr i32 GBT_NONE = 0;
inline constexpr i32 GBT_SHOP_BUY = 1;
inline constexpr i32 GBT_SCENE_BUY = 2;
inline constexpr i32 GBT_MULTI_BUY_ITEM = 4;
inline constexpr i32 GBT_PRESENT_LARGESS = 5;
inline constexpr i32 GBT_OPEN_VIP = 6;
inline constexpr i32 GBT_AVATAR_RENEW = 7;
inline constexpr i32 GBT_GUILD_COIN = 8;
inline constexpr i32 GBT_HERO_ENTERCOUNT = 9;
inline constexpr i32 GBT_BACK_MERIT = 10;
inline constexpr i32 GBT_CASH_BACK = 11;
inline constexpr i32 GBT_SERVER_CHARGE_AWARD = 12;
inline constexpr i32 GBT_MAX = 13;
}  // namespace GOODS_BUY_TYPE

/// Why the mall sold nothing.
namespace GOODS_REJECT_TYPE {
inline constexpr i32 GBRT_NONE = 0;
inline constexpr i32 GBRT_GOODS_NULL = 1;
inline constexpr i32 GBRT_TPLT_NULL = 2;
inline constexpr i32 GBRT_PRICE_CHANGE = 3;
inline constexpr i32 GBRT_LACK_COUNT = 4;
inline constexpr i32 GBRT_DATABASE_ERR = 5;
inline constexpr i32 GBRT_LEVEL_LIMIT = 6;
inline constexpr i32 GBRT_LACK_COIN = 7;
inline constexpr i32 GBRT_LACK_TOKEN = 8;
inline constexpr i32 GBRT_PRE_NO_CASH = 9;
inline constexpr i32 GBRT_MULTI_GT_ERR = 10;
inline constexpr i32 GBRT_MULTI_CONT_FUNLL = 11;
inline constexpr i32 GBRT_OWN_GOODS = 12;
inline constexpr i32 GBRT_SOLD_OUT = 13;
inline constexpr i32 GBRT_SOLD_OUT_TODAY = 14;
inline constexpr i32 GBRT_LIMIT_BUY_COUNT = 15;
inline constexpr i32 GBRT_LIMIT_PRE_COUNT = 16;
}  // namespace GOODS_REJECT_TYPE

/// What is bought in the mall.
struct GoodsBuyInfo {
    u32 m_goodsId{}, m_coinType{};
    i32 m_price{};  // of one piece
    i32 m_count{};

    void fields(auto& wire) { wire(m_goodsId, m_coinType, m_price, m_count); }
};

/// Buys in the diamond mall. A purchase that went through is answered without a body.
struct BuyGoodsMessage : NetMessage<MSG_GOODS_SHOP_BUY> {
    i32 m_type{};
    GoodsBuyInfo m_info;
    std::vector<GoodsCoinVal> m_coinVec;  // one entry: the whole price

    void fields(auto& wire) { wire(m_type, m_info, m_coinVec); }
};

/// Why the mall sold nothing.
struct RejectGoodsBuy : NetMessage<MSG_BUY_GOODS_REJECT> {
    i32 m_type{};
    i32 m_iCount{};  // how many could still be bought, for the two limits

    void fields(auto& wire) { wire(m_type, m_iCount); }
};

/// Buys something for another player.
struct PresentGoodsMessage : NetMessage<MSG_GOODS_SHOP_LARGESS> {
    u32 m_goodsId{};
    i32 m_price{}, m_count{};
    std::string m_receiverName, m_text;

    void fields(auto& wire) { wire(m_goodsId, m_price, m_count, m_receiverName, m_text); }
};

}  // namespace kv
