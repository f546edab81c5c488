/*
 * Finds whom the own tank can fire at or use a skill on, by searching the tanks, computer
 * opponents and other objects that Actors holds. ofKind first keeps the side that a target kind
 * allows, and nearest then picks the closest of those that pass a test. The results are bare
 * pointers to objects that Actors owns, so they must not be kept beyond the actor's life. No
 * result is stored: a call searches the actors afresh.
 */
#include "battle/scene/Targets.h"

#include <fmt/format.h>

#include "battle/model/BattleModel.h"
#include "battle/model/MapModel.h"
#include "battle/model/TankModel.h"
#include "core/CLog.h"
#include "protocol/TankCodes.h"

namespace kv {

namespace {

using namespace SKILL_TARGET_TYPE;

i64 squaredDistance(const Node& actor, Point place) {
    const f64 x = actor.x() - place.x, y = actor.y() - place.y;
    return static_cast<i64>(x * x + y * y);
}

/// The nearest one that is nearer than the range, and that `isTarget` accepts.
template <class List, class IsTarget>
auto nearest(const List& among, Point place, i64 range, const IsTarget& isTarget) {
    typename List::value_type best = nullptr;
    // Squares are compared, so no root is needed. The reach shrinks to each accepted distance; at
    // equal distance the earlier one stays, and one exactly at the range is out.
    i64 reach = range * range;
    for (const auto actor : among) {
        const i64 distance = squaredDistance(*actor, place);
        if (distance >= reach || !isTarget(*actor)) continue;
        best = actor;
        reach = distance;
    }
    return best;
}

bool isEnemy(const CTank& tank) {
    return !tank.isOnViewersSide();
}
/// The first lesson of the happy mode has opponents in the player's colours.
bool isEnemy(const AINpcObject& npc) {
    // In that room an opponent on the viewer's side counts as camp and as enemy, so ofKind lists
    // it for both kinds.
    return !npc.isOnViewersSide() || BattleModel::getInstance().roomType == ROOM_TYPE::ROOM_TYRO_HAPPY;
}

template <class Actor>
std::vector<Actor*> ofKind(const Actors::ById<Actor>& among, i32 kind, const char* complaint) {
    // Without an own tank there are no sides to compare, so the list is empty, and nothing is
    // logged.
    if (!TankModel::getInstance().getSelfTankInfo()) return {};
    if (kind != STARGET_CAMP && kind != STARGET_ENEMY && kind != STARGET_OBJ) {
        CLog::log(fmt::format("{}{}", complaint, kind), "BattleFieldView");
        return {};
    }
    std::vector<Actor*> all;
    // STARGET_OBJ takes both sides.
    for (const auto& [id, actor] : among)
        if (kind == STARGET_OBJ || (kind == STARGET_CAMP ? actor->isOnViewersSide() : isEnemy(*actor)))
            all.push_back(actor.get());
    return all;
}

bool canBeHit(const AINpcObject& npc) {
    // MANUAL passes here, since the player may point at such an opponent; nearestToSelf leaves it
    // out.
    return npc.isVisible() && !npc.isGod() && npc.fireType() != FireType::CAN_NOT;
}

}  // namespace

std::vector<CTank*> Targets::getNormalTargetTankList(i32 kind) const {
    return ofKind(m_actors.tanks, kind, "未处理的技能目标坦克类型：");
}

std::vector<AINpcObject*> Targets::getNormalTargetAINpcList(i32 kind) const {
    return ofKind(m_actors.aiNpcs, kind, "未处理的技能目标AI NPC类型：");
}

TankActor* Targets::at(CPoint place, i32 range, i32 kind) const {
    constexpr i32 CANNON_FIRE_OFFSET = 36;
    // The range grows by 36 before it is squared: 100 reaches to just under 136. This applies to
    // tanks; computer opponents are tested by their own box, whatever the range.
    const i64 reach = i64{range} + CANNON_FIRE_OFFSET;
    for (CTank* tank : getNormalTargetTankList(kind))
        if (squaredDistance(*tank, {f64(place.x), f64(place.y)}) < reach * reach) return tank;
    for (AINpcObject* npc : getNormalTargetAINpcList(kind))
        if (npc->contains(place)) return npc;
    return nullptr;
}

CTank* Targets::getFireTargetTank(CPoint place, i32 range) const {
    return nearest(getNormalTargetTankList(STARGET_ENEMY), {f64(place.x), f64(place.y)}, range,
                   [](const CTank&) { return true; });
}

AINpcObject* Targets::getFireTargetAINpc(CPoint place, i32 range) const {
    return nearest(getNormalTargetAINpcList(STARGET_ENEMY), {f64(place.x), f64(place.y)}, range, &canBeHit);
}

NpcObject* Targets::getFireTargetNpc(CPoint place, i32 range) const {
    const auto* self = TankModel::getInstance().getSelfTankInfo();
    if (!self) return nullptr;
    std::vector<NpcObject*> all;
    for (const auto& [id, npc] : m_actors.npcs)
        all.push_back(npc.get());
    return nearest(all, {f64(place.x), f64(place.y)}, range, [&](const NpcObject& npc) {
        // Besides being a destroyable one of another camp, the object must stand where the map
        // lets something of size 1 by 1 move.
        return npc.isVisible() && npc.canDestoryByPlayer() && npc.camp() != self->m_iCamp &&
               MapModel::getInstance().canMoveTo(npc.place().x, npc.place().y, 1, 1);
    });
}

AimObject* Targets::nearestToSelf() const {
    // Its square is 2 to the power of 40, which still fits the i64 in nearest.
    constexpr i64 ANYWHERE = 1 << 20;
    if (!m_actors.selfTank) return nullptr;
    const Point self{m_actors.selfTank->x(), m_actors.selfTank->y()};
    const auto isSeen = [](const AimObject& actor) { return actor.isVisible(); };
    // A visible enemy tank wins at whatever distance: one 900 away goes before a turret 100 away.
    if (CTank* tank = nearest(getNormalTargetTankList(STARGET_ENEMY), self, ANYWHERE, isSeen)) return tank;

    std::vector<AimObject*> others;
    // Opponents and turrets go into one list, so that the nearer of both kinds is found.
    for (AINpcObject* npc : getNormalTargetAINpcList(STARGET_ENEMY))
        if (canBeHit(*npc) && npc->fireType() == FireType::AUTO) others.push_back(npc);
    for (const auto& [id, npc] : m_actors.npcs)
        if (dynamic_cast<CannonNpc*>(npc.get()) && npc->canDestoryByPlayer() &&
            npc->camp() != m_actors.selfTank->camp())
            others.push_back(npc.get());
    return nearest(others, self, ANYWHERE, isSeen);
}

}  // namespace kv
