/*
 * Builds the instructor's band from its ground, figure, name plate, text and cue, and sets them in
 * motion. open() puts the parts at their starting places and plays the entrance, while say()
 * changes the words and can be called again for each new text. The two keep their motions apart,
 * so new words replace only the fade of the former ones.
 */
#include "progress/tutorial/TalkFrame.h"

#include "core/GameText.h"
#include "core/GlobalData.h"
#include "platform/motion/Ambience.h"
#include "platform/motion/Motion.h"

namespace kv {

namespace {
constexpr f64 TALK_WIDTH = 1920, TALK_HEIGHT = 440;
// Added on both sides of the clip, which is therefore 1920 + 2 * 2000 = 5920 wide and doesn't cut
// the widened ground.
constexpr f64 BEYOND = 2000;  // the design area, in windows of another shape
constexpr Point FIGURE{60, -164}, NAME{640, -34}, CUE{1718, 310};
}  // namespace

TalkFrame::TalkFrame() : Layout(TALK_WIDTH, TALK_HEIGHT) {
    build({
        part<Node>()
            .as(NAMED(m_band))
            .sized(TALK_WIDTH, TALK_HEIGHT)
            .with({part<C2DImage>(ui("guide/talk.png")).as(NAMED(m_ground))}),
        part<Instructor>(540.0, 592.0).as(NAMED(animJaoguan)).at(FIGURE.x, FIGURE.y),
        part<Node>()
            .as(NAMED(m_name))
            .at(NAME.x, NAME.y)
            .sized(330, 76)
            .with({
                part<C2DImage>(ui("home/name_plate_gold.png")).filling(),
                part<TextLabel>(GameText::GUIDE_INSTRUCTOR)
                    .anchored({.left = 50, .right = 50, .top = 0, .bottom = 4})
                    .set(&Label::setFontSize, 42)
                    .set(&Label::setAlign, TextAlign::CENTRE)
                    .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE)
                    .set(&Label::setFadingColour, 0xffffff, 0xffe6bd)
                    .set(&Label::setOutline, Tone::DARK, 3)
                    .set(&Label::setShrinking, true),
            }),
        part<TextLabel>()
            .as(NAMED(txtDesc))
            .at(650, 90)
            .sized(1200, 280)
            .set(&Label::setFontSize, 48)
            .set(&Label::setColour, FontDefine::FONT_COLOR_WHITE)
            .set(&Label::setLineGap, 16)
            .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE)
            .set(&Label::setWrapping, true)
            .set(&Label::setShrinking, true),
        part<C2DImage>(ui("guide/next.png")).as(NAMED(animNext)).at(CUE.x, CUE.y).sized(144, 120),
    });
    fillWidth();
    keep(Define::resized.listen([this] { fillWidth(); }));
}

void TalkFrame::fillWidth() {
    const f64 width = GlobalData::stageWidth / Define::scale;
    // Centred on the design: with 2400 units visible, the ground starts at -240 and is 2400 wide.
    m_ground->setX((TALK_WIDTH - width) / 2);
    m_ground->setSize(width, TALK_HEIGHT);
}

void TalkFrame::open() {
    constexpr f64 OPENING = 0.2, MIDDLE = TALK_HEIGHT / 2;
    // Opens from the middle line outwards: a half of 110 shows y from 110 to 330, and 220 shows
    // the full 440.
    const auto openBand = [this](f64 half) {
        m_band->setClip(Rect{-BEYOND, MIDDLE - half, TALK_WIDTH + 2 * BEYOND, 2 * half});
    };
    // The starting places are set before any motion plays, so that the parts don't flash up at
    // their final ones.
    openBand(0);
    animJaoguan->setX(FIGURE.x - 700);
    m_name->setY(NAME.y - 60);
    m_name->setAlpha(0);
    m_motions += play(change(0, MIDDLE, OPENING, openBand));
    // The figure slides 16 units too far and settles back; only then, after 0.22 + 0.08, does the
    // name plate drop in.
    m_motions += play(inOrder(
        {moveToX(animJaoguan, FIGURE.x + 16, 0.22), moveToX(animJaoguan, FIGURE.x, {0.08, Ease::QUAD_IN_OUT}),
         together({fadeTo(m_name, 1, 0.1), moveToY(m_name, NAME.y, {0.25, Ease::BOUNCE_OUT})})}));

    animJaoguan->breathe();
    constexpr f64 JUMP = 12;
    // The height is subtracted because y grows downwards: the cue moves between 310 and 298.
    const auto jump = [this](f64 height) { animNext->setY(CUE.y - height); };
    m_motions += play(repeat(change(0, JUMP, {0.25, Ease::QUAD_OUT, true}, jump)), {}, ambience());
}

void TalkFrame::say(const std::string& text) {
    txtDesc->setText(text);
    txtDesc->setAlpha(0);
    // Assigning to m_fading lets go of the fade of the former words, which could otherwise still
    // be changing the same alpha.
    m_fading = play(fadeTo(txtDesc, 1, 0.15));
    animJaoguan->nod();
}

}  // namespace kv
