/*
 * Two tappable cards are laid out on a stage, and each sends the message that opens its
 * leaderboard. The layout places the cards and their red dots and starts their motion, then the
 * window fills in the texts and pictures and attaches the tap handlers. Whether a dot shows is
 * worked out from CharTool when the window is built and again on every LIMIT_INFO_UPDATE, so the
 * window keeps no state of its own for it.
 */
#include "social/rank/RankEntranceView.h"

#include "core/GameText.h"
#include "core/ResPath.h"
#include "core/Send.h"
#include "platform/motion/Motion.h"
#include "platform/motion/SmallMotions.h"
#include "player/CharModel.h"
#include "player/CharTool.h"
#include "social/rank/RankParts.h"
#include "theme/DialogBackground.h"
#include "theme/Lights.h"
#include "theme/PressAnswer.h"
#include "theme/RedDot.h"
#include "theme/StageBackground.h"

namespace kv {

namespace {

// The other positions follow from these. A card is 452 wide, so 542.4 when scaled; placed at 358
// its middle is at about 629, and at 1020 about 1291, which are the middles given to the lights on
// the ground.
constexpr f64 CARD_SCALE = 1.2, CARD_TOP = 140;

// The picture is an index into RANK_CARD_IMG and is not checked here, so it must be a valid one;
// the callers pass 0 and 1.
void fillCard(RankRenderFrame& card, const std::string& title, const std::string& description,
              std::size_t picture) {
    card.lblRankTitle->setText(title);
    card.txtDesc->setText(description);
    card.imgRankIcon->setSource(ResPath::IMG_RANK_SOURCT_PATCH + ResPath::RANK_CARD_IMG[picture]);
}

/// The cards rise into their places, one after the other.
void rise(const std::shared_ptr<Node>& card, f64 delay) {
    // The card is set 40 lower at once, to 180, so it waits there during its delay and then moves
    // up to 140 in 0.3 seconds. Its x is read when the motion is made, so it must be in place by
    // then.
    constexpr f64 WAY = 40, SECONDS = 0.3;
    card->setY(CARD_TOP + WAY);
    card->keep(play(inOrder({wait(delay), moveTo(card, {card->x(), CARD_TOP}, {SECONDS, Ease::CUBIC_OUT})})));
}

}  // namespace

RankRenderFrame::RankRenderFrame() : Layout(452, 686) {
    // The card itself takes the touch. The blue button and its caption further down are only a
    // picture and a label, without a handler of their own.
    setTouch(Touch::SELF);
    build({
        part<C2DImage>().as(NAMED(imgRankIcon)).filling(),
        part<DialogBackground>(dialog7).filling(),
        part<TextLabel>()
            .as(NAMED(lblRankTitle))
            .at(30, 438)
            .wide(392)
            .set(&Label::setFontSize, 44)
            .set(&Label::setColour, 0xfffaf0)
            .set(&Label::setAlign, TextAlign::CENTRE)
            .set(&Label::setOutline, 0x0a1220, 3)
            .set(&Label::setShrinking, true),
        part<TextLabel>()
            .as(NAMED(txtDesc))
            .at(40, 496)
            .sized(372, 76)
            .set(&Label::setFontSize, 25)
            .set(&Label::setBold, false)
            .set(&Label::setColour, FontDefine::FONT_COLOR_WHITE)
            .set(&Label::setAlign, TextAlign::CENTRE)
            .set(&Label::setWrapping, true)
            .set(&Label::setShrinking, true),
        part<C2DImage>(ui("public/Btn_180_75_blue.png")).at(136, 578),
        part<ButtonLabel1>(GameText::RANK_VIEW)
            .at(136, 592)
            .wide(180)
            .set(&Label::setFontSize, 32)
            .set(&Label::setAlign, TextAlign::CENTRE)
            .set(&Label::setOutline, 0x07294d, 2),
    });
}

RankEntranceFrame::RankEntranceFrame() : Layout(1920, 1080) {
    // A dot sits 504 to the right of its card's left edge, 862 for 358 and 1524 for 1020, so it
    // overlaps the upper right corner. It is a sibling of the card and stays still while the card
    // rises.
    const auto dot = [](f64 x) { return part<RedDot>().at(x, 122).sized(56, 56); };
    const auto onTheGround = [](const char* light, f64 middle) {
        return part<C2DImage>(ui(light)).at(middle - 400, 850).sized(800, 220).touch(Touch::NONE);
    };
    build({
        part<StageBackground>(ui("public/room_stadium.png")),
        onTheGround("shop/stall_light_gold.png", 629),
        onTheGround("shop/stall_light_teal.png", 1291),
        part<RankRenderFrame>().as(NAMED(csvCharRank)).at(358, CARD_TOP).scaled(CARD_SCALE),
        part<RankRenderFrame>().as(NAMED(csvTankPowerTop)).at(1020, CARD_TOP).scaled(CARD_SCALE),
        dot(862).as(NAMED(imgTipCharRank)),
        dot(1524).as(NAMED(imgTipTankRank)),
        windowEdges({
            longTopBar("Return").as(NAMED(frmMenu)),
            part<C2DButton>(ButtonSkin_back).as(NAMED(btnBack)),
        }),
    });
    // These calls use the named members, which are null until build has filled them.
    rise(csvCharRank, 0);
    rise(csvTankPowerTop, 0.08);
    beat(imgTipCharRank);
    beat(imgTipTankRank);
    // The fires are added to the card and not to the stage, so they take on its scale and rise
    // with it.
    csvCharRank->add(rankFires({0, 0}).node());
    glitter(*csvCharRank, {{192, 130}, {262, 180}, {160, 212}}, 2);
}

RankEntranceView::RankEntranceView() : CModalWindow(false) {
    showInMiddle(m_frame);
    showTips();
    fillCard(*m_frame->csvCharRank, GameText::RANK_TITLE1, GameText::RANK_DESC1, 0);
    fillCard(*m_frame->csvTankPowerTop, GameText::RANK_TITLE2, GameText::RANK_DESC2, 1);
    answerPress(*m_frame->csvCharRank);
    answerPress(*m_frame->csvTankPowerTop);
    keep(m_frame->csvCharRank->on(EventType::TAP, [] { Send::sendMessage(MsgType::OPEN_CHAR_RANK_VIEW); }));
    keep(m_frame->csvTankPowerTop->on(EventType::TAP,
                                      [] { Send::sendMessage(MsgType::OPEN_TANK_RANK_VIEW); }));
    keep(m_frame->btnBack->on(EventType::TAP, [this](Event& event) {
        event.stop();
        closeSelf();
    }));
    // Covers a favour given while this window is open; the dots then change without reopening it.
    keep(CharModel::getInstance().getMessage(CharEvent::LIMIT_INFO_UPDATE, [this] { showTips(); }));
}

// Both dots are set on each call, so one can go out while the other stays. The constructor calls
// it as well, because the message only reports later changes.
void RankEntranceView::showTips() {
    m_frame->imgTipCharRank->setVisible(CharTool::checkCanHelp());
    m_frame->imgTipTankRank->setVisible(CharTool::checkCanWorship());
}

// The menu proxy is a plain member of this class, so it is released here, ahead of the window
// itself.
void RankEntranceView::release() {
    m_proxyTopMenu.release();
    CModalWindow::release();
}

}  // namespace kv
