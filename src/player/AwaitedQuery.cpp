/*
 * Ties one query to the waiting overlay. An answer ends the wait and goes to take; giving up ends
 * the query and calls take with nothing.
 */
#include "player/AwaitedQuery.h"

#include "core/GameText.h"
#include "core/Tip.h"
#include "net/Waiting.h"

namespace kv {

void AwaitedQuery::ask(const std::string& script, const FetchRequest::Fields& fields,
                       std::function<bool(const std::optional<std::string>& answer)> take,
                       const std::string& text) {
    m_query = queryScript(script, fields, [this, take](const auto& answer) {
        endWaitFor(m_wait);
        if (!take(answer)) tellPlayer(answer ? GameText::LOGIN_TEXT11 : GameText::SYS_5);
    });
    m_wait = waitForAnswer({.text = text, .giveUp = [this, take = std::move(take)] {
                                m_query.end();
                                take({});
                            }});
}

void AwaitedQuery::release() {
    // Without a running query there is no wait to end, and m_wait may name an old one.
    if (m_query.isActive()) endWaitFor(m_wait);
    m_query.end();
}

}  // namespace kv
