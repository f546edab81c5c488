#pragma once

#include <string>

#include "platform/base/Types.h"

namespace kv {

struct MailTool {
    /// A MAIL_OPERATE on a mail, or without a uuid on the box.
    static void reqMailOperate(i32 operation, const std::string& uuid = "");
};

}  // namespace kv
