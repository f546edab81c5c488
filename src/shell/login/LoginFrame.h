/*
 * Declares the login and registration screens and the row of the server list. The screens hold
 * widgets without behaviour: their fields are public so that LoginView and RegisterView can fill
 * them and listen to them, and they are set while the constructor builds the tree.
 */
#pragma once

#include "platform/display/List.h"
#include "shell/login/LoginScene.h"
#include "shell/login/ServerList.h"
#include "theme/C2DButton.h"
#include "theme/Fields.h"
#include "theme/Labels.h"

namespace kv {

/// A row of the server list.
class ServerItemRenderer : public RowOf<serverListStruct> {
public:
    ServerItemRenderer();
    std::shared_ptr<TextLabel> lblSvr, lblNew;

protected:
    void show(const serverListStruct& server) override;
};

class LoginFrame : public Layout {
public:
    LoginFrame();

    std::shared_ptr<LoginScene> imgBg;
    std::shared_ptr<C2DBitmapImage> img18X;
    std::shared_ptr<InputField> txtAccount, txtPassword;
    std::shared_ptr<C2DButton> btnEnterGame, btnRegister, btnGuestLogin, btnSelectServer, btnSvrListClose;
    std::shared_ptr<Node> grpLogin, gpGuestLogin, grpSvrList;
    std::shared_ptr<TextLabel> lblSelectedSvr;
    std::shared_ptr<List> lstServerList;
};

class RegisterFrame : public Layout {
public:
    RegisterFrame();

    std::shared_ptr<LoginScene> imgBg;
    std::shared_ptr<Node> grpLogin;
    // txtPassword0 takes the password a second time; registration goes on only if both are equal.
    std::shared_ptr<InputField> txtAccount, txtPassword, txtPassword0;
    std::shared_ptr<C2DButton> btnRegister, btnBack;
};

}  // namespace kv
