#include "app/features/Features.h"
#include "core/GameModel.h"

namespace kv {

void plugInCampaign(Feature& feature) {
    feature.notBuilt(GameState::EARTH_MINE, "EarthMineView");
    feature.notBuilt(GameState::ACT_INSTANCE_RESULT, "ActInstanceResultView");
    feature.notBuilt(WindowId::UI_INSTANCE_DOWN, "InstanceDownloadView");
    feature.notBuilt(WindowId::UI_BUY_THEW, "BuyThewView");
    feature.notBuilt(WindowId::STATION_DETAIL_WINDOW, "StationDetailWindow");
    feature.notBuilt(WindowId::PVE_SWEEP_RESULT, "PveSweepResultWindow");
    feature.notBuilt(WindowId::ACT_INSTANCE_DIFFICULT, "ActInstanceDifficultView");
    feature.notBuilt(WindowId::ACT_INSTANCE_SELECT_TANK, "ActInstanceSelectTankView");
    feature.notBuilt(WindowId::INSTANCE, "InstanceWindow");
    feature.notBuilt(WindowId::ACT_INSTANCE_USE_MULTIPLE, "ActInstanceUseMultipleView");

    feature.onReset([] { GameModel::getInstance().lastLocateMapId = 0; });
}

}  // namespace kv
