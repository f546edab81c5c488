#pragma once

#include "core/LifeCycle.h"
#include "platform/base/Subscription.h"

namespace kv {

/// Takes what the gate server says about the character into the models, and tells the player what is worth
/// telling. One is made for each gate link, before the first message is sent.
class CharManager : public IRelease {
public:
    CharManager();
    void release() override { m_handlers.endAll(); }

private:
    Subscriptions m_handlers;
};

}  // namespace kv
