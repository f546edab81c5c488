#pragma once

#include "core/LifeCycle.h"
#include "platform/base/Subscription.h"

namespace kv {

/// Tells open windows what the server says about prepaid cards and the lucky hand.
class ChargeManager : public IRelease {
public:
    ChargeManager();
    void release() override { m_handlers.endAll(); }

private:
    Subscriptions m_handlers;
};

}  // namespace kv
