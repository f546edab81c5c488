/*
 * Two views for choosing arena tanks, built on the same team selection and differing in what a
 * confirmation does. The attacking one asks the server for a battle and closes when its enemy is
 * gone from the list. The defending one sends its lineup, stores it and closes at once.
 */
#include "arena/ChallengeLineupViews.h"

#include <algorithm>

#include "arena/ChallengeModel.h"
#include "core/GameText.h"
#include "core/Tip.h"
#include "net/NetMsg.h"

namespace kv {

ChallengeSelectTankView::ChallengeSelectTankView(const ChallengeSelectInitStruct& challenge)
    : SelectTeamView(TankIconHpSpFrame::Kind::PLAIN, challenge.defaultOnBattleList, arena().arrAttack),
      m_enemyRank(challenge.enemyRank),
      m_enemyUuid(challenge.enemyUuid) {
    keep(arena().getMessage(ChallengeEvent::ENEMY_INFO_INIT, [this] {
        // Uuid and rank must both match. An enemy shown at rank 12 who now stands at 11 counts as
        // gone, because the request would name the old rank.
        const bool isStillThere = std::ranges::any_of(arena().arrEnemy, [this](const CHALLENGE_BRIEF& enemy) {
            return enemy.m_szUuid == m_enemyUuid && enemy.m_nRank == m_enemyRank;
        });
        if (isStillThere) return;
        tellPlayer(GameText::TIP_381);
        closeSelf();
    }));
}

void ChallengeSelectTankView::onConfirm(const Uuids& lineup) {
    if (lineup.empty()) return tellPlayer(GameText::TIP_396);
    // The enemy's rank is the one from the opening of the view, while the player's own is read at
    // the press.
    m_battle.askBy(m_frame->btnConfirm,
                   RequestChallengeBattle{.m_nBattleRank = m_enemyRank,
                                          .m_strEnemyUuid = m_enemyUuid,
                                          .m_nSelfRank = arena().rank,
                                          .m_vecTank = lineup},
                   {MSG_NOTIFY_CHALLENGE_ENEMY_LIST});  // instead of a battle, when something has changed
}

ChallengeSetDefenceView::ChallengeSetDefenceView(const Uuids& lineup)
    : SelectTeamView(TankIconHpSpFrame::Kind::PLAIN, lineup, arena().arrDefence) {}

void ChallengeSetDefenceView::onConfirm(const Uuids& lineup) {
    if (lineup.empty()) return tellPlayer(GameText::TIP_3);
    NetMsg::send(RequestSetChallengeDefence{.m_vecTank = lineup});  // the last one holds
    // The model is updated without waiting for an answer, and its listeners hear of it before the
    // view closes.
    arena().setDefence(lineup);
    closeSelf();
}

}  // namespace kv
