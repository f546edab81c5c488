/*
 * Lets the player choose how many of a stack to sell or use, and sends the request. ItemCountView
 * does the shared part: it fills the item, limits the stepper to the stack and, on confirming,
 * finds the slot and calls request(), which the sale and use windows each supply. The layouts are
 * split in the same way, with a common frame that each kind extends. An item without a table row
 * leaves a window that can only be closed.
 */
#include "bag/ItemCountView.h"

#include "core/GameText.h"
#include "platform/motion/SmallMotions.h"
#include "player/CurrencyTool.h"
#include "player/ItemTool.h"
#include "player/PendingAnswer.h"
#include "protocol/EconomyCodes.h"
#include "theme/Celebration.h"
#include "theme/DialogBackground.h"
#include "theme/TextLine.h"

namespace kv {

namespace {

// INNER leaves 60 on either side of 720. RIGHT_MARGIN also serves as a left position: the stepper,
// 540 wide from 90, ends at 630, 90 short of the edge.
constexpr f64 WIDTH = 720, LEFT = 60, INNER = 600, RIGHT_MARGIN = 90;

auto quiet(const std::string& text, f64 size) {
    return part<TextLabel>(text)
        .set(&Label::setFontSize, size)
        .set(&Label::setBold, false)
        .set(&Label::setColour, Tone::QUIET)
        .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE);
}

}  // namespace

// ---- the layouts

ItemCountFrame::ItemCountFrame(f64 height, const std::string& action, f64 stepperY) : Layout(WIDTH, height) {
    // The outline grows with the font: size 36 gets 2, size 50 about 2.8.
    const auto text = [](f64 y, f64 high, f64 size, Colour colour) {
        return part<TextLabel>()
            .at(268, y)
            .sized(372, high)
            .set(&Label::setFontSize, size)
            .set(&Label::setColour, colour)
            .set(&Label::setOutline, Tone::DARK, size / 18)
            .set(&Label::setShrinking, true);
    };
    // The dialog background must stay the first child, because the derived frames insert their
    // panels at index 1, right above it.
    build({
        part<DialogBackground>(dialog3).filling(),
        part<DialogTitle>(action),
        part<C2DButton>(BtnClose).as(NAMED(btnClose)).anchored(CLOSE_CORNER),
        part<C2DImage>(ui("bag/item_plate.png")).at(LEFT, 78),
        part<BagItemFrame>().as(NAMED(frmItem)).at(74, 89),
        text(108, 64, 50, FontDefine::FONT_COLOR_WHITE).as(NAMED(lblName)),
        text(178, 48, 36, 0x8fdcec).as(NAMED(lblNum)),
        part<CountStepper>().as(NAMED(stpCount)).at(RIGHT_MARGIN, stepperY).sized(540, 84),
        part<C2DButton>(Btn_2_3, action)
            .as(NAMED(btnConfirm))
            .anchored({.bottom = 48, .centreX = 0})
            .scaled(0.8),
    });
}

BagItemSellFrame::BagItemSellFrame() : ItemCountFrame(800, GameText::UI_TEXT_102, 384) {
    // The base constructor has already added the stepper and the button. Index 1 puts the inset
    // behind them; appended, it would cover the stepper, which at y = 384 lies within its span of
    // 288 to 618.
    const auto inset = part<C2DBitmapImage>(ui("public/inset.png")).at(LEFT, 288).sized(INNER, 330).node();
    addAt(inset, 1);
    build({
        quiet(GameText::BAG_PRICE_OF_ONE, 34).at(RIGHT_MARGIN, 304).sized(200, 64),
        part<PriceFrame>().as(NAMED(frmSinglePrice)).anchored({.right = RIGHT_MARGIN, .top = 304}),
        part<C2DImage>(ui("public/line4.png")).at(84, 476).sized(552, 28),
        textLine({RIGHT_MARGIN, 514, 260, 80}, 38, FontDefine::FONT_COLOR_WHITE).as(NAMED(lblGetCoinDesc)),
        part<PriceFrame>().as(NAMED(frmGetCoin)).anchored({.right = RIGHT_MARGIN, .top = 516}),
    });
    // Sets the total apart from the price of one, which uses the same PriceFrame. This has to
    // follow build(), which fills frmGetCoin.
    frmGetCoin->imgCoinType->setSize(76, 76);
    frmGetCoin->lblPrice->setFontSize(58);
    frmGetCoin->lblPrice->setColour(Tone::GOLD);
    frmGetCoin->lblPrice->setOutline(Tone::DARK, 2.5);
}

UseItemFrame::UseItemFrame() : ItemCountFrame(650, GameText::UI_TEXT_101, 356) {
    const auto panel = part<Node>()
                           .at(LEFT, 288)
                           .sized(INNER, 176)
                           .with({part<DialogBackground>(BlueEdgeBlackContent)})
                           .node();
    // Slipped in behind the stepper as in the sale frame: the panel spans 288 to 464 and the
    // stepper 356 to 440.
    addAt(panel, 1);
    build({quiet(GameText::BAG_USE_COUNT, 32)
               .at(RIGHT_MARGIN, 300)
               .sized(540, 44)
               .set(&Label::setAlign, TextAlign::CENTRE)});
}

// ---- the windows

ItemCountView::ItemCountView(const ItemPtr& item, const std::shared_ptr<ItemCountFrame>& frame)
    : CModalWindow(false),
      m_templet(item ? ItemTempletData::getTemplet(item->m_templateId) : nullptr),
      m_itemInst(item),
      m_frame(frame),
      m_proxyItem(frame->frmItem) {
    showInMiddle(m_frame);
    keep(m_frame->btnClose->on(EventType::TAP, [this] { closeSelf(); }));
    // confirm() ends in the request() of the derived window. A tap comes after construction, so
    // the override is in place by then.
    keep(m_frame->btnConfirm->on(EventType::TAP, [this] { confirm(); }));
    // Everything below needs the table row. Both buttons are already connected, but confirm()
    // makes the same check and does nothing.
    if (!m_templet) return;
    m_proxyItem.setItem(item->m_templateId);
    m_frame->lblName->setText(m_templet->szName);
    m_frame->lblNum->setText(fill(GameText::UI_TEXT_13, {{GameText::WILDCARD_NUM_1, item->m_count}}));
    // The stepper can't go beyond the stack as it was when the window opened.
    m_frame->stpCount->setLargest(item->m_count);
}

void ItemCountView::confirm() {
    if (!m_templet) return;
    const i32 container = static_cast<i32>(m_templet->nContType);
    // The slot is looked up now and by uuid, as the item may have moved since the window opened.
    // If it is gone, the slot is negative, nothing is sent and the window stays.
    const i32 slot = ItemTool::getSlot(container, m_itemInst->m_itemUuid);
    if (slot < 0) return;
    request(container, slot, static_cast<i32>(m_frame->stpCount->count()));
    closeSelf();
}

// Hands on to the second constructor so that one frame is made before the base needs it. The base
// and m_frmSell then hold the same object, the latter with the type that knows the price fields.
SellItemView::SellItemView(const ItemPtr& item) : SellItemView(item, std::make_shared<BagItemSellFrame>()) {}

SellItemView::SellItemView(const ItemPtr& item, const std::shared_ptr<BagItemSellFrame>& frame)
    : ItemCountView(item, frame), m_frmSell(frame) {
    // The base constructor returns early on a missing row, but this one still runs, so it needs
    // its own check. It also keeps showIncome() from being connected without a row.
    if (!m_templet) return;
    const i32 coinType = ItemTool::getItemSellCoinType(static_cast<i32>(m_templet->nType));
    for (const auto& price : {m_frmSell->frmSinglePrice, m_frmSell->frmGetCoin})
        price->imgCoinType->setSource(CurrencyTool::getCoinTypeImagePath(coinType));
    m_frmSell->frmSinglePrice->lblPrice->setText(fmt::to_string(m_templet->iSalePrice));
    m_frmSell->lblGetCoinDesc->setText(
        fill(GameText::UI_TEXT_137, {{GameText::WILDCARD_COIN_TYPE, CurrencyTool::getCoinName(coinType)}}));
    keep(m_frmSell->stpCount->on(EventType::CHANGE, [this] {
        showIncome();
        land(m_frmSell->frmGetCoin);
    }));
    // Shows the total for the starting count, before any change of the stepper.
    showIncome();
}

void SellItemView::showIncome() {
    // Price of one times the chosen count: 25 each and a count of 4 show 100. Needs m_templet,
    // which both callers have through the check in the constructor.
    m_frmSell->frmGetCoin->lblPrice->setText(
        fmt::to_string(m_templet->iSalePrice * m_frmSell->stpCount->count()));
}

void SellItemView::request(i32 container, i32 slot, i32 count) {
    // Set up before the request goes out, so that it is ready when the payment arrives.
    flyOncePaid(COIN_OPERATE::ITEM_SALE_GET, {m_frmSell->frmGetCoin});
    // A sale can leave part of the stack or none of it, so both the update and the deletion of an
    // item are named as answers.
    sendAndWait(RequestSaleItem{.m_contType = static_cast<u32>(container), .m_saleVec = {{slot, count}}},
                {MSG_UPDATE_ITEM_INSTANCE, MSG_NOTIFY_ITEM_DELETE});
}

// Keeps no handle of its own on the frame, since the fields of the common frame are enough here.
UseItemView::UseItemView(const ItemPtr& item) : ItemCountView(item, std::make_shared<UseItemFrame>()) {}

void UseItemView::request(i32 container, i32 slot, i32 count) {
    constexpr u32 NO_TARGET = 0;
    // The request has a place for a target, which an item used from this window doesn't have.
    ItemTool::sendUseItemRequest(container, slot, NO_TARGET, count);
}

}  // namespace kv
