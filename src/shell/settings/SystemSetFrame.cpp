/*
 * Lays out the settings dialog from a table: each SettingSwitch gives a name with a check box, two
 * side by side, and a last row holds two radio buttons for the quality. The frame only builds the
 * controls; the table's functions that read and write SystemSetModel are not called here. The
 * check box at index i in `switches` belongs to entry i of SettingSwitch::all().
 */
#include "shell/settings/SystemSetFrame.h"

#include "core/FontDefine.h"
#include "core/GameText.h"
#include "shell/SystemSetModel.h"
#include "theme/DialogBackground.h"
#include "theme/Labels.h"

namespace kv {

namespace {

// HALF is (1280 - 24) / 2 = 628: two halves with a gap of 24 are as wide as one whole row, which
// leaves 60 free on both sides of the 1400 wide frame.
constexpr double LEFT = 60, TOP = 100, HEIGHT = 116, GAP = 16, WHOLE = 1280, HALF = (WHOLE - 24) / 2;

/// One setting: its name on the left of a row, and what changes it on the right.
auto row(const std::string& name, Point at, double width, std::initializer_list<AnyPart> controls) {
    return part<Node>()
        .at(at.x, at.y)
        .sized(width, HEIGHT)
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

const std::vector<SettingSwitch>& SettingSwitch::all() {
    using Settings = SystemSetModel;
    // Built once, on the first call. A new entry gets its row and check box without a change to
    // the frame.
    static const std::vector<SettingSwitch> switches = {
        {"chkMusic", GameText::SETTINGS_MUSIC, [](const Settings& settings) { return settings.isMusicOn(); },
         [](Settings& settings, bool on) { settings.setIsMusicOn(on); }},
        {"chkSoundEffect", GameText::SETTINGS_SOUNDS,
         [](const Settings& settings) { return settings.isSoundEffectOn(); },
         [](Settings& settings, bool on) { settings.setIsSoundEffectOn(on); }},
        {"chkSkillEffect", GameText::SETTINGS_SKILLS,
         [](const Settings& settings) { return settings.isShowSkillEffect(); },
         [](Settings& settings, bool on) { settings.isShowSkillEffect.set(on); }},
        {"chkShowEnmeySkillTip", GameText::SETTINGS_WARNINGS,
         [](const Settings& settings) { return settings.isShowEnemySkillTip(); },
         [](Settings& settings, bool on) { settings.isShowEnemySkillTip.set(on); }},
        {"chkShowJoystick", GameText::SETTINGS_JOYSTICK,
         [](const Settings& settings) { return settings.isShowJoystick(); },
         [](Settings& settings, bool on) { settings.isShowJoystick.set(on); }},
    };
    return switches;
}

SystemSetFrame::SystemSetFrame() : Layout(1400, 700), switches(SettingSwitch::all().size()) {
    // Shared by both quality buttons, so that choosing one clears the other.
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
    build({part<DialogBackground>(dialog3).filling()});

    // Two in a row. The last one may have a row for itself, as the quality does.
    double y = TOP;
    for (std::size_t i = 0; i < switches.size(); ++i) {
        const SettingSwitch& setting = SettingSwitch::all()[i];
        // An even index stands left at x = 60, an odd one right at 60 + 1280 - 628 = 712. With
        // five switches the last has index 4, so it is on the left and takes the whole width.
        const bool isRight = i % 2, isLast = i + 1 == switches.size();
        build({row(setting.caption, {isRight ? LEFT + WHOLE - HALF : LEFT, y},
                   isLast && !isRight ? WHOLE : HALF,
                   {part<C2DCheckBox>(CheckBoxSkin1).as(switches[i], setting.name)})});
        // Moves down when a row is full or the list ends: the switches stand at 100, 232 and 364,
        // the quality at 496, ending at 612 of 700. A seventh switch would push that end to 744,
        // beyond the frame.
        if (isRight || isLast) y += HEIGHT + GAP;
    }
    build({
        row(GameText::SETTINGS_QUALITY, {LEFT, y}, WHOLE,
            {quality(NAMED(rbtnFHD), GameText::RESDOWNLOAD_TIP2),
             quality(NAMED(rbtnStandard), GameText::RESDOWNLOAD_TIP3)}),
        part<DialogTitle>(GameText::SETTINGS_TITLE),
        part<C2DButton>(BtnClose).as(NAMED(btnClose)).anchored(CLOSE_CORNER),
    });
}

}  // namespace kv
