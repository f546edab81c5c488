/*
 * Tracks for each pair of tank and skill when the skill is ready, in two tables: one for cooling
 * by time, one for filling with points. Updates store the state with the current clock time and
 * send a begin or end message. Queries choose the table by the skill's templet and work out the
 * rest on demand, so no timer runs here.
 */
#include "battle/model/SkillCoolManager.h"

#include <algorithm>

#include "platform/motion/Clock.h"
#include "player/tables/SkillData.h"

namespace kv {

SkillCoolManager& SkillCoolManager::getInstance() {
    static SkillCoolManager manager;
    return manager;
}

void SkillCoolManager::resetData() {
    m_cooling.clear();
    m_filling.clear();
}

void SkillCoolManager::updateSkillCoolTime(const UINT64& tankId, u32 skillId, i32 milliseconds) {
    if (milliseconds <= 0) {
        // The end is told even if no cooling was stored for this skill.
        m_cooling.erase({tankId, skillId});
        return dispatchMsg(SkillCoolEvent::END_COOL, EndCoolStruct{tankId, skillId});
    }
    const SkillCoolStruct cooling{tankId, skillId, milliseconds, clock().now()};
    m_cooling[{tankId, skillId}] = cooling;
    dispatchMsg(SkillCoolEvent::BEGIN_COOL, cooling);
}

void SkillCoolManager::updateSkillSp(const UINT64& tankId, u32 skillId, i32 sp) {
    const SkillTemplet* skill = SkillData::getTemplet(skillId);
    if (!skill) return;
    const SkillCoolStruct filling{tankId, skillId, 0, clock().now(), sp};
    // The entry stays when the skill is full, so getSkillNowSp can still give its points.
    m_filling[{tankId, skillId}] = filling;
    if (sp >= skill->iSp)
        dispatchMsg(SkillCoolEvent::END_COOL, EndCoolStruct{tankId, skillId});
    else
        dispatchMsg(SkillCoolEvent::BEGIN_COOL, filling);
}

i32 SkillCoolManager::getSkillLeftCoolSecond(const UINT64& tankId, u32 skillId) const {
    const SkillTemplet* skill = SkillData::getTemplet(skillId);
    if (!skill) return 0;
    // A cooling time takes precedence: for such a skill the points aren't looked at.
    if (skill->iCoolTime > 0) {
        const SkillCoolStruct* cooling = find(m_cooling, tankId, skillId);
        // Of 5000 milliseconds with 1200 gone, 3800 are left, which gives 3 whole seconds. An
        // entry that has run out stays in the table, and its negative rest is raised to 0.
        const i64 left = cooling ? cooling->coolMilliSecond - (clock().now() - cooling->beginTime) : 0;
        return static_cast<i32>(std::max<i64>(left / 1000, 0));
    }
    const SkillCoolStruct* filling = skill->iSp > 0 ? find(m_filling, tankId, skillId) : nullptr;
    // With 100 points needed and 30 there, 70 are missing; more than needed gives a negative
    // number. Without an entry the result is 0, which means ready.
    return filling ? skill->iSp - filling->nowSp : 0;
}

i32 SkillCoolManager::getSkillNowSp(const UINT64& tankId, u32 skillId) const {
    const SkillTemplet* skill = SkillData::getTemplet(skillId);
    const SkillCoolStruct* filling = skill && skill->iSp > 0 ? find(m_filling, tankId, skillId) : nullptr;
    return filling ? filling->nowSp : 0;
}

const SkillCoolStruct* SkillCoolManager::find(const Skills& skills, const UINT64& tankId, u32 skillId) {
    const auto skill = skills.find({tankId, skillId});
    return skill == skills.end() ? nullptr : &skill->second;
}

}  // namespace kv
