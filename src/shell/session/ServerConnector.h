#pragma once

#include <functional>
#include <memory>
#include <string>

#include "net/CNetConnection.h"

namespace kv {

/// Opens a link to the login or gate server, which becomes the game's current one. A server that doesn't
/// answer gets ten seconds, and three more tries over the whole life of the connector.
class ServerConnector {
public:
    static constexpr i64 TIME_NO_RESPONSE = 10'000;  // milliseconds
    static constexpr int MAX_RECONNECT_TIME = 3;

    /// `serverName` and `owner` are for the log.
    ServerConnector(CNetConnection::Type type, const char* serverName, const char* owner)
        : m_type(type), m_serverName(serverName), m_owner(owner) {}
    ~ServerConnector() { close(); }

    /// Asked again for each try.
    std::function<std::pair<std::string, i32>()> address;
    /// The server has opened the link.
    std::function<void()> ready;
    /// No try is left.
    std::function<void()> givenUp;
    /// The server has closed the link, or it broke.
    std::function<void()> lost;

    /// Does nothing while there is a link, or one is being made.
    void connect();
    bool isOpen() const { return m_link != nullptr; }
    /// Tells nobody.
    void close();

private:
    void open();
    void onSilence();

    CNetConnection::Type m_type;
    const char *m_serverName, *m_owner;
    std::shared_ptr<CNetConnection> m_link;
    int m_retries = 0;
    Subscription m_timeout, m_closed;
};

}  // namespace kv
