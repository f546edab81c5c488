/*
 * Exchanges cash for gold by the lucky hand, at a price that the server sets anew for each use.
 * Opening the window sends a query, and the offer stays hidden until the state arrives. That state
 * is kept in m_state, and use() checks cash and remaining uses against it before sending the real
 * request. The gold won and the next state come as separate messages, both relayed by
 * ChargeManager: the first feeds the rising line, the second refreshes the offer.
 */
#include "recharge/GoldHandView.h"

#include "core/GameText.h"
#include "core/GlobalData.h"
#include "core/Send.h"
#include "core/Tip.h"
#include "platform/motion/Motion.h"
#include "platform/motion/SmallMotions.h"
#include "player/CharTool.h"
#include "player/CurrencyTool.h"
#include "player/PendingAnswer.h"
#include "player/VipTool.h"
#include "player/tables/LevelTables.h"
#include "protocol/EconomyCodes.h"
#include "theme/DialogBackground.h"
#include "theme/Lights.h"
#include "theme/TextLine.h"

namespace kv {

namespace {

// Shared by the layout and showResult(), which puts the line back here before each rise.
constexpr f64 RESULT_Y = 218;

auto price(f64 centreX, Colour colour) {
    auto frame = part<PriceFrame>().anchored({.top = 401, .centreX = centreX});
    // The inner image and label are reached through the node itself, while the part is still
    // returned so that the caller can name it. The cast holds because the node was made as a
    // PriceFrame just above.
    const auto controls = std::static_pointer_cast<PriceFrame>(frame.node());
    controls->imgCoinType->setSize(80, 80);
    controls->lblPrice->setFontSize(52);
    controls->lblPrice->setColour(colour);
    controls->lblPrice->setOutline(0x1c0c02, 4);
    return frame;
}

void show(PriceFrame& frame, i32 coinType, u32 amount) {
    frame.imgCoinType->setSource(CurrencyTool::getCoinTypeImagePath(coinType));
    frame.lblPrice->setText(fmt::to_string(amount));
}

}  // namespace

GoldHandFrame::GoldHandFrame() : Layout(1100, 790) {
    // The hand's pivot at 155, 350 lies near the lower edge of its 275 by 380 picture, so it sways
    // from below and not about its middle. The result line comes last, to lie over the pictures it
    // crosses.
    build({
        part<DialogBackground>(dialog3).filling(),
        part<DialogTitle>(GameText::GOLDHAND_TITLE),
        part<C2DImage>(ui("vip/hand_stage.png")).at(60, 84),
        part<C2DImage>(ui("vip/hand.png"))
            .as(NAMED(imgHand))
            .at(565, 432)
            .sized(275, 380)
            .set(&Node::setPivot, Point{155, 350}),
        part<C2DImage>(ui("vip/hand_band.png")).at(60, 374),
        part<C2DImage>(std::string("res/zh_CN/icon/charge/charge_1.png")).at(86, 132).sized(306, 250),
        part<C2DImage>(std::string("res/zh_CN/icon/item/gold.png")).at(752, 112).sized(268, 268),
        part<C2DImage>(ui("vip/hand_arrow.png")).at(475, 403),
        price(-311, 0xffffff).as(NAMED(useCoin)),
        price(336, 0xffe27a).as(NAMED(getCoin)),
        part<TextLabel>()
            .as(NAMED(lblUseTimes))
            .at(60, 530)
            .sized(980, 48)
            .set(&Label::setColour, FontDefine::FONT_COLOR_WHITE)
            .set(&Label::setAlign, TextAlign::CENTRE),
        part<C2DButton>(Btn_2_6, GameText::UI_TEXT_83).as(NAMED(btnCancel)).at(244, 624),
        part<C2DButton>(Btn_2_2, GameText::GOLDHAND_USE).as(NAMED(btnConfirm)).at(574, 624),
        part<C2DButton>(BtnClose).as(NAMED(btnClose)).anchored(CLOSE_CORNER),
        textLine({90, RESULT_Y, 920, 80}, 70, 0xffffff)
            .as(NAMED(lblResult))
            .set(&Label::setFadingColour, 0xfffbd0, 0xffb52e)
            .set(&Label::setOutline, 0x3a1602, 9)
            .set(&Label::setAlign, TextAlign::CENTRE)
            .set(&Node::setVisible, false),
    });
}

GoldHandView::GoldHandView() : CModalWindow(false) {
    showInMiddle(m_frame);
    sway(m_frame->imgHand, 3);
    glitter(*m_frame, {{214, 196}, {838, 150}, {320, 250}, {940, 230}});
    for (const auto& button : {m_frame->btnClose, m_frame->btnCancel})
        keep(button->on(EventType::TAP, [this] { closeSelf(); }));
    keep(m_frame->btnConfirm->on(EventType::TAP, [this] { use(); }));
    keep(Send::getMessage(MsgType::GOLDHAND_REC_DATA,
                          [this](const NotifyLuckyNextime& state) { showState(state); }));
    keep(Send::getMessage(MsgType::GOLDHAND_REC_RESULT,
                          [this](const NotifyLuckyResult& result) { showResult(result); }));
    // Hides the confirm button as well, so use() cannot be tapped before m_state holds the
    // server's figures.
    showOffer(false);
    // The query flag asks for the state alone; use() sends the same request without setting it.
    sendAndWait(RequestLuckyHand{.m_nIsQuery = 1}, {MSG_NOTIFY_LUCKY_NEXTTIME});
}

void GoldHandView::showOffer(bool isKnown) {
    // The members have different pointer types, so the list has to name the common Node type; it
    // could not be deduced.
    for (const std::shared_ptr<Node>& part : std::initializer_list<std::shared_ptr<Node>>{
             m_frame->useCoin, m_frame->getCoin, m_frame->lblUseTimes, m_frame->btnConfirm})
        part->setVisible(isKnown);
}

void GoldHandView::showState(const NotifyLuckyNextime& state) {
    m_state = state;
    showOffer(true);
    m_frame->lblUseTimes->setText(
        fmt::format("{}{}/{}", GameText::TIP_410, state.m_nTodayTimes, state.m_nMaxTimes));
    show(*m_frame->useCoin, COIN_TYPE::COIN_CASH, state.m_nNextCash);
    show(*m_frame->getCoin, COIN_TYPE::COIN_GOLDEN, state.m_nNextGold);
}

void GoldHandView::use() {
    // Cash is checked first, so a player who lacks it is told so even when today's uses are spent
    // as well.
    if (!CharTool::checkCurrencyEnough(COIN_TYPE::COIN_CASH, m_state.m_nNextCash))
        return CharTool::dealCashNotEnough(COIN_TYPE::COIN_CASH);
    // With 5 of 5 uses made, the request is not sent and the player hears how to get more.
    if (m_state.m_nTodayTimes >= m_state.m_nMaxTimes) return offerMoreUses();
    // Waits for the new state and not for the result, since the next use depends on the new price
    // and count.
    sendAndWait(RequestLuckyHand{}, {MSG_NOTIFY_LUCKY_NEXTTIME});  // the next price
}

/// The next VIP level allows more. Where nothing may be sold, there is no offer.
void GoldHandView::offerMoreUses() {
    if (GlobalData::isBlockFunc()) return tellPlayer(GameText::TIP_411);
    const u32 level = VipTool::getSelfVipLevel();
    // Without a template for the player's own level nothing is shown.
    if (!VipData::getTemplet(level)) return;
    // No template one level up means that the top is reached. Otherwise a player of level 3 is
    // pointed to level 4.
    if (!VipData::getTemplet(level + 1)) return tellPlayer(GameText::TIP_391);
    VipTool::showLookVipConfirm(fill(GameText::TIP_416, {{GameText::WILDCARD_NUM_1, level + 1}}), level + 1);
}

/// The line rises out of the hand. Another one begins anew.
void GoldHandView::showResult(const NotifyLuckyResult& result) {
    constexpr f64 RISE = 80;
    std::string text = GameText::TIP_417 + fmt::to_string(result.m_nGotGold);
    // The luck level is added to the text from 2 upwards; such a result also lands with a larger
    // factor, 1.4 instead of 1.15.
    if (result.m_nLuckLvl > 1) text += GameText::TIP_418 + fmt::to_string(result.m_nLuckLvl);
    const auto& line = m_frame->lblResult;
    line->setText(text);
    // An earlier result may have left the line anywhere up to 80 higher, so it is set back before
    // it rises.
    line->setY(RESULT_Y);
    line->setVisible(true);
    land(line, result.m_nLuckLvl > 1 ? 1.4 : 1.15);
    // The line climbs from 218 to 138 and is then hidden. Keeping the motion in m_float lets a new
    // result take the place of the one before.
    m_float = play(moveToY(line, RESULT_Y - RISE, {1, Ease::LINEAR}),
                   [this] { m_frame->lblResult->setVisible(false); });
}

}  // namespace kv
