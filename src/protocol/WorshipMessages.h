#pragma once

#include <string>

#include "net/NetMessage.h"
#include "protocol/MessageType.h"

// The tech centre: a player makes material, hands it to those who help, and raises research levels with the
// points that the help brings.

namespace kv {

/// What the player has made, researched and received.
struct WorshipData {
    u32 nPoint{}, nHpLv{}, nAttackLv{}, nArmorLv{}, nEArmorLv{}, nCtsisLv{};
    u32 nECtsisLv{}, isSuper{};
    u32 nItemCount{};  // material to hand out
    u32 nGiveNum{};    // how much each helper gets
    u32 nWorshipTimes{}, nTodayWorship{};

    void fields(auto& wire) {
        wire(nPoint, nHpLv, nAttackLv, nArmorLv, nEArmorLv, nCtsisLv, nECtsisLv, isSuper, nItemCount,
             nGiveNum, nWorshipTimes, nTodayWorship);
    }
};

/// The whole state. After a research the kind is `WORSHIP_RESET`.
struct NotifyWorshipData : NetMessage<MSG_NOTIFY_WORSHIP_DATA> {
    static constexpr i32 WORSHIP_INIT = 1;
    static constexpr i32 WORSHIP_UPDATE = 2;
    static constexpr i32 WORSHIP_LIMIT = 3;
    static constexpr i32 WORSHIP_RESET = 4;

    u32 m_notifyType{};
    WorshipData m_data;

    void fields(auto& wire) { wire(m_notifyType, m_data); }
};

/// Makes material for diamonds.
struct RequestWorshipProduce : NetMessage<MSG_REQUEST_WORSHIP_PRODUCE> {
    u32 m_isAdvanced{};

    void fields(auto& wire) { wire(m_isAdvanced); }
};

/// What was made.
struct NotifyWorshipProduce : NetMessage<MSG_NOTIFY_WORSHIP_PRODUCE> {
    u32 m_itemCount{};
    u32 m_nMult{};    // above 1: a lucky production
    u32 m_nRemain{};  // all that is there now

    void fields(auto& wire) { wire(m_itemCount, m_nMult, m_nRemain); }
};

/// Sets how much each helper gets.
struct RequestWorshipLimit : NetMessage<MSG_REQUEST_WORSHIP_LIMIT> {
    u32 m_nLimit{};

    void fields(auto& wire) { wire(m_nLimit); }
};

/// Raises a research level for points.
struct RequestWorshipUpSkill : NetMessage<MSG_REQUEST_WORSHIP_UP_SKILL> {
    u32 m_skillType{};  // WORSHIP_ATTR_TYPE

    void fields(auto& wire) { wire(m_skillType); }
};

/// Helps one of the ten best players of the ranking.
struct RequestWorshipChar : NetMessage<MSG_REQUEST_WORSHIP_CHAR> {
    std::string m_targetUuid;
    u32 m_itemCount{};  // what that player gives, as the ranking showed it

    void fields(auto& wire) { wire(m_targetUuid, m_itemCount); }
};

/// How the help went.
struct NotifyWorshipChar : NetMessage<MSG_NOTIFY_WORSHIP_CHAR> {
    static constexpr i32 WCRES_OK = 0;
    static constexpr i32 WCRES_CONT_FULL = 1;
    static constexpr i32 WCRES_RANK_ERR = 2;  // not among the first ten any more
    static constexpr i32 WCRES_GIVE_ERR = 3;  // that player now gives another number
    static constexpr i32 WCRES_REMAIN_ERR = 4;

    u32 m_result{};

    void fields(auto& wire) { wire(m_result); }
};

}  // namespace kv
