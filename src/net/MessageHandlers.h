#pragma once

#include <functional>
#include <memory>
#include <span>
#include <type_traits>
#include <unordered_map>

#include "net/NetMessage.h"
#include "platform/base/Signal.h"

namespace kv {

/// Who reads which messages on one link: one handler for each type, and any number who hear of it afterwards.
class MessageHandlers {
public:
    /// Hands over each message of a class when it has come whole; a shorter one is logged and dropped. The
    /// handler takes the message, or nothing where it only wants to know that it came.
    template <IsNetMessage M, class Handler>
    Subscription on(Handler handler) {
        return set(M::THIS_MSG_TYPE, readerOf<M>(std::move(handler)));
    }
    /// The same once the handler is done: what the message changes is so by then.
    template <IsNetMessage M, class Listener>
    Subscription after(Listener listener) {
        return follow(M::THIS_MSG_TYPE, readerOf<M>(std::move(listener)));
    }

    using Handler = std::function<void(std::span<const u8> body)>;
    /// Takes the place of the handler that the type had.
    Subscription set(u16 type, Handler handler);
    Subscription follow(u16 type, Handler listener) { return m_followers[type].listen(std::move(listener)); }

    /// False when nobody wants the type. The handler may do anything, also destroy this.
    bool handle(u16 type, std::span<const u8> body) const;

private:
    template <IsNetMessage M, class Handler>
    static auto readerOf(Handler handler) {
        return [handler = std::move(handler)](std::span<const u8> body) mutable {
            M message;
            WireReader reader(body);
            if (!readFromStream(reader, message)) return logShortMessage(M::THIS_MSG_TYPE, body.size());
            if constexpr (std::is_invocable_v<Handler&>)
                handler();
            else
                handler(std::move(message));
        };
    }
    static void logShortMessage(u16 type, std::size_t size);

    struct Slot : Subscription::Life {
        Handler call;
    };
    std::unordered_map<u16, std::shared_ptr<Slot>> m_slots;
    std::unordered_map<u16, Signal<std::span<const u8>>> m_followers;
};

}  // namespace kv
