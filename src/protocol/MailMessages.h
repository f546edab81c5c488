#pragma once

#include <string>
#include <vector>

#include "net/NetMessage.h"
#include "protocol/MessageType.h"
#include "protocol/RewardRecords.h"

namespace kv {

namespace MAIL_OPERATE {
inline constexpr i32 MAIL_OP_NONE = 0;
inline constexpr i32 MAIL_OP_OPEN_BOX = 1;
inline constexpr i32 MAIL_OP_READ = 2;
inline constexpr i32 MAIL_OP_DELETE = 3;
inline constexpr i32 MAIL_OP_PICKUP_ITEM = 4;
inline constexpr i32 MAIL_OP_MAX = 5;
}  // namespace MAIL_OPERATE

namespace MAIL_STATE {
inline constexpr i32 MAIL_STATE_NOREAD = 0;
inline constexpr i32 MAIL_STATE_READ = 1;
}  // namespace MAIL_STATE

/// A mail as the list shows it.
struct MAIL_BRIEF_INFO {
    std::string m_strUuid;
    std::string m_strSender;  // empty: the system
    std::string m_strTitle;
    u32 m_nArriveTime{}, m_nMailType{}, m_nMailState{}, m_nSendMode{};
    u32 m_nAffixSign{};   // not 0: something is attached
    u32 m_nCreateTime{};  // UTC second

    void fields(auto& wire) {
        wire(m_strUuid, m_strSender, m_strTitle, m_nArriveTime, m_nMailType, m_nMailState, m_nSendMode,
             m_nAffixSign, m_nCreateTime);
    }
};

/// What is in a mail.
struct MAIL_INSIDE_INFO {
    std::string m_strUuid, m_strText;
    std::vector<GiveItemStruct> m_itemVec;
    std::vector<u32> m_coinVec;  // indexed by COIN_TYPE, and may be short

    void fields(auto& wire) { wire(m_strUuid, m_strText, m_itemVec, m_coinVec); }
};

/// Opens the box (without a uuid) or a mail.
struct RequestMailOperate : NetMessage<MSG_REQUEST_MAIL_OPERATE> {
    std::string m_strUuid;
    i32 m_opType{};

    void fields(auto& wire) { wire(m_strUuid, m_opType); }
};

/// All mails of the box.
struct NotifyMailList : NetMessage<MSG_NOTIFY_MAIL_LIST> {
    std::vector<MAIL_BRIEF_INFO> m_briefList;

    void fields(auto& wire) { wire(m_briefList); }
};

/// What is in a mail that was opened.
struct NotifyMailInsideInfo : NetMessage<MSG_NOTIFY_MAIL_INSIDE_INFO> {
    MAIL_INSIDE_INFO m_info;

    void fields(auto& wire) { wire(m_info); }
};

/// A mail is new or has changed.
struct UpdateMailBriefInfo : NetMessage<MSG_NOTIFY_UPDATE_MAIL_INFO> {
    MAIL_BRIEF_INFO m_briefInfo;

    void fields(auto& wire) { wire(m_briefInfo); }
};

/// How many mails are unread.
struct NotifyNoReadMailCount : NetMessage<MSG_NOTIFY_MAIL_NOREAD_COUNT> {
    i32 m_count{};

    void fields(auto& wire) { wire(m_count); }
};

/// Takes what is attached to a mail.
struct ReuqestPickUpMailItem : NetMessage<MSG_REQUEST_PICKUP_MAIL_ITEM> {
    std::string m_strMailUuid;

    void fields(auto& wire) { wire(m_strMailUuid); }
};

/// How an operation on a mail went. Only a deletion changes anything.
struct NotifyMailOperateResult : NetMessage<MSG_NOTIFY_MAIL_OP_RET> {
    i32 m_result{};  // RESULT_TYPE
    i32 m_opType{};
    std::string m_strMailUuid;

    void fields(auto& wire) { wire(m_result, m_opType, m_strMailUuid); }
};

}  // namespace kv
