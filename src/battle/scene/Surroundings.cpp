/*
 * Turns what happens to the actors into short-lived pictures in two layers, one on the ground and
 * one in the air. tick() looks at all vehicles, objects and burning wrecks and decides who leaves
 * a track or a puff of smoke now; advance() lets the pictures age. Explosions and destroyed tanks
 * come in through burn() and leaveWreck(), and the latter also leaves a fire that later ticks keep
 * smoking. All timing rests on m_ticks, which is taken from the clock and not counted by calls.
 */
#include "battle/scene/Surroundings.h"

#include <cmath>
#include <utility>

#include "battle/model/AINpcModel.h"
#include "battle/model/TankModel.h"
#include "battle/scene/TankArt.h"
#include "core/CMath.h"
#include "core/ResPath.h"
#include "platform/motion/Clock.h"
#include "resources/cache/ResourcesPools.h"

namespace kv {

namespace {

std::vector<Image> pictures(const char* prefix) {
    return ResourcesPools::instance().pictures(ResPath::IMG_BATTLE_TRACES, prefix);
}

bool isAlmostGone(i32 hp, i32 maxHp) {
    // Less than a third, but not nothing: 33 of 100 counts, since 99 < 100, and 34 doesn't. 64
    // bits keep the product from overflowing.
    return maxHp > 0 && hp > 0 && i64{hp} * 3 < maxHp;
}

bool isAlmostGone(const UINT64& id) {
    // The id may belong to a tank or to an AI object; one that neither model knows doesn't smoke.
    if (const auto* tank = TankModel::getInstance().getTankInfo(id))
        return isAlmostGone(tank->m_hp, tank->m_maxHp);
    const auto* npc = AINpcModel::getInstance().getAINpcInfo(id);
    return npc && isAlmostGone(npc->m_hp, npc->m_maxHp);
}

}  // namespace

Surroundings::Surroundings(const Actors& actors)
    : m_actors(actors),
      m_track{.pictures = pictures("track"), .seconds = 3, .fadesFrom = 0.4, .opacity = 0.4},
      m_scorch{.pictures = pictures("scorch"), .seconds = 5, .fadesFrom = 0.3, .opacity = 0.45},
      m_wreck{.pictures = pictures("wreck"), .seconds = 5, .fadesFrom = 0.7},
      m_redWreck{.pictures = pictures("red_wreck"), .seconds = 5, .fadesFrom = 0.7},
      m_dust{.pictures = pictures("dust"), .seconds = 0.7, .opacity = 0.7, .fromScale = 0.4, .toScale = 1.1},
      m_smoke{.pictures = pictures("smoke"),
              .seconds = 1.6,
              .opacity = 0.75,
              .fromScale = 0.35,
              .toScale = 1.1,
              .rise = 46},
      m_ground(std::make_shared<Traces>()),
      m_air(std::make_shared<Traces>()) {}

void Surroundings::tick() {
    const u32 before = std::exchange(m_ticks, u32(clock().now() * Clock::TICKS_PER_SECOND / 1000));
    const auto isTimeFor = [&](u32 ticks, u32 phase) {
        // True when a multiple of the period was reached since the last call, even if the ticks
        // jumped over it. With period 6 and phase 0, going from 5 to 8 compares 0 with 1 and
        // counts once.
        return (m_ticks + phase) / ticks != (before + phase) / ticks;
    };
    const auto each = [&](const auto& vehicles) {
        for (const auto& [id, vehicle] : vehicles) {
            // Stealth sets a tank's alpha to 0.5, so a hidden tank leaves neither tracks nor
            // smoke, even where its own side sees it.
            if (!vehicle->isVisible() || vehicle->alpha() < 1) continue;
            if (vehicle->isMoving() && !vehicle->body().isFlying()) leaveTracks(*vehicle);
            // They don't all puff at the same time.
            if (isTimeFor(6, id.lowpart * 7) && isAlmostGone(id)) smoke({vehicle->x(), vehicle->y()});
        }
    };
    each(m_actors.tanks);
    each(m_actors.aiNpcs);
    // A damage of 2 or more means half of the life or less.
    for (const auto& [id, npc] : m_actors.npcs)
        if (npc->damage() >= 2 && npc->isVisible() && isTimeFor(9, id.lowpart * 7))
            smoke({npc->x() + 20, npc->y() - 20});
    for (const Fire& fire : m_fires)
        if (isTimeFor(5, fire.lastTick)) smoke(fire.place);
    // The last tick is checked after the smoke, so the lists aren't changed while they are being
    // read.
    std::erase_if(m_fires, [this](const Fire& fire) { return fire.lastTick <= m_ticks; });
    // Forgets vehicles that are gone, or the map would grow with each one that drove.
    std::erase_if(m_lastTrack, [this](const auto& last) { return !m_actors.getTankActor(last.first); });
}

/// Two lines of short pieces, one behind each track, and now and then some dust.
void Surroundings::leaveTracks(const TankActor& vehicle) {
    constexpr f64 PIECE = 13;
    const Point here{vehicle.x(), vehicle.y()};
    const auto [last, isNew] = m_lastTrack.try_emplace(vehicle.oid(), here);
    const f64 way = std::hypot(here.x - last->second.x, here.y - last->second.y);
    // The first call only notes the place. Shorter ways leave the noted place alone, so they add
    // up over several ticks until a piece is due.
    if (isNew || way < PIECE) return;
    // Noted before the check for a jump, so that the next piece is measured from the new place.
    last->second = here;
    if (way > 3 * GRID_EDGE) return;  // it was put there

    const f64 facing = vehicle.body().facing(), radians = CMath::angleToRadian(facing);
    // Facing 0 gives ahead (0, -1), up on the map, and aside (1, 0); facing 90 gives (1, 0) and
    // (0, 1).
    const Point ahead{std::sin(radians), -std::cos(radians)}, aside{-ahead.y, ahead.x};
    const f64 gauge = vehicle.body().gridWidth() * 0.38, length = gauge;
    const auto direction = static_cast<std::size_t>(TankComponentExhibitResModel::directionIndex(facing));
    for (const f64 side : {-gauge, gauge}) {
        const Point behind{here.x - ahead.x * length + aside.x * side,
                           here.y - ahead.y * length + aside.y * side};
        m_ground->leave(m_track, behind, direction);
        if (m_ticks % 2 == 0)
            m_air->leave(m_dust, {behind.x - ahead.x * 14, behind.y - ahead.y * 14}, m_ticks);
    }
}

void Surroundings::smoke(Point place) {
    // Shifts each puff by -6 to 6 pixels sideways: at tick 3, 15 % 13 - 6 is -4.
    m_air->leave(m_smoke, {place.x + m_ticks * 5 % 13 - 6, place.y - 10}, m_ticks);
}

void Surroundings::advance(f64 seconds) {
    m_ground->advance(seconds);
    m_air->advance(seconds);
}

void Surroundings::burn(CPoint place) {
    m_ground->leave(m_scorch, {f64(place.x), f64(place.y)}, m_ticks);
}

void Surroundings::leaveWreck(const TankActor& tank) {
    constexpr u32 TICKS = 80;
    // What flies leaves neither a wreck nor a fire.
    if (tank.body().isFlying()) return;
    const Point place{tank.x(), tank.y()};
    const Traces::Kind& wreck = tank.isRed() ? m_redWreck : m_wreck;
    // The picture is scaled to the tank: a body as wide as TANK_EDGE gets 1, one twice as wide
    // gets 2.
    m_ground->leave(wreck, place, 0, f64(tank.body().gridWidth()) / TANK_EDGE);
    // 80 ticks at 24 a second are a little over three seconds, so the smoke ends before the wreck,
    // which lasts five.
    m_fires.push_back({place, m_ticks + TICKS});
}

}  // namespace kv
