/*
 * Turns notices into changes of the battle and room models, and then into a change of screen. On
 * the way in, the models of the last battle are emptied before those of the new one are filled. On
 * the way out, the next screen follows from how the battle ended, the kind of map, the room type
 * and whether the player still sits in a room. battle().isInBattle is the shared flag by which
 * notices that come too late are dropped. The handlers work from construction until release().
 */
#include "battle/BattleFlowManager.h"

#include "battle/BattleTool.h"
#include "battle/model/BattleModel.h"
#include "core/CWindowManager.h"
#include "core/GameModel.h"
#include "core/GameState.h"
#include "core/GameText.h"
#include "core/ResPath.h"
#include "core/Send.h"
#include "core/SystemTipTool.h"
#include "core/Tip.h"
#include "match/PvpReadyModel.h"
#include "match/RoomModel.h"
#include "net/NetMsg.h"
#include "platform/motion/Clock.h"
#include "player/CharModel.h"
#include "player/tables/MapTables.h"
#include "protocol/LoginMessages.h"
#include "shell/GameTool.h"
#include "shell/GameView.h"

namespace kv {
namespace {

using namespace BATTLE_MAP_TYPE;
using namespace ROOM_TYPE;

// Counted from the notice of the arena's end, in the unit of clock().after: so long the movie has
// before CHALLENGE_RESULT takes over.
constexpr i64 TIME_RESULT_MOVIE = 2000;

// Serves both as the handler of NotifyStopMatch and as a step of onMatchFound and onBackToMain, so
// the flag and the waiting window change together.
void stopPairing() {
    GameModel::getInstance().setPairing(false);
    Send::sendMessage(MsgType::CLOSE_WAITING_MATCH);
}

// ---- into a battle

/// What the models say is of the last battle, however that has ended.
void forgetLastBattle() {
    BattleTool::emptyBattleModels();
    // Load and delay are kept in the room model, which emptyBattleModels() doesn't touch.
    room().clearPlayerLoadAndDelay();
}

/// A room, a match or a stage of the campaign: all of them begin like this.
void onStart(const NotifyStartGame& start) {
    // Has to come before the init call, or it would wipe out what that has just taken from the
    // notice.
    forgetLastBattle();
    battle().initBattleModel(start);
    Send::sendMessage(MsgType::COMMON_END_WAITTING);
    GameView::goTo(GameState::PRELOAD_MAP_RES);
}

void onChallengeStart(const NotifyChallengeBattleStart& start) {
    forgetLastBattle();
    battle().initChallengeModel(start);
    GameView::goTo(GameState::PRELOAD_MAP_RES);
}

// ---- leaving a battle

/// Where the player's room is shown: nowhere without one, or when it is of a kind that has no screen.
std::optional<GameState> roomScreen() {
    // A player can sit in a room and still get nothing here: ROOM_HAPPY, for one, has no screen in
    // this list.
    if (!room().isSelfInRoom()) return std::nullopt;
    if (battle().roomType == ROOM_PVP) return GameState::LADDER_ROOM;
    if (battle().roomType == ROOM_FREELY) return GameState::FREE_ROOM;
    return std::nullopt;
}

void leaveAsSpectator() {
    BattleTool::releaseBattleModel();
    // The room type and the map id are read after the models have been emptied, so the choice of
    // screen depends on what BattleModel::reset() leaves in them.
    if (const auto screen = roomScreen()) return GameView::goTo(*screen);
    const MapTemplet* map = MapTempletData::getTemplet(battle().mapId);
    if (!map) return;
    tellPlayer(GameText::TIP_119);
    if (map->iMapType == MAPT_PVE)
        GameTool::openPve();
    else if (map->iMapType != MAPT_TYRO_PVE)
        GameView::goTo(GameState::MAIN);
}

/// After a battle that has ended, the result screen leads on.
void leavePve(bool isEarly) {
    // Leaving while the map still loads is treated like an early exit, even when the notice says
    // EXIT_END. An EXIT_END that comes during the battle itself does nothing here.
    const bool isLoading = GameViewData::getGameState() == GameState::PRELOAD_MAP_RES;
    const auto screen = roomScreen();
    if (isLoading && screen) return GameView::goTo(*screen);
    if (isLoading || isEarly) GameTool::battleBackToPveHandler(battle().mapId);
}

void leavePvp(bool isEarly) {
    if (const auto screen = roomScreen()) return GameView::goTo(*screen);
    const i32 type = battle().roomType;
    const bool isOfRoom = type == ROOM_PVP || type == ROOM_HAPPY || type == ROOM_FREELY;
    // Example: EXIT_END in a ROOM_HAPPY battle does nothing while the player is still in the room,
    // but leads to the main state once the room is gone. For types outside these three only an
    // early exit counts.
    if (isEarly || (isOfRoom && !room().isSelfInRoom())) GameView::changeToMainState(type);
}

void leaveAsPlayer(bool isEarly) {
    const MapTemplet* map = MapTempletData::getTemplet(battle().mapId);
    if (!map) return;
    // After a regular end on other maps the models keep their contents; the next start empties
    // them.
    if (isEarly || map->iMapType == MAPT_TYRO_PVE) BattleTool::releaseBattleModel();
    switch (map->iMapType) {
        // BattleView has no result screen for these two kinds of map, so the way home is taken
        // here however the battle ended.
        case MAPT_TYRO_PVE:
        case MAPT_TYRO_HAPPY: GameView::goTo(GameState::MAIN); break;
        case MAPT_PVE: leavePve(isEarly); break;
        case MAPT_PVE_SOLO:
            // After a regular end BattleView::routeToResult() leads on, so a change of screen here
            // would compete with it.
            if (isEarly) GameView::goTo(GameState::MAIN);
            break;
        case MAPT_PVE_TUTOR:
        case MAPT_PVE_TRAIN:
            if (isEarly) GameView::goTo(GameState::PVP_ROOM_LIST);
            break;
        default: leavePvp(isEarly);
    }
}

void onBackToMain(const NotifyBackToMain&) {
    room().setNoRoomInfo();
    stopPairing();
    GameView::goTo(GameState::MAIN);
}

void onExit(const NotifyExitBattle& notice) {
    // For anybody else the notice only takes a player out of the model; the rest of this handler
    // is about the own exit.
    if (notice.m_nCharId != CharModel::getInstance().charOid) return battle().removePlayer(notice.m_nCharId);
    battle().isInBattle = false;
    room().roomState = ROOM_STATE_TYPE::RST_WAIT;
    if (notice.m_nErrId) SystemTipTool::showSystemTip(static_cast<i32>(notice.m_nErrId));
    // For a spectator the exit type plays no part. For a player anything but EXIT_END counts as
    // early.
    if (battle().isLook)
        leaveAsSpectator();
    else
        leaveAsPlayer(notice.m_exitType != BATTLE_EXIT_TYPE::EXIT_END);
}

// ---- finding a match

void onMatchStarted() {
    GameModel::getInstance().setPairing(true);
    auto& windows = CWindowManager::getInstance();
    // The window may be open already when the search begins. Then it isn't opened again; only its
    // clock is told to start.
    const auto open = windows.getWindow(WindowId::UI_PVP_PAIR);
    if (!open)
        windows.openWindow(WindowId::UI_PVP_PAIR);
    else if (auto* window = dynamic_cast<IMatchWindow*>(open.get()))
        window->startMatchTime();
}

void onMatchFound(const NotifyPairSceneStart& match) {
    // Goes first, so that the flag, map and room type set below belong to the new match.
    forgetLastBattle();
    battle().isInBattle = true;
    battle().mapId = match.m_nMapId;
    battle().roomType = match.m_type;
    stopPairing();
    PvpReadyModel::getInstance().initTeamInfo(match);
    GameView::goTo(GameState::PVP_CHOISE_TANK);
}

}  // namespace

BattleFlowManager::BattleFlowManager() {
    handleRoom();
    handleMatch();
    handleBattle();
}

void BattleFlowManager::release() {
    // The handlers last as long as this object. The delayed step to the arena's result is ended
    // too, so it can't change the screen after release.
    m_handlers.endAll();
    m_challengeResult.end();
}

void BattleFlowManager::handleRoom() {
    m_handlers +=
        NetMsg::on<NotifyRoomMap>([](const NotifyRoomMap& notice) { room().setRoomMapId(notice.m_nMapId); });
    m_handlers += NetMsg::on<NotifyLoadedRate>(
        [](const NotifyLoadedRate& notice) { room().setPlayerLoadAndDelay(notice); });
    m_handlers += GameView::onCall(onBackToMain);
}

void BattleFlowManager::handleMatch() {
    m_handlers += NetMsg::on<NotifyStartMatch>(onMatchStarted);
    m_handlers += NetMsg::on<NotifyStopMatch>(stopPairing);
    m_handlers += GameView::onCall(onMatchFound);
}

void BattleFlowManager::handleBattle() {
    m_handlers += GameView::onCall(onStart);
    m_handlers += GameView::onCall(onChallengeStart);
    m_handlers += NetMsg::on<NotifyBattleEnter>([](const NotifyBattleEnter& notice) {
        // The player may have left while it was on its way.
        if (GameViewData::getGameState() != GameState::PRELOAD_MAP_RES || !battle().isInBattle) return;
        // Set before the change of state, so the battle screen finds the start time when it is
        // built.
        battle().beginUtcSecond = notice.m_nStartTime;
        GameView::goTo(GameState::BATTLE);
    });
    m_handlers += NetMsg::on<NotifyMidwayJoin>([](const NotifyMidwayJoin& notice) {
        if (battle().isInBattle) battle().addPlayer(notice.m_charBrief);
    });
    m_handlers += NetMsg::on<NotifyBattleEnd>([](const NotifyBattleEnd& notice) {
        // Both fields are set before the message goes out, so its listeners read the new values.
        // isInBattle stays as it is until the exit notice.
        battle().isServerInBattle = false;
        battle().battleEndTime = notice.m_battleTime;
        Send::sendMessage(MsgType::NOTIFY_BATTLE_END, notice);
    });
    m_handlers += NetMsg::on<NotifyChallengeBattleEnd>(
        [this](const NotifyChallengeBattleEnd& notice) { onChallengeEnd(notice); });
    m_handlers += GameView::onCall(onExit);
    for (const u16 ignored : {MSG_REJECT_SELECT_SCENE, MSG_NOTIFY_NOT_TYRO, MSG_NOTIFY_TEAM_MATCH_ACT})
        m_handlers += NetMsg::registMessage(ignored, [] {});
}

/// A new best rank is told apart, and the arena opens its window.
void BattleFlowManager::onChallengeEnd(const NotifyChallengeBattleEnd& notice) {
    if (!battle().isInBattle) return;  // the player has left it
    battle().challengeResult = notice;
    // Only a value of 1 is a victory. BattleView compares the path with ANIM_BATTLE_WIN to choose
    // the pictures of the result, so the path carries the outcome too.
    Send::sendMessage(MsgType::SHOW_BATTLE_RESULT_MOVIE,
                      notice.m_bwin == 1 ? ResPath::ANIM_BATTLE_WIN : ResPath::ANIM_BATTLE_LOSE);
    m_challengeResult = clock().after(TIME_RESULT_MOVIE, [] {
        // Asked a second time, because onExit may have cleared the flag while the movie ran.
        if (!battle().isInBattle) return;
        battle().isServerInBattle = battle().isInBattle = false;
        GameView::goTo(GameState::CHALLENGE_RESULT);
    });
    NetMsg::send(RequestChangeEnemyList());  // the arena shows others when the player comes back
}

}  // namespace kv
