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
    const auto place = m_slots.find(type);
    if (place == m_slots.end() || !place->second->alive) return false;
    const auto slot = place->second;
    slot->call(body);
    return true;
}

void MessageHandlers::logShortMessage(u16 type, std::size_t size) {
    logLine("Message {} is longer than its {} bytes; dropped", type, size);
}

}  // namespace kv
