#include "app/features/Features.h"
#include "battle/BattleFlowManager.h"
#include "battle/BattleTool.h"
#include "battle/model/BattleResultModel.h"
#include "battle/preload/BattleLoadCommon.h"
#include "player/PlayerNeeds.h"
#include "resources/ResourceNeeds.h"

namespace kv {

void plugInBattle(Feature& feature) {
    feature.notBuilt(GameState::PRELOAD_MAP_RES, "BattleLoadingView");
    feature.notBuilt(GameState::BATTLE, "BattleView");
    feature.notBuilt(GameState::PVE_RESULT, "PveResultWindow");
    feature.notBuilt(GameState::PVP_RESULT, "PvpResultView");

    feature.manager<BattleFlowManager>();
    feature.onReset(&BattleTool::releaseBattleModel);

    playerNeeds().setBattleReward = [](const NotifySettleAward& award) {
        BattleResultModel::getInstance().setReward(award);
    };
    resourceNeeds().makeBattleLoadCommon = [] { return std::make_unique<BattleLoadCommon>(); };
}

}  // namespace kv
