#pragma once

#include <string>
#include <vector>

#include "net/NetMessage.h"
#include "protocol/MessageType.h"
#include "protocol/RewardRecords.h"

// The campaign: how far the player has come on the chapter map and in the activity instances, and entering,
// sweeping and resetting its stages.

namespace kv {

/// How the player stands on one stage.
struct CITY_INFO {
    u32 m_mapId{};
    u8 m_bEvalEasy{};    // PVE_EVALUATION_TYPE: the best so far
    u32 m_nDiffPass{};   // entries used
    u32 m_nResetTime{};  // how often the entries were reset

    void fields(auto& wire) { wire(m_mapId, m_bEvalEasy, m_nDiffPass, m_nResetTime); }
};

/// How the player stands in one chapter of the activity instances.
struct CHAPTER_SCENE {
    u32 m_nChapterId{};  // CITY_TYPE × 1000000 + chapter × 100
    u32 m_nPassDate{};   // server second of the last pass, 0 = never
    u16 m_nPassTimes{};
    u32 m_nBeHarm{};
    u16 m_nDiedTimes{};
    u32 m_nScores{};
    u16 m_nStars{};
    u16 m_nMultiple{};  // how many times the reward counts
    u16 m_nElapsed{};
    u32 m_nSettleDate{};
    u16 m_nResetTimes{};
    std::string m_szUsedTank;  // template ids with "," between them

    void fields(auto& wire) {
        wire(m_nChapterId, m_nPassDate, m_nPassTimes, m_nBeHarm, m_nDiedTimes, m_nScores, m_nStars,
             m_nMultiple, m_nElapsed, m_nSettleDate, m_nResetTimes, m_szUsedTank);
    }
};

/// A member of the group that holds a record.
struct RECORD_BRIEF {
    u32 nActId{};
    std::string szCharUuid, szName;

    void fields(auto& wire) { wire(nActId, szCharUuid, szName); }
};

/// The fastest run of a stage, and who made it.
struct OnePveRecord {
    u32 m_mapId{};
    u32 m_nPassTime{};  // 0 = no record yet
    u32 m_nUseTime{};   // in seconds
    std::vector<RECORD_BRIEF> m_charVec;

    void fields(auto& wire) { wire(m_mapId, m_nPassTime, m_nUseTime, m_charVec); }
};

/// How the player stands on all stages, at login.
struct NotifyCityInfoInit : NetMessage<MSG_NOTIFY_CITY_INIT> {
    std::vector<CITY_INFO> m_infoVec;

    void fields(auto& wire) { wire(m_infoVec); }
};

/// Stages that changed. The others stay as they are.
struct UpdateCityInfo : NetMessage<MSG_UPDATE_CITY_INFO> {
    std::vector<CITY_INFO> m_infoVec;

    void fields(auto& wire) { wire(m_infoVec); }
};

/// Chapters of the activity instances that changed.
struct NotifyChapterScenes : NetMessage<MSG_PVE_CHAPTER_SCENES> {
    std::vector<CHAPTER_SCENE> m_scenes;

    void fields(auto& wire) { wire(m_scenes); }
};

/// Records that are known, new or out of date.
struct NotifyPveRecordList : NetMessage<MSG_NOTIFY_PVE_RECORD_LIST> {
    static constexpr i32 PLAYER_LOGIN = 1;
    static constexpr i32 NEW_RECORD = 2;
    static constexpr i32 TIMEOUT_REMOVE = 3;

    std::vector<OnePveRecord> m_recordVec;
    u8 m_type{};

    void fields(auto& wire) { wire(m_recordVec, m_type); }
};

/// Enters a stage or an activity instance.
struct RequestSelectTutorMap : NetMessage<MSG_PVE_REQUEST_TUTOR_MAP> {
    u32 m_nMapId{};

    void fields(auto& wire) { wire(m_nMapId); }
};

/// Passes a stage again without a battle.
struct RequestSweepMap : NetMessage<MSG_PVE_REQUEST_SWEEP_MAP> {
    u32 m_nMapId{}, m_nTimes{};
    u8 m_bUseRmb{};  // 1: diamonds instead of tickets

    void fields(auto& wire) { wire(m_nMapId, m_nTimes, m_bUseRmb); }
};

/// What sweeping a stage brought.
struct NotifySweepAward : NetMessage<MSG_NOTIFY_SWEEP_AWARD> {
    std::vector<SettleAwardInfo> m_awards;  // one for each time

    void fields(auto& wire) { wire(m_awards); }
};

/// Buys new entries for a stage.
struct RequestRestMapEnterCount : NetMessage<MSG_REQUEST_RESET_MAP_ENTER_COUNT> {
    u32 m_nMapId{};

    void fields(auto& wire) { wire(m_nMapId); }
};

/// Entries to the stages of hero difficulty.
struct NotifyHeroEnterCount : NetMessage<MSG_NOTIFY_HERO_ENTER_COUNT> {
    u8 m_bFreeCount{}, m_bDayCount{};
    u32 m_bBuyCount{};
    u8 m_bDayBuyLimit{};

    void fields(auto& wire) { wire(m_bFreeCount, m_bDayCount, m_bBuyCount, m_bDayBuyLimit); }
};

/// Nothing in the client uses it.
struct NotifyPvePass : NetMessage<MSG_NOTIFY_PASS_PVE> {
    u32 m_nMapId{}, m_nUseTime{}, m_nRecordTime{};

    void fields(auto& wire) { wire(m_nMapId, m_nUseTime, m_nRecordTime); }
};

}  // namespace kv
