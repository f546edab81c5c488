/*
 * Turns each tick into a request to fire at the current target. The target is held as an id, not
 * as a pointer, so tick() looks it up anew and falls back to the nearest one when it is gone or
 * hidden. Both tick() and a tap go through setTarget(), which alone moves the aim effect from one
 * object to the next.
 */
#include "battle/scene/FireManager.h"

#include "core/Send.h"
#include "platform/base/Whole.h"
#include "protocol/TankCodes.h"
#include "shell/SystemSetModel.h"

namespace kv {

FireManager::FireManager(const Actors& actors, const Targets& targets)
    : m_actors(actors), m_targets(targets), m_direction(DirectionType::NONE) {
    m_subscriptions += Send::getMessage(MsgType::BEGIN_FIRE, [this] { m_isOn = true; });
    m_subscriptions += Send::getMessage(MsgType::STOP_FIRE, [this] { m_isOn = false; });
    m_subscriptions += Send::getMessage(MsgType::MAP_MOUSE_DOWN, [this](const MapMouseDownStruct& tap) {
        onMapTouch({tap.mapX, tap.mapY});
    });
}

void FireManager::tick() {
    SelfTank* self = m_actors.selfTank.get();
    if (!m_isOn || !self) return;
    const AimObject* target = m_actors.getAimObject(m_target);
    if (!target || !target->isVisible()) {
        target = m_targets.nearestToSelf();
        setTarget(target, false);
    }
    if (!target) return self->hideFireLine();

    const i32 x = whole<i32>(target->x() - self->x()), y = whole<i32>(target->y() - self->y());
    // Standing right on the target, with both offsets 0, keeps the last direction; it is worked
    // out from 0, 0 only while none has been chosen yet.
    if (x != 0 || y != 0 || m_direction == DirectionType::NONE) m_direction = nearestDirection(x, y);
    self->showFireLine(m_direction);
    const CPoint place = target->place();
    Send::sendMessage(MsgType::MAP_USE_SKILL,
                      MapUseSkillStruct{place.x, place.y, SKILL_SLOT::SSLOT_COMMON, m_direction});
}

void FireManager::setTarget(const AimObject* target, bool isTapped) {
    const UINT64 id = target ? target->oid() : UINT64{};
    AimObject* now = m_actors.getAimObject(id);
    // With the tip switched on, tapping the same target again uses its skill. With it switched
    // off, the same id goes on, and its effect is taken off and put on again.
    if (id == m_target && SystemSetModel::getInstance().isShowEnemySkillTip()) {
        if (now && isTapped) now->useSkill();
        return;
    }
    if (AimObject* before = m_actors.getAimObject(m_target)) before->removeAimEffect();
    m_target = id;
    if (now) now->addAimEffect();
}

void FireManager::onMapTouch(CPoint place) {
    constexpr i32 MIN_SELECT_RANGE = 3 * GRID_EDGE, MAX_SELECT_RANGE = 6 * GRID_EDGE;
    // All three kinds are tried in the narrow range first, so an NPC found there wins over a tank
    // found only in the wide one. A tap that finds nothing keeps the old target.
    for (const i32 range : {MIN_SELECT_RANGE, MAX_SELECT_RANGE}) {
        const AimObject* target = m_targets.getFireTargetTank(place, range);
        if (!target) target = m_targets.getFireTargetAINpc(place, range);
        if (!target) target = m_targets.getFireTargetNpc(place, range);
        if (target) return setTarget(target, true);
    }
}

}  // namespace kv
