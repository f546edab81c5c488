#include "app/features/Features.h"
#include "battle/BattleFlowManager.h"
#include "battle/BattleTool.h"

namespace kv {

void plugInBattle(Feature& feature) {
    feature.notBuilt(GameState::PRELOAD_MAP_RES, "BattleLoadingView");
    feature.notBuilt(GameState::BATTLE, "BattleView");
    feature.notBuilt(GameState::PVE_RESULT, "PveResultWindow");
    feature.notBuilt(GameState::PVP_RESULT, "PvpResultView");

    feature.manager<BattleFlowManager>();
    feature.onReset(&BattleTool::releaseBattleModel);
}

}  // namespace kv
