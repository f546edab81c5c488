#pragma once

#include <vector>

#include "net/NetMessage.h"
#include "protocol/MessageType.h"

// Activities of a server's first weeks.

namespace kv {

/// One activity and how long it runs.
struct ActivityInfo {
    i32 m_nActId{};
    u32 m_nState{};  // ACTIVITY_STATE
    u32 m_nStart{};
    u32 m_nClose{};  // in server seconds

    void fields(auto& wire) { wire(m_nActId, m_nState, m_nStart, m_nClose); }
};

/// All activities. The list replaces the one known.
struct NotifyOpenServiceActivityList : NetMessage<MSG_OPEN_SVR_ACTIVITY_NOTIFY_LIST> {
    std::vector<ActivityInfo> m_activities;

    void fields(auto& wire) { wire(m_activities); }
};

/// An activity begins, ends or closes.
struct ActivityNotifyStateChange : NetMessage<MSG_ACTIVITY_NOTIFY_STATE_CHANGE> {
    i32 m_activity{}, m_actId{};
    i32 m_state{};  // ACTIVITY_STATE

    void fields(auto& wire) { wire(m_activity, m_actId, m_state); }
};

/// Claims a reward for the character's level.
struct RequestOpenSvrActAward : NetMessage<MSG_REQUEST_OPENSVR_ACTIVITY_AWARD> {
    u32 m_nIdx{};

    void fields(auto& wire) { wire(m_nIdx); }
};

/// Rewards that were claimed; they join those known already.
struct NotifyActivityGiftDrawed : NetMessage<MSG_ACTIVITY_NOTIFY_GIFT_DRAWED> {
    std::vector<u32> m_vecActIdx;

    void fields(auto& wire) { wire(m_vecActIdx); }
};

}  // namespace kv
