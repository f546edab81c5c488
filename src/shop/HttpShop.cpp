/*
 * Asks the mall's scripts for goods, turns the XML answers into structs and sends purchases.
 * HttpShopManager asks through MallQuery, which parses the text and hands over its root; the
 * manager passes that to HttpShopModel, which replaces its list and then announces the page.
 * ShopTool picks the price that holds and makes the purchase message from the chosen goods.
 */
#include "shop/HttpShop.h"

#include <cmath>
#include <fmt/format.h>
#include <limits>

#include "core/CLog.h"
#include "core/GameDefine.h"
#include "player/CharModel.h"
#include "player/PendingAnswer.h"
#include "protocol/StoreMessages.h"
#include "shop/ShopModel.h"

namespace kv {

namespace {

/// The whole part of the attribute. A negative one wraps in an unsigned field.
i64 wholeOf(pugi::xml_attribute attribute) {
    // Keeps the cast within the range of an i64, beyond which it would be undefined. NaN fails the
    // comparison as well and gives 0. The cast cuts towards zero, so 2.9 becomes 2 and -2.9
    // becomes -2.
    constexpr f64 MOST = 1e15;
    const f64 value = attribute.as_double();
    return std::abs(value) < MOST ? i64(value) : 0;
}

}  // namespace

void HttpGoodsStruct::fillGoodStruct(pugi::xml_node goods) {
    const auto read = [&](const char* name, auto& field) {
        using Field = std::remove_reference_t<decltype(field)>;
        // A flag is set by a number equal to 1; with 2 it stays false, and so it does with the
        // word true, which doesn't read as a number.
        if constexpr (std::is_same_v<Field, bool>)
            field = goods.attribute(name).as_double() == 1;
        else if constexpr (std::is_same_v<Field, std::string>)
            field = goods.attribute(name).as_string();
        else
            field = Field(wholeOf(goods.attribute(name)));
    };
    // A name that isn't found gives 0 or an empty text without a log, so a slip in one goes
    // unnoticed. Some differ from their field, such as space_count for limitCount.
    read("goods_id", goodsId);
    read("slot_no", slotNo);
    read("template_oid", templetId);
    read("count_1", count1);
    read("count_2", count2);
    read("count_3", count3);
    read("coin_type", coinType);
    read("price1", price1);
    read("price2", price2);
    read("price3", price3);
    read("second_label", secondLabel);
    read("goods_type", goodsType);
    read("is_agio", isAgio);
    read("is_new", isNew);
    read("is_hot", isHot);
    read("is_limit_time", isLimitTime);
    read("is_limit_count", isLimitCount);
    read("space_count", limitCount);
    read("agio_price1", agioPrice1);
    read("agio_price2", agioPrice2);
    read("agio_price3", agioPrice3);
    read("limit_level", limitLevel);
    read("coin_type2", coinType2);
    read("price2_1", price2_1);
    read("price2_2", price2_2);
    read("price2_3", price2_3);
    read("agio_price2_1", agioPrice2_1);
    read("agio_price2_2", agioPrice2_2);
    read("agio_price2_3", agioPrice2_3);
    read("char_limit_count", charLimitCount);
    read("char_limit_cyc", charLimitCyc);
    read("char_count", charBuyCount);
    read("sale_time", saleTime);
    read("sale_time_out", saleTimeOut);
    // Here a missing attribute and a 0 mean different things, which read can't tell apart: missing
    // leaves isCashOnly false, 0 makes it true.
    const auto canUseGift = goods.attribute("can_use_gift");
    isCashOnly = canUseGift && canUseGift.as_double(1) == 0;
}

HttpShopModel& HttpShopModel::getInstance() {
    static HttpShopModel model;
    return model;
}

// An empty node is allowed: it has neither attributes nor children, so the list ends up empty and
// the listeners are still told. The message goes out last, when amount and list belong together.
void HttpShopModel::setGoodsInfo(pugi::xml_node answer) {
    m_allGoodsNum = u32(wholeOf(answer.attribute("amount")));
    m_goodsList.clear();
    for (const auto element : answer.children())
        if (element.type() == pugi::node_element) m_goodsList.emplace_back().fillGoodStruct(element);
    dispatchMsg(HttpShopEvent::PAGE_INIT);
}

void MallQuery::ask(const std::string& script, const FetchRequest::Fields& fields,
                    std::function<void(pugi::xml_node root)> take) {
    m_query.ask(script, fields, [take = std::move(take)](const auto& answer) {
        pugi::xml_document document;
        // A missing answer is parsed as an empty text, which fails just as a broken one does.
        const auto result = document.load_string(answer.value_or("").c_str());
        if (answer && answer->empty())
            CLog::log(fmt::format("商城地址{}\n商品信息数据为空", GameDefine::queryUrl), "MallQuery");
        else if (!result)
            CLog::log(result.description(), "MallQuery");
        // The node points into the local document, so take must copy what it needs before it
        // returns.
        take(result ? document.document_element() : pugi::xml_node());
        return bool(result);
    });
}

void HttpShopManager::requestShopTank(i32 firstLabel, i32 secondLabel, i32 page, i32 count) {
    m_query.ask("/goodsshopquery.php",
                {{"gt", std::to_string(firstLabel)},
                 {"st", std::to_string(secondLabel)},
                 {"p", std::to_string(page)},
                 {"r", std::to_string(count)},
                 {"char", CharModel::getInstance().charUuid()}},
                [this](pugi::xml_node answer) {
                    // The model outlives the window and may still hold goods from an earlier
                    // visit. So the first answer is passed on even when it can't be read, which
                    // empties the list and lets the view draw itself.
                    const bool isFirst = !std::exchange(m_hasAnswered, true);
                    if (answer || isFirst) HttpShopModel::getInstance().setGoodsInfo(answer);
                });
}

i32 ShopTool::getSinglePrice(const HttpGoodsStruct& goods) {
    return goods.isAgio ? goods.agioPrice1 : goods.price1;
}

void ShopTool::buyOneItem(const HttpGoodsStruct& goods, i64 count) {
    const i32 price = getSinglePrice(goods);
    // The i64 count widens the product, so it can be checked before it is cut to 32 bits. Five at
    // 30 send a price of 30, a count of 5 and a sum of 150; a sum of 3000000000 is over the limit
    // and ends here.
    const i64 total = price * count;
    if (total < 0 || total > std::numeric_limits<i32>::max()) return;
    const BuyGoodsMessage purchase{.m_type = GOODS_BUY_TYPE::GBT_SHOP_BUY,
                                   .m_info = {.m_goodsId = goods.goodsId,
                                              .m_coinType = u32(goods.coinType),
                                              .m_price = price,
                                              .m_count = i32(count)},
                                   .m_coinVec = {{u32(goods.coinType), i32(total)}}};
    // The item is noted once the purchase is on its way; if ask declines, the note of the earlier
    // one stays.
    if (!PendingAnswer::of<BuyGoodsMessage>().ask(purchase, {MSG_BUY_GOODS_OK_NOTIFY, MSG_BUY_GOODS_REJECT}))
        return;
    ShopModel::getInstance().lastBuyItemId = goods.templetId;
}

}  // namespace kv
