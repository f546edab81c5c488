#pragma once

#include <string>
#include <vector>

#include "net/NetMessage.h"
#include "protocol/MessageType.h"
#include "protocol/TankRecords.h"

// The arena: ranked players challenge each other's lineups of up to five tanks. The end of such a battle is
// with the battle messages.

namespace kv {

/// An opponent and the tanks that defend.
struct CHALLENGE_BRIEF {
    u32 m_nOid{};
    std::string m_szUuid, m_szName;
    u32 m_nRobotType{}, m_nLevel{}, m_nAvatar{}, m_nSequenceWin{}, m_nWin{}, m_nLose{};
    u32 m_nRank{};
    std::vector<TankInstance> m_vecTank;

    void fields(auto& wire) {
        wire(m_nOid, m_szUuid, m_szName, m_nRobotType, m_nLevel, m_nAvatar, m_nSequenceWin, m_nWin, m_nLose,
             m_nRank, m_vecTank);
    }
};

/// A battle of the past.
struct CHALLENGE_BATTLE_INFO {
    std::string m_strEnemy;
    u32 m_nBattleResult{};  // BOOSTER_BATTLE_RESULT
    u32 m_nRank{}, m_nRankOld{};
    u32 m_nBattleTime{};  // UTC second

    void fields(auto& wire) { wire(m_strEnemy, m_nBattleResult, m_nRank, m_nRankOld, m_nBattleTime); }
};

/// Asks how the player stands in the arena, and for opponents.
struct RequestChallengeInfo : NetMessage<MSG_REQUEST_CHALLENGE_MATCH_INFO> {
    u32 m_nNeedEnemyList{};

    void fields(auto& wire) { wire(m_nNeedEnemyList); }
};

/// How the player stands in the arena.
struct NotifySelfChallengeInfo : NetMessage<MSG_NOTIFY_SELF_CHALLENGE_INFO> {
    u32 m_nChallengeCount{};  // challenges left today
    u32 m_nBuyCount{}, m_nBuyLimit{}, m_nSequenceWin{}, m_nWin{}, m_nLose{};
    u32 m_nCoolTime{};  // UTC second from which the next challenge is open
    u32 m_nRank{}, m_nRankBest{};
    std::vector<std::string> m_vecDefnece;  // tank uuids
    std::vector<std::string> m_vecAttack;   // tank uuids

    void fields(auto& wire) {
        wire(m_nChallengeCount, m_nBuyCount, m_nBuyLimit, m_nSequenceWin, m_nWin, m_nLose, m_nCoolTime,
             m_nRank, m_nRankBest, m_vecDefnece, m_vecAttack);
    }
};

/// The opponents to choose from.
struct NotifyChallengeEnemyList : NetMessage<MSG_NOTIFY_CHALLENGE_ENEMY_LIST> {
    std::vector<CHALLENGE_BRIEF> m_vecEnemy;

    void fields(auto& wire) { wire(m_vecEnemy); }
};

/// The player's battles of the past.
struct NotifyChallengeHistory : NetMessage<MSG_NOTIFY_CHALLENGE_BATTLE_HISTORY> {
    std::vector<CHALLENGE_BATTLE_INFO> m_vecBattleInfo;

    void fields(auto& wire) { wire(m_vecBattleInfo); }
};

/// The player has never stood higher, and is paid for it.
struct NotifyGetChallengeBestRank : NetMessage<MSG_NOTIFY_BEST_CHALLENGE_RANK> {
    u32 m_nOldRank{}, m_nNewRank{}, m_nCash{};

    void fields(auto& wire) { wire(m_nOldRank, m_nNewRank, m_nCash); }
};

/// Challenges an opponent.
struct RequestChallengeBattle : NetMessage<MSG_REQUEST_CHALLENGE_BATTLE> {
    u32 m_nBattleRank{};  // the opponent's rank as it was shown
    std::string m_strEnemyUuid;
    u32 m_nSelfRank{};
    std::vector<std::string> m_vecTank;  // tank uuids

    void fields(auto& wire) { wire(m_nBattleRank, m_strEnemyUuid, m_nSelfRank, m_vecTank); }
};

/// The battle against an opponent begins to load.
struct NotifyChallengeBattleStart : NetMessage<MSG_NOTIFY_CHALLENGE_BATTLE_START> {
    u32 m_nSceneId{}, m_nMapId{};
    u8 m_type{};  // ROOM_TYPE
    CHALLENGE_BRIEF m_enemy;

    void fields(auto& wire) { wire(m_nSceneId, m_nMapId, m_type, m_enemy); }
};

/// Chooses the tanks that defend the player's rank.
struct RequestSetChallengeDefence : NetMessage<MSG_REQUEST_SET_CHALLENGE_DEFENCE> {
    std::vector<std::string> m_vecTank;  // tank uuids

    void fields(auto& wire) { wire(m_vecTank); }
};

/// Pays to challenge again at once.
struct RequestClearChallengeCD : NetMessage<MSG_REQUEST_CLEAR_CHALLENGE_CD> {
    void fields(auto&) {}
};

/// Buys more challenges for today.
struct RequestBuyChallengeEnter : NetMessage<MSG_REQUEST_BUY_CHALLENGE_ENTER> {
    void fields(auto&) {}
};

/// Asks for other opponents.
struct RequestChangeEnemyList : NetMessage<MSG_REQUEST_CHANGE_ENEMY_LIST> {
    void fields(auto&) {}
};

}  // namespace kv
