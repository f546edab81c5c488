#pragma once

#include "core/LifeCycle.h"
#include "platform/base/Subscription.h"

namespace kv {

/// Takes what the gate server says about items and tanks into the models, and shows what the player was
/// given. One is made for each gate link, before all others.
class ItemManager : public IRelease {
public:
    ItemManager();
    void release() override { m_handlers.endAll(); }

private:
    Subscriptions m_handlers;
};

}  // namespace kv
