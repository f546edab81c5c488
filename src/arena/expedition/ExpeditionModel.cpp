/*
 * Keeps the player's progress in the expedition and takes the server's notices about it.
 * `ExpeditionManager` hands notices to the single `ExpeditionModel`, which stores the values and
 * then tells its listeners; the manager also opens the enemy window and leads back from a finished
 * battle. Windows read the model and never write the stage themselves.
 */
#include "arena/expedition/ExpeditionModel.h"

#include "battle/BattleTool.h"
#include "battle/model/BattleModel.h"
#include "core/CWindowManager.h"
#include "core/GameState.h"
#include "core/ResPath.h"
#include "core/Send.h"
#include "net/NetMsg.h"
#include "platform/motion/Clock.h"
#include "player/CharModel.h"

namespace kv {

ExpeditionModel& ExpeditionModel::getInstance() {
    static ExpeditionModel model;
    return model;
}

ExpeditionModel::ExpeditionModel() {
    // Another character must not inherit progress, enemy or lineup. An empty notice goes through
    // `init`, so that open windows hear of the change as well.
    m_anotherCharacter = CharModel::getInstance().getMessage(CharEvent::ANOTHER_CHARACTER, [this] {
        init({});
        enemyInfo.reset();
        onBattleTankUuidList.clear();
    });
}

void ExpeditionModel::init(const NotifyExpeditionInfo& notice) {
    // The value is stored before its message goes out, so listeners read the new one; an equal
    // value sends nothing. During STAGE_CHANGE the reset count is still the old one. Whoever needs
    // both waits for REQUEST_INFO_COMPLETE, which is sent even if nothing has changed.
    const auto update = [this](i32& held, u32 told, const Message<>& event) {
        if (held == static_cast<i32>(told)) return;
        held = static_cast<i32>(told);
        dispatchMsg(event);
    };
    update(m_curStage, notice.m_nCurStage, ExpeditionEvent::STAGE_CHANGE);
    update(m_leftResetCount, notice.m_nReset, ExpeditionEvent::LEFT_RESET_CHANGE);
    dispatchMsg(ExpeditionEvent::REQUEST_INFO_COMPLETE);
}

void ExpeditionModel::setEnemy(const EXPEDITION_BRIEF& enemy) {
    enemyInfo = enemy;
    dispatchMsg(ExpeditionEvent::ENEMY_REQUEST_COMPLETE);
}

// ---- the notices

ExpeditionManager::ExpeditionManager() {
    ExpeditionModel& model = ExpeditionModel::getInstance();
    m_handlers +=
        NetMsg::on<NotifyExpeditionInfo>([&](const NotifyExpeditionInfo& notice) { model.init(notice); });
    m_handlers += NetMsg::on<NotifyExpeditionEnemyInfo>([&](const NotifyExpeditionEnemyInfo& notice) {
        // The model comes first, so `enemyInfo` is already that of this enemy when the window
        // opens.
        model.setEnemy(notice.m_expeditionBrief);
        CWindowManager::getInstance().openWindow(WindowId::EXPEDITION_ENEMY, notice);
    });
    m_handlers += NetMsg::on<NotifyExpeditionBattleEnd>(
        [this](const NotifyExpeditionBattleEnd& notice) { onBattleEnd(notice); });
}

void ExpeditionManager::release() {
    m_handlers.endAll();
    m_wayBack.end();
}

/// There is no result screen: the map shows how it goes on.
void ExpeditionManager::onBattleEnd(const NotifyExpeditionBattleEnd& notice) {
    constexpr i64 TIME_RESULT_MOVIE = 2000;
    BattleModel& battle = BattleModel::getInstance();
    if (!battle.isInBattle) return;  // the player has left it
    Send::sendMessage(MsgType::SHOW_BATTLE_RESULT_MOVIE,
                      notice.m_bwin == 1 ? ResPath::ANIM_BATTLE_WIN : ResPath::ANIM_BATTLE_LOSE);
    m_wayBack = clock().after(TIME_RESULT_MOVIE, [&battle] {
        // Asked again, since the player may have left the battle during the two seconds of the
        // movie; he mustn't be moved to the map then.
        if (!battle.isInBattle) return;
        battle.isServerInBattle = battle.isInBattle = false;
        BattleTool::releaseBattleModel();
        Send::sendMessage(MsgType::CHANGE_GAME_STATE, GameState::MAIN);
        CWindowManager::getInstance().openWindow(WindowId::EXPEDITION_VIEW);
    });
}

}  // namespace kv
