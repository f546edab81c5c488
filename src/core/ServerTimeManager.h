#pragma once

#include "core/ModelBase.h"
#include "platform/base/Types.h"

namespace kv {

struct ServerTimeEvent {
    /// The server has told its time. Between two answers the seconds run on silently.
    static constexpr Message<> SERVER_TIME_UPDATE{"serverTimeUpdate"};
};

/// What time it is on the server, which decides about countdowns, opening hours and dates. 0 until it has
/// told.
class ServerTimeManager : public ModelBase {
public:
    static ServerTimeManager& getInstance();

    /// Seconds since 1970, UTC.
    u32 serverUtcSecond() const { return m_serverUtcSecond; }
    void setServerUtcSecond(u32 second);

    /// The server's own count of milliseconds, which wraps.
    u32 serverMillisecond() const;
    void setServerMillisecond(u32 millisecond);

private:
    ServerTimeManager() = default;

    u32 m_serverUtcSecond = 0;
    u32 m_serverMillisecond = 0, m_clientSyncMillisecond = 0;
    Subscription m_timer;
};

}  // namespace kv
