#pragma once

#include "practice/battle/World.h"

// What lies on the ground, what falls from the sky, and the places where tanks are repaired.

namespace kv::field {

UINT64 layItem(World& world, u32 propId, CPoint place, i32 camp, UINT64 owner = {}, i64 milliseconds = 0,
               std::optional<i32> strength = {});
void takeAway(World& world, UINT64 item);
/// The items that the map file has.
void layMapItems(World& world);
/// A mine hurts whom it doesn't belong to, as far as its blast reaches.
void blowUp(World& world, const Item& mine, i32 percent);

/// Lets vehicles pick up what they drive over, and drops something now and then on maps that have a place for
/// it.
class Supplies {
public:
    void work(World& world);

private:
    void handOut(World& world);
    void drop(World& world);
    void repairOnPlatforms(World& world);

    struct Crate {
        i64 landsAt;
        u32 propId;
        CPoint place;
    };
    std::vector<Crate> m_falling;
    i64 m_nextDrop = 10'000, m_nextRepair = 0;
};

}  // namespace kv::field
