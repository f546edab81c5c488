/*
 * Runs the shop in two halves. The HTTP pages list goods with their prices as XML, and the link
 * handles purchases for diamonds. No price is stored: both halves work it out from the item table
 * through presentPriceOf, and a purchase with a different price is refused. sell takes the money
 * before it hands over the goods.
 */
#include <algorithm>
#include <fmt/format.h>

#include "player/tables/ItemTables.h"
#include "practice/PracticeServer.h"
#include "practice/answers/Quartermaster.h"
#include "protocol/EconomyCodes.h"
#include "protocol/StoreMessages.h"

namespace kv {

namespace {

using namespace ITEM_TYPE;

/// Diamonds for one piece, by quality.
i32 priceOf(const ItemTemplet& item) {
    // Indexed by quality, which is clamped to 0 to 5 so that odd table values stay inside the
    // arrays.
    constexpr i32 PACKS[] = {2, 5, 10, 30, 60, 200}, OTHERS[] = {1, 1, 2, 5, 15, 50};
    const bool isPack = item.nType == ITEM_T_PRESENT || item.nType == ITEM_T_DROP;
    const i32 quality = std::clamp(item.iQuality, 0, 5);
    return isPack ? PACKS[quality] : OTHERS[quality];
}

/// Every third pack is sold for four fifths of its price.
bool isDiscounted(const ItemTemplet& item) {
    return item.nType == ITEM_T_PRESENT && item.nItemId % 3 == 0;
}

i32 presentPriceOf(const ItemTemplet& item) {
    // Whole diamonds, rounded down: 30 becomes 24, and the cheapest pack falls from 2 to 1.
    return isDiscounted(item) ? priceOf(item) * 4 / 5 : priceOf(item);
}

std::string elementOf(const ItemTemplet& item) {
    constexpr i32 TWENTY_OFF = 8;
    // price1 is the full price and agio_price1 the one to pay. The marks follow from the id: 40011
    // leaves 1 when divided by 5, so it is hot, and as a multiple of 3 it is discounted if it is a
    // present.
    return fmt::format(
        R"(<goods goods_id="{0}" template_oid="{0}" coin_type="{1}" price1="{2}" agio_price1="{3}" )"
        R"(is_agio="{4}" second_label="{5}" is_hot="{6}" is_new="{7}" can_use_gift="0"/>)",
        item.nItemId, COIN_TYPE::COIN_CASH, priceOf(item), presentPriceOf(item), int(isDiscounted(item)),
        isDiscounted(item) ? TWENTY_OFF : 0, int(item.nItemId % 5 == 1), int(item.nItemId % 5 == 2));
}

std::vector<const ItemTemplet*> packs() {
    auto goods = ItemTempletData::getTempletList(ITEM_T_PRESENT);
    for (const ItemTemplet* pack : ItemTempletData::getTempletList(ITEM_T_DROP))
        goods.push_back(pack);
    return goods;
}

std::string pageOfGoods(const PracticeHttp::Fields& fields) {
    const auto goods = packs();
    // Pages count from 0: with r = 10 and p = 2 the rows are 20 to 29. A page past the end has no
    // rows, while amount still gives the number of all packs.
    const std::size_t count = numberIn(fields, "r"), first = numberIn(fields, "p") * count;
    std::string rows;
    for (std::size_t i = first; i < std::min(first + count, goods.size()); ++i)
        rows += elementOf(*goods[i]);
    return fmt::format(R"(<shop amount="{}">{}</shop>)", goods.size(), rows);
}

std::string goodsOfItem(const PracticeHttp::Fields& fields) {
    const auto* item = ItemTempletData::getTemplet(numberIn(fields, "tid"));
    const bool isForSale = item && item->nType != ITEM_T_TANK;
    // An unknown id or a tank gives an empty shop element, not an error.
    return "<shop>" + (isForSale ? elementOf(*item) : "") + "</shop>";
}

/// Why this purchase can't be, or GBRT_NONE.
i32 refusalOf(const BuyGoodsMessage& purchase) {
    using namespace GOODS_REJECT_TYPE;
    constexpr i32 MOST = 999;
    const GoodsBuyInfo& info = purchase.m_info;
    const auto* item = ItemTempletData::getTemplet(info.m_goodsId);
    if (!item) return GBRT_GOODS_NULL;
    if (info.m_count < 1 || info.m_count > MOST) return GBRT_LACK_COUNT;
    // The client must name today's price for one piece and exactly one coin entry with the total:
    // 3 packs at 24 need 72. The count is checked before, so the product stays small.
    const bool isPriceRight = info.m_price == presentPriceOf(*item) && purchase.m_coinVec.size() == 1 &&
                              purchase.m_coinVec[0].m_value == info.m_price * info.m_count;
    return isPriceRight ? GBRT_NONE : GBRT_PRICE_CHANGE;
}

void sell(PracticeLink& link, PracticePlayer& player, const BuyGoodsMessage& purchase) {
    using namespace GOODS_REJECT_TYPE;
    if (const i32 refusal = refusalOf(purchase); refusal != GBRT_NONE)
        return link.send(RejectGoodsBuy{.m_type = refusal});
    const GoodsBuyInfo& info = purchase.m_info;
    Quartermaster stores(player);
    // take is the last check, and if it fails nothing has been handed over.
    if (!stores.take({.coinType = COIN_TYPE::COIN_CASH,
                      .amount = i64{info.m_price} * info.m_count,
                      .reason = COIN_OPERATE::SHOP_WITHDRAW}))
        return link.send(RejectGoodsBuy{.m_type = GBRT_LACK_COIN});
    stores.addItem(info.m_goodsId, info.m_count);  // the client offers to open what it has got already
    link.send(MSG_BUY_GOODS_OK_NOTIFY);
}

}  // namespace

void answerMall(PracticeLink& link, PracticePlayer& player) {
    link.on<BuyGoodsMessage>([&](const BuyGoodsMessage& purchase) { sell(link, player, purchase); });
}

void answerMallQueries(PracticeServer& server) {
    // The pages depend on the query and the item table alone, so they are served for the whole
    // server and not for each player.
    server.http().serve("/goodsshopquery.php", pageOfGoods);
    server.http().serve("/goodsshopquickquery.php", goodsOfItem);
}

}  // namespace kv
