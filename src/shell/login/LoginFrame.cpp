/*
 * Builds the widget trees of the login screen, of the registration screen and of a row in the
 * server list. Each screen is one nested build() call: the scene first, the logo and the panel
 * over it, and on the login screen the guest button and the server list last. Small helpers give
 * both panels the same columns, so a caption and its field line up by sharing a top. Nodes marked
 * with NAMED land in the public fields, through which the views fill them, listen to them and show
 * or hide them.
 */
#include "shell/login/LoginFrame.h"

#include "core/FontDefine.h"
#include "core/GameText.h"
#include "platform/motion/SmallMotions.h"
#include "theme/DialogBackground.h"
#include "theme/RowPlate.h"
#include "theme/TextLine.h"

namespace kv {

namespace {

// Captions take the column left of FIELD_LEFT. Fields start there and leave 60 free at the panel's
// right edge.
constexpr f64 PANEL_WIDTH = 880, FIELD_LEFT = 270, FIELD_HEIGHT = 84;

/// Stands beside the tank. Its middle column holds what the player fills in.
template <class... Parts>
Part<Node> panel(const std::string& title, f64 height, const Parts&... parts) {
    // Background and title come before the parts, so that these lie on top. The tops and lefts of
    // the parts count from the panel's corner, not from the screen's.
    return part<Node>()
        .sized(PANEL_WIDTH, height)
        .anchored({.left = 70, .bottom = 44})
        .with({part<DialogBackground>(dialog3).filling(), part<DialogTitle>(title), parts...});
}

// The column is 270 - 56 - 20 = 194 wide, so the right-aligned text ends at 250, which is 20 short
// of the field.
Part<TextLabel> caption(const std::string& text, f64 top) {
    return textLine({56, top, FIELD_LEFT - 56 - 20, FIELD_HEIGHT}, 34, 0xa9d3e4, text)
        .set(&Label::setAlign, TextAlign::RIGHT);
}

// The width follows from the panel: 880 - 270 - 60 = 550.
Part<InputField> field(const std::string& prompt, f64 top) {
    return part<InputField>(prompt).at(FIELD_LEFT, top).sized(PANEL_WIDTH - FIELD_LEFT - 60, FIELD_HEIGHT);
}

Part<GameLogo> logo() {
    return part<GameLogo>().at(350, 40);
}

}  // namespace

ServerItemRenderer::ServerItemRenderer() : RowOf(700, 80) {
    // The name stops 150 short of the right edge and is cut with an ellipsis there, which leaves
    // room for the mark of a new server. The plate is 74 high in a row of 80.
    build({
        part<RowPlate>().anchored({.left = 0, .right = 0, .top = 3, .bottom = 3}),
        part<TextLabel>()
            .as(NAMED(lblSvr))
            .anchored({.left = 36, .right = 150, .centreY = 0})
            .set(&Label::setColour, FontDefine::FONT_COLOR_WHITE)
            .set(&Label::setEllipsis, true),
        part<TextLabel>(GameText::LOGIN_NEW_SERVER)
            .as(NAMED(lblNew))
            .anchored({.right = 36, .centreY = 0})
            .set(&Label::setFontSize, 30)
            .set(&Label::setColour, 0xffd24a),
    });
}

// Sets both labels at each call, so that a row used again for another server keeps nothing of the
// one before.
void ServerItemRenderer::show(const serverListStruct& server) {
    lblSvr->setText(server.name);
    lblNew->setVisible(server.isNew);
}

LoginFrame::LoginFrame() : Layout(1920, 1080) {
    // Rows of the panel begin at 76, 180 and 284, a field of 84 and a gap of 20 apart. The change
    // button starts at 880 - 60 - 180 = 640, just right of the server box, which ends at 270 + 356
    // = 626. The server list comes last and so covers the rest. Its dark box reaches 2000 beyond
    // each side, to cover what a screen shows outside the layout.
    build({
        part<LoginScene>().as(NAMED(imgBg)),
        logo(),
        part<C2DBitmapImage>(ui("login/18x.png")).as(NAMED(img18X)).anchored({.right = 40, .top = 40}),
        panel(GameText::LOGIN_TITLE, 560, caption(GameText::LOGIN_SERVER, 76),
              part<C2DImage>(ui("public/input.png")).at(FIELD_LEFT, 76).sized(356, FIELD_HEIGHT),
              textLine({FIELD_LEFT + 24, 76, 308, FIELD_HEIGHT}, 34, 0xffe08a)
                  .as(NAMED(lblSelectedSvr))
                  .touch(Touch::ALL),
              part<C2DButton>(Btn_180_75_blue, GameText::LOGIN_CHANGE_SERVER)
                  .as(NAMED(btnSelectServer))
                  .at(PANEL_WIDTH - 60 - 180, 80),
              caption(GameText::LOGIN_ACCOUNT, 180),
              field(GameText::LOGIN_ACCOUNT_PROMPT, 180).as(NAMED(txtAccount)),
              caption(GameText::LOGIN_PASSWORD, 284),
              field(GameText::LOGIN_PASSWORD_PROMPT, 284)
                  .as(NAMED(txtPassword))
                  .set(&TextInput::setPassword, true),
              part<C2DButton>(Btn_2_6, GameText::LOGIN_REGISTER)
                  .as(NAMED(btnRegister))
                  .anchored({.bottom = 56, .centreX = -170}),
              part<C2DButton>(Btn_2_4, GameText::LOGIN_ENTER)
                  .as(NAMED(btnEnterGame))
                  .anchored({.bottom = 56, .centreX = 170}))
            .as(NAMED(grpLogin)),
        part<Node>()
            .as(NAMED(gpGuestLogin))
            .at(1290, 874)
            .sized(422, 140)
            .with({part<C2DButton>(Btn_2_3, GameText::LOGIN_GUEST).as(NAMED(btnGuestLogin))}),
        part<Node>()
            .as(NAMED(grpSvrList))
            .filling()
            .with({
                part<Box>(Colour(0x000000, 0.4))
                    .anchored({.left = -2000, .right = -2000, .top = -2000, .bottom = -2000}),
                part<Node>()
                    .sized(860, 640)
                    .anchored({.bottom = 60, .centreX = 0})
                    .with({
                        part<DialogBackground>(dialog3).filling(),
                        part<DialogTitle>(GameText::LOGIN_SERVER_TITLE),
                        part<C2DImage>(ui("public/inset.png"))
                            .anchored({.left = 60, .right = 60, .top = 84, .bottom = 64}),
                        part<List>()
                            .as(NAMED(lstServerList))
                            .anchored({.left = 80, .right = 80, .top = 100, .bottom = 80}),
                        part<C2DButton>(BtnClose).as(NAMED(btnSvrListClose)).anchored(CLOSE_CORNER),
                    }),
            }),
    });
    // The list must know its row class before the view hands it the servers.
    lstServerList->setRow<ServerItemRenderer>();
    // The group breathes, not the button in it. The view shows or hides the button by the same
    // group.
    keep(breathe(gpGuestLogin, 1.05));
}

RegisterFrame::RegisterFrame() : Layout(1920, 1080) {
    // Both password fields of this screen hide what is typed, so they share one helper.
    const auto secret = [](const std::string& prompt, f64 top) {
        return field(prompt, top).set(&TextInput::setPassword, true);
    };
    // Row tops and button places are those of the login screen, so the panel keeps its shape when
    // one screen follows the other.
    build({
        part<LoginScene>().as(NAMED(imgBg)),
        logo(),
        panel(GameText::REGISTER_TITLE, 560, caption(GameText::LOGIN_ACCOUNT, 76),
              field(GameText::LOGIN_ACCOUNT_PROMPT, 76).as(NAMED(txtAccount)),
              caption(GameText::LOGIN_PASSWORD, 180),
              secret(GameText::REGISTER_PASSWORD_PROMPT, 180).as(NAMED(txtPassword)),
              caption(GameText::REGISTER_AGAIN, 284),
              secret(GameText::REGISTER_AGAIN_PROMPT, 284).as(NAMED(txtPassword0)),
              part<C2DButton>(Btn_2_6, GameText::REGISTER_BACK)
                  .as(NAMED(btnBack))
                  .anchored({.bottom = 56, .centreX = -170}),
              part<C2DButton>(Btn_2_4, GameText::LOGIN_REGISTER)
                  .as(NAMED(btnRegister))
                  .anchored({.bottom = 56, .centreX = 170}))
            .as(NAMED(grpLogin)),
    });
}

}  // namespace kv
