/*
 * Keeps at most one link, guarded by a timer until it opens and by its close event for as long as
 * it is held.
 */
#include "shell/session/ServerConnector.h"

#include <fmt/format.h>

#include "core/CLog.h"
#include "net/NetMsg.h"
#include "platform/base/Turn.h"
#include "platform/motion/Clock.h"

namespace kv {

void ServerConnector::connect() {
    if (!m_link) open();
}

void ServerConnector::open() {
    m_link = std::make_shared<CNetConnection>(m_type);
    m_closed = m_link->SOCKET_CLOSE.listen([this] {
        // Closed first, so that isOpen() is false and connect() works again when the owner is
        // told.
        close();
        lost();
    });
    NetMsg::connect = m_link;
    m_timeout = clock().after(TIME_NO_RESPONSE, [this] { onSilence(); });
    const auto [host, port] = address();
    m_link->connect(host, u16(port), [this] {
        m_timeout.end();
        ready();
    });
}

void ServerConnector::onSilence() {
    close();
    // Starting from 0 retries, a silent server gets four tries of ten seconds before givenUp(). A
    // successful link doesn't reset the count.
    if (m_retries == MAX_RECONNECT_TIME) return givenUp();
    ++m_retries;
    const auto [host, port] = address();
    CLog::log(
        fmt::format("connect {} fail {}:{}，try reconnect time {}", m_serverName, host, port, m_retries),
        m_owner);
    open();
}

void ServerConnector::close() {
    m_timeout.end();
    m_closed.end();
    if (!m_link) return;
    m_link->closeConnect();
    keepForThisTurn(std::exchange(m_link, nullptr));  // one of its handlers may be running
}

}  // namespace kv
