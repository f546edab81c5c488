/*
 * Carries out the end of a battle in two steps: the outcome at once, the result after
 * RESULT_DELAY. The notice is stored in BattleResultModel before the second step is planned, so it
 * is there when SHOW_BATTLE_RESULT goes out. Who only watches gets no outcome, just the result
 * after the same delay.
 */
#include "battle/notices/BattleResultManager.h"

#include "battle/model/BattleModel.h"
#include "battle/model/BattleResultModel.h"
#include "battle/model/TankModel.h"
#include "core/ResPath.h"
#include "core/Send.h"
#include "platform/motion/Clock.h"
#include "shell/SoundTool.h"

namespace kv {
namespace {

constexpr i64 RESULT_DELAY = 2000;

void showOutcome(bool isWon) {
    Send::sendMessage(MsgType::SHOW_BATTLE_RESULT_MOVIE,
                      isWon ? ResPath::ANIM_BATTLE_WIN : ResPath::ANIM_BATTLE_LOSE);
    // Without an own tank the movie still shows, but the music plays on and no jingle is heard.
    if (!TankModel::getInstance().getSelfTankInfo()) return;
    SoundTool::stopMusic();
    SoundTool::playSoundEffect(isWon ? ResPath::MP3_BATTLE_WIN : ResPath::MP3_BATTLE_LOSE, 1);
}

}  // namespace

BattleResultManager::BattleResultManager()
    : m_battleEnd(Send::getMessage(MsgType::NOTIFY_BATTLE_END,
                                   [this](const NotifyBattleEnd& notice) { onBattleEnd(notice); })) {}

void BattleResultManager::onBattleEnd(const NotifyBattleEnd& notice) {
    const BattleModel& battle = BattleModel::getInstance();
    if (!battle.isLook) showOutcome(notice.m_winCamp == battle.getSelfCampType());
    BattleResultModel::getInstance().battleResult = notice;
    // Whether the movie was shown is remembered by value, so hiding it matches showing it even if
    // isLook changes during the delay.
    m_result = clock().after(RESULT_DELAY, [isShown = !battle.isLook] {
        if (isShown) Send::sendMessage(MsgType::HIDE_BATTLE_RESULT_MOVIE);
        Send::sendMessage(MsgType::SHOW_BATTLE_RESULT);
    });
}

}  // namespace kv
