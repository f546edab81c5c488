/*
 * Shows a tank on a podium with a plate for its stars, level and power, or an empty place. The
 * constructor builds both and ends with setTank(nullptr), so the frame starts empty. Each later
 * setTank shows one and hides the other, and hits accepts the same middle area whichever is shown.
 */
#include "garage/TankPodiumFrame.h"

#include <fmt/format.h>

#include "player/TankInstanceTool.h"
#include "theme/TextLine.h"

namespace kv {

namespace {

constexpr f64 PLATE_WIDTH = 500;

Part<NumLabel> number(f64 x, f64 width, Colour colour) {
    return textLine<NumLabel>({x, 0, width, 92}, 56, colour)
        .set(&Label::setAlign, TextAlign::CENTRE)
        .set(&Label::setOutline, Tone::DARK, 5);
}

}  // namespace

TankPodiumFrame::TankPodiumFrame() : Layout(820, 830) {
    setTouch(Touch::SELF);
    build({
        part<LargeTankFrame>().as(NAMED(frmLargeTank)),
        part<C2DImage>(ui("launch/place.png"))
            .as(m_place, "")
            .at(195, 100)
            .sized(420, 498)
            .touch(Touch::NONE),
        part<Node>()
            .as(m_plate, "")
            .at(155, 720)
            .sized(PLATE_WIDTH, 92)
            .touch(Touch::NONE)
            .with({
                part<C2DImage>(ui("public/labelbg1.png")).filling(),
                part<TankIconStarsFrame>()
                    .as(m_stars, "frmStar")
                    .at(0, -44)
                    .scaled(2)
                    .set(&Node::setFilters, Filters{FontStyleGlobe::BLACK_GLOW_4}),
                number(44, 200, 0xffffff).as(m_level, "lblLevel"),
                number(246, 220, 0xffd75a).as(m_power, "lblPower"),
            }),
    });
    setTank(nullptr);
}

void TankPodiumFrame::setTank(const TankPtr& tank) {
    m_place->setVisible(!tank);
    m_plate->setVisible(tank != nullptr);
    frmLargeTank->setCard(tank ? TankInstanceTool::getTankAvatarByInstance(*tank) : "");
    // The old stars and texts stay as they were, unseen, because the plate is hidden.
    if (!tank) return;
    m_stars->setStars(tank->m_star);
    // Has to follow setStars, so that the width read is that of the new stars. At a scale of 2 a
    // width of 60 takes 120 of the 500, so x is 190.
    m_stars->setX((PLATE_WIDTH - m_stars->width() * m_stars->scaleX()) / 2);
    m_level->setText(fmt::format("LV.{}", tank->m_level));
    m_power->setText(fmt::to_string(u32{tank->m_power} * u32{GameDefine::CHAR_POWER_SCALE}));
}

/// Where the tank stands, and its plate: the corners belong to the neighbours.
bool TankPodiumFrame::hits(Point point) const {
    return Rect{90, 60, 640, 760}.contains(point);
}

}  // namespace kv
