#pragma once

#include "practice/battle/World.h"

// The map's own opponents: when they come, and where.

namespace kv::field {

/// One of the map's opponents, and everybody hears of it. Nothing for a row that doesn't exist.
Vehicle* addOpponent(World& world, u32 templateId, CPoint place, i32 camp);

/// Lets the groups of the map's creation rules come in their time. Who comes waits while the field is full.
class Reinforcements {
public:
    explicit Reinforcements(const World& world);

    void work(World& world);
    /// Nobody is left to come.
    bool isOver(const World& world) const;

private:
    /// A creation point: a group comes now and then, one after the other.
    struct Point {
        const NpcCreateRule* rule;
        i32 groupsLeft, nextInGroup;
        i64 nextAt;
    };
    void openPoint(World& world, Point& point);

    std::vector<Point> m_points;
    i32 m_wave = 0, m_waves = 0;
};

}  // namespace kv::field
