/*
 * Puts a dialog with the text of the update over the login picture, and a button that hands the
 * address to GameTool::downloadApk().
 */
#include "shell/start/AppUpdateView.h"

#include "core/GameText.h"
#include "shell/GameTool.h"
#include "shell/login/LoginScene.h"
#include "theme/DialogBackground.h"
#include "theme/MessageBoxFrame.h"

namespace kv {

AppUpdateFrame::AppUpdateFrame() : Layout(1920, 1080) {
    build({
        part<StillLoginPicture>(),
        part<Node>().sized(1000, 540).centred().with({
            part<DialogBackground>(dialog3).filling(),
            boxPanel(),
            boxText().as(NAMED(lblUpdateTip)),
            part<Node>()
                .as(NAMED(grpConfirm))
                .anchored({.bottom = 56, .centreX = 0})
                .with({part<C2DButton>(Btn_2_2, GameText::UI_TEXT_84).as(NAMED(btnConfirm))}),
        }),
    });
}

AppUpdateView::AppUpdateView(const AppUpdateStruct& update) : CModalWindow(false) {
    GameTool::windowScale(*this);
    const auto frame = std::make_shared<AppUpdateFrame>();
    frame->lblUpdateTip->setText(update.m_tip);
    // Without an address there is nothing to download, so the group with the button is hidden and
    // the text stands alone.
    frame->grpConfirm->setVisible(!update.m_apkUrl.empty());
    // The handler keeps its own url, because update is a reference that needs to last only for the
    // constructor.
    frame->keep(
        frame->btnConfirm->on(EventType::TAP, [url = update.m_apkUrl] { GameTool::downloadApk(url); }));
    add(frame);
}

}  // namespace kv
