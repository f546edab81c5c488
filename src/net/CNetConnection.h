#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "net/MessageHandlers.h"
#include "platform/base/Signal.h"

namespace kv {

/// A link to one of the game's servers.
///
/// It says nothing by itself: its owner sends the first message when `connect` calls back, which is after the
/// server has opened the link. A lost link to the login or gate server stays closed, and its owner decides
/// what follows. The chat link connects again by itself, calls back again, and keeps its handlers.
class CNetConnection {
public:
    enum Type { LOGIN_SERVER = 1, GATE_SERVER = 2, CHAT_SERVER = 3 };

    /// Milliseconds from the loss of the chat link to the next attempt, and from one attempt to the next.
    static constexpr i64 RECONNECT_CHAT_SERVER_DELAY = 10'000;

    explicit CNetConnection(Type type);
    virtual ~CNetConnection();
    CNetConnection(const CNetConnection&) = delete;
    CNetConnection& operator=(const CNetConnection&) = delete;

    /// Returns at once. When no server answers, nothing happens: how long to wait is up to the owner. Only
    /// the chat link tries again.
    void connect(const std::string& host, u16 port, std::function<void()> callback);

    /// Whether it went out. Nothing is kept for later.
    virtual bool send(const Packet& packet);
    template <IsNetMessage M>
    bool send(const M& message) {
        return send(buildPacket(message));
    }

    /// Listens for messages of a class; see `MessageHandlers::on`.
    template <IsNetMessage M, class Handler>
    Subscription on(Handler handler) {
        return m_handlers.on<M>(std::move(handler));
    }
    /// For the types without a class: they only say that something has happened.
    Subscription registMessage(u16 type, std::function<void()> handler);
    /// Hears of messages that somebody else handles, afterwards; see `MessageHandlers::after`.
    template <IsNetMessage M, class Listener>
    Subscription after(Listener listener) {
        return m_handlers.after<M>(std::move(listener));
    }
    Subscription after(u16 type, std::function<void()> listener);

    /// Called with each type that nobody handles. Such messages are dropped.
    void setUnhandleNetMsgCallBack(std::function<void(u16)> callback);

    /// A link that stood is gone, and its owner did not close it.
    Signal<> SOCKET_CLOSE;

    /// Tells nobody, and ends the attempts to connect again.
    void closeConnect();

protected:
    /// Hands a received packet to its handler.
    void dispatch(const Packet& packet);

private:
    struct Target {
        std::string host;
        u16 port;
        std::function<void()> callback;
    };
    struct Link;

    void open();
    bool isConnected() const;
    void receive(std::span<const u8> bytes);
    void callBack();
    void lose(const std::string& why);
    void reconnectLater();

    Type m_type;
    std::optional<Target> m_target;
    std::shared_ptr<Link> m_link;
    Subscription m_reconnect;
    MessageHandlers m_handlers;
    std::function<void(u16)> m_unhandled;
};

}  // namespace kv
