#pragma once

#include "core/LifeCycle.h"
#include "platform/base/Subscription.h"
#include "platform/base/Types.h"

namespace kv {

struct NotifyPingGateSvr;

/// Asks the gate server for its time every ten seconds, and once at the start. The answers set the server's
/// clock, and tell how good the connection is.
class PingManager : public IRelease {
public:
    static constexpr i32 TEN_SECOND_FRAME = 240;

    PingManager();
    void release() override { m_subscriptions.endAll(); }

private:
    void tick();
    void ping();
    void onAnswer(const NotifyPingGateSvr& answer);

    i32 m_ticks = 0;
    i64 m_sendTime = 0;
    Subscriptions m_subscriptions;
};

}  // namespace kv
