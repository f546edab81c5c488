/*
 * Shows a list of items with the sum of their prices, and sells them all in one request when the
 * player confirms. The constructor fills the row and adds up the sum; sell() goes through the same
 * list again, but looks up each slot only then. The two views at the end differ just in the text
 * that takes the sum.
 */
#include "bag/SellCoinItemView.h"

#include "core/GameText.h"
#include "player/ItemTool.h"
#include "player/PendingAnswer.h"
#include "player/tables/ItemTables.h"
#include "protocol/EconomyCodes.h"
#include "theme/Celebration.h"
#include "theme/DialogBackground.h"

namespace kv {

SellItemFrame::SellItemFrame() : Layout(1000, 600) {
    build({
        part<DialogBackground>(dialog3).filling(),
        part<DialogTitle>(GameText::CONTROL_TEXT119),
        part<C2DButton>(BtnClose).as(NAMED(btnClose)).anchored(CLOSE_CORNER),
        part<C2DImage>(ui("bag/sell_counter.png")).at(60, 76),
        part<Row>(8.0).as(NAMED(grpItem)).anchored({.bottom = 300, .centreX = 0}).touch(Touch::CHILDREN),
        part<TextLabel>()
            .as(NAMED(lblSellDesc))
            .at(60, 356)
            .sized(880, 64)
            .set(&Label::setFontSize, 46)
            .set(&Label::setColour, Tone::GOLD)
            .set(&Label::setOutline, Tone::DARK, 3)
            .set(&Label::setAlign, TextAlign::CENTRE)
            .set(&Label::setShrinking, true),
        part<C2DButton>(Btn_2_3, GameText::UI_TEXT_102).as(NAMED(btnConfirm)).at(331, 430).scaled(0.8),
    });
}

SellCoinItemBase::SellCoinItemBase(const ItemList& items, const std::string& income)
    : CModalWindow(false), m_itemList(items) {
    showInMiddle(m_frmSell);
    i64 sum = 0;
    for (const ItemPtr& item : m_itemList) {
        const auto cell = std::make_shared<BagItemNumFrame>();
        m_frmSell->grpItem->add(cell);
        m_arrItemProxy.emplace_back(cell).setItem(item->m_templateId, item->m_count);
        // An item that the tables don't know still gets a cell, but adds nothing to the sum. The
        // price is widened before it is multiplied: 30000 times 100000 is 3000000000, more than an
        // i32 can hold.
        if (const ItemTemplet* row = ItemTempletData::getTemplet(item->m_templateId))
            sum += i64{row->iSalePrice} * item->m_count;
    }
    constexpr f64 COUNTER = 840, CELL_SCALE = 0.95;
    // The width is known only once all cells are in. A row 1200 wide shrinks to 840 / 1200 = 0.7,
    // one of 500 stops at 0.95. The lower bound of 1 keeps an empty row from dividing by zero.
    m_frmSell->grpItem->setScale(std::min(CELL_SCALE, COUNTER / std::max(1.0, m_frmSell->grpItem->width())));
    m_frmSell->lblSellDesc->setText(fill(income, {{GameText::WILDCARD_NUM_1, sum}}));
    keep(m_frmSell->btnClose->on(EventType::TAP, [this] { closeSelf(); }));
    keep(m_frmSell->btnConfirm->on(EventType::TAP, [this] { sell(); }));
}

void SellCoinItemBase::sell() {
    RequestSaleItem request{.m_contType = CONTAINER_TYPE::CT_GROCERY};
    // A negative slot means that the item isn't in the container any more; it is left out and the
    // others are still sold.
    for (const ItemPtr& item : m_itemList)
        if (const i32 slot = ItemTool::getSlot(CONTAINER_TYPE::CT_GROCERY, item->m_itemUuid); slot >= 0)
            request.m_saleVec.push_back({slot, item->m_count});
    // With nothing left to sell no request goes out. The window closes in any case, whether or not
    // the sale went through.
    if (!request.m_saleVec.empty() &&
        sendAndWait(request, {MSG_UPDATE_ITEM_INSTANCE, MSG_NOTIFY_ITEM_DELETE}))
        flyOncePaid(COIN_OPERATE::ITEM_SALE_GET, {m_frmSell->lblSellDesc});
    closeSelf();
}

SellGoldItemView::SellGoldItemView(const ItemList& items) : SellCoinItemBase(items, GameText::UI_TEXT_76) {}

SellDiamondItemView::SellDiamondItemView(const ItemList& items)
    : SellCoinItemBase(items, GameText::UI_TEXT_136) {}

}  // namespace kv
