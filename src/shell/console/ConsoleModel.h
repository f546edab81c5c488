/*
 * Keeps a bounded list of text lines and tells listeners when one is added or all are cleared. The
 * list is changed before the message goes out, so a listener that asks for `consoleText` already
 * sees the new state.
 */
#pragma once

#include <deque>
#include <string>

#include "core/ModelBase.h"

namespace kv {

struct ConsoleEvent {
    static constexpr Message<std::string> TEXT_APPEND{"textAppend"};
    static constexpr Message<> TEXT_CLEAR{"textClear"};
};

/// The chat lines of the game masters' channel, oldest first.
class ConsoleModel : public ModelBase {
public:
    static constexpr std::size_t MAX_STORE_INFO = 300;

    static ConsoleModel& getInstance() {
        static ConsoleModel model;
        return model;
    }

    void appendText(const std::string& line) {
        if (m_lines.size() == MAX_STORE_INFO) m_lines.pop_front();
        m_lines.push_back(line);
        dispatchMsg(ConsoleEvent::TEXT_APPEND, line);
    }
    void clearText() {
        m_lines.clear();
        dispatchMsg(ConsoleEvent::TEXT_CLEAR);
    }
    /// Each line with a line feed behind it.
    std::string consoleText() const {
        std::string all;
        for (const std::string& line : m_lines)
            all += line + "\n";
        return all;
    }

private:
    ConsoleModel() = default;

    std::deque<std::string> m_lines;
};

}  // namespace kv
