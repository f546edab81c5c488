/*
 * Shows one tank large, with or without a turntable under it, and keeps it gently moving. The
 * motion belongs to the image and not to the picture, so setCard can change the tank while it goes
 * on.
 */
#include "shell/widgets/LargeTankFrame.h"

#include "platform/motion/Ambience.h"
#include "platform/motion/Motion.h"

namespace kv {

namespace {

constexpr const char* STAND = "hero/stand.png";

/// It has the card's name.
std::string pictureOf(const std::string& card) {
    // "a/b/t5.png" gives "t5.png". Without a slash rfind returns npos, and npos + 1 wraps to 0, so
    // the whole name is taken.
    return card.empty() ? "" : ui("hero/" + card.substr(card.rfind('/') + 1));
}

/// The tracks stay where they are.
Motion breath(C2DImage& tank) {
    constexpr f64 DEEPEST = 1.013, SECONDS = 0.85;
    return repeat(change(1, DEEPEST, {SECONDS, Ease::QUAD_IN_OUT, true},
                         [&tank](f64 height) { tank.setScaleY(height); }));
}

}  // namespace

LargeTankFrame::LargeTankFrame(On ground) : Layout(820, 830) {
    constexpr Point BETWEEN_THE_TRACKS{395, 690};
    setTouch(Touch::NONE);
    build({
        part<C2DImage>(ground == On::TURNTABLE ? ui(STAND) : "").as(NAMED(imgStand)).at(0, 340),
        part<C2DImage>()
            .as(NAMED(imgTank))
            .set(&Node::setPivot, BETWEEN_THE_TRACKS)
            .at(10 + BETWEEN_THE_TRACKS.x, BETWEEN_THE_TRACKS.y)
            .sized(800, 780),
    });
    // The motion refers to the image directly, so the image itself keeps it and it can't outlast
    // its target.
    imgTank->keep(play(breath(*imgTank), {}, ambience()));
}

void LargeTankFrame::setCard(const std::string& card) {
    imgTank->setSource(pictureOf(card));
}

std::vector<std::string> LargeTankFrame::picturesFor(const std::string& card) {
    return {ui(STAND), pictureOf(card)};
}

}  // namespace kv
