#include "social/mail/MailTool.h"

#include "net/NetMsg.h"
#include "protocol/MailMessages.h"

namespace kv {

void MailTool::reqMailOperate(i32 operation, const std::string& uuid) {
    NetMsg::send(RequestMailOperate{.m_strUuid = uuid, .m_opType = operation});
}

}  // namespace kv
