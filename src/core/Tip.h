#pragma once

#include "core/Send.h"

namespace kv {

/// Says something short, which goes away by itself.
inline void tellPlayer(const std::string& text) {
    Send::sendMessage(MsgType::SHOW_SYSTEM_TIP_ON_UI, text);
}

}  // namespace kv
