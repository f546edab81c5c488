#pragma once

#include "practice/battle/Things.h"

// How things are described to the players.

namespace kv::field {

TankInfo tankRecord(const Vehicle& tank);
/// Of the map's objects and opponents.
ObjInfo recordOf(const Thing& thing);
ObjInfo recordOf(const Item& item);

}  // namespace kv::field
