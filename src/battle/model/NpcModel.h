#pragma once

#include <map>

#include "battle/model/FieldRecords.h"
#include "core/ModelBase.h"
#include "protocol/BattleRecords.h"

namespace kv {

/// An object of the map, or a computer opponent, was hit or repaired.
struct NpcHpUpdateStruct {
    UINT64 npcId;
    /// For an opponent below 0 is damage; for an object of the map it is above 0.
    i32 changeValue = 0;
    bool isCritical = false;
    i32 attackBeginX = 0, attackBeginY = 0;  // where the bullet came from; 0, 0 when nobody knows
};

struct NpcBuffStruct {
    UINT64 npcId;
    BuffInfo buffInfo;
};

/// What `NpcModel` tells.
struct NpcEvent {
    static constexpr Message<> NPC_INIT{"npcInit"};  // all are new
    static constexpr Message<> AFTER_NPC_INIT{"afterNpcInit"};
    static constexpr Message<ObjInfo> NPC_REMOVE{"npcRemove"};  // it isn't in the model any more
    static constexpr Message<NpcHpUpdateStruct> HP_UPDATE{"npcUpdate"};
    static constexpr Message<NpcBuffStruct> BUFF_ADD{"buffAdd"};
    static constexpr Message<NpcBuffStruct> BUFF_REMOVE{"buffRemove"};
};

/// The buildings, bases and turrets of the map. What a notice says of one that isn't here is left out.
class NpcModel : public ModelBase {
public:
    static NpcModel& getInstance();
    void reset();

    // What notices bring
    void initNpcList(const std::vector<ObjInfo>& npcs);
    void removeNpc(const UINT64& npcId);
    void updateNpcHp(const UINT64& npcId, i32 hp, bool isCritical);
    /// One with a known instance id silently takes the place of the old one. The object may come later.
    void addBuff(const UINT64& npcId, const BuffInfo& buff);
    void removeBuff(const UINT64& npcId, const BuffInfo& buff);

    std::vector<const ObjInfo*> npcList() const { return m_npcs.all(); }
    const ObjInfo* getNpc(const UINT64& npcId) const { return m_npcs.find(npcId).get(); }
    /// The base of a side; null when it has none.
    const ObjInfo* getBaseNpc(i32 camp) const;

private:
    NpcModel() = default;

    FieldRecords<ObjInfo> m_npcs;
    std::map<UINT64, std::map<UINT64, BuffInfo>> m_buffs;  ///< by object, then by instance
};

}  // namespace kv
