/*
 * Shows the player's power on a plate: the number, the badge, the background and a bar towards the
 * next rank. CharPowerProxy reads the model in refresh(), once when it is built and again at each
 * MILEXP_CHANGE, and a tap opens the breakdown. The parts of the film share the frame but start
 * hidden; setMilPosX() slides their two badges behind a clip of one badge's size.
 */
#include "shell/widgets/CharPowerFrame.h"

#include <cmath>
#include <fmt/format.h>

#include "core/CWindowManager.h"
#include "core/FontDefine.h"
#include "player/CharModel.h"
#include "player/CharTool.h"
#include "theme/PressAnswer.h"

namespace kv {

namespace {

constexpr Size BADGE{142, 76};
constexpr Point BADGE_PLACE{20, 27};

auto number(f64 size, Colour colour, Colour outline, f64 outlineWidth) {
    return part<NumLabel_s>()
        .touch(Touch::NONE)
        .set(&Label::setFontSize, size)
        .set(&Label::setAlign, TextAlign::CENTRE)
        .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE)
        .set(&Label::setShrinking, true)
        .set(&Label::setColour, colour)
        .set(&Label::setOutline, outline, outlineWidth);
}

}  // namespace

CharAdvanceAnimationFrame::CharAdvanceAnimationFrame() : Layout(BADGE.width, BADGE.height) {
    setTouch(Touch::NONE);
    setClip(Rect{0, 0, BADGE.width, BADGE.height});
    build({
        part<C2DBitmapImage>().as(NAMED(imgMil)).sized(BADGE.width, BADGE.height),
        part<C2DBitmapImage>().as(NAMED(imgMilOld)).sized(BADGE.width, BADGE.height),
    });
    setMilPosX(BEGIN_X);
}

void CharAdvanceAnimationFrame::setMilPosX(i32 x) {
    // Each badge stands 25 to the right of its x.
    imgMil->setX(x - END_X);
    // At x = -165 the old badge stands at 0 and the new one at -140; at x = -25 the old one has
    // reached 140 and the new one 0. Both move together and stay 140 apart.
    imgMilOld->setX(x - BEGIN_X);
}

CharPowerFrame::CharPowerFrame() : Layout(460, 130) {
    setTouch(Touch::SELF);
    const auto badge = [](auto what) { return what.at(BADGE_PLACE.x, BADGE_PLACE.y); };
    build({
        part<C2DAnimClip>().as(NAMED(mcBackground)),
        part<C2DBitmapImage>().as(NAMED(imgBackground)).sized(460, 130),
        part<C2DBitmapImage>(ui("char/power_fill.png")).as(NAMED(powerProcess)).at(184, 92).sized(248, 14),
        badge(part<C2DBitmapImage>()).as(NAMED(imgMil)).sized(BADGE.width, BADGE.height),
        badge(part<CharAdvanceAnimationFrame>()).as(NAMED(frmAdvanceAnimation)),
        number(55, Tone::GOLD, 0x3a1c00, 3).as(NAMED(lblPower)).at(192, 18).sized(184, 70),
        part<C2DAnimClip>().as(NAMED(mcAdvance)),
        number(64, 0xb8ff6a, 0x123f03, 4.5).as(NAMED(lblResult)).at(0, -100).sized(460, 100),
    });
    // The list names Node as the common type, since the pointers are of different classes.
    for (const std::shared_ptr<Node>& ofFilm : std::initializer_list<std::shared_ptr<Node>>{
             mcBackground, mcAdvance, frmAdvanceAnimation, lblResult})
        ofFilm->setVisible(false);
}

void CharPowerFrame::showProgress(i32 power, u32 rank) {
    // Comes first, because the highest rank has no rank + 1 whose power could be looked up.
    if (CharTool::isMaxMilRankLevel(rank)) return;
    const i32 needed = CharTool::getMilRankPower(rank + 1);
    // Measured from zero, not from the start of the present rank, and rounded to whole percents:
    // 333 of 1000 gives floor(33.3 + 0.5) / 100 = 0.33. A needed power of 0 leaves the bar alone
    // instead of dividing by it.
    if (needed > 0) powerProcess->setScaleX(std::floor(100.0 * power / needed + 0.5) / 100);
}

CharPowerProxy::CharPowerProxy(std::shared_ptr<CharPowerFrame> frame) : m_frame(std::move(frame)) {
    // The message tells only of changes, so the first values have to be fetched here.
    refresh();
    m_subscriptions += CharModel::getInstance().getMessage(CharEvent::MILEXP_CHANGE, [this] { refresh(); });
    answerPress(*m_frame, {FilterDefine::getButtonGlowFilter()});
    m_subscriptions += m_frame->on(EventType::TAP, [](Event& event) {
        event.stop();
        CWindowManager::getInstance().openWindow(WindowId::CHAR_POWER_INFO);
    });
}

void CharPowerProxy::refresh() {
    const i32 power = CharModel::getInstance().milExp;
    // One rank serves badge, plate and bar, so that they agree.
    const u32 rank = CharTool::getSelfMilRank();
    m_frame->lblPower->setText(fmt::to_string(power));
    m_frame->imgMil->setSource(CharTool::getMilRankImagePath(rank));
    m_frame->imgBackground->setSource(CharTool::getPowerBackgroundImg(rank));
    m_frame->showProgress(power, rank);
}

}  // namespace kv
