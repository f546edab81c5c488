/*
 * Chooses from the server's world what a player would do next, and carries it out through the
 * keys, finger and taps of the GameRun. A turn of fight() picks a target, taps on it when the
 * pause is over, and then steers towards a flag or the target. The steering remembers what is held
 * down, so repeated calls send only changes. fight() needs a running battle.
 */
#include "app/Fighter.h"

namespace kv {

using namespace field;

void Fighter::fight() {
    World& world = battle()->world();
    const Vehicle* tank = world.tankOf(m_accountId);
    if (!tank || !tank->isAlive()) return;
    const Thing* target = chooseTarget(*tank);
    if (target) aim(*target);

    constexpr f64 IN_RANGE = 300, AT_THE_FLAG = 60;
    CPoint goal = target ? target->place : tank->place;
    // Without a clear line to the target the tank drives right up to it; with one it stops at 300.
    // Without a target the goal is its own place, so 0 <= 0 holds and it stands still.
    f64 near = target && world.terrain.isInSight(tank->place, target->place) ? IN_RANGE : 0;
    if (const auto flag = nearestFlagToTake(*tank)) {
        goal = *flag;
        near = AT_THE_FLAG;
    }
    const bool isThere = distanceBetween(goal, tank->place) <= near;
    steer(isThere ? DirectionType::NONE : world.terrain.wayTo(tank->destination(), goal, TANK_EDGE));
}

std::optional<CPoint> Fighter::nearestFlagToTake(const Vehicle& tank) const {
    std::optional<CPoint> nearest;
    for (const Flag& flag : battle()->world().flags)
        if (flag.camp != tank.camp &&
            (!nearest || distanceBetween(flag.place, tank.place) < distanceBetween(*nearest, tank.place)))
            nearest = flag.place;
    return nearest;
}

/// The enemy's base where it decides the battle, else the nearest enemy.
const Thing* Fighter::chooseTarget(const Vehicle& tank) const {
    const World& world = battle()->world();
    const Thing* best = nullptr;
    const auto consider = [&](const Thing& one) {
        if (one.canBeHurt() && one.camp != CAMP_TYPE::CAMP_NONE &&
            world.areEnemies(tank.id, tank.camp, one) &&
            (!best || distanceBetween(one.place, tank.place) < distanceBetween(best->place, tank.place)))
            best = &one;
    };
    // A base is preferred even when an enemy tank is nearer, since vehicles are considered only if
    // no base was found.
    if (world.map.gameMode != MatchMode::KILL_AI)
        for (const auto& building : world.structures)
            if (building->row->iType == NpcType::BASE) consider(*building);
    if (best) return best;
    for (const auto& vehicle : world.vehicles)
        consider(*vehicle);
    return best;
}

/// A tap on somebody chooses the target. One more uses the skill that is offered there.
void Fighter::aim(const Thing& target) {
    constexpr i64 PAUSE = 700;
    if (clock().now() < m_nextTap || !m_run.shows("scene")) return;
    m_nextTap = clock().now() + PAUSE;
    const Node& map = *m_run.find("scene")->children().front();
    const Point place = map.toStage({f64(target.place.x), f64(target.place.y)});
    // The buttons are at the edges.
    const f64 width = m_run.stage()->width(), height = m_run.stage()->height();
    // Targets near the edge are not tapped, yet the pause has already begun, so the next try comes
    // 700 later.
    if (Rect{width * 0.1, height * 0.15, width * 0.75, height * 0.75}.contains(place)) m_run.tap(place);
}

bool Fighter::isNear(const std::function<bool(const Vehicle&)>& isWanted) const {
    constexpr f64 NEAR = 320;
    const World& world = battle()->world();
    return std::ranges::any_of(world.vehicles, [&](const auto& other) {
        return world.areEnemies(tank().id, tank().camp, *other) && other->canBeHurt() && isWanted(*other) &&
               distanceBetween(other->place, tank().place) < NEAR;
    });
}

void Fighter::steer(i32 direction) {
    m_steering == Steering::KEYS ? steerWithKeys(wayOf(direction)) : steerWithFinger(wayOf(direction));
}

void Fighter::steerWithKeys(Way way) {
    const std::pair<Key, bool> keys[] = {
        {Key::UP, way.y < 0}, {Key::DOWN, way.y > 0}, {Key::LEFT, way.x < 0}, {Key::RIGHT, way.x > 0}};
    for (const auto& [key, isWanted] : keys)
        if (m_held.contains(key) != isWanted) {
            isWanted ? m_run.hold(key) : m_run.letGo(key);
            isWanted ? void(m_held.insert(key)) : void(m_held.erase(key));
        }
}

void Fighter::steerWithFinger(Way way) {
    constexpr int THUMB = 1;
    constexpr f64 REACH = 80;
    const Point rest{m_run.stage()->width() * 0.2, m_run.stage()->height() * 0.7};
    // On a stage of 1000 by 500 the thumb rests at 200, 350, and a way of 1, 0 pulls it to 280,
    // 350.
    const Point place{rest.x + way.x * REACH, rest.y + way.y * REACH};
    const bool isWanted = way.x != 0 || way.y != 0;
    if (isWanted && !m_finger) m_run.press(rest, THUMB);
    if (isWanted && m_finger != place) m_run.move(place, THUMB);
    // The thumb returns to its rest before it lifts.
    if (!isWanted && m_finger) {
        m_run.move(rest, THUMB);
        m_run.release(rest, THUMB);
    }
    m_finger = isWanted ? std::optional(place) : std::nullopt;
}

}  // namespace kv
