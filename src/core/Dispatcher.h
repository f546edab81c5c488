#pragma once

#include <cassert>
#include <optional>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <unordered_map>
#include <utility>

#include "platform/base/Signal.h"

namespace kv {

/// The name of something that is told, and what comes with it: `Message<u32>` carries a number, `Message<>`
/// nothing. What is carried may be a type that is only declared so far; who sends or reads it includes it.
template <class Payload = void>
struct Message {
    const char* type;
};

/// Brings messages to those who listen for them by name.
///
/// Delivery follows the rules of `Signal`: at once, in order of registration. The payload is not copied; it
/// has to outlive the send. A send to nobody does nothing. A send allocates nothing.
class Dispatcher {
public:
    /// The listener takes the payload, or nothing where it only wants to know that it happened. It is called
    /// as long as its owner holds the subscription.
    template <class Payload, class Listener>
    Subscription getMessage(const Message<Payload>& message, Listener listener) {
        return channelOf(message).signal.listen(
            [listener = std::move(listener)](const void* payload) mutable {
                if constexpr (std::is_invocable_v<Listener&>)
                    listener();
                else
                    listener(*static_cast<const Payload*>(payload));
            });
    }

    void sendMessage(const Message<>& message) { deliver(message, nullptr); }
    template <class Payload>
    void sendMessage(const Message<Payload>& message, const std::type_identity_t<Payload>& payload) {
        deliver(message, &payload);
    }
    /// Without the payload that the message may have.
    template <class Payload>
    void sendMessage(const Message<std::optional<Payload>>& message) {
        sendMessage(message, std::nullopt);
    }

private:
    struct Channel {
        const std::type_info* type;
        Signal<const void*> signal;
    };

    template <class Payload>
    Channel& channelOf(const Message<Payload>& message) {
        const auto [place, isNew] = m_channels.try_emplace(message.type, Channel{&typeid(message), {}});
        checkType(place->second, typeid(message));
        return place->second;
    }
    template <class Payload>
    void deliver(const Message<Payload>& message, const void* payload) {
        const auto place = m_channels.find(message.type);
        if (place == m_channels.end()) return;
        checkType(place->second, typeid(message));
        place->second.signal.send(payload);
    }
    static void checkType(const Channel& channel, const std::type_info& type) {
        assert(*channel.type == type && "two messages of one name carry different things");
    }

    std::unordered_map<std::string_view, Channel> m_channels;
};

}  // namespace kv
