#pragma once

#include <memory>
#include <utility>

#include "net/CNetConnection.h"

namespace kv {

/// The way from every feature to the game: through whichever link is the current one, first the login
/// server's, then the gate's. Without one, sends fail and handlers are never called.
///
///     if (!NetMsg::send(RequestOpenStore{.m_storeType = 2})) showOffline();
///     m_kept += NetMsg::on<NotifyThew>([this](const NotifyThew& notice) { show(notice.m_thew); });
///
/// A handler stays with the link on which it was registered.
struct NetMsg {
    static inline std::shared_ptr<CNetConnection> connect;

    /// Whether the packet went out.
    static bool send(const Packet& packet) { return connect && connect->send(packet); }
    template <IsNetMessage M>
    static bool send(const M& message) {
        return connect && connect->send(message);
    }

    template <IsNetMessage M, class Handler>
    static Subscription on(Handler handler) {
        return connect ? connect->on<M>(std::move(handler)) : Subscription();
    }
    /// For the few types without a class.
    static Subscription registMessage(u16 type, std::function<void()> handler) {
        return connect ? connect->registMessage(type, std::move(handler)) : Subscription();
    }

    /// For those who only wait for an answer that somebody else handles: they hear of it afterwards.
    template <IsNetMessage M, class Listener>
    static Subscription after(Listener listener) {
        return connect ? connect->after<M>(std::move(listener)) : Subscription();
    }
    static Subscription after(u16 type, std::function<void()> listener) {
        return connect ? connect->after(type, std::move(listener)) : Subscription();
    }
};

}  // namespace kv
