#pragma once

#include "platform/display/Node.h"

namespace kv {

/// The keys for developers, on the keypad: plus and minus show and hide the log, "/" writes into it how much
/// memory the game takes.
class KeyboardManager {
public:
    /// All keys climb to the root view.
    explicit KeyboardManager(Node& rootView);

private:
    Subscription m_keys;
};

}  // namespace kv
