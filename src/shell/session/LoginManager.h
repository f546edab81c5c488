#pragma once

#include <string>
#include <tuple>

#include "core/LifeCycle.h"
#include "protocol/LoginMessages.h"
#include "shell/session/ServerConnector.h"

namespace kv {

/// Logs an account in, or creates one, with the login server that `LoginModel` names. The answer leads to the
/// gate server of the player's region: LOGIN_SUCCESS tells that it is known.
class LoginManager : public IRelease {
public:
    enum Type { SERVER_LOGIN = 1, SERVER_REGIST = 2 };

    LoginManager();
    /// One attempt at a time: the same once more changes nothing, another one takes its place.
    void login(Type type);
    void release() override { close(); }

private:
    void onConnected();
    /// The player hears of a server that keeps silent from now on.
    void expectAnswer();
    void request();
    void requestLogin();
    void requestAccount();
    void onLoginOk(const LoginOk& answer);
    void onServerList(const RegionServerList& answer);
    void fail(const std::string& text);
    void close();

    ServerConnector m_connector;
    using Attempt = std::tuple<Type, std::string, std::string, std::string, i32>;  // account and server
    Attempt m_attempt;
    int m_repeats = 0;  // logins that were sent again because nobody answered
    Subscription m_answerTimeout;
    Subscriptions m_handlers;
};

}  // namespace kv
