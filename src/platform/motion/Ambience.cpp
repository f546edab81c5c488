#include "platform/motion/Ambience.h"

#include <algorithm>
#include <cmath>

namespace kv {

namespace {

constexpr i64 STAYS_AWAKE = 10'000, FALLS_ASLEEP_IN = 2'000;

struct Ambience {
    Clock itsClock;
    i64 restsAt = 0;
    Subscription frames = clock().frame.listen([this](f64 seconds) { advance(seconds); });

    Ambience() { wake(); }
    void wake() { restsAt = clock().now() + STAYS_AWAKE + FALLS_ASLEEP_IN; }
    void advance(f64 seconds) {
        const f64 pace = std::min(1.0, f64(restsAt - clock().now()) / FALLS_ASLEEP_IN);
        if (pace > 0) itsClock.advance(std::lround(seconds * 1000 * pace));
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

}  // namespace kv
