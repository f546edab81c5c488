/*
 * Drives a second clock from the game's clock and slows it to a standstill when nobody wakes it.
 * Frames and ticks both lead to `step`, which counts the time since the last step, so none is
 * counted twice.
 */
#include "platform/motion/Ambience.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace kv {

namespace {

constexpr i64 STAYS_LIVELY = 10'000, STAYS_AWAKE = 300'000, FALLS_ASLEEP_IN = 2'000;

struct Ambience {
    Clock itsClock;
    i64 calmAt = 0, restsAt = 0;
    i64 lastStep = clock().now();
    Subscription ticks = clock().tick.listen([this] { step(); });
    Subscription frames = clock().frame.listen([this](f64) {
        if (clock().now() < calmAt) step();
    });

    Ambience() { wake(); }
    void wake() {
        calmAt = clock().now() + STAYS_LIVELY;
        restsAt = clock().now() + STAYS_AWAKE + FALLS_ASLEEP_IN;
    }
    // The minimum keeps repeated calls from putting the rest off.
    void rest() { restsAt = std::min(restsAt, clock().now() + FALLS_ASLEEP_IN); }
    void step() {
        const i64 passed = clock().now() - std::exchange(lastStep, clock().now());
        // With 1,500 ms left the pace is 0.75, so 40 ms pass as 30; from `restsAt` on the clock
        // stands.
        const f64 pace = std::min(1.0, f64(restsAt - clock().now()) / FALLS_ASLEEP_IN);
        if (pace > 0 && passed > 0) itsClock.advance(std::lround(f64(passed) * pace));
    }
};

Ambience& theAmbience() {
    static Ambience it;
    return it;
}

}  // namespace

Clock& ambience() {
    return theAmbience().itsClock;
}

void wakeAmbience() {
    theAmbience().wake();
}

void restAmbience() {
    theAmbience().rest();
}

}  // namespace kv
