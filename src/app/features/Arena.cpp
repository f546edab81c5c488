/*
 * Registers the screen, windows and managers of the arena and the expedition, and lets the battle
 * code ask for their line-ups. The battle side reaches the models only through function slots.
 * Each call reads the model anew and returns values, so a list already handed out does not follow
 * later changes.
 */
#include "app/features/Features.h"
#include "arena/ChallengeLineupViews.h"
#include "arena/ChallengeManager.h"
#include "arena/ChallengeModel.h"
#include "arena/ChallengeRankView.h"
#include "arena/ChallengeRecordView.h"
#include "arena/ChallengeResultView.h"
#include "arena/ChallengeRuleView.h"
#include "arena/ChallengeView.h"
#include "arena/expedition/ExpeditionEnemyView.h"
#include "arena/expedition/ExpeditionView.h"
#include "battle/BattleNeeds.h"

namespace kv {

namespace {
/// After a lost link a battle may go on before the opponent is known again.
EXPEDITION_BRIEF expeditionEnemy() {
    // Without a known enemy this gives a default-made brief in place of an exception, so both
    // callers below can read its fields without a check.
    return ExpeditionModel::getInstance().enemyInfo.value_or(EXPEDITION_BRIEF());
}
}  // namespace

void plugInArena(Feature& feature) {
    feature.screen<ChallengeResultView>(GameState::CHALLENGE_RESULT);
    feature.window<ChallengeView>(WindowId::UI_CHALLENGE, FILLS_SCREEN);
    feature.window<ChallengeSelectTankView>(WindowId::CHALLENGE_SELECT_TANK);
    feature.window<ChallengeRankView>(WindowId::CHALLENGE_RANK);
    feature.window<ChallengeSetDefenceView>(WindowId::CHALLENGE_SET_DEFENCE);
    feature.window<ChallengeRuleView>(WindowId::CHALLENGE_RULE);
    feature.window<ChallengeRecordView>(WindowId::CHALLENGE_RECORD);
    feature.window<ChallengeBestRankView>(WindowId::CHALLENGE_BEST_RANK);
    feature.window<ExpeditionView>(WindowId::EXPEDITION_VIEW, FILLS_SCREEN);
    feature.window<ExpeditionRuleView>(WindowId::EXPEDITION_RULE);
    feature.window<ExpeditionEnemyView>(WindowId::EXPEDITION_ENEMY);
    feature.window<ExpeditionSelectTankView>(WindowId::EXPEDITION_SELECT_TANK);

    feature.manager<ChallengeManager>();
    feature.manager<ExpeditionManager>();

    battleNeeds().getArenaTanks = [] { return ChallengeModel::getInstance().arrAttack; };
    battleNeeds().getExpeditionTanks = [] { return ExpeditionModel::getInstance().onBattleTankUuidList; };
    // The brief is a temporary, but the lambda returns its tank list by value, so nothing refers
    // to the brief after the call.
    battleNeeds().getExpeditionEnemies = [] { return expeditionEnemy().m_vecTank; };
    battleNeeds().getExpeditionLeader = [] {
        // One copy serves all three fields, so avatar, level and name come from the same enemy.
        const EXPEDITION_BRIEF enemy = expeditionEnemy();
        return LineupLeader{.avatar = enemy.m_nAvatar, .level = enemy.m_nLevel, .name = enemy.m_szName};
    };
}

}  // namespace kv
