#pragma once

#include "core/LifeCycle.h"
#include "platform/base/Subscription.h"

namespace kv {

/// Takes what the server tells of the hall and of the player's room into the models, and leads the player
/// into the room and out of it. One is made for each gate link.
class RoomManager : public IRelease {
public:
    RoomManager();
    void release() override { m_handlers.endAll(); }

private:
    Subscriptions m_handlers;
};

}  // namespace kv
