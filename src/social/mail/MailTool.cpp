/*
 * Turns an operation code and a mail's uuid into one request, naming three notices to wait for.
 */
#include "social/mail/MailTool.h"

#include "player/PendingAnswer.h"
#include "protocol/MailMessages.h"

namespace kv {

void MailTool::reqMailOperate(i32 operation, const std::string& uuid) {
    sendAndWait(RequestMailOperate{.m_strUuid = uuid, .m_opType = operation},
                {MSG_NOTIFY_MAIL_LIST, MSG_NOTIFY_MAIL_INSIDE_INFO, MSG_NOTIFY_MAIL_OP_RET});
}

}  // namespace kv
