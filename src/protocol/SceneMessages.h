#pragma once

#include <vector>

#include "net/NetMessage.h"
#include "protocol/BattleRecords.h"
#include "protocol/MessageType.h"

// The running battle: what moves, fires, is hit and disappears. `SyncSceneData` comes several times a second.

namespace kv {

/// A step of a tank or an NPC.
struct MoveInfo {
    UINT64 m_objId;
    i16 m_x{};  // where the step begins
    i16 m_y{};
    u8 m_direction{};  // 0 up left, then clockwise; 8 = stand still
    i32 m_speed{};     // pixels a second
    i32 m_moveType{};

    void fields(auto& wire) { wire(m_objId, m_x, m_y, m_direction, m_speed, m_moveType); }
};

/// A shot. Which bullet it is, and how fast, comes from the skill.
struct NotifyFire {
    UINT64 m_bullteId;
    UINT64 m_objId;  // who fires
    i16 m_startX{}, m_startY{};
    i16 m_destX{};  // the point aimed at, not always where it ends
    i16 m_destY{};
    u32 m_nTemplate{};  // skill id

    void fields(auto& wire) { wire(m_bullteId, m_objId, m_startX, m_startY, m_destX, m_destY, m_nTemplate); }
};

/// An object was hurt or repaired.
struct ObjectHp {
    UINT64 m_objId;
    u8 m_objType{};     // GAME_OBJECT_TYPE
    i32 m_objHp{};      // what is left, not the damage
    UINT64 m_casterId;  // what hit it
    u32 m_nSkillId{};
    u8 m_nFury{};  // 1: a critical hit

    void fields(auto& wire) { wire(m_objId, m_objType, m_objHp, m_casterId, m_nSkillId, m_nFury); }
};

/// An object leaves the field.
struct DelObject {
    UINT64 m_objId;
    u8 m_objType{};     // GAME_OBJECT_TYPE
    u8 m_isOverTime{};  // 1: an item that nobody took in time

    void fields(auto& wire) { wire(m_objId, m_objType, m_isOverTime); }
};

/// All that happened since the last one. The lists apply in this order: moves, shots, hit points, explosions,
/// removals.
struct SyncSceneData : NetMessage<MSG_SYNC_SCENE_DATA> {
    std::vector<MoveInfo> m_moveVec;
    std::vector<NotifyFire> m_fireVec;
    std::vector<ObjectHp> m_hpVec;
    std::vector<UINT64> m_blowUpVec;  // bullets that exploded
    std::vector<DelObject> m_delVec;

    void fields(auto& wire) { wire(m_moveVec, m_fireVec, m_hpVec, m_blowUpVec, m_delVec); }
};

/// The own tank begins a step. There is no request to stop.
struct RequestMoveForward : NetMessage<MSG_REQUEST_MOVE_FORWARD> {
    UINT64 m_tankId;
    u16 m_start_x{}, m_start_y{};
    u8 m_direction{};
    u32 m_sceneId{};

    void fields(auto& wire) { wire(m_tankId, m_start_x, m_start_y, m_direction, m_sceneId); }
};

/// Puts a mover back to where the server has it.
struct NotifyStopMove : NetMessage<MSG_NOTIFY_STOP_MOVE> {
    u32 m_sceneId{};
    UINT64 m_oid;
    u16 m_x{}, m_y{};

    void fields(auto& wire) { wire(m_sceneId, m_oid, m_x, m_y); }
};

/// The objects of the field at the start; the NPCs replace those known.
struct NotifySceneObject : NetMessage<MSG_NOTIFY_SCENE_OBJECT> {
    std::vector<ObjInfo> m_objVec;

    void fields(auto& wire) { wire(m_objVec); }
};

/// One more object.
struct NotifyAddObject : NetMessage<MSG_NOTIFY_ADD_OBJECT> {
    ObjInfo m_objVec;  // a single one, despite the name

    void fields(auto& wire) { wire(m_objVec); }
};

/// An aircraft drops an item.
struct NotifyAirDropProp : NetMessage<MSG_NOTIFY_AIRDROP_PROP> {
    u32 m_nSceneId{}, m_propId{};
    i16 m_x{}, m_y{};
    u8 m_bCamp{};

    void fields(auto& wire) { wire(m_nSceneId, m_propId, m_x, m_y, m_bCamp); }
};

/// An object gains a buff. One with a known instance id replaces the old one.
struct NotifyAddBuff : NetMessage<MSG_NOTIFY_ADD_BUFF> {
    UINT64 m_nObjId;
    BuffInfo m_nBuffInfo;

    void fields(auto& wire) { wire(m_nObjId, m_nBuffInfo); }
};

/// An object loses a buff.
struct NotifyRemoveBuff : NetMessage<MSG_NOTIFY_REMOVE_BUFF> {
    UINT64 m_nObjId;
    BuffInfo m_nBuffInfo;  // only its instance id counts

    void fields(auto& wire) { wire(m_nObjId, m_nBuffInfo); }
};

/// Who destroyed whom, with what and whose help.
struct KillInfo {
    UINT64 m_killerObjId, m_deadObjId;
    u32 m_skillId{};
    i32 m_coinCount{}, m_enemyCount{};
    u8 m_contKillCount{};  // kills of the killer in a short time
    u8 m_killerKillCount{};
    u8 m_deadKillCount{};  // 3 or more: a streak has ended
    u8 m_isFirstBlood{}, m_isKillEnemy{}, m_isKillKiller{};
    UINT64 m_maulTankId;  // who did the most damage
    std::vector<UINT64> m_assistTankId;

    void fields(auto& wire) {
        wire(m_killerObjId, m_deadObjId, m_skillId, m_coinCount, m_enemyCount, m_contKillCount,
             m_killerKillCount, m_deadKillCount, m_isFirstBlood, m_isKillEnemy, m_isKillKiller, m_maulTankId,
             m_assistTankId);
    }
};

/// A tank or an NPC was destroyed.
struct NotifyKillInfo : NetMessage<MSG_NOTIFY_KILL_INFO> {
    KillInfo m_killInfo;

    void fields(auto& wire) { wire(m_killInfo); }
};

/// What both sides have destroyed so far.
struct NotifyCampKillNum : NetMessage<MSG_NOTIFY_CAMP_KILLNUM> {
    u32 m_nRedKill{};   // side A
    u32 m_nBlueKill{};  // side B

    void fields(auto& wire) { wire(m_nRedKill, m_nBlueKill); }
};

/// Points that a side can hold. Nothing in the client uses them.
struct OccupyInfo {
    i32 iIndex{}, iCampId{}, iLock{}, iOccupy{};

    void fields(auto& wire) { wire(iIndex, iCampId, iLock, iOccupy); }
};

/// Nothing in the client uses it.
struct SyncOccupyData : NetMessage<MSG_SYNC_OCCUPY_DATA> {
    std::vector<OccupyInfo> m_occupyVec;

    void fields(auto& wire) { wire(m_occupyVec); }
};

}  // namespace kv
