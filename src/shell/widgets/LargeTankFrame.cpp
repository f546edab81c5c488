#include "shell/widgets/LargeTankFrame.h"

#include "platform/motion/Ambience.h"
#include "platform/motion/Motion.h"
#include "player/TankInstanceTool.h"

namespace kv {

namespace {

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
        part<C2DImage>(ground == On::TURNTABLE ? ui("hero/stand.png") : "").as(NAMED(imgStand)).at(0, 340),
        part<C2DImage>()
            .as(NAMED(imgTank))
            .set(&Node::setPivot, BETWEEN_THE_TRACKS)
            .at(10 + BETWEEN_THE_TRACKS.x, BETWEEN_THE_TRACKS.y)
            .sized(800, 780),
    });
    imgTank->keep(play(breath(*imgTank), {}, ambience()));
}

void LargeTankFrame::setTank(const TankInstance& tank) {
    show(TankInstanceTool::getTankAvatarByInstance(tank));
}

void LargeTankFrame::setTank(u32 tankId, u32 star) {
    show(TankInstanceTool::getTankAvatar(tankId, star));
}

void LargeTankFrame::setNothing() {
    imgTank->setSource("");
}

/// The picture has the name of the tank's card.
void LargeTankFrame::show(const std::string& card) {
    imgTank->setSource(card.empty() ? "" : ui("hero/" + card.substr(card.rfind('/') + 1)));
}

}  // namespace kv
