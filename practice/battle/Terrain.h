#pragma once

#include <list>
#include <map>
#include <vector>

#include "battle/map/MapFileReader.h"
#include "battle/map/Passage.h"
#include "net/UINT64.h"

namespace kv::field {

/// What stands in the way on a map: its blocks, and the objects that can still be destroyed. Tells where
/// tanks have room, what a shot flies into, and how to drive round everything.
class Terrain {
public:
    explicit Terrain(const MapContent& map);

    void add(UINT64 object, const MapBox& box);
    void remove(UINT64 object);

    i32 width() const { return m_ground.width; }
    i32 height() const { return m_ground.height; }

    bool hasRoom(CPoint place, i32 edge = TANK_EDGE) const;
    /// How far a shot comes on its way, from 0 to 1, before it meets a wall. Objects are not asked.
    f64 flightUntilWall(CPoint from, CPoint to) const;
    bool isInSight(CPoint from, CPoint to) const { return flightUntilWall(from, to) >= 1; }

    /// The next step on the shortest way; NONE when it is reached, or can't be. Places near `crowd` are
    /// avoided where that costs little.
    i32 wayTo(CPoint from, CPoint goal, i32 edge, const std::vector<CPoint>& crowd = {});
    /// A place near this one where a tank has room.
    CPoint nearestRoom(CPoint place, i32 edge = TANK_EDGE) const;

private:
    /// For every place of the grid: how many steps it is away from the goal.
    struct Routes {
        i32 goal, edge;
        std::vector<u16> steps;
    };
    static constexpr u16 OUT_OF_REACH = 0xFFFF;

    i32 indexOf(CPoint place) const;
    CPoint placeOf(i32 index) const { return {index % m_columns * GRID_EDGE, index / m_columns * GRID_EDGE}; }
    /// For every place of the grid: whether a box of this edge has room, and stands out of the map on no
    /// side.
    const std::vector<bool>& roomFor(i32 edge);
    i32 nearestOpen(const std::vector<bool>& room, i32 index) const;
    const Routes& routesTo(CPoint goal, i32 edge);

    std::vector<BlockStruct> m_blocks;
    Ground m_ground;
    std::map<UINT64, MapBox> m_objects;
    i32 m_columns, m_rows;
    std::map<i32, std::vector<bool>> m_room;
    std::list<Routes> m_routes;  ///< the ones asked for last, newest first
};

/// Where the way from one point to another enters a box, from 0 to 1; more than 1 when it doesn't. A way that
/// begins inside enters at 0.
f64 entryInto(const MapBox& box, CPoint from, CPoint to);

}  // namespace kv::field
