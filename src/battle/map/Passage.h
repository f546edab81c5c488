#pragma once

#include <optional>
#include <span>

#include "battle/map/Directions.h"
#include "battle/map/MapRecords.h"

// Where tanks can drive. The client moves the player's own tank by these rules before it hears from the
// server, and the server allows nothing else.

namespace kv {

struct NpcTemplet;

/// A tank moves one step of the grid at a time, diagonally as far on both axes.
inline constexpr i32 GRID_EDGE = 24;
/// The side of the box for which a player's tank needs room.
inline constexpr i32 TANK_EDGE = 72;

/// A rectangle on the map, by its centre.
struct MapBox {
    i32 x = 0, y = 0, width = 0, height = 0;
};

/// Boxes that only touch don't overlap.
constexpr bool overlap(const MapBox& one, const MapBox& other) {
    const auto isNear = [](i64 distance, i64 edges) {
        return 2 * (distance < 0 ? -distance : distance) < edges;
    };
    return isNear(i64{one.x} - other.x, i64{one.width} + other.width) &&
           isNear(i64{one.y} - other.y, i64{one.height} + other.height);
}

constexpr MapBox boxOf(const BlockStruct& block) {
    return {block.beginX + block.width / 2, block.beginY + block.height / 2, block.width, block.height};
}

/// A tank stands so near to a zone of scripts that it sets them off.
bool touches(const ScriptZone& zone, CPoint tank);

/// The ground of a map: how large it is, and what no tank can enter.
struct Ground {
    i32 width = 0, height = 0;
    std::span<const BlockStruct> blocks;

    /// The centre of the box must lie on the map; its edges may stand out.
    bool hasRoomFor(const MapBox& box) const;
};

/// Something that is only to look at.
bool isDecoration(const NpcTemplet& object);
/// The box with which an object of the map stops players' tanks, if it does.
std::optional<MapBox> obstacleOf(const NpcTemplet& object, i32 x, i32 y);

/// A step of the grid: where it leads, and which way the tank faces then.
struct GridStep {
    i32 direction = DirectionType::NONE;
    CPoint end;

    explicit operator bool() const { return direction != DirectionType::NONE; }
};

constexpr GridStep stepFrom(CPoint place, i32 direction) {
    const Way way = wayOf(direction);
    return {direction, {place.x + way.x * GRID_EDGE, place.y + way.y * GRID_EDGE}};
}

/// How far a step is, in whole map pixels; it takes this / speed seconds.
constexpr i32 lengthOfStep(i32 direction) {
    return !isDirection(direction) ? 0 : wayOf(direction).isDiagonal() ? 33 : GRID_EDGE;
}

/// The step of a tank that wants to drive in a direction. Where that is blocked, it slides round the corner:
/// diagonal steps become straight ones, and straight ones go aside when the way lies open beside the
/// obstacle. No step when there is none. `hasRoom` says whether a tank can stand at a CPoint.
template <class HasRoom>
GridStep nextStep(CPoint place, i32 wanted, const HasRoom& hasRoom) {
    using namespace DirectionType;
    if (!isDirection(wanted)) return {};
    const GridStep straight = stepFrom(place, wanted);
    if (hasRoom(straight.end)) return straight;

    const Way way = wayOf(wanted);
    if (way.isDiagonal()) {
        for (const i32 part : {way.y < 0 ? UP : DOWN, way.x < 0 ? LEFT : RIGHT})
            if (const GridStep step = stepFrom(place, part); hasRoom(step.end)) return step;
        return {};
    }
    for (const i32 side : {way.x ? UP : LEFT, way.x ? DOWN : RIGHT}) {
        const GridStep step = stepFrom(place, side);
        if (hasRoom(step.end) && hasRoom(stepFrom(step.end, wanted).end)) return step;
    }
    return {};
}

}  // namespace kv
