/*
 * Builds a notice as wide as the stage, with a chest and a moth flying before it, and closes it
 * when its button is tapped. The frame's constructor creates the parts and fills the fields for
 * the named ones. The frame is made before the window's constructor body runs, so that body can
 * start motions on those fields and listen to the button.
 */
#include "progress/AwardMoneyNotEnoughView.h"

#include <cmath>
#include <numbers>

#include "core/GUITools.h"
#include "core/GameText.h"
#include "platform/motion/Ambience.h"
#include "platform/motion/Motion.h"
#include "platform/motion/SmallMotions.h"
#include "theme/Labels.h"

namespace kv {

AwardMoneyNotenoughFrame::AwardMoneyNotenoughFrame() : Layout(1920, 1080) {
    // Zero left and right tie a strip to both sides, so it takes the frame's width. The lines sit
    // on the edges of the band, which is 210 high around 135: 135 - 105 = 30 and 135 + 105 = 240.
    const auto across = [](const char* file, f64 middle, f64 height) {
        return part<C2DImage>(ui(file)).anchored({.left = 0, .right = 0, .centreY = middle}).high(height);
    };
    build({
        across("public/band.png", 135, 210),
        across("public/line4.png", 30, 28),
        across("public/line1.png", 240, 28),
        part<C2DImage>(ui("chest/web.png"))
            .as(NAMED(imgChest))
            .anchored({.centreX = 0, .centreY = -230})
            .sized(850, 575),
        part<Node>()
            .anchored({.centreX = 0, .centreY = -230})
            .sized(850, 575)
            .with({part<C2DImage>(ui("chest/moth.png")).as(NAMED(imgMoth)).at(650, 0)}),
        part<TextLabel>(GameText::TIP_412)
            .anchored({.centreX = 0, .centreY = 134})
            .sized(1000, 136)
            .set(&Label::setFontSize, 100)
            .set(&Label::setFadingColour, 0xffffff, 0xbfeaff)
            .set(&Label::setOutline, Tone::DARK, 6)
            .set(&Label::setAlign, TextAlign::CENTRE)
            .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE)
            .set(&Label::setShrinking, true),
        part<C2DButton>(Btn_2_3, GameText::CONTROL_TEXT183)
            .as(NAMED(btnPay))
            .anchored({.centreX = 0, .centreY = 366}),
    });
}

AwardMoneyNotEnoughView::AwardMoneyNotEnoughView() : CModalWindow(false) {
    constexpr f64 VEIL = 0.84;
    setBackgroundAlpha(VEIL);
    showInMiddle(m_frame);
    GUITools::stageSize(*m_frame);
    land(m_frame->imgChest);
    letTheMothFly();
    keep(m_frame->btnPay->on(EventType::TAP, [this] { closeSelf(); }));
}

/// The one who still lives in the chest flutters about in front of it.
void AwardMoneyNotEnoughView::letTheMothFly() {
    constexpr f64 ROUND = 7, WAY = 46, FLAP = 0.16, FOLDED = 0.55;
    const auto& moth = m_frame->imgMoth;
    // The resting place is copied once, so each position is worked out from it and no error adds
    // up. The path is a figure of eight on its side: x swings by 46, y by 23 at twice the pace. At
    // an angle of pi/4 the moth is about 32.5 across and 23 down from home.
    const auto fly = [raw = moth.get(), home = Point{moth->x(), moth->y()}](f64 angle) {
        raw->setPosition(home.x + WAY * std::sin(angle), home.y + WAY / 2 * std::sin(2 * angle));
    };
    const auto flap = [raw = moth.get()](f64 breadth) { raw->setPose({.breadth = breadth}); };
    // Sine has the same value at 0 and 2 pi, so the repeat joins without a jump. The moth keeps
    // the motion, and the motion holds a raw pointer to the moth; a shared one would make the moth
    // keep itself alive.
    moth->keep(play(repeat(change(0, 2 * std::numbers::pi, {ROUND, Ease::LINEAR}, fly)), {}, ambience()));
    // Changes the breadth only, while the flight sets the position, so the two run side by side.
    moth->keep(play(repeat(change(1, FOLDED, {FLAP, Ease::QUAD_IN_OUT, true}, flap)), {}, ambience()));
}

}  // namespace kv
