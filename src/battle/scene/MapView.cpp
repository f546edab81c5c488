#include "battle/scene/MapView.h"

#include <fmt/format.h>

#include "battle/model/BattleModel.h"
#include "battle/model/MapModel.h"
#include "core/CLog.h"
#include "player/tables/MapTables.h"

namespace kv {
namespace {

std::string groundSheets() {
    const u32 mapId = BattleModel::getInstance().mapId;
    const MapTemplet* map = MapTempletData::getTemplet(mapId);
    if (!map)
        CLog::log(fmt::format("地图模板为空,ID:{}", mapId), "MapView");
    else if (map->szBackgroundImgFile.empty())
        CLog::log("地图名为空", "MapView");
    return map ? map->szBackgroundImgFile : "";
}

}  // namespace

MapView::MapView() {
    setTouch(Touch::NONE);
    if (const std::string sheets = groundSheets(); !sheets.empty()) m_tiles.emplace(*this, sheets);
    if (children().empty()) showPlainGround();
}

void MapView::release() {
    Node::release();
    m_tiles.reset();
}

void MapView::showPlainGround() {
    const MapModel& map = MapModel::getInstance();
    const auto ground = std::make_shared<Box>(Colour(0x5b6b3f));
    ground->setSize(map.mapWidth(), map.mapHeight());
    add(ground);
}

}  // namespace kv
