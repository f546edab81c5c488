/*
 * Sells a single item in a small dialog, without a visit to the mall. The constructor opens the
 * dialog with the offer hidden and asks the mall for the wanted item; take reads the answer into
 * m_goods, and showGoods then fills in the texts and reveals the offer. Changes of the count go
 * through showTotal, and buy checks the cash before ShopTool sends the purchase. The message that
 * the purchase went through closes the dialog.
 */
#include "shop/QuickBuyItemView.h"

#include "core/CLog.h"
#include "core/GameText.h"
#include "core/Tip.h"
#include "player/CharModel.h"
#include "player/CharTool.h"
#include "player/CurrencyTool.h"
#include "player/ItemTool.h"
#include "player/PendingAnswer.h"
#include "player/tables/ItemTables.h"
#include "protocol/EconomyCodes.h"
#include "protocol/StoreMessages.h"
#include "theme/DialogBackground.h"

namespace kv {

BuyItemFrame::BuyItemFrame() : Layout(760, 620) {
    const auto caption = [](const std::string& text) {
        return part<TextLabel>(text)
            .set(&Label::setFontSize, 30)
            .set(&Label::setColour, 0xa9c6d8)
            .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE);
    };
    build({
        part<DialogBackground>(dialog3).filling(),
        part<DialogTitle>(GameText::SHOP_QUICK_BUY),
        part<C2DButton>(BtnClose).as(NAMED(btnClose)).anchored(CLOSE_CORNER),
        part<C2DImage>(ui("bag/item_plate.png")).at(80, 78),
        part<BagItemFrame>().as(NAMED(frmItem)).at(94, 89),
        part<TextLabel>()
            .as(NAMED(lblName))
            .at(286, 88)
            .sized(380, 62)
            .set(&Label::setFontSize, 48)
            .set(&Label::setOutline, Tone::DARK, 3)
            .set(&Label::setShrinking, true),
        part<TextLabel>()
            .as(NAMED(lblNum))
            .at(286, 150)
            .sized(380, 48)
            .set(&Label::setFontSize, 34)
            .set(&Label::setColour, FontDefine::FONT_COLOR_WHITE)
            .set(&Label::setOutline, Tone::DARK, 2)
            .set(&Label::setShrinking, true),
        caption(GameText::BAG_PRICE_OF_ONE).at(286, 202).sized(120, 52).set(&Label::setShrinking, true),
        part<PriceFrame>().as(NAMED(frmSinglePrice)).at(412, 202).scaled(0.81),
        part<CountStepper>().as(NAMED(stpCount)).at(80, 298).sized(600, 84),
        caption(GameText::SHOP_TOTAL).at(80, 424).sized(200, 44),
        part<PriceFrame>().as(NAMED(frmTotalPrice)).at(76, 470),
        part<C2DButton>(Btn_2_3, GameText::CONTROL_TEXT150).as(NAMED(btnConfirm)).at(342, 428).scaled(0.8),
    });
    // Must follow build, which gives frmTotalPrice its value. The total is set larger and in gold
    // to stand out from the price of one.
    frmTotalPrice->lblPrice->setFontSize(56);
    frmTotalPrice->lblPrice->setColour(Tone::GOLD);
    frmTotalPrice->lblPrice->setOutline(0x3a1c00, 3);
}

QuickBuyItemView::QuickBuyItemView(const BuyMeterialStruct& wanted) : CModalWindow(false), m_wanted(wanted) {
    showInMiddle(m_frmBuy);
    // Prices, stepper and button stay hidden until the mall has answered, as there is nothing to
    // count or buy before.
    showOffer(false);
    keep(m_frmBuy->btnClose->on(EventType::TAP, [this] { closeSelf(); }));
    keep(m_frmBuy->btnConfirm->on(EventType::TAP, [this] { buy(); }));
    keep(m_frmBuy->stpCount->on(EventType::CHANGE, [this] { showTotal(); }));
    // Success closes the dialog. A rejected purchase has no handler here, so the dialog stays open
    // for another try.
    keep(NetMsg::after(MSG_BUY_GOODS_OK_NOTIFY, [this] { closeSelf(); }));
    PendingAnswer::of<BuyGoodsMessage>().rest(m_frmBuy->btnConfirm);
    m_query.ask("/goodsshopquickquery.php",
                {{"gt", std::to_string(GOODS_LABEL_TYPE::GLT_LABEL_SHORTCUT)},
                 {"st", "0"},
                 {"tid", std::to_string(wanted.itemId)}},
                [this](pugi::xml_node answer) { take(answer); });
}

void QuickBuyItemView::release() {
    // The query's callback captures this and writes to the frame, so it is cut off before anything
    // else is released.
    m_query.release();
    m_proxyItem.release();
    CModalWindow::release();
}

void QuickBuyItemView::take(pugi::xml_node answer) {
    // Closes without a word, since MallQuery has already seen to it that the player is told.
    if (!answer) return closeSelf();
    // Takes the first element under the root and skips text or comments before it; further
    // elements are ignored.
    const auto goods =
        answer.find_child([](pugi::xml_node node) { return node.type() == pugi::node_element; });
    if (!goods) {
        CLog::log("找不到对应的快速购买商品：" + std::to_string(m_wanted.itemId), className());
        tellPlayer(GameText::TIP_343);
        return closeSelf();
    }
    // The node lives no longer than this call, so its values are copied into m_goods here.
    m_goods.emplace().fillGoodStruct(goods);
    showGoods();
}

void QuickBuyItemView::showOffer(bool isKnown) {
    // The list type is spelled out because the parts are of different classes and a bare braced
    // list of them has no common type to deduce.
    for (const std::shared_ptr<Node>& part : std::initializer_list<std::shared_ptr<Node>>{
             m_frmBuy->frmSinglePrice, m_frmBuy->frmTotalPrice, m_frmBuy->stpCount, m_frmBuy->btnConfirm})
        part->setVisible(isKnown);
}

void QuickBuyItemView::showGoods() {
    showOffer(true);
    const std::string coin = CurrencyTool::getCoinTypeImagePath(m_goods->coinType);
    for (const auto& price : {m_frmBuy->frmSinglePrice, m_frmBuy->frmTotalPrice})
        price->imgCoinType->setSource(coin);
    // The limit is in place before the wanted count is set further down.
    m_frmBuy->stpCount->setLargest(largestCount());
    m_proxyItem.setItem(m_goods->templetId);
    const auto* item = ItemTempletData::getTemplet(m_goods->templetId);
    if (!item) return;
    m_frmBuy->lblName->setText(item->szName);
    m_frmBuy->lblName->setColour(ItemTool::getQualityColor(item->iQuality));
    m_frmBuy->lblNum->setText(
        fill(GameText::UI_TEXT_13, {{GameText::WILDCARD_NUM_1, ItemTool::getItemNum(item->nItemId)}}));
    m_frmBuy->frmSinglePrice->lblPrice->setText(fmt::to_string(ShopTool::getSinglePrice(*m_goods)));
    m_frmBuy->stpCount->setCount(m_wanted.count);
    showTotal();
}

/// As many as the diamonds are enough for at the full price.
i64 QuickBuyItemView::largestCount() const {
    // Upper end for rich players: 100000 in cash at a price of 30 would pay for 3333, but 999 is
    // the result.
    constexpr i64 MOST = 999;
    if (m_goods->coinType != COIN_TYPE::COIN_CASH) {
        CLog::log("未处理的货币类型：" + std::to_string(m_goods->coinType), className());
        return 0;
    }
    // With 250 in cash and a price1 of 30 the result is 8, even if a lower agioPrice1 would allow
    // more. With 10 in cash the division gives 0 and the clamp lifts it to 1, so the player can
    // still tap and be told in buy that the cash is short. A price of 0 gives 1 and is kept away
    // from the division.
    return m_goods->price1 > 0 ? std::clamp<i64>(CharModel::getInstance().cash / m_goods->price1, 1, MOST)
                               : 1;
}

void QuickBuyItemView::showTotal() const {
    // The stepper's handler is in place before the mall answers, and total reads m_goods without a
    // check of its own.
    if (m_goods) m_frmBuy->frmTotalPrice->lblPrice->setText(fmt::to_string(total()));
}

void QuickBuyItemView::buy() {
    // Without a template showGoods has stopped before writing name and prices, so nothing is sold
    // that the player couldn't see described.
    if (!m_goods || !ItemTempletData::getTemplet(m_goods->templetId)) return;
    if (m_goods->coinType != COIN_TYPE::COIN_CASH) {
        CLog::log("未处理的货币类型：" + std::to_string(m_goods->coinType), className());
        return closeSelf();
    }
    // Compared at the price that holds now, discount included, unlike the limit of the stepper.
    if (CharModel::getInstance().cash < total()) return CharTool::dealCashNotEnough(COIN_TYPE::COIN_CASH);
    ShopTool::buyOneItem(*m_goods, m_frmBuy->stpCount->count());
}

}  // namespace kv
