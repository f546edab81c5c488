/*
 * Builds the full-screen download dialog over the login picture, with the contents of all its
 * eight states in one layout. Each part names the states in which it is visible, so a change of
 * state swaps prompt, controls and buttons without rebuilding anything. Background, logo, dialog
 * and title name none and stay throughout. The frame holds no logic: whoever owns it sets the
 * state, fills the empty texts and listens to the buttons.
 */
#include "shell/loading/FirstDownloadFrame.h"

#include "core/FontDefine.h"
#include "core/GameText.h"
#include "shell/login/LoginScene.h"
#include "theme/DialogBackground.h"

namespace kv {

namespace {

// The .0 matters: as integers, 1030 / 1220 would be 0 and the logo would vanish. As written the
// scale is about 0.844.
constexpr f64 FRAME_WIDTH = 1180, FRAME_HEIGHT = 620, LOGO_SCALE = 1030 / 1220.0;

// Anchoring both sides gives the text its wrapping width: 1180 - 84 - 84 = 1012. These are only
// defaults; lblMessage replaces anchors and font size by setting them again afterwards.
Part<TextLabel> prompt(const std::string& text) {
    return part<TextLabel>(text)
        .anchored({.left = 84, .right = 84, .top = 124})
        .set(&Label::setFontSize, 34)
        .set(&Label::setColour, FontDefine::FONT_COLOR_WHITE)
        .set(&Label::setAlign, TextAlign::CENTRE)
        .set(&Label::setLineGap, 10.0)
        .set(&Label::setWrapping, true);
}

// For a button that belongs to exactly one state. The offset separates two that share a state, as
// in ASK, where they stand 170 to either side of the centre. btnStart serves two states and is
// therefore built by hand below.
Part<C2DButton> button(const ButtonLook& look, const std::string& caption, const char* state,
                       f64 fromCentre = 0) {
    return part<C2DButton>(look, caption).anchored({.bottom = 52, .centreX = fromCentre}).only({state});
}

}  // namespace

FirstDownloadFrame::FirstDownloadFrame() : Layout(1920, 1080) {
    using namespace DownloadFrameState;
    // Both quality buttons join this one group, so choosing one clears the other. The buttons are
    // handed the shared pointer, as the local variable ends with the constructor.
    const auto qualities = std::make_shared<RadioGroup>();
    const auto quality = [&](const std::string& name, const std::string& description, f64 top) {
        return part<C2DRadioButton>(RadioButton1_1, name + "    " + description)
            .at(300, top)
            .only({RESMODE})
            .set(&RadioButton::setGroup, qualities);
    };
    // Both boxes appear only in CHOOSE, and their caption is a mere space.
    const auto pack = [](f64 top) {
        return part<C2DCheckBox>(CheckBoxTick, " ").at(330, top).only({CHOOSE});
    };
    // The order of parts matters: the login picture comes first and the dialog's background leads
    // its own children, so that the rest lies on top. In the dialog, the inset runs from 90 to 620
    // - 180 = 440. The progress bar fills 270 to 326 within it, and the tip starts below at 350.
    // lblMessage serves five states with one label: READY uses the default text, the other four
    // have their own. RESMODE, CHOOSE and DOWNLOAD show other content in that place. READY has no
    // button at all, so the player can only wait there.
    build({
        part<StillLoginPicture>(),
        part<GameLogo>().at(445, 26).scaled(LOGO_SCALE),
        part<Node>()
            .sized(FRAME_WIDTH, FRAME_HEIGHT)
            .anchored({.bottom = 70, .centreX = 0})
            .with({
                part<DialogBackground>(dialog3).filling(),
                part<DialogTitle>(GameText::DOWNLOAD_TITLE),
                part<C2DImage>(ui("public/inset.png"))
                    .anchored({.left = 60, .right = 60, .top = 90, .bottom = 180}),
                prompt(GameText::DOWNLOAD_QUALITY).only({RESMODE}),
                prompt(GameText::DOWNLOAD_CHOOSE).only({CHOOSE}),
                prompt("")
                    .as(NAMED(lblMessage))
                    .anchored({.left = 100, .right = 100, .top = 90, .bottom = 180})
                    .set(&Label::setFontSize, 42)
                    .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE)
                    .varies(&Label::setText, GameText::DOWNLOAD_CHECK,
                            {{UPDATE, GameText::DOWNLOAD_UPDATE},
                             {ASK, GameText::DOWNLOAD_ASK_CANCEL},
                             {COMPLETE, GameText::DOWNLOAD_DONE},
                             {FAIL, GameText::DOWNLOAD_FAILED}})
                    .only({READY, UPDATE, ASK, COMPLETE, FAIL}),
                prompt("").as(NAMED(lblResModeTip)).only({DOWNLOAD}),
                quality(GameText::RESDOWNLOAD_TIP2, GameText::DOWNLOAD_QUALITY_HD, 230).as(NAMED(rbtnFHD)),
                quality(GameText::RESDOWNLOAD_TIP3, GameText::DOWNLOAD_QUALITY_LOW, 320)
                    .as(NAMED(rbtnStandard)),
                pack(250).as(NAMED(cbInit)).touch(Touch::NONE),  // it comes in any case
                pack(338).as(NAMED(cbChoose)),
                part<ColorProgress>()
                    .as(NAMED(cpPercent))
                    .sized(900, 56)
                    .anchored({.top = 270, .centreX = 0})
                    .only({DOWNLOAD}),
                part<DownloadTip>()
                    .as(NAMED(lblDownloadTip))
                    .anchored({.left = 110, .right = 110, .top = 350})
                    .only({DOWNLOAD}),
                button(Btn_2_2, GameText::UI_TEXT_84, RESMODE).as(NAMED(btnResMode)),
                part<C2DButton>(Btn_2_4, GameText::DOWNLOAD_START)
                    .as(NAMED(btnStart))
                    .anchored({.bottom = 52, .centreX = 0})
                    .only({CHOOSE, UPDATE}),
                button(Btn_2_6, GameText::UI_TEXT_83, DOWNLOAD).as(NAMED(btnCancel)),
                button(Btn_2_8, GameText::DOWNLOAD_LEAVE, ASK, -170).as(NAMED(btnSureCancel)),
                button(Btn_2_4, GameText::DOWNLOAD_GO_ON, ASK, 170).as(NAMED(btnNoCancel)),
                button(Btn_2_4, GameText::DOWNLOAD_ENTER, COMPLETE).as(NAMED(btnEnterGame)),
                button(Btn_2_4, GameText::DOWNLOAD_AGAIN, FAIL).as(NAMED(btnRetry)),
            }),
    });
    // Must follow build(), which assigns the named members. As the box takes no touch, the player
    // can't clear this tick.
    cbInit->setSelected(true);
    // A state used by a part above has to be listed here as well; the constants keep the spellings
    // alike.
    setStates({READY, RESMODE, CHOOSE, UPDATE, DOWNLOAD, ASK, COMPLETE, FAIL});
}

}  // namespace kv
