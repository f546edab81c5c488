#pragma once

#include "battle/model/NpcModel.h"

namespace kv {

/// What `AINpcModel` tells.
struct AINpcEvent {
    static constexpr Message<ObjInfo> NPC_ADD{"npcAdd"};
    static constexpr Message<ObjInfo> BOSS_ADD{"bossAdd"};  // after NPC_ADD
    static constexpr Message<NpcHpUpdateStruct> HP_UPDATE{"hpUpdate"};
    static constexpr Message<ObjInfo> NPC_REMOVE{"npcRemove"};  // it isn't in the model any more
    static constexpr Message<NpcBuffStruct> BUFF_ADD{"buffAdd"};
    static constexpr Message<NpcBuffStruct> BUFF_REMOVE{"buffRemove"};
};

/// The computer opponents on the field. What a notice says of one that isn't here is left out.
class AINpcModel : public ModelBase {
public:
    static AINpcModel& getInstance();
    void reset() { m_npcs.clear(); }

    // What notices bring
    void addNpc(const ObjInfo& npc);
    /// Nothing is told of those who have no hit points, or don't show them.
    void updateNpcHp(const UINT64& npcId, i32 hp, bool isCritical, i32 attackBeginX, i32 attackBeginY);
    void removeAINpc(const UINT64& npcId);
    /// One with a known instance id silently takes the place of the old one.
    void addBuff(const UINT64& npcId, const BuffInfo& buff);
    void removeBuff(const UINT64& npcId, const BuffInfo& buff);
    void clearAllBuff(const UINT64& npcId);

    const ObjInfo* getAINpcInfo(const UINT64& npcId) const { return m_npcs.find(npcId).get(); }

private:
    AINpcModel() = default;

    FieldRecords<ObjInfo> m_npcs;
};

}  // namespace kv
