#include "battle/scene/MapView.h"

#include <cmath>
#include <fmt/format.h>

#include "battle/BattleStructs.h"
#include "battle/model/BattleModel.h"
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
    const std::string sheets = groundSheets();
    if (sheets.empty()) return;
    m_tiles.emplace(*this, sheets);
    setTouch(Touch::SELF);
    listenToTaps();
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
        const auto finger = m_fingers.extract(event.touch);
        if (!finger) return;
        const Point begin = finger.mapped();
        const f64 way =
            std::hypot(std::trunc(event.position.x - begin.x), std::trunc(event.position.y - begin.y));
        const Point place = event.local();
        if (way <= LONGEST_WAY)
            Send::sendMessage(MsgType::MAP_MOUSE_DOWN, {whole<i32>(place.x), whole<i32>(place.y)});
    }));
}

}  // namespace kv
