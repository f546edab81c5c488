/*
 * Keeps two short lists for the console and sends UPDATE at each new line. A sink set at start-up
 * feeds the first list from logLine().
 */
#include "core/CLog.h"

#include <cstdio>
#include <thread>

#include "platform/base/Log.h"

namespace kv {

/// Who works beside the game only reaches the terminal.
const bool CLog::m_isListening = [] {
    // The thread that runs this initialiser counts as the game's.
    setLogSink([game = std::this_thread::get_id()](std::string_view line) {
        fmt::print(stderr, "{}\n", line);
        if (std::this_thread::get_id() == game) add(m_infoList, std::string(line));
    });
    return true;
}();

void CLog::log(std::string text, std::string_view className) {
    if (!className.empty()) text.append(" @").append(className);
    logLine(text);
}

void CLog::net(std::string text) {
    add(m_netList, std::move(text));
}

void CLog::add(std::deque<std::string>& list, std::string entry) {
    list.push_front(std::move(entry));
    // The 31st entry pushes out the oldest, which is at the back.
    if (list.size() > MAX_ITEM_COUNT) list.pop_back();
    UPDATE.send();
}

}  // namespace kv
