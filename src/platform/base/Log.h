#pragma once

#include <fmt/format.h>
#include <functional>
#include <string>
#include <string_view>
#include <utility>

namespace kv {

/// One line for the developers: what went wrong and where. Never holds a password, a key or a session.
/// Goes to stderr until somebody asks for the lines with `setLogSink`.
void logLine(std::string_view line);

template <class... Args>
void logLine(fmt::format_string<Args...> text, Args&&... args) requires(sizeof...(Args) > 0) {
    logLine(std::string_view(fmt::format(text, std::forward<Args>(args)...)));
}

using LogSink = std::function<void(std::string_view)>;
/// Sends the lines elsewhere, and returns who had them before. An empty sink means stderr again.
LogSink setLogSink(LogSink sink);

}  // namespace kv
