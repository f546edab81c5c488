/*
 * Draws the small card of a tank and fills it from a tank's values. The frame only holds the parts
 * and their looks per state; the proxy writes into them and passes taps on as tankClick. Setting a
 * tank and setting nothing undo each other, so one card can be used again and again.
 */
#include "shell/widgets/TankIconFrame.h"

#include <fmt/format.h>

#include "core/GUITools.h"
#include "core/GameDefine.h"
#include "core/ResPath.h"
#include "player/TankInstanceTool.h"

namespace kv {

namespace {
constexpr f64 STAR_SIZE = 26;

/// Pale and dark.
ColourMatrix unableLook() {
    constexpr f64 COLOURS = 0.4;
    constexpr float BRIGHTNESS = 0.66f;
    // The matrix function takes a change, not a share: 0.4 of the colours is a change of -0.6.
    ColourMatrix look = GpuStageTool::getSaturationMatrix(COLOURS - 1);
    // With five entries to a row, the first 15 are red, green and blue, so the card gets darker
    // but not more transparent.
    for (std::size_t i = 0; i < 15; ++i)
        look[i] *= BRIGHTNESS;
    return look;
}
}  // namespace

TankIconStarsFrame::TankIconStarsFrame() : Layout(STAR_SIZE * MOST_STARS, STAR_SIZE) {
    setTouch(Touch::NONE);
    for (u32 i = 0; i < MOST_STARS; ++i) {
        const auto star = std::make_shared<C2DBitmapImage>(ResPath::IMG_BIG_STAR);
        star->setPosition(STAR_SIZE * i, 0);
        star->setSize(STAR_SIZE, STAR_SIZE);
        add(star);
    }
}

// The width follows the count, so the row stays centred on the card: 3 stars make it 78 wide.
// Counts above MOST_STARS are cut.
void TankIconStarsFrame::setStars(u32 stars) {
    const u32 shown = std::min(stars, MOST_STARS);
    setVisible(shown > 0);
    setWidth(STAR_SIZE * shown);
    // The index works because the stars are the only children, added in order from left to right.
    for (u32 i = 0; i < MOST_STARS; ++i)
        children()[i]->setPresent(i < shown);
}

TankIconFrame::TankIconFrame() : Layout(150, 178) {
    setTouch(Touch::SELF);
    auto avatar = part<C2DAnimClip>()
                      .as(NAMED(animTankAvatar))
                      .at(10, 12)
                      .sized(130, 154)
                      .set(&C2DAnimClip::setAutoScale, true);
    // The rule gets the name of the new state. Each state but "Unable" clears the filters, so the
    // grey look doesn't stay behind.
    avatar.rules().push_back([this](const std::string& state) {
        setFilters(state == "Unable" ? Filters{unableLook()} : Filters{});
    });
    build({
        part<C2DImage>(ui("tank/card_ground.png")).as(NAMED(imgGround)).at(10, 12).sized(130, 154),
        avatar,
        part<C2DBitmapImage>().as(NAMED(imgTankGradeBg)).sized(150, 178),
        part<NumLabel>().as(NAMED(lblLevel)).at(17, 14).set(&Label::setOutline, Tone::DARK, 3),
        part<TankIconStarsFrame>().as(NAMED(frmStar)).anchored({.top = 112, .centreX = 0}),
        part<NumLabel_s>()
            .as(NAMED(lblPower))
            .at(10, 136)
            .sized(130, 32)
            .set(&Label::setAlign, TextAlign::CENTRE)
            .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE)
            .set(&Label::setColour, 0xffd75a)
            .set(&Label::setOutline, Tone::DARK, 2),
    });
    setStates({"Normal", "Unable"});
}

// m_taps is made from m_frame, so m_frame must stay declared before it. The handler holds the
// proxy's address: the proxy must not move while it listens.
TankIconProxy::TankIconProxy(std::shared_ptr<TankIconFrame> frame, bool isFoe)
    : m_frame(std::move(frame)),
      m_isFoe(isFoe),
      m_taps(m_frame->on(EventType::TAP, [this] { tankClick.send(); })) {}

void TankIconProxy::release() {
    m_taps.end();
}

void TankIconProxy::setTank(const TankInstance& tank) {
    setTank(tank.m_tpltId, tank.m_star, tank.m_level, tank.m_grade, tank.m_power);
}

// The grade is used directly as an index, so it must be one that the list of borders has. Power is
// shown multiplied by CHAR_POWER_SCALE, but whether it is shown depends on the plain value. The
// parts hidden by setNothing are made visible again here, the stars by setStars.
void TankIconProxy::setTank(u32 tankId, u32 star, u32 level, u32 grade, u32 power) {
    const std::string avatar = TankInstanceTool::getTankAvatar(tankId, star);
    m_frame->animTankAvatar->setSource(m_isFoe ? TankInstanceTool::getFoeAvatar(avatar) : avatar);
    m_frame->animTankAvatar->setVisible(true);
    m_frame->imgGround->setVisible(true);
    m_frame->lblLevel->setText(fmt::format("LV.{}", level));
    m_frame->lblLevel->setVisible(level > 0);
    m_frame->lblPower->setText(fmt::to_string(power * u32{GameDefine::CHAR_POWER_SCALE}));
    m_frame->lblPower->setVisible(power > 0);
    m_frame->frmStar->setStars(star);
    m_frame->imgTankGradeBg->setSource(ResPath::IMG_TANK_BORDER_IMAGE_LIST[grade]);
}

void TankIconProxy::setNothing() {
    m_frame->animTankAvatar->setVisible(false);
    m_frame->imgGround->setVisible(false);
    m_frame->lblLevel->setVisible(false);
    m_frame->lblPower->setVisible(false);
    m_frame->frmStar->setVisible(false);
    m_frame->imgTankGradeBg->setSource("");
}

TankIconExpFrame::TankIconExpFrame() : Layout(210, 260) {
    // Bar and number get the same rectangle, so the text is centred on the bar. The card above is
    // 178 * 1.1 = 195.8 high and ends before the bar at 206.
    const auto bar = [](auto what) { return what.at(18, 206).sized(174, 37).touch(Touch::NONE); };
    build({
        part<TankIconFrame>().as(NAMED(frmTank)).at(22, 0).scaled(1.1),
        bar(part<C2DImage>(ui("public/bar_violet_full.png"))),
        bar(part<NumLabel>().as(NAMED(lblExp)))
            .set(&Label::setFontSize, 27)
            .set(&Label::setAlign, TextAlign::CENTRE)
            .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE)
            .set(&Label::setOutline, 0x2a0a5a, 2.5),
    });
}

}  // namespace kv
