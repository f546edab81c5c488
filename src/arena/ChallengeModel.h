#pragma once

#include <optional>

#include "core/ModelBase.h"
#include "platform/base/Subscription.h"
#include "protocol/ArenaMessages.h"

namespace kv {

/// What `ChallengeModel` tells.
struct ChallengeEvent {
    static constexpr Message<> COMPETE_INFO_INIT{"competeInfoInit"};  // after the two lineups
    static constexpr Message<> ENEMY_INFO_INIT{"enemyInfoInit"};
    static constexpr Message<> HISTORY_UPDATE{"historyUpdate"};
    static constexpr Message<> DEFENCE_UPDATE{"defenceUpdate"};
    static constexpr Message<> ATTACK_UPDATE{"attackUpdate"};
};

/// How the player stands in the arena, as the server has last told it. Rank 1 is the best, 0 is none yet.
class ChallengeModel : public ModelBase {
public:
    using Uuids = std::vector<std::string>;
    static ChallengeModel& getInstance();

    // What notices bring.
    void initCompInfo(const NotifySelfChallengeInfo& notice);
    void initEnemyInfo(const NotifyChallengeEnemyList& notice);
    void setBattleHistory(std::vector<CHALLENGE_BATTLE_INFO> battles);
    void setDefence(Uuids tanks);
    void setAttack(Uuids tanks);

    /// For another character.
    void reset();
    /// Until the server has told, nothing can be offered.
    bool isKnown() const { return m_isKnown; }
    /// Seconds until the player may challenge again; 0 or less: now.
    i32 coolSeconds() const;

    i32 challengeCount = 0, buyCount = 0;  // challenges that are left, and purchases of today
    u32 coolEndUtcSecond = 0, rank = 0;
    std::vector<CHALLENGE_BRIEF> arrEnemy;  // the worst rank first
    std::vector<CHALLENGE_BATTLE_INFO> arrBattleHistory;
    /// Waits for the result of the next battle, and is shown there.
    std::optional<NotifyGetChallengeBestRank> bestRankInfo;

    // The tanks that fight. What the player has picked stays here also when it wasn't confirmed: the next
    // choice begins with it. Nobody is told of such picks.
    Uuids arrDefence, arrAttack;

private:
    ChallengeModel();

    bool m_isKnown = false;
    Subscription m_anotherCharacter;
};

/// Where the player stands in the arena.
inline ChallengeModel& arena() {
    return ChallengeModel::getInstance();
}

}  // namespace kv
