/*
 * Turns the clock's ticks and frames into signals of the game. A tick first sends the fixed-rate
 * calls, as many as the elapsed time asks for, then the enter-frame ones; the displayed frame
 * after it sends exit-frame. TimeManager shares one timer of 100 ms among its listeners, and each
 * of them keeps its own due time.
 */
#include "core/FrameManager.h"

#include <utility>

namespace kv {

namespace {
/// How many frames of a 24th of a second a displayed one stands for.
i64 framesIn(i64 milliseconds) {
    if (milliseconds <= 100 || milliseconds >= 1000) return 1;
    // Adding 500 rounds to the nearest frame: 250 ms give (6000 + 500) / 1000 = 6.
    return (milliseconds * FrameManager::FRAME_RATE + 500) / 1000;
}
}  // namespace

FrameManager& FrameManager::getInstance() {
    static FrameManager manager;
    return manager;
}

FrameManager::FrameManager() {
    m_subscriptions += clock().tick.listen([this] { enterFrame(); });
    m_subscriptions += clock().frame.listen([this](f64) { exitFrame(); });
}

void FrameManager::enterFrame() {
    const i64 now = clock().now();
    const i64 before = std::exchange(m_renderStartTime, now);
    // The first tick has nothing to measure from, so it counts as one frame.
    for (i64 missed = before == 0 ? 1 : framesIn(now - before); missed > 0; --missed)
        m_fixedRate.send();
    m_enterFrame.send();
    m_isInFrame = true;
}

void FrameManager::exitFrame() {
    // The flag drops a displayed frame that had no tick since the last one, so exit-frame never
    // comes without an enter-frame before it.
    if (std::exchange(m_isInFrame, false)) m_exitFrame.send();
}

TimeManager& TimeManager::getInstance() {
    static TimeManager manager;
    return manager;
}

TimeManager::TimeManager() {
    m_timer = clock().every(100, [this] { m_tick.send(); });
}

Subscription TimeManager::add(Call call, i64 interval) {
    return m_tick.listen([call = std::move(call), interval, next = clock().now() + interval]() mutable {
        const i64 now = clock().now();
        if (now < next) return;
        // Counts from now and not from the missed due time, so a late call moves the later ones
        // too.
        next = now + interval;
        call();
    });
}

}  // namespace kv
