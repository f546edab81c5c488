/*
 * Subscribes to four arena notices on construction and writes each into the arena's model; release
 * ends the subscriptions together.
 */
#include "arena/ChallengeManager.h"

#include "arena/ChallengeModel.h"
#include "net/NetMsg.h"

namespace kv {

ChallengeManager::ChallengeManager() {
    // The handlers hold this reference after the constructor has returned, which works because the
    // model is a static object.
    ChallengeModel& model = ChallengeModel::getInstance();
    m_handlers += NetMsg::on<NotifySelfChallengeInfo>(
        [&](const NotifySelfChallengeInfo& notice) { model.initCompInfo(notice); });
    m_handlers += NetMsg::on<NotifyChallengeEnemyList>(
        [&](const NotifyChallengeEnemyList& notice) { model.initEnemyInfo(notice); });
    m_handlers += NetMsg::on<NotifyChallengeHistory>(
        [&](const NotifyChallengeHistory& notice) { model.setBattleHistory(notice.m_vecBattleInfo); });
    // Stored directly, so unlike the other three notices this one sends no model event.
    m_handlers += NetMsg::on<NotifyGetChallengeBestRank>(
        [&](const NotifyGetChallengeBestRank& notice) { model.bestRankInfo = notice; });
}

}  // namespace kv
