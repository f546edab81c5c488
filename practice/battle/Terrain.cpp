/*
 * Answers where there is room, what is in sight and which way to drive, from the map's fixed
 * blocks and the boxes of objects that come and go. For driving, the map becomes a grid: roomFor
 * marks the places where a box fits, routesTo counts steps outwards from the goal, and wayTo
 * compares the places around the tank. Marks and counts are kept for later calls, so a change of
 * the objects has to clear both. Flights are worked out exactly, without the grid.
 */
#include "practice/battle/Terrain.h"

#include <algorithm>
#include <cmath>

namespace kv::field {

f64 entryInto(const MapBox& box, CPoint from, CPoint to) {
    constexpr f64 NEVER = 2;
    f64 enter = 0, leave = 1;
    // Narrows the part of the way that lies inside the box, one axis at a time. Going from 0 to
    // 100 past a middle of 50 with an edge of 20, it is inside from 0.4 to 0.6; both axes must
    // leave a common part.
    const auto cross = [&](f64 start, f64 way, f64 middle, f64 edge) {
        const f64 near = middle - edge / 2 - start, far = middle + edge / 2 - start;
        // Without movement on this axis the divisions below would be by 0. Running exactly along
        // an edge is no hit.
        if (way == 0) return near < 0 && far > 0;
        const f64 first = near / way, second = far / way;
        enter = std::max(enter, std::min(first, second));
        leave = std::min(leave, std::max(first, second));
        return enter < leave;
    };
    const bool isHit = cross(from.x, f64(to.x) - from.x, box.x, box.width) &&
                       cross(from.y, f64(to.y) - from.y, box.y, box.height);
    return isHit ? enter : NEVER;
}

// Grid places lie on the lines, both ends included: a map four GRID_EDGE wide has five columns.
// m_blocks must stay declared before m_ground, which is built from it.
Terrain::Terrain(const MapContent& map)
    : m_blocks(map.blockInfo),
      m_ground{map.mapWidth, map.mapHeight, m_blocks},
      m_columns(std::max(map.mapWidth, 0) / GRID_EDGE + 1),
      m_rows(std::max(map.mapHeight, 0) / GRID_EDGE + 1) {}

void Terrain::add(UINT64 object, const MapBox& box) {
    m_objects[object] = box;
    m_room.clear();
    m_routes.clear();
}

void Terrain::remove(UINT64 object) {
    if (m_objects.erase(object) == 0) return;
    m_room.clear();
    m_routes.clear();
}

bool Terrain::hasRoom(CPoint place, i32 edge) const {
    const MapBox box{place.x, place.y, edge, edge};
    return m_ground.hasRoomFor(box) &&
           std::ranges::none_of(m_objects, [&](const auto& one) { return overlap(one.second, box); });
}

f64 Terrain::flightUntilWall(CPoint from, CPoint to) const {
    // A block that is missed yields 2 and so can't change the 1 that means a free way.
    f64 nearest = 1;
    for (const BlockStruct& block : m_blocks)
        if (block.blockType != BlockType::THROUGH_ABLE)
            nearest = std::min(nearest, entryInto(boxOf(block), from, to));
    return nearest;
}

i32 Terrain::indexOf(CPoint place) const {
    // Rounds to the nearest line, and takes places outside of the map to its border.
    const auto nearest = [](i32 pixel, i32 count) {
        return std::clamp((pixel + GRID_EDGE / 2) / GRID_EDGE, 0, count - 1);
    };
    return nearest(place.y, m_rows) * m_columns + nearest(place.x, m_columns);
}

const std::vector<bool>& Terrain::roomFor(i32 edge) {
    std::vector<bool>& room = m_room[edge];
    // Empty means not worked out yet, as the grid has at least one place. The reference holds
    // until an object is added or removed.
    if (room.empty()) {
        room.resize(static_cast<std::size_t>(m_columns) * static_cast<std::size_t>(m_rows));
        const auto isOnMap = [&](i32 middle, i32 length) {
            return 2 * middle >= edge && 2 * (length - middle) >= edge;
        };
        for (std::size_t i = 0; i < room.size(); ++i) {
            const CPoint place = placeOf(static_cast<i32>(i));
            room[i] = isOnMap(place.x, width()) && isOnMap(place.y, height()) && hasRoom(place, edge);
        }
    }
    return room;
}

CPoint Terrain::nearestRoom(CPoint place, i32 edge) const {
    constexpr i32 FARTHEST = 20;  // steps
    for (i32 distance = 0; distance <= FARTHEST; ++distance)
        for (i32 y = -distance; y <= distance; ++y)
            for (i32 x = -distance; x <= distance; ++x) {
                // Only the ring at this distance is new; what lies inside it was tried before. If
                // 20 rings have no room, the place itself comes back, room or not.
                if (std::max(std::abs(x), std::abs(y)) != distance) continue;
                const CPoint there{place.x + x * GRID_EDGE, place.y + y * GRID_EDGE};
                if (hasRoom(there, edge)) return there;
            }
    return place;
}

i32 Terrain::nearestOpen(const std::vector<bool>& room, i32 index) const {
    if (room[static_cast<std::size_t>(index)]) return index;
    const CPoint place = placeOf(index);
    i32 best = index;
    i64 nearest = i64{1} << 40;
    for (std::size_t i = 0; i < room.size(); ++i) {
        const CPoint there = placeOf(static_cast<i32>(i));
        const i64 x = there.x - place.x, y = there.y - place.y;
        if (!room[i] || x * x + y * y >= nearest) continue;
        nearest = x * x + y * y;
        best = static_cast<i32>(i);
    }
    return best;
}

const Terrain::Routes& Terrain::routesTo(CPoint goal, i32 edge) {
    constexpr std::size_t MOST = 128;
    const i32 index = indexOf(goal);
    const auto known = std::ranges::find_if(
        m_routes, [&](const Routes& one) { return one.goal == index && one.edge == edge; });
    if (known != m_routes.end()) {
        // Moves the entry to the front without copying, so the one dropped at 128 is the one
        // unused for longest.
        m_routes.splice(m_routes.begin(), m_routes, known);
        return m_routes.front();
    }
    if (m_routes.size() >= MOST) m_routes.pop_back();

    const auto& room = roomFor(edge);
    Routes& routes = m_routes.emplace_front(Routes{index, edge, std::vector<u16>(room.size(), OUT_OF_REACH)});
    // A goal inside an obstacle has no room, so counting starts from the nearest open place and
    // tanks drive up to it.
    std::vector<i32> reached{nearestOpen(room, index)};
    routes.steps[static_cast<std::size_t>(reached[0])] = 0;
    // The list is also the queue and grows while it is read. Nearer places come first, so the
    // first count that a place gets is its lowest.
    for (std::size_t next = 0; next < reached.size(); ++next) {
        const i32 here = reached[next];
        const i32 column = here % m_columns, row = here / m_columns;
        for (const Way& way : WAYS) {
            const i32 x = column + way.x, y = row + way.y;
            if (x < 0 || y < 0 || x >= m_columns || y >= m_rows) continue;
            const auto there = static_cast<std::size_t>(y * m_columns + x);
            if (!room[there] || routes.steps[there] != OUT_OF_REACH) continue;
            routes.steps[there] = static_cast<u16>(routes.steps[static_cast<std::size_t>(here)] + 1);
            reached.push_back(static_cast<i32>(there));
        }
    }
    return routes;
}

i32 Terrain::wayTo(CPoint from, CPoint goal, i32 edge, const std::vector<CPoint>& crowd) {
    const Routes& routes = routesTo(goal, edge);
    const auto stepsFrom = [&](CPoint place) {
        return routes.steps[static_cast<std::size_t>(indexOf(place))];
    };
    const u16 now = stepsFrom(from);
    if (now == 0) return DirectionType::NONE;
    const auto isCrowded = [&](CPoint place) {
        return std::ranges::any_of(crowd, [&](CPoint one) {
            return std::max(std::abs(one.x - place.x), std::abs(one.y - place.y)) < TANK_EDGE;
        });
    };
    i32 best = DirectionType::NONE;
    f64 lowest = 1e9;
    for (i32 direction = 0; direction < DirectionType::NONE; ++direction) {
        const CPoint there = stepFrom(from, direction).end;
        const u16 steps = stepsFrom(there);
        // A step may keep the distance but not add to it, unless the tank stands where no count
        // reaches: then any counted place will do.
        if (steps == OUT_OF_REACH || (steps > now && now != OUT_OF_REACH) || !hasRoom(there, edge)) continue;
        // A crowded place 4 steps away costs 5.5 and loses to a free one at 5. The straight
        // distance, 0.04 for 400 pixels, mostly just decides between equal counts.
        constexpr f64 DETOUR = 1.5;  // steps that one makes for others
        const f64 cost =
            steps + std::hypot(there.x - goal.x, there.y - goal.y) / 10'000 + (isCrowded(there) ? DETOUR : 0);
        if (cost < lowest) {
            lowest = cost;
            best = direction;
        }
    }
    return best;
}

}  // namespace kv::field
