#include "player/AwaitedQuery.h"

#include "core/Send.h"
#include "net/Waiting.h"

namespace kv {

void AwaitedQuery::ask(const std::string& script, const FetchRequest::Fields& fields,
                       std::function<void(const std::optional<std::string>& answer)> done,
                       const std::string& text) {
    m_query = queryScript(script, fields, [done = std::move(done)](const auto& answer) {
        Send::sendMessage(MsgType::COMMON_END_WAITTING);
        done(answer);
    });
    waitForAnswer({.text = text, .giveUp = [this] { m_query.end(); }});
}

void AwaitedQuery::release() {
    if (m_query.isActive()) Send::sendMessage(MsgType::COMMON_END_WAITTING);
    m_query.end();
}

}  // namespace kv
