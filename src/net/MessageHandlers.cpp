/*
 * Passes a message body to the type's one handler and then to its followers, who hear it even
 * without a handler but don't count towards the result.
 */
#include "net/MessageHandlers.h"

#include "platform/base/Log.h"

namespace kv {

Subscription MessageHandlers::set(u16 type, Handler handler) {
    auto slot = std::make_shared<Slot>();
    slot->call = std::move(handler);
    m_slots[type] = slot;
    return Subscription(std::move(slot));
}

bool MessageHandlers::handle(u16 type, std::span<const u8> body) const {
    const auto known = m_followers.find(type);
    // Followers and slot are held in locals, because the handler may destroy this object: no
    // member is read after the call.
    const auto followers = known == m_followers.end() ? Signal<std::span<const u8>>() : known->second;
    const auto place = m_slots.find(type);
    const auto slot = place == m_slots.end() ? nullptr : place->second;
    const bool isHandled = slot && slot->alive;
    if (isHandled) slot->call(body);
    followers.send(body);
    return isHandled;
}

void MessageHandlers::logShortMessage(u16 type, std::size_t size) {
    logLine("Message {} is longer than its {} bytes; dropped", type, size);
}

}  // namespace kv
