#include "shell/settings/SystemSetFrame.h"

#include "core/FontDefine.h"
#include "core/GameText.h"
#include "theme/DialogBackground.h"
#include "theme/Labels.h"

namespace kv {

namespace {

constexpr Size HALF{628, 116}, WHOLE{1280, 116};
constexpr double LEFT = 60, RIGHT = 712;

/// One setting: its name on the left of a row, and what changes it on the right.
auto row(const std::string& name, Point at, Size size, std::initializer_list<AnyPart> controls) {
    return part<Node>()
        .at(at.x, at.y)
        .sized(size.width, size.height)
        .touch(Touch::CHILDREN)
        .with({
            part<C2DImage>(ui("public/row.png")).filling(),
            part<TextLabel>(name)
                .anchored({.left = 36, .centreY = 0})
                .set(&Label::setColour, FontDefine::FONT_COLOR_WHITE),
            part<Row>(24.0).anchored({.right = 28, .centreY = 0}).touch(Touch::CHILDREN).with(controls),
        });
}

}  // namespace

SystemSetFrame::SystemSetFrame() : Layout(1400, 700) {
    const auto box = [](std::shared_ptr<C2DCheckBox>& member, const char* id) {
        return part<C2DCheckBox>(CheckBoxSkin1).as(member, id);
    };
    const auto qualities = std::make_shared<RadioGroup>();
    // Their captions stand beside them.
    const auto quality = [&](std::shared_ptr<C2DRadioButton>& button, const char* id,
                             const std::string& name) {
        return part<Node>()
            .sized(270, 51)
            .touch(Touch::CHILDREN)
            .with({part<C2DRadioButton>(RadioButton1_1, name)
                       .as(button, id)
                       .set(&RadioButton::setGroup, qualities)});
    };
    build({
        part<DialogBackground>(dialog3).filling(),
        row(GameText::SETTINGS_MUSIC, {LEFT, 100}, HALF, {box(NAMED(chkMusic))}),
        row(GameText::SETTINGS_SOUNDS, {RIGHT, 100}, HALF, {box(NAMED(chkSoundEffect))}),
        row(GameText::SETTINGS_SKILLS, {LEFT, 232}, HALF, {box(NAMED(chkSkillEffect))}),
        row(GameText::SETTINGS_WARNINGS, {RIGHT, 232}, HALF, {box(NAMED(chkShowEnmeySkillTip))}),
        row(GameText::SETTINGS_JOYSTICK, {LEFT, 364}, WHOLE, {box(NAMED(chkShowJoystick))}),
        row(GameText::SETTINGS_QUALITY, {LEFT, 496}, WHOLE,
            {quality(NAMED(rbtnFHD), GameText::RESDOWNLOAD_TIP2),
             quality(NAMED(rbtnStandard), GameText::RESDOWNLOAD_TIP3)}),
        part<DialogTitle>(GameText::SETTINGS_TITLE),
        part<C2DButton>(BtnClose).as(NAMED(btnClose)).anchored(CLOSE_CORNER),
    });
}

}  // namespace kv
