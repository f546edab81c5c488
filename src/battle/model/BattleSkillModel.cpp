/*
 * Indexes skill lists by slot number, so that a lookup by slot needs no search through the list.
 * The own tank's skills and those of other tanks are stored apart: a new own set is announced with
 * a message, a set for another tank is stored silently.
 */
#include "battle/model/BattleSkillModel.h"

namespace kv {
namespace {

// When two skills name the same slot, the later one in the list wins.
BattleSkillModel::Slots bySlot(const std::vector<PropsInfo>& skills) {
    BattleSkillModel::Slots slots;
    for (const PropsInfo& skill : skills)
        slots[skill.bSlotno] = skill;
    return slots;
}

}  // namespace

BattleSkillModel& BattleSkillModel::getInstance() {
    static BattleSkillModel model;
    return model;
}

void BattleSkillModel::reset() {
    forgetValues();
    m_others.clear();
    m_slots.clear();
}

void BattleSkillModel::initSkill(const std::vector<PropsInfo>& skills) {
    m_slots = bySlot(skills);
    dispatchMsg(BattleSkillEvent::PROP_INIT);
}

void BattleSkillModel::initOtherTankSkill(const UINT64& tankId, const std::vector<PropsInfo>& skills) {
    m_others[tankId] = bySlot(skills);
}

const PropsInfo* BattleSkillModel::getSkill(i32 slot) const {
    const auto skill = m_slots.find(slot);
    return skill == m_slots.end() ? nullptr : &skill->second;
}

const BattleSkillModel::Slots* BattleSkillModel::getOtherTankSkillList(const UINT64& tankId) const {
    const auto slots = m_others.find(tankId);
    return slots == m_others.end() ? nullptr : &slots->second;
}

}  // namespace kv
