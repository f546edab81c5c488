/*
 * Asks the player to confirm the purchase of one offer of a store, and sends the request. The
 * constructor fills the dialog from the offer; buy() then checks the money and the offer before
 * anything is sent. The window keeps its own copy of the goods, since the tap comes long after the
 * constructor.
 */
#include "shop/BuyItemAskView.h"

#include "core/GameText.h"
#include "core/Tip.h"
#include "player/CharTool.h"
#include "player/CurrencyTool.h"
#include "player/ItemTool.h"
#include "player/PendingAnswer.h"
#include "player/tables/ItemTables.h"
#include "protocol/EconomyCodes.h"
#include "theme/Celebration.h"
#include "theme/DialogBackground.h"

namespace kv {

BuyItemsAskFrame::BuyItemsAskFrame() : Layout(684, 850) {
    build({
        part<DialogBackground>(dialog3).filling(),
        part<C2DButton>(BtnClose).as(NAMED(btnClose)).anchored(CLOSE_CORNER),
        part<ItemInfoFrame>().as(NAMED(frmItemInfo)).at(42, 44),
        part<TextLabel>()
            .as(NAMED(lblCount))
            .at(42, 674)
            .sized(250, 44)
            .set(&Label::setFontSize, 34)
            .set(&Label::setColour, 0xc1fbff)
            .set(&Label::setShrinking, true),
        part<PriceFrame>().as(NAMED(cvsPrice)).at(38, 720),
        part<C2DButton>(Btn_2_3, GameText::CONTROL_TEXT150).as(NAMED(btnConfirm)).at(304, 674).scaled(0.8),
    });
    // The label belongs to the PriceFrame, which exists only once build has run.
    cvsPrice->lblPrice->setFontSize(46);
    cvsPrice->lblPrice->setOutline(Tone::DARK, 2.5);
}

BuyItemAskView::BuyItemAskView(const GoodsStruct& goods) : CModalWindow(false), m_goodsStruct(goods) {
    showInMiddle(m_frmAsk);
    keep(m_frmAsk->btnClose->on(EventType::TAP, [this] { closeSelf(); }));
    const STORE_GOODS& offer = goods.m_goods;
    // For an unknown item the dialog stays without details, and the confirm button does nothing,
    // because its handler is added last. The close button is connected before this and still
    // works.
    if (!ItemTempletData::getTemplet(offer.m_nItemId)) return;
    m_proxyItemInfo.setItem(offer.m_nItemId, i32(ItemTool::getItemNum(offer.m_nItemId)));
    m_frmAsk->lblCount->setText(fill(GameText::SHOP_TIP4, {{GameText::WILDCARD_NUM_1, offer.m_nQuantity}}));
    m_frmAsk->cvsPrice->imgCoinType->setSource(CurrencyTool::getCoinTypeImagePath(offer.m_nCurrency));
    m_frmAsk->cvsPrice->lblPrice->setText(fmt::to_string(offer.m_nPrice));
    keep(m_frmAsk->btnConfirm->on(EventType::TAP, [this] { buy(); }));
}

void BuyItemAskView::buy() {
    const STORE_GOODS& offer = m_goodsStruct.m_goods;
    // With too little money nothing is sent, and this method leaves the window open.
    if (!CharTool::checkCurrencyEnough(offer.m_nCurrency, offer.m_nPrice))
        return CharTool::dealCashNotEnough(offer.m_nCurrency);
    // The server only hears of the place, where something else may lie by now.
    if (ShopModel::getInstance().isStillOffered(m_goodsStruct)) {
        // The request names the store and the position, but neither item nor price. Either of the
        // two messages counts as its answer: the confirmation or the store's error.
        sendAndWait(RequestStorePurchase{.m_storeType = u16(m_goodsStruct.m_storeType),
                                         .m_itemPos = u16(m_goodsStruct.m_pos)},
                    {MSG_CONFIRM_STORE_PURCHASE, MSG_NOTIFY_STORE_ERROR});
        flyOncePaid(COIN_OPERATE::STORE_PURCHASE_COST, {m_frmAsk->cvsPrice});
    } else {
        tellPlayer(GameText::TIP_55);
    }
    // An offer that is gone closes the window, too, as its details no longer hold.
    closeSelf();
}

}  // namespace kv
