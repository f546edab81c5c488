#pragma once

#include "arena/SelectTeamView.h"
#include "player/PendingAnswer.h"

namespace kv {

/// Whom the player challenges, and the lineup to begin with.
struct ChallengeSelectInitStruct {
    std::vector<std::string> defaultOnBattleList;  // uuids of tanks
    u32 enemyRank = 0;                             // as it was shown
    std::string enemyUuid;
};

/// The tanks that attack. It stays open until the battle begins.
class ChallengeSelectTankView : public SelectTeamView {
public:
    explicit ChallengeSelectTankView(const ChallengeSelectInitStruct& challenge);

private:
    void onConfirm(const Uuids& lineup) override;

    const u32 m_enemyRank;
    const std::string m_enemyUuid;
    PendingAnswer m_battle;
};

/// The tanks that others meet when they challenge the player.
class ChallengeSetDefenceView : public SelectTeamView {
public:
    explicit ChallengeSetDefenceView(const Uuids& lineup);

private:
    void onConfirm(const Uuids& lineup) override;
};

}  // namespace kv
