#pragma once

#include "practice/battle/World.h"

// Effects that last on a vehicle.

namespace kv::field {

/// `value` and `milliseconds` replace what the buff has by itself. A buff that the vehicle has already begins
/// anew.
void addBuff(World& world, Vehicle& vehicle, u32 buffId, std::optional<i32> value = {},
             std::optional<i64> milliseconds = {});
/// The buffs with which one of the map's opponents comes last for ever.
void addInnateBuff(World& world, Vehicle& vehicle, i32 buffId);
/// Takes away what is over.
void endBuffs(World& world);

}  // namespace kv::field
