/*
 * Shows the ground of the current map, as tiles or as a plain box, and turns short touches into
 * MAP_MOUSE_DOWN messages. The constructor listens first and builds the ground afterwards, so taps
 * work whatever picture there is.
 */
#include "battle/scene/MapView.h"

#include <cmath>
#include <fmt/format.h>

#include "battle/BattleStructs.h"
#include "battle/model/BattleModel.h"
#include "battle/model/MapModel.h"
#include "core/CLog.h"
#include "core/Send.h"
#include "platform/base/Whole.h"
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
    setTouch(Touch::SELF);
    listenToTaps();
    if (const std::string sheets = groundSheets(); !sheets.empty()) m_tiles.emplace(*this, sheets);
    // Asks for children and not for m_tiles, so a picture that is named but has put nothing here
    // also ends in the plain box.
    if (children().empty()) showPlainGround();
}

void MapView::release() {
    Node::release();
    m_tiles.reset();
}

/// A finger that lifts near where it came down has tapped; the others have steered.
void MapView::listenToTaps() {
    constexpr f64 LONGEST_WAY = 24;
    keep(on(EventType::TOUCH_BEGIN, [this](Event& event) { m_fingers[event.touch] = event.position; }));
    keep(on(EventType::TOUCH_END, [this](Event& event) {
        // Takes the finger out of the map, since its number may come again. An end without a known
        // beginning is ignored.
        const auto finger = m_fingers.extract(event.touch);
        if (!finger) return;
        const Point way = event.position - finger.mapped();
        // Fractions are cut off first: a way of (24.9, 0.9) counts as 24 and is still a tap.
        if (std::hypot(std::trunc(way.x), std::trunc(way.y)) > LONGEST_WAY) return;
        const Point place = event.local();
        Send::sendMessage(MsgType::MAP_MOUSE_DOWN, {whole<i32>(place.x), whole<i32>(place.y)});
    }));
}

void MapView::showPlainGround() {
    const MapModel& map = MapModel::getInstance();
    const auto ground = std::make_shared<Box>(Colour(0x5b6b3f));
    ground->setSize(map.mapWidth(), map.mapHeight());
    add(ground);
}

}  // namespace kv
