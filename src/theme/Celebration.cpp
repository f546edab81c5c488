/*
 * Plays the moments of winning: confetti, a falling title, and rewards that fly to the top bar at
 * once or after the server's grant. For the latter, rememberRewards prepares the flight and
 * waitForGrant hangs an unseen node on the stage that holds the subscription. Grant, time-out and
 * a newer request all go through stopWaiting, so one wait stands at most and its rewards fly once.
 */
#include "theme/Celebration.h"

#include "core/GUITools.h"
#include "core/GameDefine.h"
#include "core/GlobalData.h"
#include "net/Waiting.h"
#include "platform/display/Stage.h"
#include "platform/motion/Clock.h"
#include "platform/motion/SmallMotions.h"
#include "protocol/CurrencyMessages.h"
#include "theme/C2DAnimClip.h"
#include "theme/Pictures.h"

namespace kv {

namespace {

// With a stage 2000 wide and a scale of 2, this gives 1000 + 500 and 92.
Point topBar() {
    constexpr Point BESIDE_THE_MIDDLE{250, 46};  // the bar's own, in units
    return {GlobalData::stageWidth / 2 + BESIDE_THE_MIDDLE.x * Define::scale,
            BESIDE_THE_MIDDLE.y * Define::scale};
}

/// Stands unseen on the stage, which outlives every window, and keeps what listens for the grant.
std::weak_ptr<Node>& theWaiting() {
    // Weak, because the stage owns the node: once that is gone, nothing counts as waiting.
    static std::weak_ptr<Node> node;
    return node;
}

/// False when nothing waited any more.
bool stopWaiting() {
    // Emptied first, so a second call finds nothing and returns false.
    const auto waiting = std::exchange(theWaiting(), {}).lock();
    GUITools::releaseChild(waiting);
    return waiting != nullptr;
}

}  // namespace

void throwConfetti(Node& ground) {
    // It comes from the upper edge of the screen, and reaches both sides, whatever its shape.
    const f64 width = GlobalData::stageWidth / Define::scale,
              height = GlobalData::stageHeight / Define::scale;
    // The larger ratio covers both directions: 1.2 and 1.0 give 1.2.
    const f64 growth = std::max(width / GameDefine::GAME_WIDTH, height / GameDefine::GAME_HEIGHT);
    const auto paper = std::make_shared<C2DAnimClip>();
    paper->setScale(growth);
    paper->setPosition((ground.width() - growth * GameDefine::GAME_WIDTH) / 2,
                       (ground.height() - height) / 2);
    // A raw pointer, since the clip keeps this listener itself and a shared one would keep the
    // clip alive for ever. A file that fails to load also ends here.
    paper->keep(paper->on(C2DAnimClip::PLAY_COMPLETE, [raw = paper.get()] { raw->removeFromParent(); }));
    ground.add(paper);
    paper->loadAndPlay(ui("anim/confetti.anim"), 1);
}

Motion fall(const std::shared_ptr<Node>& title) {
    constexpr f64 SECONDS = 0.5;
    // Set at once, so the title isn't seen in its final place before the motion begins.
    title->setScale(4);
    title->setAlpha(0);
    return together(
        {scaleTo(title, 1, {SECONDS, Ease::QUINT_IN}), fadeTo(title, 1, {SECONDS, Ease::QUAD_IN})});
}

void flyToTopBar(const Rewards& rewards) {
    flyTo(topBar(), rewards);
}

void flyOncePaid(i32 reason, const Rewards& rewards) {
    flyOnce<CharCurrencyAction>([reason](const auto& payment) { return payment.m_reason == reason; },
                                rewards);
}

std::function<void()> rememberRewards(const Rewards& rewards) {
    return [fly = flightTo(topBar(), rewards)] {
        // A grant that comes after the time-out, or a second one, finds no wait and starts
        // nothing.
        if (stopWaiting()) fly();
    };
}

void waitForGrant(Subscription grant, const Rewards& rewards) {
    stopWaiting();
    // Without a stage there is nowhere to hang the wait. The earlier one has been dropped all the
    // same.
    if (rewards.empty() || !rewards.front()->stage()) return;
    const auto waiting = std::make_shared<Node>();
    waiting->keep(std::move(grant));
    waiting->keep(clock().after(Waiting::PATIENCE, &stopWaiting));
    rewards.front()->stage()->add(waiting);
    // Only the stage keeps the node alive after this function returns.
    theWaiting() = waiting;
}

}  // namespace kv
