/*
 * Keeps the mailbox: briefs by uuid, the texts already read, and the number of unread mails. Each
 * change to the box stores first, then recounts the unread ones, then sends its event, so
 * listeners find everything up to date. Opening a mail goes through setReadMailId, which answers
 * from the stored texts or asks the server; both ways end in setMailDetail and the same event.
 */
#include "social/mail/MailModel.h"

#include <algorithm>
#include <utility>

#include "social/mail/MailTool.h"

namespace kv {

namespace {

// Comes out in the order of the uuids, which means nothing to a reader; getMailListByType sorts
// afterwards.
std::vector<MAIL_BRIEF_INFO> valuesOf(const std::map<std::string, MAIL_BRIEF_INFO>& briefs) {
    std::vector<MAIL_BRIEF_INFO> values;
    for (const auto& [uuid, brief] : briefs)
        values.push_back(brief);
    return values;
}

}  // namespace

bool isUnread(const MAIL_BRIEF_INFO& brief) {
    return brief.m_nMailState == u32(MAIL_STATE::MAIL_STATE_NOREAD);
}

MailModel& MailModel::getInstance() {
    static MailModel model;
    return model;
}

// ---- the box

void MailModel::setMailBriefList(const std::vector<MAIL_BRIEF_INFO>& briefs) {
    m_briefs.clear();
    // The whole box is replaced. If a uuid comes twice, the later brief stays.
    for (const MAIL_BRIEF_INFO& brief : briefs)
        m_briefs[brief.m_strUuid] = brief;
    countUnread();
    dispatchMsg(MailEvent::MAIL_LIST_UPDATE);
}

void MailModel::updateMailBriefList(const MAIL_BRIEF_INFO& brief) {
    // Adds the mail when its uuid is new, so this serves for arriving mails too.
    m_briefs[brief.m_strUuid] = brief;
    countUnread();
    dispatchMsg(MailEvent::MAIL_BRIEFT_UPDATE, brief);
}

void MailModel::deleteMail(const std::string& uuid) {
    // An unknown uuid changes nothing and sends no event.
    if (m_briefs.erase(uuid) == 0) return;
    countUnread();
    dispatchMsg(MailEvent::MAIL_DELETE, uuid);
}

std::vector<MAIL_BRIEF_INFO> MailModel::getMailListByType(i32 kind) const {
    std::vector<MAIL_BRIEF_INFO> list;
    if (kind == MAIL_ALL || kind == MAIL_UNREAD) list = valuesOf(m_briefs);
    if (kind == MAIL_UNREAD) std::erase_if(list, [](const auto& brief) { return !isUnread(brief); });
    if (kind == MAIL_SENDED) list = m_sent;
    // Unread mails come first, and within each group the newest. Unread ones from 100 and 200 and
    // a read one from 300 give 200, 100, 300. Equal times keep their earlier order. An unknown
    // kind gives an empty list.
    std::ranges::stable_sort(list, std::greater(), [](const MAIL_BRIEF_INFO& brief) {
        return std::pair(isUnread(brief), brief.m_nCreateTime);
    });
    return list;
}

std::optional<MAIL_BRIEF_INFO> MailModel::getMailBriefById(const std::string& uuid) const {
    const auto known = m_briefs.find(uuid);
    return known == m_briefs.end() ? std::nullopt : std::optional(known->second);
}

void MailModel::countUnread() {
    setUnreadMailNum(
        i32(std::ranges::count_if(m_briefs, [](const auto& one) { return isUnread(one.second); })));
}

void MailModel::setUnreadMailNum(i32 count) {
    // Stores the new count and compares the old one in a single step, so a recount with the same
    // result sends nothing.
    if (std::exchange(m_unreadMailNum, count) != count) dispatchMsg(MailEvent::UNREAD_MAIL_NUM_CHANGE);
}

// ---- reading

void MailModel::setReadMailId(const std::string& uuid) {
    m_readMailId = uuid;
    // A stored text is shown without asking the server; otherwise the detail follows when the
    // reply reaches setMailDetail.
    const auto known = m_details.find(uuid);
    if (known != m_details.end())
        setMailDetail(known->second);
    else
        MailTool::reqMailOperate(MAIL_OPERATE::MAIL_OP_READ, uuid);
}

void MailModel::setMailDetail(std::optional<MAIL_INSIDE_INFO> detail) {
    m_mailDetail = std::move(detail);
    // What is attached changes with the mail, so a text with items is asked for each time.
    if (m_mailDetail && m_mailDetail->m_itemVec.empty())
        m_details.try_emplace(m_mailDetail->m_strUuid, *m_mailDetail);
    // Sent for an empty detail as well, so listeners have to be ready for none.
    dispatchMsg(MailEvent::MAIL_DETAIL_UPDATE);
}

// ---- sent and marked mails

std::optional<std::string> MailModel::getReceiveName(const std::string& key) const {
    const auto known = m_receivers.find(key);
    return known == m_receivers.end() ? std::nullopt : std::optional(known->second);
}

void MailModel::setIsSelectAll(bool isSelected) {
    m_isSelectAll = isSelected;
    dispatchMsg(MailEvent::SELECT_ALL_CHANGE);
}

std::vector<MAIL_BRIEF_INFO> MailModel::getSelectMailList() const {
    return valuesOf(m_selected);
}

void MailModel::clearAllSelectMail() {
    // Emptied before the event goes out, so a listener that asks for the selection finds none.
    m_selected.clear();
    setIsSelectAll(false);
}

// Sends no events, so views that are open aren't told.
void MailModel::reset() {
    m_readMailId.clear();
    m_mailDetail.reset();
    m_briefs.clear();
    m_details.clear();
    m_receivers.clear();
    m_sent.clear();
    m_selected.clear();
    m_isSelectAll = false;
}

}  // namespace kv
