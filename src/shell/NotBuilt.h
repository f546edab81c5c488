#pragma once

#include <fmt/format.h>
#include <string_view>

#include "core/Send.h"
#include "platform/base/Log.h"
#include "platform/io/Device.h"

namespace kv {

/// Somebody has asked for a screen or window that the game doesn't have yet. Those who build the game see a
/// box; players see nothing happen.
inline void tellNotBuilt(std::string_view className) {
    const std::string text = fmt::format("{} is not built yet", className);
    logLine(text);
    if (device().facts.isDevelopment) Send::sendMessage(MsgType::MESSAGE_BOX, text);
}

}  // namespace kv
