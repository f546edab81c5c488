/*
 * Fills one seat of a room and answers the taps on it. The frame holds the seat's parts in two
 * states, and the proxy looks its player up in RoomModel by camp and place each time instead of
 * keeping a pointer. A full refresh goes through updatePlayerFrame, which also brings the ready
 * text up to date, while the countdown is laid over the seat separately. Taps change nothing in
 * the model: they open the choice of a tank or send a request.
 */
#include "rooms/RoomPlayerProxy.h"

#include "core/CWindowManager.h"
#include "core/GameText.h"
#include "match/RoomModel.h"
#include "platform/motion/Motion.h"
#include "player/CharModel.h"
#include "rooms/RoomTool.h"
#include "theme/PressAnswer.h"

namespace kv {

namespace {

// Touch is off so that a tap on a text counts for the seat. Callers may chain further setters, and
// the later one wins: the score replaces CENTRE with RIGHT.
template <class LabelType>
Part<LabelType> line(f64 x, f64 y, f64 width, f64 height, f64 letters) {
    return part<LabelType>("")
        .at(x, y)
        .sized(width, height)
        .touch(Touch::NONE)
        .set(&Label::setFontSize, letters)
        .set(&Label::setAlign, TextAlign::CENTRE)
        .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE)
        .set(&Label::setShrinking, true);
}

}  // namespace

// The shade and the number of the countdown have no only() list, because they depend on
// showCountdown and not on whether the seat is taken. The shade leaves a rim of 9 on all sides: 9
// + 178 + 9 = 196 across and 9 + 342 + 9 = 360 down.
RoomPlayerFrame::RoomPlayerFrame(i32 camp) : Layout(196, 360) {
    build({
        part<C2DImage>(ui(camp == CAMP_TYPE::CAMP_B ? "rank/bg_tankfoe.png" : "rank/bg_tanknormal.png")),
        part<C2DImage>(ui("pvp/img_plus.png")).at(38, 112).sized(120, 120).only({WAITING}),
        line<TextLabel>(10, 14, 176, 38, 26)
            .as(NAMED(lblCharName))
            .set(&Label::setColour, FontDefine::FONT_COLOR_WHITE)
            .only({PLAYER}),
        part<TankIconFrame>().as(NAMED(frmTank)).at(23, 60).only({PLAYER}),
        part<C2DImage>(ui("pvp/score_bg.png")).at(8, 245).touch(Touch::NONE).only({PLAYER}),
        line<TextLabel>(22, 255, 70, 36, 22)
            .set(&Label::setText, GameText::UI_TEXT_91)
            .set(&Label::setAlign, TextAlign::LEFT)
            .set(&Label::setColour, Tone::QUIET)
            .only({PLAYER}),
        line<NumLabel>(90, 255, 86, 36, 28)
            .as(NAMED(lblScore))
            .set(&Label::setAlign, TextAlign::RIGHT)
            .set(&Label::setColour, 0xffd257)
            .only({PLAYER}),
        line<TextLabel>(10, 306, 176, 44, 30)
            .as(NAMED(lblPlayerState))
            .set(&Label::setOutline, Tone::DARK, 2)
            .only({PLAYER}),
        part<Box>(Tone::shade(0.72)).as(NAMED(rectCountdown)).at(9, 9).sized(178, 342).touch(Touch::NONE),
        line<NumLabel>(0, 96, 196, 100, 80)
            .as(NAMED(lblCountdown))
            .set(&Label::setColour, 0xff6b52)
            .set(&Label::setOutline, 0x4a0a06, 4),
        part<C2DButton>(BtnKick).as(NAMED(btnKick)).at(124, 46).sized(68, 69).only({PLAYER}),
    });
    setStates({PLAYER, WAITING});
}

// The parameter frame is already moved from when m_proxyTank is built, so the tank's part is read
// through m_frmPlayer. This needs m_frmPlayer to stay declared before m_proxyTank in the class.
RoomPlayerProxy::RoomPlayerProxy(std::shared_ptr<RoomPlayerFrame> frame, i32 site, i32 camp)
    : m_frmPlayer(std::move(frame)),
      m_siteNo(site),
      m_campType(camp),
      m_proxyTank(m_frmPlayer->frmTank, camp == CAMP_TYPE::CAMP_B) {
    showCountdown({});
    answerPress(*m_frmPlayer);
    m_taps += m_frmPlayer->on(EventType::TAP, [this] { chooseTank(); });
    m_taps += m_frmPlayer->btnKick->on(EventType::TAP, [this](Event& event) {
        // Keeps the tap from going on to the seat, whose own handler would take it as a wish to
        // choose a tank.
        event.stop();
        kick();
    });
}

// The tap handlers capture this, so they have to end before the proxy is destroyed.
void RoomPlayerProxy::release() {
    m_taps.endAll();
    m_welcome.end();
    m_proxyTank.release();
}

const CHAR_BRIEF* RoomPlayerProxy::player() const {
    return RoomModel::getInstance().getPlayerInfoByIndex(m_campType, m_siteNo);
}

u32 RoomPlayerProxy::accountId() const {
    const CHAR_BRIEF* there = player();
    return there ? there->charData.nAcctId : RoomModel::NO_CHAR;
}

// For an empty seat only the cursor and the state change; the old name and score stay in their
// labels, which belong to PLAYER alone.
void RoomPlayerProxy::updatePlayerFrame() {
    const CHAR_BRIEF* there = player();
    const bool isSelf = there && accountId() == CharModel::getInstance().charOid;
    m_frmPlayer->setCursor(isSelf ? Cursor::HAND : Cursor::ARROW);
    m_frmPlayer->setState(there ? RoomPlayerFrame::PLAYER : RoomPlayerFrame::WAITING);
    if (!there) return;
    // The PLAYER state has the button for everybody, so it is narrowed here to the master's view
    // of the other seats.
    m_frmPlayer->btnKick->setVisible(RoomTool::isSelfRoomMaster() && !isSelf);
    m_frmPlayer->lblCharName->setText(there->charData.szName);
    updateReadyVisible();
    const OTHER_BRIEF& tank = there->otherData;
    m_proxyTank.setTank(tank.tankId, tank.tankStar, tank.tankLevel, tank.tankGrade, tank.nPower);
    m_frmPlayer->lblScore->setText(fmt::to_string(tank.nElo));
}

// The creator is tested first, so a master is shown as such whatever the ready list says.
void RoomPlayerProxy::updateReadyVisible() {
    const RoomModel& room = RoomModel::getInstance();
    const u32 id = accountId();
    const auto show = [this](const std::string& text, Colour colour) {
        m_frmPlayer->lblPlayerState->setText(text);
        m_frmPlayer->lblPlayerState->setColour(colour);
    };
    if (id == RoomModel::NO_CHAR) return;
    if (id == room.creatorId)
        show(GameText::UI_TEXT_98, 0xffd76a);
    else if (room.isPlayerReady(id))
        show(GameText::UI_TEXT_99, 0x8be85a);
    else
        show(GameText::UI_TEXT_100, 0xff6b52);
}

// An absent value hides the countdown, whereas 0 is a value and still shows as "0".
void RoomPlayerProxy::showCountdown(std::optional<u32> seconds) {
    m_frmPlayer->rectCountdown->setVisible(seconds.has_value());
    m_frmPlayer->lblCountdown->setVisible(seconds.has_value());
    if (seconds) m_frmPlayer->lblCountdown->setText(fmt::to_string(*seconds));
}

void RoomPlayerProxy::welcome() {
    m_frmPlayer->frmTank->setAlpha(0);
    m_welcome = play(fadeTo(m_frmPlayer->frmTank, 1, 0.25));
}

// The test for NO_CHAR keeps an empty seat from passing as the player's own if charOid holds that
// same value.
void RoomPlayerProxy::chooseTank() const {
    if (accountId() != RoomModel::NO_CHAR && accountId() == CharModel::getInstance().charOid)
        CWindowManager::getInstance().openWindow(WindowId::UI_ROOM_SELECT_TANK,
                                                 std::optional(ROOM_TYPE::ROOM_PVP));
}

// The target must be given: left out, it would be SELF, the player who asks.
void RoomPlayerProxy::kick() const {
    if (accountId() != RoomModel::NO_CHAR)
        RoomTool::sendTeamOptionRequest(ROOM_OP_TYPE::ROPT_KICKOUT, accountId());
}

}  // namespace kv
