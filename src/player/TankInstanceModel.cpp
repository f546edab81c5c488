/*
 * Keeps the player's tanks in one list of shared objects and tells listeners what has changed.
 * Notices come in through the list, update, delete and rating calls; readers get const pointers to
 * the same objects. Most updates put a new object in the tank's place, so a pointer handed out
 * earlier keeps the old values, while flags and rating are written into the shared object and show
 * through older pointers too. Messages go out after the list has changed, so a listener that asks
 * the model sees the new state.
 */
#include "player/TankInstanceModel.h"

#include <algorithm>
#include <fmt/format.h>

#include "core/CLog.h"
#include "core/CTime.h"
#include "platform/motion/Clock.h"
#include "player/CharModel.h"
#include "protocol/TankCodes.h"

namespace kv {
namespace {

// Gives the first slot whose level differs, so if two levels rise in one update only the lower
// slot is told. Without a difference the result is 0 as well.
i32 changedSkill(const TankInstance& before, const TankInstance& now) {
    constexpr i32 TankInstance::*LEVELS[] = {&TankInstance::m_skill_Lv1, &TankInstance::m_skill_Lv2,
                                             &TankInstance::m_skill_Lv3, &TankInstance::m_skill_Lv4};
    for (i32 i = 0; i < 4; ++i)
        if (before.*LEVELS[i] != now.*LEVELS[i]) return i;
    return 0;
}

// Walks the slots of the old record; one that is missing from the new record counts as changed.
// From {1, 0, 0} to {1, 0, 1} the result is 2.
i32 changedEquip(const TankInstance& before, const TankInstance& now) {
    for (std::size_t i = 0; i < before.m_equipVec.size(); ++i)
        if (i >= now.m_equipVec.size() || before.m_equipVec[i] != now.m_equipVec[i])
            return static_cast<i32>(i);
    return -1;
}

// The comparison is strict: a hire that ends in this very second still runs. For a tank in another
// container the hire time is not looked at.
bool isHireOver(const TankInstance& tank) {
    return tank.m_contType == TANK_CONTAINER_TYPE::TANK_CT_HIRE && tank.m_hireTime < CTime::getTimestamp();
}

}  // namespace

TankInstanceModel& TankInstanceModel::getInstance() {
    static TankInstanceModel model;
    return model;
}

TankInstanceModel::TankInstanceModel() {
    // Another character has other tanks, so the list and both values left by the last one are
    // reset. No message of this model tells of it.
    m_anotherCharacter = CharModel::getInstance().getMessage(CharEvent::ANOTHER_CHARACTER, [this] {
        m_tanks.clear();
        skillUpdateTime = 0;
        pvpChangeElo = 0;
    });
}

void TankInstanceModel::initTankList(const std::vector<TankInstance>& tanks) {
    m_tanks.clear();
    addTankList(tanks);
}

void TankInstanceModel::addTankList(const std::vector<TankInstance>& tanks) {
    for (const TankInstance& tank : tanks) {
        // A known uuid keeps its place in the list and gets a new object, so no tank appears
        // twice, even if the batch names it twice; the later record wins.
        if (auto* known = find(tank.m_tankUuid))
            *known = std::make_shared<TankInstance>(tank);
        else
            m_tanks.push_back(std::make_shared<TankInstance>(tank));
    }
    // One message covers the whole batch, and it is sent for an empty batch too.
    dispatchMsg(TankInstanceEvent::TANK_ADD);
}

void TankInstanceModel::deleteTank(const std::string& uuid) {
    std::erase_if(m_tanks, [&](const auto& tank) { return tank->m_tankUuid == uuid; });
    dispatchMsg(TankInstanceEvent::TANK_DELETE);
}

void TankInstanceModel::updateTankInstance(const UpdateTankInstance& update) {
    using namespace TANK_INST_OP_TYPE;
    const TankInstance& now = update.m_tankInst;
    const std::string& uuid = now.m_tankUuid;
    auto* place = find(uuid);
    if (!place) return;
    // Flags leave before the switch because they are written into the existing object; nothing
    // else of the notice's record is taken over.
    if (update.m_opType == TIOT_EXT_FLAG) return updateFlags(**place, now.m_extFlag);

    // This copy of the pointer keeps the old object alive after replace(), for the comparisons
    // below.
    const auto before = *place;
    // Writes through a pointer into the vector, so it has to run before a message goes out: a
    // listener that adds or deletes tanks could move the elements.
    const auto replace = [&] { *place = std::make_shared<TankInstance>(now); };
    switch (update.m_opType) {
        case TIOT_GET_EXP:
            replace();
            dispatchMsg(TankInstanceEvent::EXP_UPDATE, uuid);
            if (before->m_level != now.m_level) dispatchMsg(TankInstanceEvent::LEVEL_UPDATE, uuid);
            break;
        case TIOT_UP:
            replace();
            dispatchMsg(TankInstanceEvent::STAR_UPDATE, uuid);
            break;
        case TIOT_STTEN:
            replace();
            dispatchMsg(TankInstanceEvent::GRADE_UPDATE, uuid);
            break;
        case TIOT_SKILL_UP:
            replace();
            // Set before the message, so that a listener already reads the new time.
            skillUpdateTime = clock().now();
            dispatchMsg(TankInstanceEvent::SKILL_UPDATE, SkillUpdateStruct{uuid, changedSkill(*before, now)});
            break;
        case TIOT_BOOOSTER:
            replace();
            dispatchMsg(TankInstanceEvent::BOOSTER_UPDATE, uuid);
            break;
        case TIOT_CHANGE_EXTERNAL:
            replace();
            dispatchMsg(TankInstanceEvent::TANK_SKIN_UPDATE, now);
            break;
        case TIOT_EQUIP:
            replace();
            dispatchMsg(TankInstanceEvent::EQUIP_UPDATE, EquipUpdateStruct{uuid, changedEquip(*before, now)});
            break;
        case TIOT_EXPEDITION_INFO: replace(); break;
        default: CLog::log(fmt::format("未处理的坦克实例更新类型：{}", update.m_opType), "TankInstanceModel");
    }
}

void TankInstanceModel::updateFlags(TankInstance& tank, u32 flags) {
    using namespace TANK_EXT_FLAG_BIT;
    // Stores the new flags and keeps the bits that differ: 0011 to 0110 leaves 0101. A role that
    // is lost is therefore told just like one that is gained.
    const u32 changed = std::exchange(tank.m_extFlag, flags) ^ flags;
    if (changed & TEF_JOIN_BATTLE) dispatchMsg(TankInstanceEvent::BATTLE_STATE_CHANGE, tank.m_tankUuid);
    if (changed & TEF_ASSISTANT) dispatchMsg(TankInstanceEvent::ASSIST_STATE_CHANGE);
    if (changed & TEF_PVP) dispatchMsg(TankInstanceEvent::PVP_STATE_CHANGE);
}

void TankInstanceModel::updatePvpTankElo(u32 elo) {
    for (const auto& tank : m_tanks) {
        if (isHireOver(*tank) || !(tank->m_extFlag & TANK_EXT_FLAG_BIT::TEF_PVP)) continue;
        // Must run before the rating is overwritten. The unsigned difference wraps and the cast
        // turns it back into a signed one: 1480 after 1500 gives -20.
        pvpChangeElo = static_cast<i32>(elo - tank->m_elo);
        tank->m_elo = elo;
        return;
    }
}

std::vector<TankPtr> TankInstanceModel::getTankList() const {
    std::vector<TankPtr> visible;
    std::ranges::copy_if(m_tanks, std::back_inserter(visible),
                         [](const auto& tank) { return !isHireOver(*tank); });
    return visible;
}

// The result points into the vector and holds only until tanks are added or removed.
std::shared_ptr<TankInstance>* TankInstanceModel::find(const std::string& uuid) {
    const auto found = std::ranges::find(m_tanks, uuid, [](const auto& tank) { return tank->m_tankUuid; });
    return found == m_tanks.end() ? nullptr : &*found;
}

TankPtr TankInstanceModel::firstThat(auto&& isWanted) const {
    const auto found = std::ranges::find_if(m_tanks, [&](const auto& tank) { return isWanted(*tank); });
    return found == m_tanks.end() ? nullptr : *found;
}

TankPtr TankInstanceModel::getTank(const std::string& uuid) const {
    return firstThat([&](const TankInstance& tank) { return tank.m_tankUuid == uuid; });
}
// Several tanks may share a template; the first in the list is taken.
TankPtr TankInstanceModel::getTankInstanceById(u32 templateId) const {
    return firstThat([=](const TankInstance& tank) { return tank.m_tpltId == templateId; });
}
TankPtr TankInstanceModel::getOnBattleTank() const {
    return firstThat(
        [](const TankInstance& tank) { return tank.m_extFlag & TANK_EXT_FLAG_BIT::TEF_JOIN_BATTLE; });
}

}  // namespace kv
