#include "battle/map/Flight.h"

#include <algorithm>
#include <cmath>

#include "core/CMath.h"
#include "player/tables/SkillData.h"
#include "protocol/TankCodes.h"

namespace kv {
namespace {

/// The line through the start in whole degrees, as the shot is drawn, up to the edge of the map.
CPoint edgeBehind(CPoint start, CPoint aim, i32 width, i32 height) {
    if (start.x == aim.x) return {start.x, start.y > aim.y ? 0 : height};
    const i32 side = start.x > aim.x ? 0 : width;
    const i32 degrees = CMath::getRotation(start.x, start.y, aim.x, aim.y);
    if (start.y == aim.y || degrees == 90) return {side, start.y};

    const f64 slope = std::tan(CMath::angleToRadian(degrees - 90));
    const f64 y = start.y + slope * (f64(side) - start.x);
    if (y >= 0 && y <= height) return {side, static_cast<i32>(y)};
    const i32 end = aim.y < start.y ? 0 : height;
    constexpr f64 ROUNDING = 1e-6;  // what should be whole is often a little less
    const f64 x = start.x + (f64(end) - start.y) / slope + ROUNDING;
    return {static_cast<i32>(std::clamp(x, 0.0, f64(std::max(width, 0)))), end};
}

}  // namespace

i32 flightSpeed(const SkillTemplet* skill) {
    return skill && skill->iLifeTime > 0 ? static_cast<i32>(i64{skill->iRange} * 1000 / skill->iLifeTime) : 0;
}

CPoint flightEnd(const SkillTemplet* skill, CPoint start, CPoint aim, i32 mapWidth, i32 mapHeight) {
    using namespace BULLET_FLAG_BIT;
    if (skill && static_cast<i32>(skill->fCondition) & (BHT_REACH | BHT_TRACE)) return aim;
    return edgeBehind(start, aim, mapWidth, mapHeight);
}

}  // namespace kv
