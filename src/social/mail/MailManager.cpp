/*
 * Passes the server's mail notices to MailModel, which tells the rest of the game. Briefs go
 * through readable() on the way in, whether they come as a whole list or one at a time, so the
 * model holds the treated words and views needn't repeat it.
 */
#include "social/mail/MailManager.h"

#include <algorithm>
#include <fmt/format.h>

#include "core/CLog.h"
#include "core/GameText.h"
#include "core/OthersWords.h"
#include "core/Tip.h"
#include "net/NetMsg.h"
#include "protocol/ProgressCodes.h"
#include "social/mail/MailModel.h"

namespace kv {

namespace {

// Takes its own copy, so a brief from a const notice can be passed as well.
MAIL_BRIEF_INFO readable(MAIL_BRIEF_INFO brief) {
    brief.m_strSender = OthersWords::line(brief.m_strSender);
    brief.m_strTitle = OthersWords::line(brief.m_strTitle);
    return brief;
}

/// Only a deletion has something to follow. A failure changes nothing; but who takes what is attached has
/// closed the mail already, and would think that he has it.
void onResult(const NotifyMailOperateResult& notice) {
    if (notice.m_result != RESULT_TYPE::RESULT_TYPE_SUCCEED) {
        if (notice.m_opType == MAIL_OPERATE::MAIL_OP_PICKUP_ITEM) tellPlayer(GameText::TIP_125);
        return;
    }
    // The mail leaves the box only here, once the server has confirmed it. Other successes are
    // just logged.
    if (notice.m_opType == MAIL_OPERATE::MAIL_OP_DELETE)
        MailModel::getInstance().deleteMail(notice.m_strMailUuid);
    else
        CLog::log(fmt::format("未处理的邮件操作结果：{}", notice.m_opType));
}

}  // namespace

MailManager::MailManager() {
    MailModel& model = MailModel::getInstance();
    m_handlers += NetMsg::on<NotifyMailOperateResult>(onResult);
    // Taken by value, because the briefs are rewritten in place before the model gets them.
    m_handlers += NetMsg::on<NotifyMailList>([&](NotifyMailList notice) {
        std::ranges::transform(notice.m_briefList, notice.m_briefList.begin(), readable);
        model.setMailBriefList(notice.m_briefList);
    });
    m_handlers += NetMsg::on<NotifyMailInsideInfo>(
        [&](const NotifyMailInsideInfo& notice) { model.setMailDetail(notice.m_info); });
    m_handlers += NetMsg::on<UpdateMailBriefInfo>(
        [&](const UpdateMailBriefInfo& notice) { model.updateMailBriefList(readable(notice.m_briefInfo)); });
    // The server's number replaces the model's own until the box changes next and is counted
    // again.
    m_handlers += NetMsg::on<NotifyNoReadMailCount>(
        [&](const NotifyNoReadMailCount& notice) { model.setUnreadMailNum(notice.m_count); });
}

}  // namespace kv
