#pragma once

#include "platform/base/Subscription.h"

namespace kv {

/// Brings what the server puts on the field into the models, as long as a battle is shown: tanks, opponents,
/// objects of the map, items, and what changes about a tank. Hit points and removals come with the scene.
class ObjectManager {
public:
    ObjectManager();

private:
    Subscriptions m_handlers;
};

}  // namespace kv
