/*
 * Connects the lower layers to the models and tools of the higher ones by storing functions in
 * their slots, so that those layers need not include them. The stored lambdas look up singletons
 * and tables when they are called, not when they are stored. A slot therefore has to be filled
 * before its first use, but the data behind it may arrive later.
 */
#include "app/Needs.h"

#include "app/tables/GameTables.h"
#include "battle/BattleTool.h"
#include "battle/tables/MapTables.h"
#include "campaign/tables/StageTables.h"
#include "core/GameModel.h"
#include "core/GlobalData.h"
#include "core/MessageBoxes.h"
#include "core/ResPath.h"
#include "match/RoomModel.h"
#include "player/CharModel.h"
#include "player/PackageItemModel.h"
#include "player/PlayerNeeds.h"
#include "player/tables/TankTables.h"
#include "protocol/BattleCodes.h"
#include "resources/update/ResLocalConfigTool.h"
#include "resources/update/ResourceCheckDefine.h"
#include "shell/GameTool.h"
#include "shell/ShellNeeds.h"
#include "shell/SoundTool.h"
#include "shell/SystemSetModel.h"
#include "shell/home/MainMenuFrame.h"
#include "theme/MessageBoxFrame.h"
#include "theme/TopMenuProxy.h"

namespace kv {

namespace {

// Collects the keys in the order of the rows. It takes a range of pointers and follows each one,
// so none may be null; no rows give an empty list.
std::vector<u32> idsOf(const auto& rows) {
    std::vector<u32> ids;
    for (const auto* row : rows)
        ids.push_back(row->key());
    return ids;
}

void fillResources() {
    INIT_TEMPLATE_HANDLE_LIST = gameTables();
    // The query sits inside the lambda, so each call sees the table as it is then, not as it was
    // at startup.
    ResourceCheckDefine::allMapIds = [] { return idsOf(MapTempletData::getAllTemplet()); };
    ResourceCheckDefine::allTankIds = [] { return idsOf(TankBaseData::getAllTemplet()); };
}

void fillPlayer() {
    PlayerNeeds& needs = playerNeeds();
    needs.initSettingFlag = [](u32 word) { SystemSetModel::getInstance().initSettingFlag(word); };
    needs.isBlockFunc = [] { return GameTool::isBlockFunc(); };
    needs.checkNeedDownLoad = [](u32 tankId) { return GameTool::checkNeedDownLoad(tankId); };
    needs.updateCharElo = [](const std::string& uuid, u32 elo) {
        RoomModel::getInstance().updateCharElo(uuid, elo);
    };
}

void fillTheme() {
    dressMessageBoxes();
    boxSlot().playTipSound = [] { SoundTool::playUISoundEffect(ResPath::MP3_SHOW_TIP); };
    fillTopBarMenu();
    topMenuNeeds().openChargePage = [] { GameTool::openChargePage(); };
}

void fillShell() {
    ShellNeeds& needs = shellNeeds();
    needs.checkIsDownLoad = [](u32 mapId) {
        // False only if three things hold together: resource mode is on, the map belongs to the
        // extension, and its pack has no record. A map outside the extension counts as present
        // without a look at the records.
        return !GlobalData::resourceMode() || !ResourceCheckDefine::isMapInExtend(mapId) ||
               ResLocalConfigTool::hasPackRecord(ResourceCheckDefine::EXTEND_PACK);
    };
    needs.getPvpMaps = [] { return idsOf(MapTempletData::getPVPTempletList(BATTLE_MODE::MODE_RANDOM)); };
    needs.getMapSeats = [](u32 mapId) -> std::optional<MapSeats> {
        const MapTemplet* map = MapTempletData::getTemplet(mapId);
        if (!map) return std::nullopt;
        // Five red and five blue places with a minimum of four give {10, 4}. An unknown map gives
        // nullopt, so it cannot be mistaken for a map without seats.
        return MapSeats{map->nRedNum + map->nBlueNum, map->nMinNum};
    };
    needs.getCityType = [](u32 mapId) {
        const CityTemplete* stage = CityTempleteData::getTemplete(mapId);
        // A map without a stage row counts as CITY_TRUNK. The cast gives both branches the same
        // type.
        return stage ? stage->nCityType : u32(CITY_TYPE::CITY_TRUNK);
    };
    // The assignment replaces the whole list, so entries added earlier would be lost.
    needs.resets = {
        [] { CharModel::getInstance().reset(); },
        [] { CharModel::getInstance().isGM = false; },  // the log's button goes
        [] { BattleTool::releaseBattleModel(); },
        [] { RoomModel::getInstance().setNoRoomInfo(); },
        [] { PackageItemModel::getInstance().reset(); },
        [] {
            GameModel::getInstance().setPairing(false);
            GameModel::getInstance().lastLocateMapId = 0;
        },
    };
}

}  // namespace

void fillNeeds() {
    fillResources();
    fillPlayer();
    fillTheme();
    fillShell();
}

}  // namespace kv
