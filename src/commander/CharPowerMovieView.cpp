/*
 * Plays the film of a change of power as a chain of timed steps, each starting the next when it
 * ends. start() fades in, roll() counts from old to new, showGain() lifts the difference, decide()
 * inserts the change of rank if there is one, and hold() lights the plate before fading out and
 * closing. m_motion carries the main chain and m_gain the floating number beside it; stop() ends
 * both and any running CharPowerAdvancedProxy, so the film can be restarted with new figures or
 * released midway.
 */
#include "commander/CharPowerMovieView.h"

#include <cmath>
#include <fmt/format.h>

#include "core/ResPath.h"
#include "platform/motion/Motion.h"

namespace kv {

// ---- the change of rank

CharPowerAdvancedProxy::CharPowerAdvancedProxy(std::shared_ptr<CharPowerFrame> frame,
                                               std::function<void()> atEnd)
    : m_frame(std::move(frame)), m_funcEnd(std::move(atEnd)) {}

// Does not call m_funcEnd: a film cut short must not go on to its next step.
void CharPowerAdvancedProxy::release() {
    m_slide.end();
    m_effect.end();
    m_frame->mcAdvance->setVisible(false);
    m_frame->frmAdvanceAnimation->setVisible(false);
    m_frame->imgMil->setVisible(true);
}

void CharPowerAdvancedProxy::playAdvance(u32 newPower, u32 oldPower) {
    constexpr f64 MOVE_DELAY = 1;
    constexpr f64 ADVANCE_Y = 160, SHINY_ADVANCE_Y = 100;
    const u32 rank = CharTool::getMilRankByPower(newPower), before = CharTool::getMilRankByPower(oldPower);
    const auto& strip = m_frame->frmAdvanceAnimation;
    strip->imgMil->setSource(CharTool::getMilRankImagePath(rank));
    strip->imgMilOld->setSource(CharTool::getMilRankImagePath(before));

    // True when the climb crosses the golden or the copper threshold, even if it skips ranks on
    // the way. A fall never counts, since the new rank would have to lie above a bound that the
    // old one is below.
    const bool isNewTier = (before < CharTool::GOLDEN_MIN && rank >= CharTool::GOLDEN_MIN) ||
                           (before < CharTool::COPPER_MIN && rank >= CharTool::COPPER_MIN);
    const auto& effect = m_frame->mcAdvance;
    // The raw pointer keeps the clip from owning itself through its own handler. The subscription
    // is made before playing starts, so the end cannot be missed.
    m_effect = effect->on(C2DAnimClip::PLAY_COMPLETE, [raw = effect.get()](Event& event) {
        event.stop();
        raw->setVisible(false);
    });
    effect->loadAndPlay(isNewTier ? ResPath::ANIM_POWER_LEVELUP_EFFECT : ResPath::ANIM_POWER_ADVANCE_EFFECT,
                        1);
    effect->setY(isNewTier ? SHINY_ADVANCE_Y : ADVANCE_Y);
    effect->setVisible(true);

    // The strip shows both badges, so the plate's own one steps aside until slideEnded() or
    // release() brings it back.
    m_frame->imgMil->setVisible(false);
    strip->setVisible(true);
    strip->setMilPosX(CharAdvanceAnimationFrame::BEGIN_X);
    m_slide = play(change(CharAdvanceAnimationFrame::BEGIN_X, CharAdvanceAnimationFrame::END_X, MOVE_DELAY,
                          [raw = strip.get()](f64 x) { raw->setMilPosX(static_cast<i32>(std::lround(x))); }),
                   [this] { slideEnded(); });
}

void CharPowerAdvancedProxy::slideEnded() {
    m_frame->frmAdvanceAnimation->setVisible(false);
    m_frame->imgMil->setVisible(true);
    // Calls a copy, so the callback may let go of this proxy without destroying the function that
    // is running.
    if (const auto atEnd = m_funcEnd) atEnd();
}

// ---- the film

CharPowerMovieView::CharPowerMovieView(const MilExpChangeStruct& change)
    : IPowerMovie(true), m_change(change) {
    constexpr f64 ENLARGED = 2;
    const auto place = std::make_shared<Node>();
    // Scaling leaves the frame's own width and height alone, so the holder takes the doubled size:
    // a plate of 300 by 100 needs 600 by 200 to be centred as seen.
    place->setSize(ENLARGED * m_frame->width(), ENLARGED * m_frame->height());
    place->setTouch(Touch::NONE);
    m_frame->setScale(ENLARGED);
    place->add(m_frame);
    showInMiddle(place);
    m_frame->imgBackground->setSource(
        CharTool::getPowerBackgroundImg(CharTool::getMilRankByPower(static_cast<u32>(change.oldMilExp))));
    keep(on(EventType::TAP, [this](Event& event) {
        event.stop();
        closeSelf();
    }));
    start();
}

// Starts over from the fade with the new figures. The label is hidden by hand because ending
// m_gain may leave it standing halfway.
void CharPowerMovieView::update(const MilExpChangeStruct& change) {
    stop();
    m_change = change;
    m_frame->lblResult->setVisible(false);
    start();
}

void CharPowerMovieView::release() {
    stop();
    CModalWindow::release();
}

void CharPowerMovieView::stop() {
    m_motion.end();
    m_gain.end();
    if (const auto advance = std::exchange(m_advance, nullptr)) advance->release();
}

// The number is shown as given, but a negative one counts as 0 when the rank is looked up. During
// the roll withIcon is false, so the progress follows the number while the old badge waits for
// decide().
void CharPowerMovieView::setPower(i32 power, bool withIcon) {
    const u32 rank = CharTool::getMilRankByPower(static_cast<u32>(std::max(power, 0)));
    m_frame->lblPower->setText(fmt::to_string(power));
    if (withIcon) m_frame->imgMil->setSource(CharTool::getMilRankImagePath(rank));
    m_frame->showProgress(power, rank);
}

// Runs from the opposite end to `to`: fade(1) goes from 0 to 1, fade(0) from 1 to 0.
void CharPowerMovieView::fade(f64 to, std::function<void()> atEnd) {
    constexpr f64 DELAY_1 = 1;
    m_motion = play(change(1 - to, to, DELAY_1,
                           [this](f64 alpha) {
                               setBackgroundAlpha(alpha);
                               m_frame->setAlpha(alpha);
                           }),
                    std::move(atEnd));
}

void CharPowerMovieView::start() {
    setPower(m_change.oldMilExp, true);
    setBackgroundAlpha(0);
    m_frame->setAlpha(0);
    fade(1, [this] { roll(); });
}

void CharPowerMovieView::roll() {
    constexpr f64 DELAY_3 = 0.5;
    m_motion = play(change(m_change.oldMilExp, m_change.newMilExp, DELAY_3,
                           [this](f64 power) { setPower(static_cast<i32>(std::lround(power)), false); }),
                    [this] { showGain(); });
}

void CharPowerMovieView::showGain() {
    constexpr f64 DELAY_2 = 0.5, FROM_Y = 60, TO_Y = -100;
    constexpr Colour LOSS = 0xff8f76, GAIN = 0xb8ff6a;
    const i32 gain = m_change.newMilExp - m_change.oldMilExp;
    const auto& label = m_frame->lblResult;
    label->setText(fmt::format("{:+}", gain));
    label->setColour(gain < 0 ? LOSS : GAIN);
    label->setAlpha(0);
    label->setY(FROM_Y);
    label->setVisible(true);
    // The label lives for 0.5 + 1 + 0.5 = 2 seconds on its own track, while the main chain waits
    // just 0.5. The change of rank or the light thus begins with the gain still in view.
    m_gain = play(inOrder({together({fadeTo(label, 1, DELAY_2), moveToY(label, TO_Y, DELAY_2)}),
                           wait(2 * DELAY_2), fadeTo(label, 0, DELAY_2)}));
    m_motion = play(wait(DELAY_2), [this] { decide(); });
}

void CharPowerMovieView::decide() {
    const u32 now = static_cast<u32>(std::max(m_change.newMilExp, 0)),
              before = static_cast<u32>(std::max(m_change.oldMilExp, 0));
    const u32 rank = CharTool::getMilRankByPower(now);
    // An unchanged rank goes straight to hold(); otherwise hold() waits for the end of the slide,
    // when the background changes too. A fall in rank takes the same road as a rise.
    if (rank == CharTool::getMilRankByPower(before)) return hold();
    m_advance = std::make_unique<CharPowerAdvancedProxy>(m_frame, [this, rank] {
        m_frame->imgBackground->setSource(CharTool::getPowerBackgroundImg(rank));
        hold();
    });
    m_advance->playAdvance(now, before);
    // playAdvance() has just hidden this badge, so the new picture is put in unseen and is ready
    // when the slide ends.
    m_frame->imgMil->setSource(CharTool::getMilRankImagePath(rank));
}

void CharPowerMovieView::hold() {
    constexpr f64 DELAY_CLOSE_TIME = 2;
    const u32 rank = CharTool::getMilRankByPower(static_cast<u32>(std::max(m_change.newMilExp, 0)));
    constexpr i32 FOR_EVER_LOOPING = 0;
    m_frame->mcBackground->loadAndPlay(CharTool::getPowerBackgroundLight(rank), FOR_EVER_LOOPING);
    // The light accompanies a gain or an unchanged power; after a loss it stays dark.
    m_frame->mcBackground->setVisible(m_change.newMilExp >= m_change.oldMilExp);
    setPower(m_change.newMilExp, true);
    m_motion = play(wait(DELAY_CLOSE_TIME), [this] { fade(0, [this] { closeSelf(); }); });
}

}  // namespace kv
