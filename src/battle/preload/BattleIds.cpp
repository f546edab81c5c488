/*
 * Follows the tables from a map's opponents and items to the shots, buffs and items that can come
 * of them. The methods call each other: a skill leads to its effect, an effect to a buff, an item
 * or the next effect, and a buff may lead back to a skill. An id enters its set before it is
 * followed, which is what ends a circle.
 */
#include "battle/preload/BattleIds.h"

#include "battle/model/MapModel.h"
#include "battle/tables/SkillTables.h"
#include "platform/base/Whole.h"
#include "player/tables/MapTables.h"
#include "player/tables/SkillData.h"
#include "protocol/TankCodes.h"

namespace kv {

BattleIds::BattleIds(const MapModel& map) {
    for (const u32 id : map.opponentIds())
        addOpponent(id);
    for (const u32 id : map.getPropIdList())
        addProp(id);
}

void BattleIds::addOpponent(u32 id) {
    const AINpcTemplet* opponent = AINpcData::getTemplet(id);
    const AINpcArmsTemplet* arms = opponent ? AINpcArmsData::getTemplet(opponent->nArmsId) : nullptr;
    if (!arms) return;
    addSkill(arms->nSkillId);
    for (const i32 buff : {arms->iBuffId1, arms->iBuffId2, arms->iBuffId3})
        addBuff(static_cast<u32>(buff));
}

void BattleIds::addSkill(u32 id) {
    const SkillTemplet* skill = SkillData::getTemplet(id);
    // The row is tested first, so an id without one never enters the set.
    if (!skill || !m_skills.insert(id).second) return;
    addEffect(whole<u32>(skill->fEffect));
    // Zero names no look. The others are taken without a check against their table.
    for (const i32 look : {skill->iBulletEffectId, skill->iSkillEffectId, skill->iChargeEffectId})
        if (look) m_bullets.insert(static_cast<u32>(look));
}

void BattleIds::addBuff(u32 id) {
    const BuffTemplet* buff = BuffTempletData::getTemplet(id);
    if (!buff || !m_buffs.insert(id).second) return;
    // For this type alone, the value is read as the id of a skill.
    if (buff->nEffectType == BUFF_TYPE::BUT_OFFSET) addSkill(whole<u32>(buff->fEffectValA));
}

void BattleIds::addProp(u32 id) {
    const PropTemplet* prop = PropTempletData::getTemplet(id);
    if (prop && m_props.insert(id).second) addEffect(prop->nEffectId);
}

void BattleIds::addEffect(u32 id) {
    using namespace PROPS_EFFECT_TYPE;
    const SkillEffectTemplet* effect = SkillEffectData::getTemplet(id);
    if (!effect || !m_effects.insert(id).second) return;
    // Buff and item effects don't go on to `nNextId`; the others do, until an id has no row or was
    // met before.
    switch (effect->iEffect) {
        case PET_BUFF:
        case PET_GAIN_BUFF:
        case PET_SELF_BUFF: return addBuff(whole<u32>(effect->fEffectVal));
        case PET_ADD_PROPS: return addProp(whole<u32>(effect->fEffectVal));
        default: return addEffect(effect->nNextId);
    }
}

}  // namespace kv
