/*
 * Sets up a computer opponent from its templates and keeps its display in step with its record.
 * Health is read from the model rather than from the message, so the model must be updated before
 * updateHp is called. Charging is just a running timer that others can ask about.
 */
#include "battle/scene/AINpcObject.h"

#include <fmt/format.h>
#include <limits>

#include "battle/model/AINpcModel.h"
#include "battle/model/BattleModel.h"
#include "core/CLog.h"
#include "core/FontDefine.h"
#include "platform/motion/Clock.h"
#include "protocol/TankCodes.h"

namespace kv {

AINpcObject::AINpcObject(const ObjInfo& npc) : m_id(npc.m_objId) {
    initNpc(npc);
}

void AINpcObject::initNpc(const ObjInfo& npc) {
    const auto* templet = AINpcData::getTemplet(npc.m_tplId);
    // Without a template or arms the object stays with its defaults. Its size is then 0 by 0, so
    // no tap hits it.
    if (!templet) return CLog::log(fmt::format("无效的AI NPC模板ID:{}", npc.m_tplId), "AINpcObject");
    const auto* arms = AINpcArmsData::getTemplet(templet->nArmsId);
    if (!arms) return CLog::log(fmt::format("无效的AI NPC兵种ID：{}", templet->nArmsId), "AINpcObject");
    const BattleModel& battle = BattleModel::getInstance();

    m_fireType = templet->nFireType;
    m_width = arms->iWidth;
    m_height = arms->iHeight;
    // A health factor of exactly -1 is the mark for this, not a factor to calculate with.
    m_isGod = arms->fHpCoef == -1;
    // An onlooker has no side of his own, so for him the flag is set for both camps.
    setSide(npc.m_bCamp, battle.isLook || npc.m_bCamp == battle.getSelfCampType());
    setLook(arms->exhibitId, npc.m_bCamp);
    if (templet->iLifeType == LifeType::SHOW_ALL) setLifeBar(ResTool::getLifeCamp(npc.m_bCamp));
    showHp(npc.m_hp, npc.m_maxHp);
    setBuffs(npc.m_buffVec);
    if (templet->isShowName) setName(templet->szName, FontDefine::FONT_COMMON, 72);
}

bool AINpcObject::contains(CPoint point) const {
    // The place is the middle of the box, and its edges don't count. The halves are whole numbers:
    // a width of 75 reaches less than 37 to each side.
    return std::abs(point.x - x()) < m_width / 2 && std::abs(point.y - y()) < m_height / 2;
}

void AINpcObject::updateHp(const NpcHpUpdateStruct& change) {
    const auto* npc = AINpcModel::getInstance().getAINpcInfo(m_id);
    if (!npc) return;
    showHp(npc->m_hp, npc->m_maxHp);
    const bool isHurt = change.changeValue < 0;
    // The message gives only the sign and the origin. Healing or no change resets the origin to
    // (0, 0).
    m_lastAttackBegin = isHurt ? CPoint{change.attackBeginX, change.attackBeginY} : CPoint{};
    if (isHurt) flash();
}

void AINpcObject::beginAccumulate(u32 milliseconds) {
    // The callback is empty because only the timer's being active matters, through isOnAccumulate.
    m_charge = clock().after(milliseconds, [] {});
}

/// It plays all its steps, however many there are.
std::size_t AINpcObject::mostWaitingMoves() const {
    return std::numeric_limits<std::size_t>::max();
}

/// Armour in front is as wide as the hull.
f64 AINpcObject::buffScale(const BuffTemplet& buff) const {
    constexpr f64 RADIUS_OF_PICTURE = 205;
    const i32 width = body().gridWidth();
    // A hull without a width yet keeps scale 1. Otherwise 410 gives 1 and 205 gives 0.5.
    if (buff.nEffectType != static_cast<u32>(BUFF_TYPE::BUT_DEFEND_FACE_ATTACK) || width == 0) return 1;
    return width / RADIUS_OF_PICTURE * 0.5;
}

}  // namespace kv
