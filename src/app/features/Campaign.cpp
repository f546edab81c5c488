/*
 * Brings in the campaign: map and station windows, the special instances, one manager and three
 * resets. The rest of the work is answering questions for lower layers, which ask through slots
 * whether a map is open or passed, whether a tank is used up in a chapter, and which map opened
 * last. Those answers are worked out from the campaign's models and tools at the moment of the
 * call, so nothing is cached here.
 */
#include "app/features/Features.h"
#include "campaign/BuyThewView.h"
#include "campaign/CampaignManager.h"
#include "campaign/InstanceWindow.h"
#include "campaign/MapTool.h"
#include "campaign/PveLockModel.h"
#include "campaign/PveSweepResultWindow.h"
#include "campaign/StationDetailWindow.h"
#include "campaign/instances/ActInstanceDifficultView.h"
#include "campaign/instances/ActInstanceModel.h"
#include "campaign/instances/ActInstanceResultView.h"
#include "campaign/instances/ActInstanceSelectTankView.h"
#include "campaign/instances/ActInstanceUseMultipleView.h"
#include "campaign/instances/EarthMineView.h"
#include "campaign/instances/InstanceDownloadView.h"
#include "core/GameModel.h"
#include "player/PlayerNeeds.h"
#include "player/tables/StageTables.h"
#include "protocol/BattleCodes.h"
#include "shell/ShellNeeds.h"

namespace kv {

namespace {
// The lookup gives null when the table has no such city, for instance before it is filled. The
// stage then counts as not passed, and nMapId is not read.
bool isFirstStagePassed() {
    const CityTemplete* first = CityTempleteData::getTempletByInfo(CITY_TYPE::CITY_TRUNK, 1, 1);
    return first && MapTool::isMapPassed(first->nMapId);
}
}  // namespace

void plugInCampaign(Feature& feature) {
    feature.window<InstanceWindow>(WindowId::INSTANCE, FILLS_SCREEN);
    feature.window<StationDetailWindow>(WindowId::STATION_DETAIL_WINDOW, FILLS_SCREEN);
    feature.window<PveSweepResultWindow>(WindowId::PVE_SWEEP_RESULT);
    feature.window<BuyThewView>(WindowId::UI_BUY_THEW);

    feature.screen<EarthMineView>(GameState::EARTH_MINE);
    feature.window<InstanceDownloadView>(WindowId::UI_INSTANCE_DOWN);
    feature.window<ActInstanceDifficultView>(WindowId::ACT_INSTANCE_DIFFICULT);
    feature.window<ActInstanceUseMultipleView>(WindowId::ACT_INSTANCE_USE_MULTIPLE);
    feature.window<ActInstanceSelectTankView>(WindowId::ACT_INSTANCE_SELECT_TANK);
    feature.screen<ActInstanceResultView>(GameState::ACT_INSTANCE_RESULT);

    feature.manager<CampaignManager>();
    feature.onReset([] { PveLockModel::getInstance().reset(); });
    feature.onReset([] { ActInstanceModel::getInstance().reset(); });
    // GameModel is shared with other features, so just the one field that belongs to the campaign
    // is cleared, not the whole model.
    feature.onReset([] { GameModel::getInstance().lastLocateMapId = 0; });

    playerNeeds().isFirstStagePassed = &isFirstStagePassed;
    shellNeeds().isMapOpend = [](u32 mapId) { return MapTool::isMapOpend(mapId); };
    shellNeeds().isMapPassed = &MapTool::isMapPassed;
    // The argument order turns round here: the slot takes the tank first and the chapter second,
    // while isTankUsed wants the chapter's instance info first and then the tank. Both ids are
    // u32, so the compiler would not notice a swap.
    shellNeeds().isTankUsed = [](u32 tankId, u32 chapterId) {
        return ActInstanceTool::isTankUsed(ActInstanceModel::getInstance().getInstanceInfo(chapterId),
                                           tankId);
    };
    shellNeeds().getLastOpenedMapId = &MapTool::getLastOpenedMapId;
}

}  // namespace kv
