#pragma once

#include "core/MessageBoxes.h"
#include "resources/load/XmlFile.h"
#include "shell/login/LoginFrame.h"

namespace kv {

/// Lets the player choose a server, and log in with an account or as a guest. Who it is goes into
/// `LoginModel`; LOGIN_REQUEST then has the connection made.
///
/// Nobody can log in before the list of servers is there.
class LoginView : public Node {
public:
    static constexpr std::size_t MAX_ACCOUNT_LENGTH = 16, MAX_PASSWORD_LENGTH = 16;

    static std::vector<std::string> largePictures();

    LoginView();
    void release() override;

private:
    void listen();

    void loadServerList();
    void takeServerList();
    void tellLoadFailed();
    void offerToLoadAgain(const std::string& why);
    void selectRememberedServer();
    void selectServer(const serverListStruct& server);
    void openServerList();
    void showServerList(bool shown);

    void enterGame();
    void askForGuestLogin();
    void closeAskBox();
    void guestLogin();
    void login(const std::string& name, const std::string& password, bool isGuest);

    std::shared_ptr<LoginFrame> m_frame;
    XmlFile m_serverFile;
    std::vector<serverListStruct> m_servers;
    bool m_serverLoadComplete = false;
    std::shared_ptr<AskBoxView> m_askBox;
    Subscription m_askBoxClosed;
};

/// Creates an account on the server that was selected last, and goes on into the game with it.
class RegisterView : public Node {
public:
    static constexpr std::size_t MIN_PASSWORD_LENGTH = 6;

    RegisterView();
    void release() override;

private:
    void registerAccount();

    std::shared_ptr<RegisterFrame> m_frame;
};

}  // namespace kv
