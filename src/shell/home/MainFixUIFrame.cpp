/*
 * Lays out the fixed controls over the town: top bar, portrait, power, a place for the chat and a
 * row of functions. The functions come from one small layout that hands its button, and if wanted
 * its red dot, back into the members of the frame. No taps are handled and no data is read here:
 * `MainFixUIProxy` fills the parts and listens to them.
 */
#include "shell/home/MainFixUIFrame.h"

#include "core/GameText.h"
#include "theme/RedDot.h"

namespace kv {

namespace {

// `showFunctionNames` finds the labels by this name, so the label and the search have to share it.
constexpr const char* FUNCTION_NAME = "lblName";

/// A function: its icon, its name below, and a red dot.
struct Function : Layout {
    // `button` is a reference to a member of the frame and is filled while the function is built.
    // `tip` may be null, for functions that nobody needs to mark.
    Function(const char* icon, const std::string& name, std::shared_ptr<C2DButton>& button,
             const char* buttonName, std::shared_ptr<C2DImage>* tip = nullptr, const char* tipName = "")
        : Layout(126, 160) {
        std::shared_ptr<C2DImage> dot;
        std::shared_ptr<TextLabel> lblName;
        setTouch(Touch::CHILDREN);
        // The label is wider than the layout and stays centred on it: from -8 with a width of 142
        // it reaches to 134, so its middle is at 63, half of 126. Longer names shrink to fit.
        build({
            part<C2DButton>(Btn_blank)
                .as(button, buttonName)
                .at(9, 0)
                .set(&C2DButton::setIcon, ui(std::string("home/") + icon + ".png")),
            part<TextLabel>(name)
                .as(lblName, FUNCTION_NAME)
                .at(-8, 94)
                .sized(142, 36)
                .set(&Label::setFontSize, 24)
                .set(&Label::setColour, FontDefine::FONT_COLOR_WHITE)
                .set(&Label::setAlign, TextAlign::CENTRE)
                .set(&Label::setOutline, 0x06111b, 3)
                .set(&Label::setShrinking, true),
            part<RedDot>().as(dot, tipName).at(86, 2),
        });
        // The dot is built in any case, but handed out just to callers that passed a place for it.
        if (tip) *tip = dot;
    }
};

}  // namespace

MainFixUIFrame::MainFixUIFrame() : Layout(1920, 1080) {
    setTouch(Touch::CHILDREN);
    // `grpChat` stays empty here; the proxy puts the chat bar into it. `grpFcharge` and `grpOsact`
    // name the whole function with icon, name and dot, so that it can be taken out of the row in
    // one step, while `btnFcharge` and `btnOsAct` are the buttons inside.
    build({
        longTopBar("State1").as(NAMED(frmTop)),
        part<PortraitFrame>().as(NAMED(frmPortrait)).at(8, 6),
        part<C2DImage>(ui("home/power_bg.png")).as(NAMED(imgPowerBg)).at(12, 166),
        part<C2DImage>().as(NAMED(imgMilIcon)).at(24, 170).sized(84, 84).touch(Touch::NONE),
        part<NumLabel_s>()
            .as(NAMED(lblCharPower))
            .at(176, 166)
            .sized(150, 88)
            .set(&Label::setFontSize, 40)
            .set(&Label::setShrinking, true)
            .set(&Label::setFadingColour, 0xfff6c8, 0xffb52e)
            .set(&Label::setOutline, 0x3a1a00, 3)
            .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE),
        part<Node>().as(NAMED(grpChat)).anchored({.left = 12, .bottom = 6}).touch(Touch::CHILDREN),
        part<Row>(20.0)
            .as(NAMED(grpFunctions))
            .anchored({.right = 190, .top = 112})
            .touch(Touch::CHILDREN)
            .with({
                // These two come and go; the others keep their places.
                part<Function>("first_charge", GameText::UI_TEXT_88, NAMED(btnFcharge), &imgTipFcharge,
                               "imgTipFcharge")
                    .as(NAMED(grpFcharge)),
                part<Function>("activity", GameText::TOWN_OPEN_ACT, NAMED(btnOsAct), &imgTipOsAct,
                               "imgTipOsAct")
                    .as(NAMED(grpOsact)),
                part<Function>("charge", GameText::CONTROL_TEXT183, NAMED(btnCharge)),
                part<Function>("vip", GameText::TOWN_VIP, NAMED(btnVip)),
                part<Function>("signin", GameText::CONTROL_TEXT268, NAMED(btnSignin), &imgTipSignin,
                               "imgTipSignin"),
                part<Function>("stronger", GameText::TOWN_STRONGER, NAMED(btnStronger)),
                part<Function>("invest", GameText::TOWN_INVEST, NAMED(btnInvest), &imgTipInvest,
                               "imgTipInvest"),
                part<Function>("month_card", GameText::TOWN_MONTHCARD, NAMED(btnMonthcard)),
            }),
    });
    add(frmTop->frmThewTip);  // it lies over the functions
}

// Hides the names alone; icons and dots stay and can still be used. The result of `find` is used
// unchecked, so whatever is put into `grpFunctions` must contain a child called `FUNCTION_NAME`.
void MainFixUIFrame::showFunctionNames(bool isShown) {
    for (const auto& function : grpFunctions->children())
        function->find(FUNCTION_NAME)->setVisible(isShown);
}

}  // namespace kv
