#include "core/CLog.h"

namespace kv {

void CLog::log(std::string text, std::string_view className) {
    if (!className.empty()) text.append(" @").append(className);
    add(m_infoList, std::move(text));
}

void CLog::net(std::string text) {
    add(m_netList, std::move(text));
}

void CLog::add(std::deque<std::string>& list, std::string entry) {
    list.push_front(std::move(entry));
    if (list.size() > MAX_ITEM_COUNT) list.pop_back();
    UPDATE.send();
}

}  // namespace kv
