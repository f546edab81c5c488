/*
 * Offers stamina for cash and sends the purchase request. PayPowerFrame lays out the dialog
 * without price or question; BuyThewView fills these in from the price it reads on opening, and
 * connects the buttons. That price is kept for the life of the window and compared with the
 * current one before anything is bought, so the player pays only what was shown.
 */
#include "campaign/BuyThewView.h"

#include "core/FontDefine.h"
#include "core/GameText.h"
#include "platform/motion/SmallMotions.h"
#include "player/CharTool.h"
#include "player/CurrencyTool.h"
#include "player/VipTool.h"
#include "player/tables/LevelTables.h"
#include "protocol/EconomyCodes.h"
#include "theme/Celebration.h"
#include "theme/DialogBackground.h"
#include "theme/Labels.h"

namespace kv {

namespace {

std::string question(u32 price) {
    const u32 vipLevel = VipTool::getSelfVipLevel();
    const VipTemplet* vip = VipData::getTemplet(vipLevel);
    // Without a VIP level, or without a row for it, the text names just the price.
    if (vipLevel == 0 || !vip) return fill(GameText::UI_TEXT_133, {{GameText::WILDCARD_NUM_1, price}});
    const i64 bought = CharTool::getLimitCount(LIMIT_ID_TYPE::CHAR_BUY_THEW);
    // Third comes what is left of the VIP allowance: 5 allowed and 2 bought leave 3. If more were
    // bought than the level allows, it shows 0 instead of a negative number.
    return fill(GameText::UI_TEXT_27, {{GameText::WILDCARD_NUM_1, price},
                                       {GameText::WILDCARD_NUM_2, bought},
                                       {GameText::WILDCARD_NUM_3, std::max<i64>(0, vip->nBuyThew - bought)}});
}

}  // namespace

PayPowerFrame::PayPowerFrame() : Layout(1000, 550) {
    build({
        part<DialogBackground>(dialog3).filling(),
        part<DialogTitle>(GameText::CAMPAIGN_BUY_STAMINA),
        part<C2DImage>(ui("instance/offer_stamina.png")).at(60, 84),
        part<NumLabel>("+100")
            .as(NAMED(lblGain))
            .at(60, 406)
            .sized(268, 76)
            .set(&Label::setFontSize, 64)
            .set(&Label::setAlign, TextAlign::CENTRE)
            .set(&Label::setFadingColour, 0xfffbd0, 0xffb020)
            .set(&Label::setOutline, 0x4a2002, 4),
        part<TextLabel>("")
            .as(NAMED(txtContent))
            .at(362, 84)
            .sized(568, 284)
            .set(&Label::setFontSize, 37)
            .set(&Label::setWrapping, true)
            .set(&Label::setShrinking, true)
            .set(&Label::setAlign, TextAlign::CENTRE)
            .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE)
            .set(&Label::setColour, FontDefine::FONT_COLOR_WHITE),
        part<C2DButton>(Btn_2_6, GameText::UI_TEXT_83).as(NAMED(btnCancel)).at(352, 392),
        part<C2DButton>(Btn_2_2)
            .as(NAMED(btnBuy))
            .at(658, 392)
            .with({part<C2DImage>(CurrencyTool::getCoinTypeImagePath(COIN_TYPE::COIN_CASH))
                       .at(52, 11)
                       .sized(72, 72)
                       .touch(Touch::NONE)}),
        part<C2DButton>(BtnClose).as(NAMED(btnClose)).anchored(CLOSE_CORNER),
    });
}

BuyThewView::BuyThewView() : CModalWindow(false), m_price(CharTool::getBuyThewDiamond()) {
    showInMiddle(m_frame);
    land(m_frame->lblGain, 1.5, 0.2);
    m_frame->txtContent->setText(question(m_price));
    // The leading spaces push the number to the right, clear of the coin picture that lies on the
    // left of the button.
    m_frame->btnBuy->caption()->setText("     " + std::to_string(m_price));
    for (const auto& button : {m_frame->btnCancel, m_frame->btnClose})
        keep(button->on(EventType::TAP, [this] { closeSelf(); }));
    keep(m_frame->btnBuy->on(EventType::TAP, [this] { buy(); }));
}

void BuyThewView::buy() {
    // The price may have changed while the window was open. Then no request goes out, and the
    // window closes; opening it again reads the new price.
    if (!CharTool::checkPriceIsSame(m_price, CharTool::getBuyThewDiamond())) return closeSelf();
    // Too little cash also ends the purchase, but this window stays open.
    if (!CharTool::checkCurrencyEnough(COIN_TYPE::COIN_CASH, m_price))
        return CharTool::dealCashNotEnough(COIN_TYPE::COIN_CASH);
    CharTool::reqBuyThew();
    // The label is handed over before the window closes, since the frame belongs to the window.
    flyOncePaid(COIN_OPERATE::CO_BUY_THEW, {m_frame->lblGain});
    closeSelf();
}

}  // namespace kv
