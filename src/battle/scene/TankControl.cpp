/*
 * Turns the player's input into steps of the own tank and into skill requests. Keys and joystick
 * both end in `steer`, which stores the wanted direction, and `tick` applies it again for as long
 * as there is one. Skills come in as messages by two ways: `onMapUseSkill` has a place on the map
 * to aim at, while `onSkillClick` has only the skill and takes its target from the automatic fire
 * or from the own side. Both check what they can here before they send a request.
 */
#include "battle/scene/TankControl.h"

#include <fmt/format.h>

#include "battle/BattleTool.h"
#include "battle/control/Joystick.h"
#include "battle/model/BattleModel.h"
#include "battle/model/BattleSkillModel.h"
#include "battle/model/TankModel.h"
#include "core/CLog.h"
#include "core/CMath.h"
#include "core/GameText.h"
#include "core/Send.h"
#include "platform/base/Whole.h"
#include "player/tables/SkillData.h"

namespace kv {

namespace {

using namespace SKILL_TARGET_TYPE;
// Sent as the target when a skill goes to a place or to its caster.
constexpr UINT64 NOBODY{};

/// Elsewhere the tanks fight by themselves.
bool hasAutoFire() {
    using namespace ROOM_TYPE;
    const i32 room = BattleModel::getInstance().roomType;
    return room == ROOM_FREELY || room == ROOM_PVP || room == ROOM_HAPPY || room == ROOM_TYRO_HAPPY ||
           BattleTool::isPveBattle();
}

i32 joystickDirection() {
    return JoystickDirection::toDirectionType(JoystickModel::instance().direction);
}

i32 distance(CPoint from, CPoint to) {
    return whole<i32>(CMath::getDistance(from.x, from.y, to.x, to.y));
}

/// Tells the player when a target is too far away.
bool reaches(const SkillTemplet& skill, CPoint from, CPoint to) {
    // Only a limit of 1 makes the range count, and a target exactly at that range is still
    // reached.
    if (skill.iRangeLimit != 1 || distance(from, to) <= skill.iRange) return true;
    Send::sendMessage(MsgType::SHOW_BATTLE_TIP, GameText::TIP_323);
    return false;
}

}  // namespace

TankControl::TankControl(const Actors& actors, Node& keys)
    : m_actors(actors), m_targets(actors), m_keys(keys), m_wanted(DirectionType::NONE) {
    // Each device passes its own direction first and the other's as the one to fall back on.
    m_subscriptions +=
        m_keys.DIRECTION_CHANGE.listen([this] { steer(m_keys.getDirection(), joystickDirection()); });
    m_subscriptions += JoystickModel::instance().getMessage(
        JoystickEvent::DIRECTION_CHANGE, [this] { steer(joystickDirection(), m_keys.getDirection()); });
    m_subscriptions += Send::getMessage(MsgType::MAP_USE_SKILL,
                                        [this](const MapUseSkillStruct& use) { onMapUseSkill(use); });
    m_subscriptions += Send::getMessage(MsgType::SKILL_CLICK,
                                        [this](const SkillClickStruct& click) { onSkillClick(click); });
    // Without this `onSkillClick` does nothing either, since it depends on `m_fire`.
    if (hasAutoFire()) m_fire.emplace(m_actors, m_targets);
}

void TankControl::tick() {
    // Speed and chaos can change while a key is held, so the direction is applied anew each time.
    // Letting go needs no repeat: `steer` has already passed it on.
    if (m_wanted != DirectionType::NONE) drive();
    if (m_fire) m_fire->tick();
}

// ---- driving

/// Whatever is let go leaves the tank to the other one: who taps a target, and so touches the joystick for a
/// moment, drives on with the keys.
void TankControl::steer(i32 direction, i32 otherwise) {
    m_wanted = direction == DirectionType::NONE ? otherwise : direction;
    drive();
}

void TankControl::drive() {
    constexpr i32 SLOWEST = 12;
    SelfTank* tank = m_actors.selfTank.get();
    if (!tank || tank->isTankDead()) return;
    // The tank stands still below this speed, but `m_wanted` is kept, so it drives on by itself
    // once it is fast enough again.
    if (TankModel::getInstance().selfSpeed() < SLOWEST) return tank->move(DirectionType::NONE);
    // Only the direction handed on is reversed. `m_wanted` stays as the player meant it, and is
    // right again when the chaos ends.
    tank->move(tank->isChaos() ? oppositeOf(m_wanted) : m_wanted);
}

// ---- firing at a place

void TankControl::onMapUseSkill(const MapUseSkillStruct& use) {
    const BattleSkillModel& skills = BattleSkillModel::getInstance();
    const SelfTank* self = m_actors.selfTank.get();
    if (!self || self->isTankDead()) return;
    // A slot of -1 stands for the bullet that is selected now.
    const i32 slot = use.skillSlot == -1 ? i32{skills.selectBulletSlot} : use.skillSlot;
    // The cooldown is checked here for the first bullet slot only; other slots go on to the
    // request.
    if (slot == BattleSkillModel::BULLET_SLOT_LIST.front() && self->isInCoolDown()) return;
    const PropsInfo* skill = skills.getSkill(slot);
    const auto* templet = skill ? SkillData::getTemplet(skill->nPropsId) : nullptr;
    const CPoint aim{use.mapX, use.mapY};
    // `reaches` may show a tip, so it comes last, when the skill is known to exist.
    if (!templet || !reaches(*templet, self->place(), aim)) return;
    // Skills for other target types go to the place itself and name no target.
    if (templet->iSType != STARGET_ENEMY && templet->iSType != STARGET_CAMP && templet->iSType != STARGET_OBJ)
        return BattleTool::reqUseSkill(use.fireDirection, aim.x, aim.y, slot, NOBODY, self->oid());

    const TankActor* target = m_targets.at(aim, templet->iSelectRange, templet->iSType);
    if (!target) return Send::sendMessage(MsgType::SHOW_BATTLE_TIP, GameText::TIP_322);
    // The request carries the place where the target stands, which may differ a little from the
    // point aimed at.
    const CPoint place = target->place();
    BattleTool::reqUseSkill(use.fireDirection, place.x, place.y, slot, target->oid(), self->oid());
}

// ---- skills

void TankControl::onSkillClick(const SkillClickStruct& click) {
    const CTank* caster = m_actors.getTank(click.tankId);
    if (!m_fire || !caster || !click.templet) return;
    const auto request = [&](CPoint place, const UINT64& target) {
        BattleTool::reqUseSkill(DirectionType::NONE, place.x, place.y, click.skillSlot, target, click.tankId);
    };
    switch (click.templet->iSType) {
        // The caster is the target, so neither place nor range matters.
        case STARGET_SELF: return request({}, NOBODY);
        case STARGET_CAMP: return useOnFriend(click.skillSlot, click.templet->iRange);
        case STARGET_POS_RANDOM: return;
        case STARGET_POS:
        case STARGET_ENEMY:
        case STARGET_OBJ: break;
        default:
            return CLog::log(fmt::format("未处理的技能目标类型：{}", click.templet->iSType),
                             "BattleFieldView");
    }
    // Skills for a place are aimed like those for an enemy or an object, at what the automatic
    // fire has as its target.
    const AimObject* target = m_actors.getAimObject(m_fire->getTargetOid());
    if (!target) return Send::sendMessage(MsgType::SHOW_BATTLE_TIP, GameText::TIP_395);
    const CPoint place = target->place();
    // When the click asks for no range check, no distance is measured and no tip can appear.
    if (!click.isNeedCheckRange || reaches(*click.templet, caster->place(), place))
        request(place, target->oid());
}

/// On the tank of the own side that needs it most, the own one included.
void TankControl::useOnFriend(i32 slot, i32 range) {
    const SelfTank* self = m_actors.selfTank.get();
    if (!self) return;
    const CTank* neediest = nullptr;
    // Starts above 1, the share of a tank with full life, so that even an unhurt one can be
    // chosen.
    f64 least = 2;
    for (const CTank* tank : m_targets.getNormalTargetTankList(STARGET_CAMP)) {
        const TankInfo* info = TankModel::getInstance().getTankInfo(tank->oid());
        // A tank without a positive maximum is left out before the division below.
        if (!info || info->m_maxHp <= 0 || distance(self->place(), tank->place()) > range) continue;
        const f64 left = f64(info->m_hp) / info->m_maxHp;
        // The smallest share of life counts, not the fewest points: 300 of 1000 goes before 200 of
        // 400. Of equal shares the later in the list wins.
        if (left > least) continue;
        neediest = tank;
        least = left;
    }
    if (!neediest) return;
    const CPoint place = neediest->place();
    BattleTool::reqUseSkill(DirectionType::NONE, place.x, place.y, slot, neediest->oid(), self->oid());
}

}  // namespace kv
