/*
 * Runs one connection to a server: it frames what goes out, cuts what comes in into messages for
 * the handlers, and brings a lost chat link back after a delay. Each attempt gets a link of its
 * own, while the target and the waiting attempt belong to the connection and outlast it. Incoming
 * bytes pass from the socket through the framer to the dispatch by type. Handlers may close,
 * reconnect or destroy the connection, and the order of many steps depends on that.
 */
#include "net/CNetConnection.h"

#include <utility>

#include "core/CLog.h"
#include "core/GameDefine.h"
#include "net/Framer.h"
#include "platform/io/TcpSocket.h"
#include "platform/motion/Clock.h"

namespace kv {

namespace {
constexpr const char* NET_CONNECTION = "NetConnection";
}

/// One connection from the attempt to its end. Whoever is at work with it when a handler closes the link,
/// connects again or drops everything sees that it isn't open any more, and touches nothing else.
struct CNetConnection::Link {
    TcpSocket socket;
    // Belongs to the link, so half a message from a lost connection can't run into the next one.
    Framer framer;
    bool isOpen = true;
    bool stood = false;  ///< was connected at least
    Subscriptions kept;

    void close() {
        isOpen = false;
        socket.close();
    }
};

CNetConnection::CNetConnection(Type type) : m_type(type) {}

CNetConnection::~CNetConnection() {
    closeConnect();
}

// The old target and any waiting attempt are dropped first. The new target has to stand before
// open(), which reads it.
void CNetConnection::connect(const std::string& host, u16 port, std::function<void()> callback) {
    closeConnect();
    m_target = {host, port, std::move(callback)};
    if (m_type == CHAT_SERVER) GameDefine::isChatNeedReconnect = true;
    open();
}

void CNetConnection::open() {
    if (m_link) m_link->close();
    m_link = std::make_shared<Link>();
    // The listeners are in place before the socket connects, so that no event is missed.
    m_link->kept += m_link->socket.connected.listen([this] { m_link->stood = true; });
    m_link->kept += m_link->socket.received.listen([this](std::span<const u8> bytes) { receive(bytes); });
    m_link->kept += m_link->socket.closed.listen([this](const std::string& why) { lose(why); });
    m_link->socket.connect(m_target->host, m_target->port);
    reconnectLater();  // unless the server has opened the link by then
}

bool CNetConnection::isConnected() const {
    return m_link && m_link->socket.isConnected();
}

// Fails without a connection or when the framer gives no bytes. Only the first case plans a new
// attempt, and the packet isn't kept for later in either.
bool CNetConnection::send(const Packet& packet) {
    const auto bytes = isConnected() ? m_link->framer.frame(packet) : std::nullopt;
    if (!bytes) {
        CLog::log("发送网络消息失败", NET_CONNECTION);
        if (!isConnected()) reconnectLater();
        return false;
    }
    CLog::net("发" + std::to_string(packetType(packet)));
    m_link->socket.send(*bytes);
    return true;
}

void CNetConnection::receive(std::span<const u8> bytes) {
    // Holds the link while handlers run. If one destroys the connection, its destructor closes the
    // link and the loop ends without touching a member.
    const auto link = m_link;
    link->framer.receive(bytes);
    while (link->isOpen) {
        const Framer::Received next = link->framer.next();
        switch (next.kind) {
            case Framer::Received::NOTHING_YET: return;
            case Framer::Received::HANDSHAKE:
                // Ended before the callback, which may connect elsewhere and so set up a new
                // waiting attempt that must not be ended here.
                m_reconnect.end();
                callBack();
                break;
            case Framer::Received::MESSAGE: dispatch(next.packet); break;
            case Framer::Received::ERROR: return lose(next.error);
        }
    }
}

// Runs at each handshake, so also when a lost link has come back.
void CNetConnection::callBack() {
    const auto callback = m_target->callback;  // it may connect elsewhere
    if (callback) callback();
}

void CNetConnection::dispatch(const Packet& packet) {
    const u16 type = packetType(packet);
    CLog::net("收" + std::to_string(type));
    const auto unhandled = m_unhandled;  // a handler may destroy the link
    if (!m_handlers.handle(type, packetBody(packet)) && unhandled) unhandled(type);
}

void CNetConnection::lose(const std::string& why) {
    if (!why.empty()) CLog::log("发生网络异常：" + why, NET_CONNECTION);
    const bool stood = m_link->stood;
    m_link->close();
    // Planned before SOCKET_CLOSE goes out, so that a listener can still call it off with
    // closeConnect(). A link that never stood sends no SOCKET_CLOSE.
    reconnectLater();
    if (stood) SOCKET_CLOSE.send();
}

/// One attempt waits at a time. A later loss doesn't put it off.
void CNetConnection::reconnectLater() {
    if (m_type != CHAT_SERVER || !m_target || m_reconnect.isActive()) return;
    m_reconnect = clock().after(RECONNECT_CHAT_SERVER_DELAY, [this] {
        // The flag is read when the delay is over, so clearing it during the wait is enough to
        // stop the attempt.
        if (GameDefine::isChatNeedReconnect) open();
    });
}

// With the target gone, reconnectLater() does nothing, even if closing the socket reports a loss.
// The closed link stays until open() replaces it.
void CNetConnection::closeConnect() {
    m_reconnect.end();
    m_target.reset();
    if (m_link) m_link->close();
}

// The wrapper drops the message body: the handler learns only that the message came.
Subscription CNetConnection::registMessage(u16 type, std::function<void()> handler) {
    return m_handlers.set(type, [handler = std::move(handler)](std::span<const u8>) { handler(); });
}

Subscription CNetConnection::after(u16 type, std::function<void()> listener) {
    return m_handlers.follow(type, [listener = std::move(listener)](std::span<const u8>) { listener(); });
}

void CNetConnection::setUnhandleNetMsgCallBack(std::function<void(u16)> callback) {
    m_unhandled = std::move(callback);
}

}  // namespace kv
