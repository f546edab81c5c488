#include "app/features/Features.h"
#include "campaign/BuyThewView.h"
#include "campaign/CampaignManager.h"
#include "campaign/InstanceWindow.h"
#include "campaign/MapTool.h"
#include "campaign/PveLockModel.h"
#include "campaign/PveSweepResultWindow.h"
#include "campaign/StationDetailWindow.h"
#include "core/GameModel.h"
#include "player/PlayerNeeds.h"
#include "player/tables/StageTables.h"
#include "protocol/BattleCodes.h"
#include "shell/ShellNeeds.h"

namespace kv {

namespace {
bool isFirstStagePassed() {
    const CityTemplete* first = CityTempleteData::getTempletByInfo(CITY_TYPE::CITY_TRUNK, 1, 1);
    return first && MapTool::isMapPassed(first->nMapId);
}
}  // namespace

void plugInCampaign(Feature& feature) {
    feature.notBuilt(GameState::EARTH_MINE, "EarthMineView");
    feature.notBuilt(GameState::ACT_INSTANCE_RESULT, "ActInstanceResultView");
    feature.notBuilt(WindowId::UI_INSTANCE_DOWN, "InstanceDownloadView");
    feature.notBuilt(WindowId::ACT_INSTANCE_DIFFICULT, "ActInstanceDifficultView");
    feature.notBuilt(WindowId::ACT_INSTANCE_SELECT_TANK, "ActInstanceSelectTankView");
    feature.notBuilt(WindowId::ACT_INSTANCE_USE_MULTIPLE, "ActInstanceUseMultipleView");
    feature.window<InstanceWindow>(WindowId::INSTANCE, FILLS_SCREEN);
    feature.window<StationDetailWindow>(WindowId::STATION_DETAIL_WINDOW, FILLS_SCREEN);
    feature.window<PveSweepResultWindow>(WindowId::PVE_SWEEP_RESULT);
    feature.window<BuyThewView>(WindowId::UI_BUY_THEW);

    feature.manager<CampaignManager>();
    feature.onReset([] { PveLockModel::getInstance().reset(); });
    feature.onReset([] { GameModel::getInstance().lastLocateMapId = 0; });

    playerNeeds().isFirstStagePassed = &isFirstStagePassed;
    shellNeeds().isMapOpend = [](u32 mapId) { return MapTool::isMapOpend(mapId); };
    shellNeeds().isMapPassed = &MapTool::isMapPassed;
    shellNeeds().getLastOpenedMapId = &MapTool::getLastOpenedMapId;
}

}  // namespace kv
