/*
 * Turns messages on the bus into actions on the server links. A login or registration request goes
 * to the login manager, entering the world opens the chat link, and a call to disconnect tears the
 * links down and puts a new session in place. The login and gate managers are made and released as
 * a pair, so from construction on both pointers are set.
 */
#include "app/GameManager.h"

#include "core/OpenedWindowManager.h"
#include "core/Send.h"
#include "net/NetMsg.h"
#include "platform/base/Turn.h"
#include "shell/LoginModel.h"

namespace kv {

GameManager::GameManager(Node& rootView, SessionManagers managers)
    : m_managers(std::move(managers)), m_keyboard(rootView) {
    // Comes before the subscriptions, whose handlers use m_login and m_gate without a null check.
    makeSession();
    OpenedWindowManager::getInstance().listenTo(rootView);
    m_bus += Send::getMessage(MsgType::LOGIN_REQUEST, [this] { logIn(LoginManager::SERVER_LOGIN); });
    m_bus += Send::getMessage(MsgType::REGISTE_REQUEST, [this] { logIn(LoginManager::SERVER_REGIST); });
    m_bus += Send::getMessage(MsgType::ENTER_WORLD_TRACK, [this] { connectChat(); });
    m_bus += Send::getMessage(MsgType::DISCONNECT_ALL_SERVER, [this] { renewSession(); });
}

GameManager::~GameManager() {
    OpenedWindowManager::getInstance().release();
    releaseSession();
}

void GameManager::logIn(LoginManager::Type type) {
    // The player has left the wait for the last login, and means this one.
    if (m_gate->isOpen()) renewSession();
    m_login->login(type);
}

void GameManager::renewSession() {
    releaseSession();
    makeSession();
}

void GameManager::makeSession() {
    m_login = std::make_shared<LoginManager>();
    m_gate = std::make_shared<GateManager>(m_managers);
}

void GameManager::connectChat() {
    // A repeated message leaves the standing link alone. releaseSession() empties m_chat, so the
    // next entry connects again.
    if (m_chat) return;
    m_chat.emplace();
    const LoginModel& login = LoginModel::getInstance();
    m_chat->connect(login.chatHost, login.chatPort, login.sessionKey);
}

/// Often from inside one of the session's own handlers.
void GameManager::releaseSession() {
    m_login->release();
    m_gate->release();
    keepForThisTurn(m_login);
    keepForThisTurn(m_gate);
    NetMsg::connect = nullptr;
    m_chat.reset();
}

}  // namespace kv
