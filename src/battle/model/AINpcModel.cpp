/*
 * Keeps the records of the computer opponents by object id and tells listeners what changed. Each
 * change looks up the record first and does nothing when the id is unknown. The record is altered
 * before the message goes out, so listeners that ask the model find the new state.
 */
#include "battle/model/AINpcModel.h"

#include "battle/BattleTool.h"
#include "battle/model/TankBuffModel.h"
#include "battle/tables/SkillTables.h"

namespace kv {

AINpcModel& AINpcModel::getInstance() {
    static AINpcModel model;
    return model;
}

void AINpcModel::addNpc(const ObjInfo& npc) {
    const auto added = m_npcs.put(npc.m_objId, npc);
    dispatchMsg(AINpcEvent::NPC_ADD, *added);
    const AINpcTemplet* templet = AINpcData::getTemplet(npc.m_tplId);
    // An opponent without a template is still stored and announced, but can't be recognised as a
    // boss.
    if (templet && BattleTool::isBoss(templet->nType)) dispatchMsg(AINpcEvent::BOSS_ADD, *added);
}

void AINpcModel::updateNpcHp(const UINT64& npcId, i32 hp, bool isCritical, i32 attackBeginX,
                             i32 attackBeginY) {
    const auto npc = m_npcs.find(npcId);
    const AINpcTemplet* templet = npc ? AINpcData::getTemplet(npc->m_tplId) : nullptr;
    if (!templet) return;
    // Listeners get the difference, not the new value: from 500 to 380 they are told -120. The new
    // value is stored before the check below, so it stays current even for those whose hit points
    // aren't shown.
    const i32 before = std::exchange(npc->m_hp, hp);
    if (npc->m_maxHp == AINpcData::NO_HP || templet->iLifeType == LifeType::HIDE_ALL) return;
    dispatchMsg(AINpcEvent::HP_UPDATE,
                NpcHpUpdateStruct{npcId, hp - before, isCritical, attackBeginX, attackBeginY});
}

void AINpcModel::removeAINpc(const UINT64& npcId) {
    // The record is taken out first and lives on in this local, so the message can still carry it.
    if (const auto npc = m_npcs.take(npcId)) dispatchMsg(AINpcEvent::NPC_REMOVE, *npc);
}

void AINpcModel::addBuff(const UINT64& npcId, const BuffInfo& buff) {
    const auto npc = m_npcs.find(npcId);
    if (npc && BuffTool::putBuff(npc->m_buffVec, buff))
        dispatchMsg(AINpcEvent::BUFF_ADD, NpcBuffStruct{npcId, buff});
}

void AINpcModel::removeBuff(const UINT64& npcId, const BuffInfo& buff) {
    const auto npc = m_npcs.find(npcId);
    if (npc && BuffTool::takeBuff(npc->m_buffVec, buff))
        dispatchMsg(AINpcEvent::BUFF_REMOVE, NpcBuffStruct{npcId, buff});
}

void AINpcModel::clearAllBuff(const UINT64& npcId) {
    // No message goes out here, unlike when a single buff is removed.
    if (const auto npc = m_npcs.find(npcId)) npc->m_buffVec.clear();
}

}  // namespace kv
