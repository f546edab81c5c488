#pragma once

#include "core/Dispatcher.h"
#include "core/MsgType.h"

namespace kv {

/// The bus, on which everybody can tell everybody: what there is to tell stands in `MsgType`.
///
///     m_subscriptions += Send::getMessage(MsgType::MESSAGE_BOX, [this](const std::string& text) { ... });
///     Send::sendMessage(MsgType::MESSAGE_BOX, GameText::SYS_8);
class Send {
public:
    /// Calls the listener as long as the subscription is held.
    template <class Payload, class Listener>
    static Subscription getMessage(const Message<Payload>& message, Listener listener) {
        return bus().getMessage(message, std::move(listener));
    }

    static void sendMessage(const Message<>& message) { bus().sendMessage(message); }
    template <class Payload>
    static void sendMessage(const Message<Payload>& message, const std::type_identity_t<Payload>& payload) {
        bus().sendMessage(message, payload);
    }
    template <class Payload>
    static void sendMessage(const Message<std::optional<Payload>>& message) {
        bus().sendMessage(message);
    }

private:
    static Dispatcher& bus() {
        static Dispatcher dispatcher;
        return dispatcher;
    }
};

}  // namespace kv
