/*
 * Draws the search for opponents and manages its course. The constructor asks the server for a
 * match, or goes straight to counting if pairing is already on; otherwise the count starts when
 * startMatchTime is called from outside. Cancelling only sends a request: the window closes on
 * CLOSE_WAITING_MATCH, on an error before the count began, or when patience runs out.
 */
#include "rooms/PvpPairView.h"

#include "core/GUITools.h"
#include "core/GameModel.h"
#include "core/GameText.h"
#include "core/Send.h"
#include "net/Waiting.h"
#include "platform/motion/Clock.h"
#include "platform/motion/Motion.h"
#include "protocol/BattleCodes.h"
#include "protocol/MessageType.h"
#include "rooms/RoomTool.h"

namespace kv {

MatchingFrame::MatchingFrame() : Layout(1920, 1080) {
    // Half of the label's 228 by 120, so the position 960, 520 is that of its centre.
    constexpr Point MIDDLE{114, 60};  // the number grows around it
    const auto radar = part<Node>()
                           .sized(1920, 1080)
                           .with({
                               part<C2DImage>(ui("pvp/search.png")),
                               part<C2DAnimClip>().as(NAMED(anim)).at(60, -380).sized(1800, 1800),
                           });
    GUITools::bgCover(*radar.node(), {960, 520});
    build({
        part<Box>(0x06182a).anchored({.left = -400, .right = -400, .top = -400, .bottom = -400}),
        radar,
        part<C2DImage>(ui("pvp/search_dial.png")).at(793, 353).touch(Touch::NONE),
        part<NumLabel>("0")
            .as(NAMED(lblMatchTime))
            .sized(228, 120)
            .set(&Node::setPivot, MIDDLE)
            .at(960, 520)
            .set(&Label::setFontSize, 100)
            .set(&Label::setAlign, TextAlign::CENTRE)
            .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE)
            .set(&Label::setOutline, Tone::DARK, 4),
        part<TextLabel>(GameText::ROOMS_SEARCHING)
            .at(460, 695)
            .sized(1000, 62)
            .set(&Label::setFontSize, 48)
            .set(&Label::setAlign, TextAlign::CENTRE)
            .set(&Label::setColour, 0xc0f2ff)
            .set(&Label::setOutline, 0x0a2234, 3),
        part<C2DButton>(Btn_3_1, GameText::ROOMS_CANCEL).as(NAMED(btnJoinCancel)).at(783, 797),
    });
}

PvpPairView::PvpPairView() : CModalWindow(false) {
    GUITools::windowScale(*this);
    setSize(m_frmHall->width(), m_frmHall->height());
    add(m_frmHall);
    m_frmHall->anim->loadAndPlay(ui("anim/match_search.anim"), 0);
    keep(m_frmHall->btnJoinCancel->on(EventType::TAP, [this](Event& event) {
        event.stop();
        RoomTool::reqStopMatch();
        // Only the first tap starts the wait. Further taps repeat the request but don't put off
        // the closing.
        if (!m_patience.isActive()) m_patience = clock().after(Waiting::PATIENCE, [this] { closeSelf(); });
    }));
    keep(Send::getMessage(MsgType::CLOSE_WAITING_MATCH, [this] { closeSelf(); }));
    // A search that was refused hasn't begun.
    keep(NetMsg::after(MSG_SYSTEM_ERRORMESSAGE, [this] {
        // A running count means that the search was accepted, so a later error message leaves the
        // window open.
        if (!m_matchTime.isActive()) closeSelf();
    }));
    if (GameModel::getInstance().isPairing())
        startMatchTime();
    else
        RoomTool::requestStarMatch(ROOM_TYPE::ROOM_PVP);
}

void PvpPairView::release() {
    m_matchTime.end();
    m_pop.end();
    CModalWindow::release();
}

void PvpPairView::startMatchTime() {
    // A repeated call must not set the count back to zero.
    if (m_matchTime.isActive()) return;
    m_secondCount = 0;
    m_matchTime = clock().every(1000, [this] { showSecond(); });
}

void PvpPairView::showSecond() {
    m_frmHall->lblMatchTime->setText(fmt::to_string(++m_secondCount));
    // Keeping the motion in m_pop lets release end it before the label goes.
    m_pop = play(scaleTo(m_frmHall->lblMatchTime, 1.1, {0.075, Ease::QUAD_OUT, true}));
}

}  // namespace kv
