#pragma once

#include "battle/map/Directions.h"
#include "core/CPoint.h"
#include "net/UINT64.h"

namespace kv {
struct SkillTemplet;
}  // namespace kv

namespace kv::field {

/// A hit on its way, with the strength that it had when it was fired: who fired it may be gone by then.
struct Attack {
    UINT64 attacker;
    UINT64 source;  ///< what the client shows as the cause: the bullet, or the attacker
    i32 camp = 0;
    const SkillTemplet* skill = nullptr;
    i32 level = 1;
    i32 power = 0, piercing = 0;
    bool isEnergy = false;
    i32 criticalChance = 0, criticalDamage = 0;
    CPoint from;
};

/// What a skill is used on. The client's player aims at points, its skills at objects.
struct Aim {
    CPoint place;
    UINT64 target;
    i32 direction = DirectionType::NONE;  ///< in which the gun is held; a shot doesn't leave it sideways
};

/// A shot in flight.
struct Shot {
    UINT64 id;
    Attack attack;
    UINT64 target;  ///< the one that it follows, if any
    CPoint start, end, place;
    i64 startedAt = 0;  ///< when it left `start`
    i64 endsAt = 0;     ///< at the end of its way, or of its range
    i32 speed = 0;
    bool hitsOnItsWay = true;  ///< else it flies over everything to its end
    bool isOver = false;
};

/// A skill that is being charged.
struct Charge {
    UINT64 vehicle;
    u8 slot = 0;
    Aim aim;
    i64 readyAt = 0;
};

}  // namespace kv::field
