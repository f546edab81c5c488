#pragma once

#include <fmt/format.h>
#include <string_view>

#include "core/Send.h"
#include "platform/base/Log.h"

namespace kv {

/// Somebody has asked for a screen or window that the game doesn't have yet.
inline void tellNotBuilt(std::string_view className) {
    const std::string text = fmt::format("{} is not built yet", className);
    logLine(text);
    Send::sendMessage(MsgType::MESSAGE_BOX, text);
}

}  // namespace kv
