#pragma once

#include "core/LifeCycle.h"
#include "platform/base/Subscription.h"

namespace kv {

/// Takes what the server says of friends, blacklist and enemies into their models, and tells the player in
/// the chat who joins or leaves the lists, and which friends come online or go.
class RelationManager : public IRelease {
public:
    RelationManager();
    void release() override { m_subscriptions.endAll(); }

private:
    void listenToServer();
    void listenToModels();

    Subscriptions m_subscriptions;
};

}  // namespace kv
