/*
 * Turns the server's notices about rooms into changes of the room model and of the screen. The
 * constructor ties each kind of notice to a handler; most handlers update the model, and those for
 * entering and leaving also move the game to another screen. A page of the hall is gathered from
 * rooms and running scenes, sorted and given to the same model, from which the hall's view reads
 * it.
 */
#include "rooms/RoomManager.h"

#include <algorithm>
#include <fmt/format.h>

#include "battle/model/BattleModel.h"
#include "core/CLog.h"
#include "core/GameText.h"
#include "core/Send.h"
#include "core/Tip.h"
#include "match/PvpReadyModel.h"
#include "match/RoomModel.h"
#include "net/NetMsg.h"
#include "player/CharModel.h"
#include "rooms/RoomTool.h"
#include "shell/GameTool.h"
#include "shell/GameView.h"

namespace kv {

namespace {

using namespace ROOM_OP_TYPE;
using namespace ROOM_TYPE;

void onEntered(const EnterRoomOk& notice) {
    // The model is filled before the screen changes, so that the new screen finds the room it has
    // to show. Types other than these two change no screen here.
    room().initRoom(notice);
    if (notice.m_bType == ROOM_PVP) GameView::goTo(GameState::LADDER_ROOM);
    if (notice.m_bType == ROOM_FREELY) GameView::goTo(GameState::FREE_ROOM);
}

/// The player has left, or was sent away. From a battle, its own end leads on.
void leaveRoom() {
    room().clearPlayerLoadAndDelay();
    if (BattleModel::getInstance().isInBattle) return;
    switch (room().roomType) {
        case ROOM_TEAM_MATCH:
        case ROOM_TEAM_LEAGUE: return;
        case ROOM_FREELY:
        case ROOM_PVP: return GameView::goTo(GameState::PVP_ROOM_LIST);
        default: GameTool::openPve();
    }
}

void remove(u32 accountId) {
    // When the player is the one who goes, leaveRoom() runs first, because it still reads the
    // room's type to choose the next screen. The entry is removed afterwards in either case.
    if (accountId == CharModel::getInstance().charOid) leaveRoom();
    room().removeRoomPlayer(accountId);
}

void onOperation(const NotifyRoomOp& notice) {
    // What m_nTarget means depends on the operation: mostly an account, but the password itself
    // for ROPT_SVR_PASSWORD. Closing and opening pass 1 for a PvE room and 2 for the others.
    const u32 target = notice.m_nTarget, sites = room().roomType == ROOM_PVE ? 1 : 2;
    switch (notice.m_roomOp) {
        case ROPT_MEMBER_READY: return room().setReadyState(target, true);
        case ROPT_MEMBER_CANCEL: return room().setReadyState(target, false);
        case ROPT_CLOSE: return room().closeSite(sites);
        case ROPT_OPEN: return room().openSite(sites);
        case ROPT_LEAVE:
        case ROPT_KICKOUT: return remove(target);
        case ROPT_SVR_REPLEADER: return room().replaceMaster(target);
        // Here the account comes from m_nStartOid, not from the target.
        case ROPT_CHANGE_CAMP: return room().changeCamp(notice.m_nStartOid);
        case ROPT_SVR_PASSWORD:
            room().password = target;
            // Only the room's master is told that the password is gone; the others just have the
            // value updated.
            if (target == RoomModel::NO_PASSWORD && RoomTool::isSelfRoomMaster())
                tellPlayer(GameText::TIP_20);
            return;
        case ROPT_SVR_ALL_CANCEL: return room().clearAllReadyState();
        // Known but without effect here. They are listed so that they don't end up in the log as
        // unhandled.
        case ROPT_IN_OUT_YY:
        case ROPT_BAN_YY_SWAITCH: return;
        default: CLog::log(fmt::format("未处理的房间操作类型通知：{}", notice.m_roomOp), "RoomManager");
    }
}

void onPlayerChanged(const NotifyRoomCharChange& notice) {
    PvpReadyModel::getInstance().updateCharInfo(notice);
    room().updateCharBrief(notice);
    // The battle model is touched only while a battle is on the screen; the other two models are
    // updated in any state.
    if (GameViewData::getGameState() == GameState::BATTLE) BattleModel::getInstance().updatePlayer(notice);
}

/// Rooms that wait for players come first, then battles, then all that are busy.
int rankInHall(const HallRoomStruct& entry) {
    if (entry.roomState == ROOM_STATE_TYPE::RST_WAIT) return 0;
    return entry.isIdScene ? 1 : 2;
}

void onPage(const NotifyHallDisplayList& page) {
    // A page may arrive after the player has left the hall, or belong to another type of room.
    // Both are dropped before the model is touched.
    if (GameViewData::getGameState() != GameState::PVP_ROOM_LIST || page.m_bType != ROOM_PVP) return;
    std::vector<HallRoomStruct> entries;
    for (const RoomInfo& one : page.m_roomList)
        entries.push_back(HallRoomStruct::createRoomStructFromRoomInfo(one));
    for (const SceneInfo& scene : page.m_sceneList)
        entries.push_back(HallRoomStruct::createRoomStructFromSceneInfo(scene));
    // A stable sort keeps the order in which entries of equal rank were added. A pairing room, a
    // waiting room and a running scene rank 2, 0 and 1, so they appear as waiting room, scene,
    // pairing room.
    std::ranges::stable_sort(entries, {}, rankInHall);
    room().initHallRoomList(std::move(entries), page.m_iSite);
}

}  // namespace

// The registrations are gathered in m_handlers, so they belong to this object and not to the
// constructor's scope.
RoomManager::RoomManager() {
    m_handlers += NetMsg::on<NotifyKickoutCountdown>([](const NotifyKickoutCountdown& notice) {
        Send::sendMessage(MsgType::NOTIFY_KICK_COUNTDOWN, notice);
    });
    m_handlers += NetMsg::on<ClearKickoutCountdown>([](const ClearKickoutCountdown& notice) {
        Send::sendMessage(MsgType::CLEAR_KICI_COUNTDOWN, notice);
    });
    m_handlers += NetMsg::registMessage(MSG_NOTIFY_ROOM_INVITE, [] {});  // nobody can answer one
    m_handlers += GameView::onCall(onEntered);
    m_handlers +=
        NetMsg::on<NotifyRoomAdd>([](const NotifyRoomAdd& notice) { room().addPlayer(notice.m_charData); });
    m_handlers += GameView::onCall(onOperation);
    m_handlers += NetMsg::on<NotifyRoomCharChange>(onPlayerChanged);
    m_handlers += NetMsg::on<NotifyHallDisplayList>(onPage);
}

}  // namespace kv
