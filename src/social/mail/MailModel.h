#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "core/ModelBase.h"
#include "protocol/MailMessages.h"

namespace kv {

struct MailEvent {
    static constexpr Message<> MAIL_DETAIL_UPDATE{"mailDetailUpdate"};
    static constexpr Message<MAIL_BRIEF_INFO> MAIL_BRIEFT_UPDATE{"mailBrieftUpdate"};
    static constexpr Message<> MAIL_LIST_UPDATE{"mailListUpdate"};
    static constexpr Message<std::string> MAIL_DELETE{"mailDelete"};  // the mail's uuid
    static constexpr Message<> SELECT_ALL_CHANGE{"selectAllChange"};
    static constexpr Message<> UNREAD_MAIL_NUM_CHANGE{"unreadMailNumChange"};
};

bool isUnread(const MAIL_BRIEF_INFO& brief);

/// The player's mailbox, as far as the server has told: the list comes when the box is opened, the text of a
/// mail when it is read. Texts without attached items are remembered.
class MailModel : public ModelBase {
public:
    static constexpr i32 MAIL_ALL = 1, MAIL_UNREAD = 2, MAIL_SENDED = 3;

    static MailModel& getInstance();

    // The box.
    void setMailBriefList(const std::vector<MAIL_BRIEF_INFO>& briefs);
    void updateMailBriefList(const MAIL_BRIEF_INFO& brief);
    void deleteMail(const std::string& uuid);
    /// Unread ones first, then the newest first. Nothing for another kind.
    std::vector<MAIL_BRIEF_INFO> getMailListByType(i32 kind) const;
    std::optional<MAIL_BRIEF_INFO> getMailBriefById(const std::string& uuid) const;
    /// The server may tell it before the list has come.
    i32 unreadMailNum() const { return m_unreadMailNum; }
    void setUnreadMailNum(i32 count);

    // Reading.
    /// Opens a mail: MAIL_DETAIL_UPDATE tells when its text is there, which may be at once.
    void setReadMailId(const std::string& uuid);
    const std::string& readMailId() const { return m_readMailId; }
    const std::optional<MAIL_INSIDE_INFO>& mailDetail() const { return m_mailDetail; }
    void setMailDetail(std::optional<MAIL_INSIDE_INFO> detail);
    void addMailDetail(const MAIL_INSIDE_INFO& detail) { m_details[detail.m_strUuid] = detail; }

    // What the player has sent, and to whom.
    void initSendMailList(std::vector<MAIL_BRIEF_INFO> briefs) { m_sent = std::move(briefs); }
    void addReceiveName(const std::string& key, const std::string& name) { m_receivers[key] = name; }
    std::optional<std::string> getReceiveName(const std::string& key) const;

    // Mails that the player has marked.
    bool isSelectAll() const { return m_isSelectAll; }
    void setIsSelectAll(bool isSelected);
    void addSelectMail(const MAIL_BRIEF_INFO& brief) { m_selected[brief.m_strUuid] = brief; }
    void removeSelectMail(const std::string& uuid) { m_selected.erase(uuid); }
    std::vector<MAIL_BRIEF_INFO> getSelectMailList() const;
    void clearAllSelectMail();

    /// The box is empty until the server has told again. Nobody is told.
    void reset();

private:
    MailModel() = default;
    void countUnread();

    std::map<std::string, MAIL_BRIEF_INFO> m_briefs, m_selected;
    std::map<std::string, MAIL_INSIDE_INFO> m_details;
    std::map<std::string, std::string> m_receivers;
    std::vector<MAIL_BRIEF_INFO> m_sent;
    std::optional<MAIL_INSIDE_INFO> m_mailDetail;
    std::string m_readMailId;
    i32 m_unreadMailNum = 0;
    bool m_isSelectAll = false;
};

}  // namespace kv
