/*
 * Keeps two separate clocks: seconds that a timer counts up, and milliseconds worked out from the
 * local clock at each call.
 */
#include "core/ServerTimeManager.h"

#include "platform/motion/Clock.h"

namespace kv {

ServerTimeManager& ServerTimeManager::getInstance() {
    static ServerTimeManager manager;
    return manager;
}

void ServerTimeManager::setServerUtcSecond(u32 second) {
    m_serverUtcSecond = second;
    // Started once; later answers only correct the count.
    if (!m_timer.isActive()) m_timer = clock().every(1000, [this] { ++m_serverUtcSecond; });
    dispatchMsg(ServerTimeEvent::SERVER_TIME_UPDATE);
}

u32 ServerTimeManager::serverMillisecond() const {
    // Unsigned subtraction survives a wrap: from 4294967290 to 10 is 16.
    return m_serverMillisecond + (static_cast<u32>(clock().now()) - m_clientSyncMillisecond);
}

void ServerTimeManager::setServerMillisecond(u32 millisecond) {
    m_serverMillisecond = millisecond;
    m_clientSyncMillisecond = static_cast<u32>(clock().now());
}

}  // namespace kv
