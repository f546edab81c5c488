/*
 * Applies notices about map objects to the stored records and tells listeners what changed. The
 * records are changed before the message goes out, so a listener that asks the model sees the new
 * state. Buffs lie in a map of their own, which initNpcList leaves alone, so a buff may arrive
 * before its object.
 */
#include "battle/model/NpcModel.h"

#include "battle/map/MapRecords.h"
#include "player/tables/MapTables.h"

namespace kv {

NpcModel& NpcModel::getInstance() {
    static NpcModel model;
    return model;
}

void NpcModel::reset() {
    m_npcs.clear();
    m_buffs.clear();
}

void NpcModel::initNpcList(const std::vector<ObjInfo>& npcs) {
    m_npcs.clear();
    for (const ObjInfo& npc : npcs)
        m_npcs.put(npc.m_objId, npc);
    dispatchMsg(NpcEvent::NPC_INIT);
    dispatchMsg(NpcEvent::AFTER_NPC_INIT);
}

void NpcModel::removeNpc(const UINT64& npcId) {
    // The record leaves the model first; the pointer held here keeps it alive while listeners read
    // it.
    if (const auto npc = m_npcs.take(npcId)) dispatchMsg(NpcEvent::NPC_REMOVE, *npc);
}

void NpcModel::updateNpcHp(const UINT64& npcId, i32 hp, bool isCritical) {
    const auto npc = m_npcs.find(npcId);
    if (!npc) return;
    // The change is old minus new: from 500 to 380 gives 120, and a repair gives a negative
    // number.
    const i32 before = std::exchange(npc->m_hp, hp);
    dispatchMsg(NpcEvent::HP_UPDATE,
                NpcHpUpdateStruct{.npcId = npcId, .changeValue = before - hp, .isCritical = isCritical});
}

void NpcModel::addBuff(const UINT64& npcId, const BuffInfo& buff) {
    // A known instance id is overwritten and yields false, so a refreshed buff isn't told.
    const bool isNew = m_buffs[npcId].insert_or_assign(buff.m_nBuffInstId, buff).second;
    if (isNew) dispatchMsg(NpcEvent::BUFF_ADD, NpcBuffStruct{npcId, buff});
}

void NpcModel::removeBuff(const UINT64& npcId, const BuffInfo& buff) {
    const auto buffs = m_buffs.find(npcId);
    if (buffs != m_buffs.end() && buffs->second.erase(buff.m_nBuffInstId))
        dispatchMsg(NpcEvent::BUFF_REMOVE, NpcBuffStruct{npcId, buff});
}

const ObjInfo* NpcModel::getBaseNpc(i32 camp) const {
    const auto bases = m_npcs.allThat([=](const ObjInfo& npc) {
        const NpcTemplet* templet = NpcTempletData::getTemplet(npc.m_tplId);
        return npc.m_bCamp == camp && templet && templet->iType == NpcType::BASE;
    });
    // Records come in the order of their ids, so of several bases the first by id counts.
    return bases.empty() ? nullptr : bases.front();
}

}  // namespace kv
