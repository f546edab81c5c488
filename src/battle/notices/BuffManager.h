#pragma once

#include "platform/base/Subscription.h"

namespace kv {

/// Brings the buffs that the server gives and takes to the models of their targets, as long as a battle is
/// shown. Who loses a tank loses its buffs.
class BuffManager {
public:
    BuffManager();

private:
    Subscriptions m_handlers;
};

}  // namespace kv
