/*
 * Sells goods from several stores, each with its own currency, quality and size. A player's offers
 * are kept by store type and are renewed when somebody asks for them, not by a timer: opening,
 * refreshing and buying all fetch them through offersOf, which first replaces what has expired.
 * Payments go through Quartermaster, and goods, marks and flags change only after it has taken the
 * price. Store types index STORES directly, so the handlers check the number before they pass it
 * on.
 */
#include <algorithm>
#include <random>
#include <ranges>

#include "core/CTime.h"
#include "player/ItemTool.h"
#include "player/tables/ItemTables.h"
#include "practice/answers/Quartermaster.h"
#include "protocol/EconomyCodes.h"
#include "protocol/StoreMessages.h"

namespace kv {

namespace {

using namespace COIN_TYPE;
using namespace ITEM_TYPE;

/// What a store takes for its goods and for new ones, and how much gold one of those coins is worth.
struct StoreRules {
    u8 coin;
    i32 refreshCoin;
    u32 goldPerCoin;
    i32 lowestQuality;
    std::size_t goods;
};
// The position is the store type, so the order of the rows matters. A new row also makes its
// number valid for the handlers, which compare with the size of this table.
constexpr StoreRules STORES[] = {
    {COIN_GOLDEN, COIN_CASH, 1, 1, 12},         {COIN_CASH, COIN_CASH, 300, 2, 8},
    {COIN_CASH, COIN_CASH, 240, 3, 8},          {COIN_EXPEDITION, COIN_EXPEDITION, 20, 2, 8},
    {COIN_CHALLENGE, COIN_CHALLENGE, 20, 2, 8}, {COIN_CRYSTAL, COIN_CRYSTAL, 20, 2, 8}};

/// A player's stores, by STORE_TYPE.
using StoreOffers = std::map<u32, NotifyStoreMerchandise>;

u32 priceOf(const ItemTemplet& item, u32 count, const StoreRules& rules) {
    const u32 quality = u32(std::max(item.iQuality, 1));
    // The floor of 100 times the squared quality keeps cheap items from costing next to nothing.
    // Quality 2, a sale price of 100 and 3 pieces give max(300, 400) * 3 = 1200 gold, which is 4
    // coins at 300 gold each. The division rounds down, so the last line asks for at least one
    // coin.
    const u32 gold = std::max(u32(item.iSalePrice) * 3, 100 * quality * quality) * count;
    return std::max(gold / rules.goldPerCoin, 1U);
}

std::vector<STORE_GOODS> drawGoods(const StoreRules& rules) {
    // Seeded once and then carried on, so that draws shortly after each other differ.
    static std::mt19937 random{std::random_device()()};
    std::vector<const ItemTemplet*> choice;
    // Not what holds money, which would make more of it.
    for (const i32 type : {ITEM_T_EXP, ITEM_T_GENERAL, ITEM_T_ENGINE, ITEM_T_SOLO_MULT})
        for (const ItemTemplet* item : ItemTempletData::getTempletList(type))
            if (item->iQuality >= rules.lowestQuality && item->nItemId != ItemTool::GOLD_ITEM_ID &&
                item->nItemId != ItemTool::TECH_ITEM_ID)
                choice.push_back(item);
    std::ranges::shuffle(choice, random);
    std::vector<STORE_GOODS> goods;
    // When fewer items qualify than the store has places, the list is simply shorter. Each place
    // holds 1 to 5 pieces, and its price covers them together.
    for (const ItemTemplet* item : choice | std::views::take(rules.goods)) {
        const u32 count = 1 + random() % 5;
        goods.push_back({item->nItemId, u16(count), priceOf(*item, count, rules), rules.coin});
    }
    return goods;
}

/// The goods are new four times a day.
NotifyStoreMerchandise& offersOf(PracticePlayer& player, u32 storeType) {
    constexpr u32 SIX_HOURS = 6 * CTime::HOUR_SECOND, FIRST_PRICE = 50;
    NotifyStoreMerchandise& store = player.part<StoreOffers>()[storeType];
    if (store.m_nextRefresh <= serverSecond()) {
        // Has to be worked out before the assignment, which overwrites the old due time. The count
        // of paid refreshes survives a renewal on the same date and starts again at 0 on another.
        const bool isAnotherDay = !CTime::isTheSameDate(store.m_nextRefresh, serverSecond());
        store = {.m_storeType = u16(storeType),
                 .m_nextRefresh = (serverSecond() / SIX_HOURS + 1) * SIX_HOURS,
                 .m_purchaseTimes = isAnotherDay ? 0 : store.m_purchaseTimes,
                 .m_nextPurchase = FIRST_PRICE,
                 .m_storeGoods = drawGoods(STORES[storeType])};
    }
    return store;
}

void refresh(PracticePlayer& player, u32 storeType) {
    NotifyStoreMerchandise& store = offersOf(player, storeType);
    if (!Quartermaster(player).take({.coinType = STORES[storeType].refreshCoin,
                                     .amount = store.m_nextPurchase,
                                     .reason = COIN_OPERATE::STORE_REFRESH_COST}))
        return player.tell(NotifyStoreError{.m_errorNo = NotifyStoreError::NO_ENOUGH_COIN});
    // The bits stand for places in the list, so they must go together with the old goods. The due
    // time stays, and the regular renewal will replace paid goods as well.
    store.m_soldStatus = 0;
    store.m_storeGoods = drawGoods(STORES[storeType]);
    ++store.m_purchaseTimes;
    player.tell(store);
}

void sell(PracticeLink& link, PracticePlayer& player, const RequestStorePurchase& request) {
    NotifyStoreMerchandise& store = offersOf(player, request.m_storeType);
    const u32 place = request.m_itemPos;
    // Bit n marks place n as sold: a status of 5 means that places 0 and 2 are gone. The size is
    // tested first, which also keeps the shift within the number's width.
    if (place >= store.m_storeGoods.size() || (store.m_soldStatus >> place & 1) != 0)
        return link.send(NotifyStoreError{.m_errorNo = NotifyStoreError::ITEM_SOLDOUT});
    const STORE_GOODS& goods = store.m_storeGoods[place];
    Quartermaster stores(player);
    if (!stores.take({.coinType = goods.m_nCurrency,
                      .amount = goods.m_nPrice,
                      .reason = COIN_OPERATE::STORE_PURCHASE_COST}))
        return link.send(NotifyStoreError{.m_errorNo = NotifyStoreError::NO_ENOUGH_COIN});
    store.m_soldStatus |= 1U << place;
    stores.addItem(goods.m_nItemId, goods.m_nQuantity);
    link.send(MSG_CONFIRM_STORE_PURCHASE);
}

/// A merchant stays for good.
void unlock(PracticePlayer& player, u32 storeType) {
    struct Merchant {
        u32 storeType;
        i64 price;
        u32 flag;
    };
    constexpr Merchant MERCHANTS[] = {{STORE_TYPE::STORE_GOLDENVIP, 800, CHAR_OP_FLAG_BIT::COF_GOLDENVIP},
                                      {STORE_TYPE::STORE_EXPEDITION, 1000, CHAR_OP_FLAG_BIT::COF_EXPEDITION}};
    const auto merchant = std::ranges::find(MERCHANTS, storeType, &Merchant::storeType);
    // Other stores have no merchant to unlock, and such a request gets no reply.
    if (merchant == std::end(MERCHANTS)) return;
    u32& flags = player.part<Commander>().character.opFlag;
    const bool isThere = (flags & merchant->flag) != 0;
    // Who has the merchant already pays nothing and is just sent the flags again.
    if (!isThere &&
        !Quartermaster(player).take(
            {.coinType = COIN_CASH, .amount = merchant->price, .reason = COIN_OPERATE::STORE_PURCHASE_COST}))
        return player.tell(NotifyStoreError{.m_errorNo = NotifyStoreError::NO_ENOUGH_COIN});
    flags |= merchant->flag;
    player.tell(NotifyCharOpFlag{.m_nOpFlag = flags});
}

}  // namespace

void answerShops(PracticeLink& link, PracticePlayer& player) {
    // The handlers outlive this call, so they capture this local by value, while link and player
    // are held by reference and must live as long as the handlers do.
    const auto isStore = [](u32 storeType) { return storeType < std::size(STORES); };
    link.on<RequestOpenStore>([&, isStore](const RequestOpenStore& request) {
        if (isStore(request.m_storeType)) link.send(offersOf(player, request.m_storeType));
    });
    link.on<RequestRefreshStore>([&, isStore](const RequestRefreshStore& request) {
        if (isStore(request.m_storeType)) refresh(player, request.m_storeType);
    });
    link.on<RequestStorePurchase>([&, isStore](const RequestStorePurchase& request) {
        if (isStore(request.m_storeType)) sell(link, player, request);
    });
    // Needs no check of the number, because unlock searches its own table instead of indexing
    // STORES.
    link.on<RequestStoreEnable>(
        [&](const RequestStoreEnable& request) { unlock(player, request.m_storeType); });
}

}  // namespace kv
