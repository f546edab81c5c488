/*
 * Builds the window that celebrates a new level and fills it with figures from the player's state
 * and the level table. The constructor first places the frame and lets showLevel() write the
 * numbers, then starts the sound, the turning rays, the landing of badge and text, and the
 * confetti. showLevel() compares the present level with the one last celebrated, so that one
 * window can cover several levels. When those levels open nothing, it hands over to
 * showNoFeature(), which turns the last row into a quiet one.
 */
#include "commander/CharLevelUpView.h"

#include <algorithm>
#include <fmt/format.h>
#include <utility>

#include "core/CStringUtility.h"
#include "core/GameText.h"
#include "core/ResPath.h"
#include "platform/motion/SmallMotions.h"
#include "player/CharModel.h"
#include "player/CharTool.h"
#include "player/tables/LevelTables.h"
#include "shell/SoundTool.h"
#include "theme/Celebration.h"
#include "theme/DialogBackground.h"
#include "theme/Lights.h"
#include "theme/TextLine.h"

namespace kv {

CharUpdateFrame::CharUpdateFrame() : Layout(1060, 800) {
    const auto number = [](f64 x, f64 y, Size size, f64 letters, Colour colour) {
        return textLine<NumLabel>({x, y, size.width, size.height}, letters, colour);
    };
    const auto row = [&](int line, const std::string& name, std::shared_ptr<NumLabel>& before,
                         const char* beforeId, std::shared_ptr<NumLabel>& after, const char* afterId) {
        return part<Node>()
            .at(70, 362 + 82 * line)
            .sized(920, 74)
            .with({
                part<C2DImage>(ui("public/row.png")).filling(),
                textLine({36, 0, 300, 74}, 34, Tone::QUIET, name),
                number(330, 0, {200, 74}, 38, FontDefine::FONT_COLOR_WHITE)
                    .as(before, beforeId)
                    .set(&Label::setAlign, TextAlign::RIGHT),
                part<C2DImage>(ui("tank/rise_arrow.png")).at(584, 18).sized(45, 37),
                number(640, 0, {190, 74}, 44, 0x7dea3c)
                    .as(after, afterId)
                    .set(&Label::setAlign, TextAlign::RIGHT),
            });
    };
    // The rays are sized at twice RAYS_MIDDLE, which is also their pivot, so they turn about their
    // own centre. Changing one without the other would make them wobble.
    constexpr Point LIGHT{530, 80}, RAYS_MIDDLE{1300, 1300};
    build({
        part<Node>()
            .as(NAMED(grpGround))
            .filling()
            .with({
                part<C2DImage>(ui("tank/new_rays.png"))
                    .as(NAMED(imgRays))
                    .at(LIGHT.x, LIGHT.y)
                    .sized(2 * RAYS_MIDDLE.x, 2 * RAYS_MIDDLE.y)
                    .set(&Node::setPivot, RAYS_MIDDLE)
                    .set(&Node::setAlpha, 0.7)
                    .touch(Touch::NONE),
                part<DialogBackground>(dialog3).filling(),
            }),
        part<C2DImage>(ui("tank/rise_title.png")).at(107, -126).scaled(0.92),
        part<C2DImage>(ui("char/level_old.png")).at(244, 124).scaled(0.717),
        number(244, 118, {172, 180}, 84, 0xc9d9e4)
            .as(NAMED(lblOldLevel))
            .set(&Label::setAlign, TextAlign::CENTRE)
            .set(&Label::setOutline, 0x0d1c28, 4),
        part<C2DImage>(ui("tank/rise_arrow.png")).at(450, 158),
        part<TextLabel>(GameText::CONTROL_TEXT39)
            .at(416, 268)
            .sized(200, 44)
            .set(&Label::setFontSize, 34)
            .set(&Label::setColour, Tone::QUIET)
            .set(&Label::setAlign, TextAlign::CENTRE),
        turningRays({730, 210}, 470, "chest/tank_light.png").set(&Node::setAlpha, 0.7),
        row(0, GameText::LEVEL_UP_THEW, NAMED(lblOldThew), NAMED(lblNewThew)),
        row(1, GameText::LEVEL_UP_MAX_THEW, NAMED(lblOldMaxThew), NAMED(lblNewMaxThew)),
        row(2, GameText::LEVEL_UP_TANK_LEVEL, NAMED(lblOldTankLevelLimit), NAMED(lblNewTankLevelLimit)),
        part<C2DImage>(ui("public/row_selected.png")).as(NAMED(imgFeatures)).at(70, 612).sized(920, 136),
        part<C2DImage>(ui("char/level_unlock.png")).as(NAMED(imgUnlock)).at(104, 620),
        part<TextLabel>(GameText::LEVEL_UP_FEATURES)
            .as(NAMED(lblFeatures))
            .at(244, 612)
            .sized(210, 136)
            .set(&Label::setFontSize, 34)
            .set(&Label::setColour, 0xbff2ff)
            .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE)
            .set(&Label::setWrapping, true)
            .set(&Label::setShrinking, true),
        part<ReadingText>()
            .as(NAMED(txtDesc))
            .at(470, 622)
            .sized(480, 116)
            .set(&ReadingText::setFontSize, 38)
            .set(&ReadingText::setVerticalAlign, VerticalAlign::MIDDLE),
        part<Node>()
            .as(NAMED(grpNewLevel))
            .at(610, 82)
            .sized(240, 260)
            .with({
                part<C2DImage>(ui("char/level_new.png")).at(0, 4),
                number(0, 0, {240, 250}, 118, 0xffffff)
                    .as(NAMED(lblNewLevel))
                    .set(&Label::setAlign, TextAlign::CENTRE)
                    .set(&Label::setFadingColour, 0xffffff, 0xffe6bd)
                    .set(&Label::setOutline, 0x07294d, 6)
                    .set(&Label::setShrinking, true),
            }),
        part<C2DButton>(BtnClose).as(NAMED(btnClose)).anchored(CLOSE_CORNER),
    });
}

// Goes one way: nothing here restores the bright row, so it suits a frame that is filled once. The
// caption moves left and widens to take the room of the hidden unlock picture.
void CharUpdateFrame::showNoFeature() {
    imgFeatures->setSource(ui("public/row.png"));
    imgUnlock->setVisible(false);
    lblFeatures->setX(106);
    lblFeatures->setWidth(340);
    lblFeatures->setColour(Tone::QUIET);
    txtDesc->setText(GameText::CONTROL_TEXT32);
    txtDesc->setColour(Tone::QUIET);
}

CharLevelUpView::CharLevelUpView() : CModalWindow(false) {
    showInMiddle(m_frame);
    showLevel();
    keep(m_frame->btnClose->on(EventType::TAP, [this] { back(); }));
    SoundTool::playUISoundEffect(ResPath::MP3_PLAYER_LEVEL_UP);
    turnSlowly(m_frame->imgRays);
    land(m_frame->grpNewLevel, 2, 0.2);
    land(m_frame->txtDesc, 1.1, 0.6);
    throwConfetti(*m_frame->grpGround);
}

/// A rich reward may bring several levels at once.
void CharLevelUpView::showLevel() {
    CharModel& character = CharModel::getInstance();
    const u32 level = character.level;
    // Notes the present level as celebrated and takes the former mark in the same step, so the
    // next window starts from here.
    u32 known = std::exchange(character.celebratedLevel, level);
    // A mark of 0, or one that is not below the present level, gives no usable start, so the level
    // just beneath stands in. With level 12, a mark of 9 stays 9, while 0 or 12 becomes 11.
    if (known == 0 || known >= level) known = level - 1;
    const auto show = [](Label& label, i64 number) { label.setText(fmt::to_string(number)); };
    show(*m_frame->lblOldLevel, known);
    show(*m_frame->lblNewLevel, level);
    const CharLevelTemplet *now = CharLevelData::getTemplet(level),
                           *before = CharLevelData::getTemplet(known);
    // Without both rows there is nothing to compare: the two level numbers stand, and the
    // remaining fields stay as built.
    if (!now || !before) return;
    i32 addedStamina = 0;
    std::string features;
    // Stamina and features are gathered over each level gained, not just the last. From 9 to 12
    // this reads rows 10, 11 and 12; a level without a row adds nothing.
    for (u32 each = known + 1; each <= level; ++each) {
        const CharLevelTemplet* row = CharLevelData::getTemplet(each);
        if (!row) continue;
        addedStamina += row->iAddThew;
        // The comma goes in only between two non-empty lists, so a level that opens nothing leaves
        // no blank line in the text.
        if (!features.empty() && !row->szOpenFun.empty()) features += ",";
        features += row->szOpenFun;
    }
    const i32 stamina = character.curThew;
    // The current stamina is taken to include the gift already, so the old value is found by
    // subtraction: 130 now with 50 added shows 80 and 130. If the player has less than the gift,
    // say 20, the old value stops at 0 instead of going negative.
    show(*m_frame->lblOldThew, std::max(stamina - addedStamina, 0));
    show(*m_frame->lblNewThew, stamina);
    // Limits are totals in their rows, not increments, so the two end rows suffice and the levels
    // between are skipped.
    show(*m_frame->lblOldMaxThew, before->nThewMax);
    show(*m_frame->lblNewMaxThew, now->nThewMax);
    show(*m_frame->lblOldTankLevelLimit, before->nTankLvMax);
    show(*m_frame->lblNewTankLevelLimit, now->nTankLvMax);
    if (features.empty()) return m_frame->showNoFeature();
    m_frame->txtDesc->setText(CStringUtility::replaceAll(features, ",", "\n"));
}

// The check comes after closeSelf() and is a static call, so nothing here touches a member once
// the window has been told to close.
void CharLevelUpView::back() {
    closeSelf();
    CharTool::checkIsNeedShowMilExpMovie();
}

}  // namespace kv
