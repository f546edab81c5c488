#pragma once

#include <string>
#include <vector>

#include "net/UINT64.h"
#include "protocol/RewardRecords.h"

// The objects of a battlefield and what is counted about them.
//
// An object's id has its kind in the top byte of the high half: 0 a player's tank, 1 a bullet, 2 an NPC, 3 an
// item on the ground, 4 an NPC that moves. That isn't the numbering of `GAME_OBJECT_TYPE`, which stands
// beside some ids. The low half of a player's tank is the player's character id.

namespace kv {

/// An effect that lasts on an object.
struct BuffInfo {
    u32 m_nBuffTpltId{};
    UINT64 m_nBuffInstId;  // tells the buffs of an object apart

    void fields(auto& wire) { wire(m_nBuffTpltId, m_nBuffInstId); }
};

/// An object that is no tank: an NPC or an item on the ground.
struct ObjInfo {
    UINT64 m_objId;
    u8 m_objType{};  // GAME_OBJECT_TYPE
    u32 m_tplId{};
    i16 m_x{}, m_y{};
    i32 m_hp{};     // 0 = destroyed
    u8 m_bCamp{};   // CAMP_TYPE
    i32 m_maxHp{};  // -1: it can't be hurt
    std::vector<BuffInfo> m_buffVec;

    void fields(auto& wire) {
        wire(m_objId, m_objType, m_tplId, m_x, m_y, m_hp, m_bCamp, m_maxHp, m_buffVec);
    }
};

/// A tank on the field.
struct TankInfo {
    u32 m_acctOid{};  // the player's character id
    UINT64 m_tankObjId;
    UINT64 m_leadTankId;  // whom it assists, or itself
    u32 m_tpltId{};
    i16 m_x{}, m_y{};
    i32 m_hp{}, m_maxHp{}, m_iStar{};
    u8 m_iCamp{};    // CAMP_TYPE
    i32 m_iSpeed{};  // pixels a second
    i32 m_iFire{};   // milliseconds between two shots
    std::string m_name;
    std::vector<BuffInfo> m_buffVec;
    i32 m_lifeCount{};  // -1: without end

    void fields(auto& wire) {
        wire(m_acctOid, m_tankObjId, m_leadTankId, m_tpltId, m_x, m_y, m_hp, m_maxHp, m_iStar, m_iCamp,
             m_iSpeed, m_iFire, m_name, m_buffVec, m_lifeCount);
    }
};

/// What one slot of a tank holds: a skill, or ammunition.
struct PropsInfo {
    u32 nPropsId{};
    u8 bSlotno{};  // SKILL_SLOT, or from 20 on an ammunition box
    i32 iCount{};  // -1: without end
    i32 iLevel{};

    void fields(auto& wire) { wire(nPropsId, bSlotno, iCount, iLevel); }
};

/// The score of one object where everybody fights everybody.
struct OneObjScore {
    UINT64 m_obj;
    i32 m_value{};  // in thousandths of a point

    void fields(auto& wire) { wire(m_obj, m_value); }
};

/// The counters of one tank.
struct TankStatInfo {
    UINT64 m_tankId;
    std::vector<i32> m_iStatData;  // indexed by DATA_STAT_TYPE, and may be short

    void fields(auto& wire) { wire(m_tankId, m_iStatData); }
};

/// How a tank came out of a battle of the expedition.
struct TankExpeditionStatInfo {
    TankStatInfo m_tankStat;
    u32 m_nOid{}, m_nTpltId{}, m_nHp{}, m_nSp1{}, m_nSp2{};

    void fields(auto& wire) { wire(m_tankStat, m_nOid, m_nTpltId, m_nHp, m_nSp1, m_nSp2); }
};

/// An amount of one kind.
struct SettleGroup {
    i32 m_type{}, m_value{};

    void fields(auto& wire) { wire(m_type, m_value); }
};

/// What one tank earned for its player. Tanks that assisted have a record of their own.
struct CharSettleInfo {
    u32 m_charId{};  // the player's character id
    u32 m_nTankId{};
    std::vector<i32> m_iStatData;  // indexed by DATA_STAT_TYPE, and may be short
    i32 m_iTeamMerit{}, m_iNewElo{};
    u8 m_bAward{}, m_isWin{};
    u8 m_isAssist{};  // 0: the tank that the player drove
    i32 m_iCharExp{}, m_iForce{};
    std::vector<SettleGroup> m_expVec, m_coinVec;
    std::vector<GiveItemStruct> m_itemVec;
    PVE_Evaluation_Result m_evalPve;

    void fields(auto& wire) {
        wire(m_charId, m_nTankId, m_iStatData, m_iTeamMerit, m_iNewElo, m_bAward, m_isWin, m_isAssist,
             m_iCharExp, m_iForce, m_expVec, m_coinVec, m_itemVec, m_evalPve);
    }
};

}  // namespace kv
