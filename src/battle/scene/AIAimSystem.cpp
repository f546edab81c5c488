/*
 * Guesses from each shot which tank a computer opponent means, and turns its gun after that tank.
 * The shots of an update write a table of target ids by shooter, and aiming reads it and looks
 * both up afresh. Since only ids are kept between calls, a tank or shooter that has left leaves no
 * dangling pointer.
 */
#include "battle/scene/AIAimSystem.h"

#include <cstdlib>
#include <limits>

#include "battle/model/AINpcModel.h"
#include "battle/model/BattleModel.h"
#include "battle/tables/SkillTables.h"
#include "core/CMath.h"
#include "protocol/SceneMessages.h"

namespace kv {

namespace {

// Opponents only: those of the player's own camp are left out, as are shooters without a record or
// template.
bool turnsItsGun(const UINT64& shooter) {
    const auto* npc = AINpcModel::getInstance().getAINpcInfo(shooter);
    const auto* templet = npc ? AINpcData::getTemplet(npc->m_tplId) : nullptr;
    return templet && templet->canRotateCannon &&
           npc->m_bCamp != BattleModel::getInstance().getSelfCampType();
}

// The pointers are borrowed from the actors and are meant for use within one call.
std::vector<const CTank*> tanksOf(const Actors& actors, i32 camp) {
    std::vector<const CTank*> tanks;
    for (const auto& [id, tank] : actors.tanks)
        if (tank->camp() == camp) tanks.push_back(tank.get());
    return tanks;
}

/// None when the shot goes past all of them. Where there is only one tank, it is meant.
const CTank* targetOf(const NotifyFire& fire, const std::vector<const CTank*>& tanks) {
    constexpr i32 WIDEST = 45;
    const i32 line = CMath::getRotation(fire.m_startX, fire.m_startY, fire.m_destX, fire.m_destY);
    const CTank* best = nullptr;
    f64 reach = std::numeric_limits<f64>::max();
    for (const CTank* tank : tanks) {
        const auto [x, y] = tank->place();
        const i32 bearing = CMath::getRotation(fire.m_startX, fire.m_startY, x, y);
        const f64 distance = CMath::getDistance(fire.m_startX, fire.m_startY, x, y);
        // With several tanks, one that lies 45 degrees or more off the line is passed over: for a
        // line of 30, a bearing of 74 counts and 75 doesn't. Of equally near tanks the first one
        // stays.
        if ((tanks.size() > 1 && std::abs(bearing - line) >= WIDEST) || distance >= reach) continue;
        best = tank;
        reach = distance;
    }
    return best;
}

}  // namespace

void AIAimSystem::updateAimInfo(const std::vector<NotifyFire>& fires) {
    const auto tanks = tanksOf(m_actors, BattleModel::getInstance().getSelfCampType());
    for (const NotifyFire& fire : fires) {
        if (!turnsItsGun(fire.m_objId)) continue;
        if (const CTank* target = targetOf(fire, tanks))
            m_targets[fire.m_objId] = target->oid();
        else
            m_targets.erase(fire.m_objId);
    }
}

void AIAimSystem::aim() {
    // This has to come first: the loop below uses the shooter without a null check.
    std::erase_if(m_targets, [this](const auto& aimed) { return !m_actors.getAINpc(aimed.first); });
    for (const auto& [shooterId, targetId] : m_targets) {
        AINpcObject* shooter = m_actors.getAINpc(shooterId);
        const CTank* target = m_actors.getTank(targetId);
        // A missing target is skipped but its entry stays until the shooter leaves or fires again.
        if (!target || shooter->isFiring() || shooter->isOnAccumulate()) continue;
        const auto [x, y] = shooter->place();
        const auto [targetX, targetY] = target->place();
        shooter->takeAim(CMath::getRotation(x, y, targetX, targetY));
    }
}

}  // namespace kv
