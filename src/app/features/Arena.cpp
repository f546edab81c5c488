#include "app/features/Features.h"

namespace kv {

void plugInArena(Feature& feature) {
    feature.notBuilt(GameState::CHALLENGE_RESULT, "ChallengeResultView");
    feature.notBuilt(WindowId::UI_CHALLENGE, "ChallengeView");
    feature.notBuilt(WindowId::CHALLENGE_SELECT_TANK, "ChallengeSelectTankView");
    feature.notBuilt(WindowId::CHALLENGE_RANK, "ChallengeRankView");
    feature.notBuilt(WindowId::CHALLENGE_SET_DEFENCE, "ChallengeSetDefenceView");
    feature.notBuilt(WindowId::EXPEDITION_VIEW, "ExpeditionView");
    feature.notBuilt(WindowId::CHALLENGE_RULE, "ChallengeRuleView");
    feature.notBuilt(WindowId::CHALLENGE_RECORD, "ChallengeRecordView");
    feature.notBuilt(WindowId::EXPEDITION_RULE, "ExpeditionRuleView");
    feature.notBuilt(WindowId::CHALLENGE_BEST_RANK, "ChallengeBestRankView");
    feature.notBuilt(WindowId::EXPEDITION_ENEMY, "ExpeditionEnemyView");
    feature.notBuilt(WindowId::EXPEDITION_SELECT_TANK, "ExpeditionSelectTankView");
}

}  // namespace kv
