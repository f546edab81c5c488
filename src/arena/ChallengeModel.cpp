/*
 * Holds the arena's state for the current character and tells listeners about changes. The setters
 * store first and send their event afterwards, so a listener finds the new values in place. A
 * change of character empties it all.
 */
#include "arena/ChallengeModel.h"

#include <algorithm>

#include "core/ServerTimeManager.h"
#include "player/CharModel.h"

namespace kv {

ChallengeModel& ChallengeModel::getInstance() {
    static ChallengeModel model;
    return model;
}

ChallengeModel::ChallengeModel() {
    m_anotherCharacter =
        CharModel::getInstance().getMessage(CharEvent::ANOTHER_CHARACTER, [this] { reset(); });
}

void ChallengeModel::reset() {
    // Clearing goes through the ordinary setters, so open views hear of it too; a challenge view,
    // for one, finds its enemy gone.
    initCompInfo({});
    initEnemyInfo({});
    setBattleHistory({});
    bestRankInfo.reset();
    // Must come after initCompInfo, which sets the flag to true even for an empty notice.
    m_isKnown = false;
}

void ChallengeModel::initCompInfo(const NotifySelfChallengeInfo& notice) {
    m_isKnown = true;
    challengeCount = static_cast<i32>(notice.m_nChallengeCount);
    buyCount = static_cast<i32>(notice.m_nBuyCount);
    coolEndUtcSecond = notice.m_nCoolTime;
    rank = notice.m_nRank;
    setDefence(notice.m_vecDefnece);
    setAttack(notice.m_vecAttack);
    dispatchMsg(ChallengeEvent::COMPETE_INFO_INIT);
}

void ChallengeModel::initEnemyInfo(const NotifyChallengeEnemyList& notice) {
    arrEnemy = notice.m_vecEnemy;
    // Highest number first: ranks 3, 9, 5 become 9, 5, 3. Equal ranks keep the order of the
    // notice.
    std::ranges::stable_sort(arrEnemy, std::greater(), &CHALLENGE_BRIEF::m_nRank);
    dispatchMsg(ChallengeEvent::ENEMY_INFO_INIT);
}

void ChallengeModel::setBattleHistory(std::vector<CHALLENGE_BATTLE_INFO> battles) {
    arrBattleHistory = std::move(battles);
    dispatchMsg(ChallengeEvent::HISTORY_UPDATE);
}

void ChallengeModel::setDefence(Uuids tanks) {
    arrDefence = std::move(tanks);
    dispatchMsg(ChallengeEvent::DEFENCE_UPDATE);
}

void ChallengeModel::setAttack(Uuids tanks) {
    arrAttack = std::move(tanks);
    dispatchMsg(ChallengeEvent::ATTACK_UPDATE);
}

i32 ChallengeModel::coolSeconds() const {
    // An end at 1000 gives 30 at second 970 and -10 at second 1010, so callers must expect
    // negative numbers.
    return static_cast<i32>(coolEndUtcSecond - ServerTimeManager::getInstance().serverUtcSecond());
}

}  // namespace kv
