#include "shell/start/AppUpdateView.h"

#include "core/FontDefine.h"
#include "core/GameText.h"
#include "shell/GameTool.h"
#include "theme/DialogBackground.h"
#include "theme/Labels.h"
#include "theme/StageBackground.h"

namespace kv {

AppUpdateFrame::AppUpdateFrame() : Layout(1920, 1080) {
    build({
        part<StageBackground>(ui("login/background.png")),
        part<Node>().sized(1000, 540).centred().with({
            part<DialogBackground>(dialog3).filling(),
            part<C2DImage>(ui("public/inset.png"))
                .anchored({.left = 60, .right = 60, .top = 64, .bottom = 190}),
            part<TextLabel>()
                .as(NAMED(lblUpdateTip))
                .anchored({.left = 100, .right = 100, .top = 84, .bottom = 210})
                .set(&Label::setFontSize, 40)
                .set(&Label::setColour, FontDefine::FONT_COLOR_WHITE)
                .set(&Label::setAlign, TextAlign::CENTRE)
                .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE)
                .set(&Label::setWrapping, true),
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
    frame->grpConfirm->setVisible(!update.m_apkUrl.empty());
    frame->keep(
        frame->btnConfirm->on(EventType::TAP, [url = update.m_apkUrl] { GameTool::downloadApk(url); }));
    add(frame);
}

}  // namespace kv
