/*
 * Decides where a tank has room, and which map objects and script zones it meets, by comparing
 * boxes around their centres. Edges that just meet count neither as overlap nor as contact.
 */
#include "battle/map/Passage.h"

#include <algorithm>

#include "player/tables/MapTables.h"

namespace kv {

bool touches(const ScriptZone& zone, CPoint tank) {
    const auto isNear = [](i32 at, i32 begin, i32 length) {
        // A zone from 100 to 148 has its middle at 124 and reaches 36 + 24 = 60, so tank centres
        // from 65 to 183 touch it.
        return std::abs(i64{begin} + length / 2 - at) < TANK_EDGE / 2 + length / 2;
    };
    return isNear(tank.x, zone.beginX, zone.width) && isNear(tank.y, zone.beginY, zone.height);
}

bool Ground::hasRoomFor(const MapBox& box) const {
    // A centre exactly on the far border still counts as on the map.
    if (box.x < 0 || box.y < 0 || box.x > width || box.y > height) return false;
    return std::ranges::none_of(blocks, [&](const BlockStruct& block) { return overlap(boxOf(block), box); });
}

bool isDecoration(const NpcTemplet& object) {
    using namespace NpcType;
    return object.iType == GROUND_DECORATE || object.iType == UNDER_SKY_DECORATE ||
           object.iType == ON_SKY_DECORATE;
}

std::optional<MapBox> obstacleOf(const NpcTemplet& object, i32 x, i32 y) {
    constexpr i32 HARDNESS_THAT_STOPS = 3;
    if (isDecoration(object) || object.iBlockWidth == 0 || object.iBlockHeight == 0 ||
        object.iHardness < HARDNESS_THAT_STOPS)
        return std::nullopt;
    return MapBox{x, y, object.iBlockWidth, object.iBlockHeight};
}

}  // namespace kv
