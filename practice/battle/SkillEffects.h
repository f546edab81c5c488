#pragma once

#include "practice/battle/Harm.h"

// What skills and items do, as the table of effects says it: a chain, each effect naming the next.

namespace kv::field {

/// What a skill does where it arrives: to `target`, if it has one.
void applySkill(World& world, const Attack& attack, Thing* target, CPoint place);
/// What an item does to who drives onto it. False when nothing could be gained: it stays.
bool applyItem(World& world, const Item& item, Vehicle& finder);

}  // namespace kv::field
