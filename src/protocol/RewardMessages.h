#pragma once

#include <string>

#include "net/NetMessage.h"
#include "protocol/MessageType.h"

// Rewards that wait for the player: steps of online time, levels or recharging, the daily sign-in, gift
// codes.

namespace kv {

/// What a day of the sign-in calendar gives.
namespace SIGN_IN_AWARD_TYPE {
inline constexpr i32 SIGN_IN_ITEM = 0;
inline constexpr i32 SIGN_IN_COIN = 1;
inline constexpr i32 SIGN_IN_TANK = 2;  // the parameter less 90000 is the item shown
}  // namespace SIGN_IN_AWARD_TYPE

namespace STAGE_REAP_ERROR {
inline constexpr i32 SRE_NOERROR = 0;
inline constexpr i32 SRE_ALREADYREAPED = 1;
inline constexpr i32 SRE_NOSUCHSTAGE = 2;
inline constexpr i32 SRE_OTHERREASON = 3;
}  // namespace STAGE_REAP_ERROR

/// A step of one kind of rewards (`CSTAGE_TYPE`). The newest of a kind replaces the older ones.
struct NotifyStageReward : NetMessage<MSG_NOTIFY_STAGE_REWARD> {
    u32 m_nStage{};
    u32 m_bReward{};  // 1: it can be claimed now
    u32 m_nReaped{}, m_nNextTime{}, m_nGetFlag{};

    void fields(auto& wire) { wire(m_nStage, m_bReward, m_nReaped, m_nNextTime, m_nGetFlag); }
};

/// Nothing is left of the kind of this stage.
struct NotifyStageCleared : NetMessage<MSG_NOTIFY_STAGE_CLEARED> {
    u32 m_nStage{};

    void fields(auto& wire) { wire(m_nStage); }
};

/// Claims the reward of a stage.
struct RequestReapStageReward : NetMessage<MSG_REQUEST_STAGE_REAP_REWARD> {
    u32 m_nStage{};
    u8 m_isShow{};

    void fields(auto& wire) { wire(m_nStage, m_isShow); }
};

/// How a claim of a stage reward went.
struct NotifyStageReapResult : NetMessage<MSG_NOTIFY_STAGE_REAP_RESULT> {
    u32 m_nResult{};  // STAGE_REAP_ERROR
    u32 m_nStage{};

    void fields(auto& wire) { wire(m_nResult, m_nStage); }
};

/// Claims today's reward of the sign-in calendar.
struct RequestSingIn : NetMessage<MSG_REQUEST_SIGN_IN> {
    void fields(auto&) {}
};

/// Claims what a gift code holds.
struct RequestDrawAward : NetMessage<MSG_REQUEST_DRAW_AWARD> {
    u32 m_awardId{};
    std::string m_validate;

    void fields(auto& wire) { wire(m_awardId, m_validate); }
};

/// Answers a gift code. The reward itself comes as a settlement.
struct DrawAwardResult : NetMessage<MSG_NOTIFY_DRAW_AWARD_RESULT> {
    u32 m_awardId{};
    u8 m_isOk{};
    u32 m_sysTip{};  // on a refusal the system tip to show, or 0

    void fields(auto& wire) { wire(m_awardId, m_isOk, m_sysTip); }
};

}  // namespace kv
