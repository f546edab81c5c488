#pragma once

#include <string>
#include <vector>

#include "net/NetMessage.h"
#include "protocol/BattleRecords.h"
#include "protocol/MessageType.h"

// The frame of a battle: entering and leaving, the tanks and their skills, lives, waves, scores and the end.

namespace kv {

/// Everything is loaded.
struct RequestBattleEnter : NetMessage<MSG_REQUEST_ENTER_BATTLE> {
    u32 m_nSceneId{};

    void fields(auto& wire) { wire(m_nSceneId); }
};

/// The battle is on.
struct NotifyBattleEnter : NetMessage<MSG_NOTIFY_ENTER_BATTLE> {
    u32 m_nStartTime{};  // UTC second

    void fields(auto& wire) { wire(m_nStartTime); }
};

/// The own tank; in arena and expedition each tank of the lineup, in PvE also those that assist.
struct NotifySelfData : NetMessage<MSG_NOTIFY_SELF_DATA> {
    TankInfo m_selfData;
    u32 m_nSprayId{};
    std::vector<PropsInfo> m_skillVec;
    std::vector<GiveItemStruct> m_itemVec;

    void fields(auto& wire) { wire(m_selfData, m_nSprayId, m_skillVec, m_itemVec); }
};

/// The tanks that are on the field when the player comes.
struct NotifyOtherList : NetMessage<MSG_NOTIFY_OTHER_LIST> {
    std::vector<TankInfo> m_otherList;

    void fields(auto& wire) { wire(m_otherList); }
};

/// A tank joins.
struct NotifyAddTank : NetMessage<MSG_NOTIFY_ADD_TANK> {
    TankInfo m_selfData;  // any tank, despite the name

    void fields(auto& wire) { wire(m_selfData); }
};

/// A value of a tank changed during the battle.
struct UpdateTankAttr : NetMessage<MSG_UPDATE_TANK_ATTR> {
    UINT64 m_tankId;
    u8 m_updateType{};  // TANK_ATTR_TYPE
    i32 m_iUpdateVal{};

    void fields(auto& wire) { wire(m_tankId, m_updateType, m_iUpdateVal); }
};

/// Asks to fire or cast: what hits is decided by the server.
struct RequestUseSkill : NetMessage<MSG_REQUEST_USE_SKILL> {
    u32 m_sceneId{};
    UINT64 m_casterId;
    UINT64 m_targetId;  // 0 for a skill on the caster or on a point
    u8 m_soltNo{};      // SKILL_SLOT
    i32 m_iDir{};       // 0 up left, then clockwise; 8 = none
    i16 m_destX{}, m_destY{};

    void fields(auto& wire) { wire(m_sceneId, m_casterId, m_targetId, m_soltNo, m_iDir, m_destX, m_destY); }
};

/// Somebody charges or uses a skill that has something to show.
struct NotifyUseSkill : NetMessage<MSG_NOTIFY_USE_SKILL> {
    UINT64 m_nCasterId, m_nTargetId;
    u32 m_nSkillId{};
    i16 m_x{}, m_y{};
    i16 m_isReady{};  // 1: begins to charge; else it is released

    void fields(auto& wire) { wire(m_nCasterId, m_nTargetId, m_nSkillId, m_x, m_y, m_isReady); }
};

/// When a skill can be used again.
struct SyncSkillCooltime : NetMessage<MSG_SYNC_SKILL_COOLTIME> {
    u32 m_nSceneId{}, m_nSkillId{};
    u32 m_endTime{};  // UTC second; for skills with a cooldown
    UINT64 m_tankId;
    i32 m_iSp{};  // for skills that fill up instead

    void fields(auto& wire) { wire(m_nSceneId, m_nSkillId, m_endTime, m_tankId, m_iSp); }
};

/// A bullet in flight takes another course.
struct UpdateBulletOrbit : NetMessage<MSG_UPDATE_BULLET_ORBIT> {
    UINT64 m_bullteId;
    i16 m_startX{}, m_startY{}, m_destX{}, m_destY{};

    void fields(auto& wire) { wire(m_bullteId, m_startX, m_startY, m_destX, m_destY); }
};

/// Nothing in the client uses it.
struct NotifySpray : NetMessage<MSG_NOTIFY_OP_SPRAY> {
    u32 m_sprayId{};
    UINT64 m_tankId;
    i16 m_x{}, m_y{};

    void fields(auto& wire) { wire(m_sprayId, m_tankId, m_x, m_y); }
};

/// The own tank is lost: what another life costs.
struct NotifyBuyLifeInfo : NetMessage<MSG_NOTIFY_BUY_LIFE_INFO> {
    i32 m_iFreeCount{};  // lives without a price left
    i32 m_iCoin{}, m_iCash{};

    void fields(auto& wire) { wire(m_iFreeCount, m_iCoin, m_iCash); }
};

/// Buys a life for the own tank, in the way that was offered.
struct RequestBuyLife : NetMessage<MSG_REQUEST_BUY_LIFE> {
    u32 m_nSceneId{};
    UINT64 m_nTankId;
    u8 m_type{};  // COIN_TYPE; COIN_NONE for a free one

    void fields(auto& wire) { wire(m_nSceneId, m_nTankId, m_type); }
};

/// A tank will come back by itself.
struct NotifyTankRelive : NetMessage<MSG_NOTIFY_TANK_RELIVE> {
    UINT64 m_tankId;
    i32 m_iReliveTime{};  // in milliseconds

    void fields(auto& wire) { wire(m_tankId, m_iReliveTime); }
};

/// The own tank waits for a new life, or has none left.
struct NotifyEndOnHand : NetMessage<MSG_NOTIFY_END_ONHAND> {
    u32 m_endTime{};  // UTC second until which the player may buy a life; 0 = no lives left

    void fields(auto& wire) { wire(m_endTime); }
};

/// The battle goes into overtime.
struct NotifyOverTimeStart : NetMessage<MSG_NOTIFY_OVERTIME_START> {
    u32 m_overTime{};  // seconds more

    void fields(auto& wire) { wire(m_overTime); }
};

/// A wave of NPCs begins.
struct NotifyAINpcWave : NetMessage<MSG_NOTIFY_AINPC_WAVE> {
    i32 m_iWave{}, m_iWaveMax{};

    void fields(auto& wire) { wire(m_iWave, m_iWaveMax); }
};

/// Somebody says something on the field.
struct NotifySceneTalk : NetMessage<MSG_NOTIFY_SCENE_TALK> {
    u32 m_nSceneId{}, m_nTalkId{};

    void fields(auto& wire) { wire(m_nSceneId, m_nTalkId); }
};

/// How angry the own tank is; a full force becomes rage.
struct NotifyForceData : NetMessage<MSG_NOTIFY_FORCE_DATA> {
    u8 m_isRage{};
    i32 m_iForce{};

    void fields(auto& wire) { wire(m_isRage, m_iForce); }
};

/// The counters of all tanks.
struct NotifySceneStat : NetMessage<MSG_NOTIFY_SCENE_STAT> {
    std::vector<TankStatInfo> m_statVec;

    void fields(auto& wire) { wire(m_statVec); }
};

/// Scores of the mode in which everybody fights everybody.
struct UpdateSceneScoreInfo : NetMessage<MSG_UPDATE_SCENE_ONE_STAT> {
    std::vector<OneObjScore> m_values;

    void fields(auto& wire) { wire(m_values); }
};

/// One score changed, and through whom.
struct UpdateObjScoreInfo : NetMessage<MSG_UPDATE_TANK_SCORE> {
    i32 m_reaon{};
    OneObjScore m_values;
    UINT64 m_target;  // the other one of the change

    void fields(auto& wire) { wire(m_reaon, m_values, m_target); }
};

/// Leaves the battle before its end.
struct RequestExitBattle : NetMessage<MSG_REQUEST_EXIT_BATTLE> {
    u32 m_nSceneId{};

    void fields(auto& wire) { wire(m_nSceneId); }
};

/// Somebody left, perhaps the player.
struct NotifyExitBattle : NetMessage<MSG_NOTIFY_EXIT_BATTLE> {
    u32 m_nErrId{};  // system tip, 0 = none
    u32 m_nSceneId{}, m_nCharId{};
    u32 m_exitType{};  // BATTLE_EXIT_TYPE

    void fields(auto& wire) { wire(m_nErrId, m_nSceneId, m_nCharId, m_exitType); }
};

/// The battle is over: who won, and what everybody earned.
struct NotifyBattleEnd : NetMessage<MSG_NOTIFY_BATTLE_END> {
    u32 m_nSceneId{}, m_nMapId{};
    u32 m_battleTime{};  // in seconds
    u8 m_roomType{};
    u8 m_winCamp{};  // CAMP_TYPE
    u8 m_winType{};
    i32 m_rebLifeCount{}, m_buleLifeCount{};
    std::vector<CharSettleInfo> m_tankVec;
    f32 m_svrExpRate{};
    u8 m_bpvpActOpen{};

    void fields(auto& wire) {
        wire(m_nSceneId, m_nMapId, m_battleTime, m_roomType, m_winCamp, m_winType, m_rebLifeCount,
             m_buleLifeCount, m_tankVec, m_svrExpRate, m_bpvpActOpen);
    }
};

/// The end of an arena battle.
struct NotifyChallengeBattleEnd : NetMessage<MSG_NOTIFY_CHG_BATTLE_END> {
    u32 m_nSceneId{};
    u32 m_roomType{};  // four bytes here
    u8 m_bwin{};       // 1: won
    std::vector<TankStatInfo> m_Stat;
    u32 m_nExp{};
    u32 m_nTankExp{};  // for each tank of the lineup

    void fields(auto& wire) { wire(m_nSceneId, m_roomType, m_bwin, m_Stat, m_nExp, m_nTankExp); }
};

}  // namespace kv
