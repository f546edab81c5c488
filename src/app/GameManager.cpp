#include "app/GameManager.h"

#include "battle/BattleFlowManager.h"
#include "core/OpenedWindowManager.h"
#include "core/Send.h"
#include "net/NetMsg.h"
#include "platform/base/Turn.h"
#include "player/CharManager.h"
#include "player/ItemManager.h"
#include "shell/LoginModel.h"
#include "shell/session/PingManager.h"

namespace kv {

namespace {

/// What takes the features' notices into their models, in the order in which it is made for each session.
SessionManagers sessionManagers() {
    return {
        [] { return std::make_shared<ItemManager>(); },
        [] { return std::make_shared<CharManager>(); },
        [] { return std::make_shared<PingManager>(); },
        [] { return std::make_shared<BattleFlowManager>(); },
    };
}

}  // namespace

GameManager::GameManager(Node& rootView) : m_keyboard(rootView) {
    makeSession();
    OpenedWindowManager::getInstance().listenTo(rootView);
    m_bus += Send::getMessage(MsgType::LOGIN_REQUEST, [this] { m_login->login(LoginManager::SERVER_LOGIN); });
    m_bus +=
        Send::getMessage(MsgType::REGISTE_REQUEST, [this] { m_login->login(LoginManager::SERVER_REGIST); });
    m_bus += Send::getMessage(MsgType::ENTER_WORLD_TRACK, [this] { connectChat(); });
    m_bus += Send::getMessage(MsgType::DISCONNECT_ALL_SERVER, [this] {
        releaseSession();
        makeSession();
    });
}

GameManager::~GameManager() {
    OpenedWindowManager::getInstance().release();
    releaseSession();
}

void GameManager::makeSession() {
    m_login = std::make_shared<LoginManager>();
    m_gate = std::make_shared<GateManager>(sessionManagers());
}

void GameManager::connectChat() {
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
