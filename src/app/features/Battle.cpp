/*
 * Registers the battle's four screens and its manager with the feature it is given. It also fills
 * two slots through which lower layers reach the battle without including its headers: one puts a
 * settlement award into the battle result model, the other makes a BattleLoadCommon.
 */
#include "app/features/Features.h"
#include "battle/BattleFlowManager.h"
#include "battle/BattleTool.h"
#include "battle/BattleView.h"
#include "battle/loading/BattleLoadingView.h"
#include "battle/model/BattleResultModel.h"
#include "battle/preload/BattleLoadCommon.h"
#include "battle/result/PveResultWindow.h"
#include "battle/result/PvpResultView.h"
#include "player/PlayerNeeds.h"
#include "resources/ResourceNeeds.h"

namespace kv {

// The reference holds for this call alone: the caller keeps features in a growing vector, which
// may move them. No lambda here may capture it.
void plugInBattle(Feature& feature) {
    feature.screen<BattleLoadingView>(GameState::PRELOAD_MAP_RES);
    feature.screen<BattleView>(GameState::BATTLE);
    feature.screen<PveResultWindow>(GameState::PVE_RESULT);
    feature.screen<PvpResultView>(GameState::PVP_RESULT);

    feature.manager<BattleFlowManager>();
    feature.onReset(&BattleTool::releaseBattleModel);

    playerNeeds().setBattleReward = [](const NotifySettleAward& award) {
        BattleResultModel::getInstance().setReward(award);
    };
    // Each call makes a fresh object, and the unique_ptr hands its ownership to the caller.
    resourceNeeds().makeBattleLoadCommon = [] { return std::make_unique<BattleLoadCommon>(); };
}

}  // namespace kv
