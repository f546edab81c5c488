/*
 * Takes a stage tapped on the campaign map as the room's new map, if it passes every check, and
 * closes.
 */
#include "rooms/RoomInstanceView.h"

#include "campaign/MapTool.h"
#include "core/CLog.h"
#include "core/GameText.h"
#include "core/Send.h"
#include "core/Tip.h"
#include "player/tables/MapTables.h"
#include "player/tables/StageTables.h"
#include "protocol/BattleCodes.h"
#include "resources/update/ResLocalConfigTool.h"
#include "rooms/RoomTool.h"

namespace kv {

// Each check that fails leaves the window open for another choice. The files of the map are asked
// about first, before its tables are read.
void RoomInstanceView::onStageSelected(u32 mapId) {
    if (!ResLocalConfigTool::checkIsDownLoad(mapId))
        return Send::sendMessage(MsgType::MESSAGE_BOX, GameText::TIP_342);
    const CityTemplete* stage = CityTempleteData::getTemplete(mapId);
    if (!stage || stage->nCityType == CITY_TYPE::CITY_BRANCH) return;
    if (!MapTool::isMapOpend(mapId)) return tellPlayer(GameText::TIP_219);
    const MapTemplet* map = MapTempletData::getTemplet(mapId);
    if (!map) return CLog::log(fmt::format("无效的地图ID：{}", mapId), "RoomInstanceView");
    // Both sides count together: with 3 red and 2 blue seats, a room of 5 may take the map and one
    // of 6 is told the limit.
    const u32 seats = map->nRedNum + map->nBlueNum;
    if (u32(RoomTool::getPlayerNum()) > seats)
        return tellPlayer(fill(GameText::TIP_104, {{GameText::WILDCARD_NUM_1, seats}}));
    RoomTool::requestSetMap(mapId);
    closeSelf();
}

}  // namespace kv
