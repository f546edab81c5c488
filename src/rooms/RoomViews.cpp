/*
 * Shows the room in which the player sits, as a ladder team or as two free camps. RoomView makes a
 * proxy for each seat and redraws from RoomModel whenever a room event arrives; deadlines for
 * getting ready are kept here and counted down by one shared timer. The start button leads a
 * member to the ready switch and a master to masterTapped, from where startIfReady checks the team
 * before the kind of room sends its own request. The subclasses supply the captions, the start
 * request and whatever else differs.
 */
#include "rooms/RoomViews.h"

#include "battle/model/BattleModel.h"
#include "core/CWindowManager.h"
#include "core/GameModel.h"
#include "core/GameText.h"
#include "core/Send.h"
#include "core/Tip.h"
#include "match/RoomModel.h"
#include "platform/motion/Ambience.h"
#include "platform/motion/Clock.h"
#include "platform/motion/Motion.h"
#include "player/CharModel.h"
#include "protocol/ChatMessages.h"
#include "rooms/PvpSelectMapView.h"
#include "rooms/RoomTool.h"

namespace kv {

namespace {

using namespace CAMP_TYPE;
using namespace ROOM_OP_TYPE;

u32 self() {
    return CharModel::getInstance().charOid;
}

}  // namespace

// ---- every room

RoomView::RoomView(const std::shared_ptr<RoomFrame>& frame)
    : LobbyScreen(frame, CHAT_CHANNEL::CHANNEL_ROOM), m_frmRoom(frame) {
    BattleModel::getInstance().isInBattle = false;
    // The index within the camp's list becomes the site by which the proxy finds its player in
    // RoomModel, so the frames have to be in the model's order.
    for (const auto& [camp, seats] :
         {std::pair(CAMP_A, &m_frmRoom->seatsA), std::pair(CAMP_B, &m_frmRoom->seatsB)})
        for (std::size_t site = 0; site < seats->size(); ++site)
            m_seats.push_back(std::make_unique<RoomPlayerProxy>((*seats)[site], i32(site), camp));
    m_frmRoom->lblRoomId->setText(fill(GameText::UI_TEXT_97, {{GameText::WILDCARD_NUM_1, room().roomId}}));
    showPlayers();
    keep(m_frmRoom->btnBack->on(EventType::TAP, [this] { leave(); }));
    keep(m_frmRoom->btnStart->on(EventType::TAP, [this] { startTapped(); }));
    keep(m_frmRoom->btnLock->on(EventType::TAP, [](Event& event) {
        event.stop();
        CWindowManager::getInstance().openWindow(WindowId::UI_SET_ROOM_PASSWORD);
    }));
    listenToRoom();
    listenToCountdowns();
}

// The timer and the breathing aren't handed to keep(), so they are ended here, before the seats
// and the base class let go.
void RoomView::release() {
    m_seconds.end();
    m_breath.end();
    for (const auto& seat : m_seats)
        seat->release();
    LobbyScreen::release();
}

void RoomView::listenToRoom() {
    // The seats are filled first, so that the newcomer can be found and the right tank fades in.
    // The newcomer is taken to be the last entry of the camp's list.
    keep(room().getMessage(RoomEvent::PLAYER_ADD, [this](i32 camp) {
        showPlayers();
        const auto& players = room().getPlayerList(camp);
        if (auto* seat = players.empty() ? nullptr : seatOf(players.back().charData.nAcctId)) seat->welcome();
    }));
    keep(room().getMessage(RoomEvent::PLAYER_REMOVE, [this] { showPlayers(); }));
    keep(room().getMessage(RoomEvent::SITE_CHANGE, [this] { showPlayers(); }));
    keep(room().getMessage(RoomEvent::ROOM_MASTER_CHANGE, [this] { showPlayers(); }));
    // One seat's text changes, but the start button depends on the whole team and is worked out
    // again.
    keep(room().getMessage(RoomEvent::SITE_READY_UPDATE, [this](u32 accountId) {
        if (auto* seat = seatOf(accountId)) seat->updateReadyVisible();
        showStart();
    }));
    keep(room().getMessage(RoomEvent::TANK_EXTERNAL_CHANGE, [this](u32 accountId) {
        if (auto* seat = seatOf(accountId)) seat->updatePlayerFrame();
    }));
}

/// Who moves to another seat takes the number along.
void RoomView::listenToCountdowns() {
    keep(Send::getMessage(MsgType::NOTIFY_KICK_COUNTDOWN, [this](const NotifyKickoutCountdown& notice) {
        // A moment in milliseconds is stored instead of a count, so a late tick can't make the
        // number drift: a count of 10 at 5000 gives 15000.
        m_sentAwayAt[notice.m_charId] = clock().now() + i64{notice.m_nCount} * 1000;
        showCountdowns();
        // One timer serves all deadlines; a second notice only adds to the map or replaces an
        // entry.
        if (m_seconds.isActive()) return;
        m_seconds = clock().every(1000, [this] {
            std::erase_if(m_sentAwayAt, [](const auto& one) { return one.second <= clock().now(); });
            showCountdowns();
        });
    }));
    keep(Send::getMessage(MsgType::CLEAR_KICI_COUNTDOWN, [this](const ClearKickoutCountdown& notice) {
        m_sentAwayAt.erase(notice.m_charId);
        showCountdowns();
    }));
}

// Time left is rounded up to whole seconds: 2500 ms give (2500 + 999) / 1000 = 3, and 1 ms still
// gives 1. The floor of 0 matters for a deadline that has passed, since a negative number would
// become huge as u32.
void RoomView::showCountdowns() {
    for (const auto& seat : m_seats) {
        const auto deadline = m_sentAwayAt.find(seat->accountId());
        if (deadline == m_sentAwayAt.end())
            seat->showCountdown({});
        else
            seat->showCountdown(u32(std::max<i64>(0, (deadline->second - clock().now() + 999) / 1000)));
    }
    // With no deadline left the timer stops; the next notice starts it again.
    if (m_sentAwayAt.empty()) m_seconds.end();
}

// The countdowns follow the seats because they are matched by account, and a change of seats moves
// them.
void RoomView::showPlayers() {
    for (const auto& seat : m_seats)
        seat->updatePlayerFrame();
    showCountdowns();
    showStart();
}

// Empty seats all report NO_CHAR, so that id is never looked for. The result is null when the
// account has no seat, which callers must check.
RoomPlayerProxy* RoomView::seatOf(u32 accountId) {
    for (const auto& seat : m_seats)
        if (accountId != RoomModel::NO_CHAR && seat->accountId() == accountId) return seat.get();
    return nullptr;
}

std::string RoomView::masterCaption() const {
    return GameText::CONTROL_TEXT1;
}

void RoomView::showStart() {
    m_frmRoom->lblStart->setText(RoomTool::isSelfRoomMaster()   ? masterCaption()
                                 : room().isPlayerReady(self()) ? GameText::CONTROL_TEXT3
                                                                : GameText::CONTROL_TEXT2);
    breatheWhenReady();
}

void RoomView::breatheWhenReady() {
    const bool isReady = RoomTool::isSelfRoomMaster() && RoomTool::getPlayerNum() > 1 &&
                         room().isAllPlayerReady() && !GameModel::getInstance().isPairing();
    // Nothing happens unless the answer has changed, so frequent calls of showStart don't start
    // the movement over.
    if (isReady == m_breath.isActive()) return;
    m_breath.end();
    // The movement may be cut off anywhere between 1 and 1.03, so the size is put back.
    m_frmRoom->btnStart->setScale(1);
    if (isReady)
        m_breath =
            play(repeat(scaleTo(m_frmRoom->btnStart, 1.03, {0.6, Ease::QUAD_IN_OUT, true})), {}, ambience());
}

// A member's tap switches between ready and not ready according to the model; the caption follows
// once SITE_READY_UPDATE arrives.
void RoomView::startTapped() {
    if (RoomTool::isSelfRoomMaster()) return masterTapped();
    RoomTool::sendTeamOptionRequest(room().isPlayerReady(self()) ? ROPT_MEMBER_CANCEL : ROPT_MEMBER_READY);
}

// Readiness is checked before the number of players, and the first failure gives the only tip.
// With minNum 2, a single player who passes the first check is told that 2 are needed.
void RoomView::startIfReady() {
    if (!room().isAllPlayerReady()) return tellPlayer(GameText::TIP_12);
    if (u32(RoomTool::getPlayerNum()) < room().minNum)
        return tellPlayer(fill(GameText::TIP_97, {{GameText::WILDCARD_NUM_1, room().minNum}}));
    start();
}

void RoomView::leave() {
    RoomTool::sendTeamOptionRequest(ROPT_LEAVE);
}

// ---- the ladder

std::vector<std::string> LadderRoomView::largePictures() {
    return {ui("public/bg2.jpg"), ui("pvp/team_stage.png")};
}

LadderRoomView::LadderRoomView() : RoomView(std::make_shared<LadderRoomFrame>()) {
    // While the base constructor runs, masterCaption is still RoomView's own version, so the
    // button is written again now that the override applies.
    showStart();
    keep(GameModel::getInstance().getMessage(GameEvent::PAIR_CHANGE, [this] { showStart(); }));
}

std::string LadderRoomView::masterCaption() const {
    return GameModel::getInstance().isPairing() ? GameText::CONTROL_TEXT4 : GameText::CONTROL_TEXT1;
}

// During the search the same button calls it off, in step with masterCaption.
void LadderRoomView::masterTapped() {
    GameModel::getInstance().isPairing() ? RoomTool::reqStopMatch() : startIfReady();
}

void LadderRoomView::start() {
    RoomTool::requestStarMatch(ROOM_TYPE::ROOM_PVP);
}

// Nobody leaves during the search; it has to be stopped first.
void LadderRoomView::leave() {
    if (GameModel::getInstance().isPairing()) return tellPlayer(GameText::TIP_132);
    RoomView::leave();
}

// ---- free battles

std::vector<std::string> FreeRoomView::largePictures() {
    return {ui("public/bg2.jpg"), ui("pvp/camps_stage.png")};
}

FreeRoomView::FreeRoomView() : FreeRoomView(std::make_shared<FreeRoomFrame>()) {}

// The public constructor delegates here so that one frame can go both to the base class and to
// m_frame, which keeps its fuller type.
FreeRoomView::FreeRoomView(const std::shared_ptr<FreeRoomFrame>& frame) : RoomView(frame), m_frame(frame) {
    showMap();
    keep(room().getMessage(RoomEvent::MAP_CHANGE, [this] { showMap(); }));
    keep(m_frame->btnChangeTeam->on(EventType::TAP, [] { RoomTool::selfChangeCampHandle(); }));
    keep(m_frame->imgMap->on(EventType::TAP,
                             [] { CWindowManager::getInstance().openWindow(WindowId::UI_PVP_SELECT_MAP); }));
}

void FreeRoomView::start() {
    RoomTool::sendTeamOptionRequest(ROPT_ENTER_SCENE);
}

void FreeRoomView::showMap() {
    MapItemRenderer::show(room().roomMapId(), *m_frame->imgMap, *m_frame->lblMapName);
}

}  // namespace kv
