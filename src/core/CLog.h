#pragma once

#include <deque>
#include <string>
#include <string_view>

#include "platform/base/Signal.h"

namespace kv {

/// The game's end of the log: the debug console shows its latest lines, newest first. All of them stand in
/// the terminal, too, and what `logLine` says stands in the console.
class CLog {
public:
    static constexpr std::size_t MAX_ITEM_COUNT = 30;

    /// `className` says who found it out.
    static void log(std::string text, std::string_view className = "");
    /// Types of messages that went through the network.
    static void net(std::string text);

    static const std::deque<std::string>& infoList() { return m_infoList; }
    static const std::deque<std::string>& netList() { return m_netList; }
    /// One of the lists has got a new line.
    static inline Signal<> UPDATE;

private:
    static void add(std::deque<std::string>& list, std::string entry);

    static inline std::deque<std::string> m_infoList, m_netList;
    static const bool m_isListening;
};

}  // namespace kv
