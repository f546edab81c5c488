#pragma once

#include "core/CPoint.h"
#include "platform/base/Types.h"

// How shots fly: in a straight line, at the speed of their skill.

namespace kv {

struct SkillTemplet;

/// Map pixels a second; 0 when the table has no such skill, or no time for its flight.
i32 flightSpeed(const SkillTemplet* skill);

/// Where a shot is going: to the point aimed at when the skill says so, else on to the edge of the map. On
/// its way the server lets it hit something, or takes it away at the end of its range.
CPoint flightEnd(const SkillTemplet* skill, CPoint start, CPoint aim, i32 mapWidth, i32 mapHeight);

}  // namespace kv
