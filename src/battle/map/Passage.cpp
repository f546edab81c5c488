#include "battle/map/Passage.h"

#include <algorithm>

#include "player/tables/MapTables.h"

namespace kv {

bool Ground::hasRoomFor(const MapBox& box) const {
    if (box.x < 0 || box.y < 0 || box.x > width || box.y > height) return false;
    return std::ranges::none_of(blocks, [&](const BlockStruct& block) { return overlap(boxOf(block), box); });
}

std::optional<MapBox> obstacleOf(const NpcTemplet& object, i32 x, i32 y) {
    constexpr i32 HARDNESS_THAT_STOPS = 3;
    const bool isDecoration = object.iType == NpcType::GROUND_DECORATE ||
                              object.iType == NpcType::UNDER_SKY_DECORATE ||
                              object.iType == NpcType::ON_SKY_DECORATE;
    if (isDecoration || object.iBlockWidth == 0 || object.iBlockHeight == 0 ||
        object.iHardness < HARDNESS_THAT_STOPS)
        return std::nullopt;
    return MapBox{x, y, object.iBlockWidth, object.iBlockHeight};
}

}  // namespace kv
