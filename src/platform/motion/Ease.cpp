/*
 * Maps the elapsed part of a change to the part that is done, by powers of x or by bouncing arcs.
 * The OUT curves are IN curves mirrored at both ends, or the reverse.
 */
#include "platform/motion/Ease.h"

namespace kv {

namespace {
double power(double x, int n) {
    double result = x;
    while (--n > 0)
        result *= x;
    return result;
}

/// A ball that is dropped: four arcs, each lower than the one before it.
double bounceOut(double x) {
    // STRENGTH is PARTS squared, so neighbouring arcs meet at 1: at x = 2 / 2.75 the second gives
    // 0.25 + 0.75.
    constexpr double STRENGTH = 7.5625, PARTS = 2.75;
    const auto arc = [&](double middle, double height) {
        const double away = x - middle / PARTS;
        return STRENGTH * away * away + height;
    };
    if (x < 1 / PARTS) return arc(0, 0);
    if (x < 2 / PARTS) return arc(1.5, 0.75);
    if (x < 2.5 / PARTS) return arc(2.25, 0.9375);
    return arc(2.625, 0.984375);
}
}  // namespace

double ease(Ease curve, double x) {
    // Times outside the range, such as a late last frame, give exactly 0 or 1.
    if (x <= 0) return 0;
    if (x >= 1) return 1;
    switch (curve) {
        case Ease::LINEAR: return x;
        case Ease::QUAD_IN: return power(x, 2);
        case Ease::QUAD_OUT: return 1 - power(1 - x, 2);
        case Ease::QUAD_IN_OUT: return x < 0.5 ? 2 * power(x, 2) : 1 - 2 * power(1 - x, 2);
        case Ease::CUBIC_OUT: return 1 - power(1 - x, 3);
        case Ease::QUINT_IN: return power(x, 5);
        case Ease::QUINT_OUT: return 1 - power(1 - x, 5);
        case Ease::BOUNCE_IN: return 1 - bounceOut(1 - x);
        case Ease::BOUNCE_OUT: return bounceOut(x);
        case Ease::BOUNCE_IN_OUT:
            return x < 0.5 ? (1 - bounceOut(1 - 2 * x)) / 2 : (1 + bounceOut(2 * x - 1)) / 2;
    }
    return x;
}

}  // namespace kv
