#pragma once

#include "platform/base/Subscription.h"

namespace kv {

/// Ties the game to the device: the screen stays on, and nothing is heard or moves by itself while the game
/// is in the background.
class ApplicationManager {
public:
    ApplicationManager();

    /// Warns the player who isn't connected by Wi-Fi, outside development.
    static void detectNet();

private:
    static void deactivate();
    static void activate();

    Subscriptions m_device;
};

}  // namespace kv
