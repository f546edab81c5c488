#include "practice/battle/Driving.h"

namespace kv::field {
namespace {

/// How long before the end of the running step the next one may be asked for, since the line delivers
/// unevenly. A client that is too fast soon comes earlier than that.
constexpr i64 EARLIEST = 1200;
constexpr i64 CORRECTION_PAUSE = 500;
/// What the client had on its way when it was corrected still begins at the wrong place: that is no reason to
/// correct it again, however slow the line is.
constexpr i64 LONGEST_WAY = 5000;

i64 durationOf(i32 direction, i32 speed) {
    return i64{lengthOfStep(direction)} * 1000 / speed;
}

void plan(World& world, Vehicle& vehicle, const GridStep& step) {
    const i64 begin =
        vehicle.steps.empty() ? world.now : std::max(world.now - TICK, vehicle.steps.back().end);
    const i32 speed = vehicle.speed();
    const CPoint from = vehicle.destination();
    vehicle.steps.push_back(
        {from, step.end, step.direction, begin, begin + durationOf(step.direction, speed)});
    vehicle.facing = step.direction;
    world.herald.scene.m_moveVec.push_back({.m_objId = vehicle.id,
                                            .m_x = static_cast<i16>(from.x),
                                            .m_y = static_cast<i16>(from.y),
                                            .m_direction = static_cast<u8>(step.direction),
                                            .m_speed = speed});
}

void correct(World& world, Vehicle& vehicle) {
    if (world.now - vehicle.correctedAt < CORRECTION_PAUSE) return;
    vehicle.correctedAt = world.now;
    vehicle.isBeingCorrected = true;
    ++vehicle.corrections;
    halt(world, vehicle);
}

}  // namespace

void requestStep(World& world, Vehicle& vehicle, const RequestMoveForward& request) {
    if (!vehicle.isAlive()) return;
    const CPoint place = vehicle.destination();
    const bool isThere = CPoint{request.m_start_x, request.m_start_y} == place;
    if (isThere) vehicle.isBeingCorrected = false;
    if (vehicle.isBeingCorrected && world.now - vehicle.correctedAt < LONGEST_WAY) return;
    const GridStep step = stepFrom(place, request.m_direction);
    constexpr i32 SLOWEST = 12;
    const bool canDrive = isDirection(request.m_direction) && vehicle.speed() >= SLOWEST;
    const bool isTooEarly = !vehicle.steps.empty() && vehicle.steps.back().end > world.now + EARLIEST;
    if (!canDrive || isTooEarly || !isThere || !world.hasRoom(step.end, vehicle))
        return correct(world, vehicle);
    plan(world, vehicle, step);
}

bool stepOn(World& world, Vehicle& vehicle, i32 direction) {
    const bool isBusy = !vehicle.steps.empty() && vehicle.steps.back().end > world.now + TICK;
    if (isBusy || vehicle.speed() <= 0 || !isDirection(direction)) return false;
    const GridStep step = nextStep(vehicle.destination(), direction,
                                   [&](CPoint place) { return world.hasRoom(place, vehicle); });
    if (!step) return false;
    plan(world, vehicle, step);
    return true;
}

void halt(World& world, Vehicle& vehicle) {
    // The nearest place of the grid on its way: from there on everybody agrees again.
    if (!vehicle.steps.empty()) {
        const TimedStep& step = vehicle.steps.front();
        vehicle.place = 2 * (world.now - step.begin) < step.end - step.begin ? step.from : step.to;
        vehicle.steps.clear();
    }
    world.herald.tellAll(NotifyStopMove{.m_sceneId = world.sceneId,
                                        .m_oid = vehicle.id,
                                        .m_x = static_cast<u16>(vehicle.place.x),
                                        .m_y = static_cast<u16>(vehicle.place.y)});
}

void driveOn(World& world) {
    for (const auto& vehicle : world.vehicles) {
        auto& steps = vehicle->steps;
        while (!steps.empty() && steps.front().end <= world.now) {
            vehicle->place = steps.front().to;
            steps.pop_front();
        }
        if (steps.empty() || steps.front().begin > world.now) continue;
        const TimedStep& step = steps.front();
        const f64 part = f64(world.now - step.begin) / f64(std::max<i64>(1, step.end - step.begin));
        vehicle->place = {step.from.x + static_cast<i32>(part * (step.to.x - step.from.x)),
                          step.from.y + static_cast<i32>(part * (step.to.y - step.from.y))};
    }
}

}  // namespace kv::field
