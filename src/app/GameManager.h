#pragma once

#include <memory>
#include <optional>

#include "shell/SoundManager.h"
#include "shell/console/KeyboardManager.h"
#include "shell/session/GateManager.h"
#include "shell/session/LoginManager.h"
#include "social/chat/ChatServerProxy.h"

namespace kv {

/// Owns what lives for the whole run and belongs to no screen: first of all the links to the servers. When
/// they are torn down, new ones stand ready for the next login.
class GameManager {
public:
    GameManager(Node& rootView, SessionManagers managers);
    ~GameManager();

private:
    void logIn(LoginManager::Type type);
    void renewSession();
    void makeSession();
    void connectChat();
    void releaseSession();

    SessionManagers m_managers;  ///< of each session
    std::shared_ptr<LoginManager> m_login;
    std::shared_ptr<GateManager> m_gate;
    std::optional<ChatServerProxy> m_chat;  ///< while the player is in the world
    SoundManager m_soundManager;
    KeyboardManager m_keyboard;
    Subscriptions m_bus;
};

}  // namespace kv
