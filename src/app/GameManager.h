#pragma once

#include "shell/SoundManager.h"
#include "shell/console/KeyboardManager.h"

namespace kv {

/// Owns what lives for the whole run and belongs to no screen.
class GameManager {
public:
    explicit GameManager(Node& rootView);
    ~GameManager();

private:
    SoundManager m_soundManager;
    KeyboardManager m_keyboard;
};

}  // namespace kv
