/*
 * Trembling is worked out here as a list of short steps, each of which moves one coordinate to a
 * given distance from the resting point. A list is drawn at random once, when the shake starts;
 * after that the offset follows from the elapsed time alone, so late or uneven frames don't
 * distort it. The node is held weakly throughout and is put exactly on its resting point at the
 * end. The push away from a hunter is separate, plain geometry without state.
 */
#include "battle/scene/CShakeTools.h"

#include <cmath>
#include <random>
#include <vector>

#include "core/CMath.h"
#include "platform/base/Whole.h"
#include "platform/motion/Motion.h"

namespace kv {

namespace {

/// One coordinate moves to this distance from the resting point; the other one waits.
struct ShakeStep {
    // A pointer to a member, so that one loop can serve both axes.
    f64 Point::*axis;
    f64 offset;
    f64 seconds;
    Ease curve = Ease::QUAD_OUT;
};
using Shake = std::vector<ShakeStep>;

constexpr auto X = &Point::x, Y = &Point::y;

f64 chance() {
    static std::minstd_rand random{std::random_device{}()};
    return std::uniform_real_distribution<f64>(0, 1)(random);
}
bool toss() {
    return chance() > 0.5;
}

/// Out on both axes and back: both at once, or one after the other.
void addRound(Shake& shake, f64 Point::*first, f64 offsetFirst, f64 Point::*second, f64 offsetSecond,
              f64 seconds, Ease out = Ease::QUAD_OUT) {
    if (toss())
        shake.insert(shake.end(), {{first, offsetFirst, seconds, out},
                                   {second, offsetSecond, seconds, out},
                                   {first, 0, seconds},
                                   {second, 0, seconds}});
    else
        shake.insert(shake.end(), {{first, offsetFirst, seconds, out},
                                   {first, 0, seconds},
                                   {second, offsetSecond, seconds, out},
                                   {second, 0, seconds}});
}

Shake smallShake() {
    Shake shake;
    // One sign for both axes: the first jolt goes to 5 to 9 on x and y alike, or to -5 to -9 on
    // both.
    const f64 side = toss() ? 1 : -1;
    addRound(shake, X, side * (5 + 4 * chance()), Y, side * (5 + 4 * chance()), 0.05, Ease::BOUNCE_IN_OUT);
    addRound(shake, Y, 2, X, 2, 0.04);
    return shake;
}

Shake bigShake() {
    // Called once for each axis, so here the signs and sizes differ: 10 to 14 either way.
    const auto swing = [] { return (toss() ? 1 : -1) * (10 + 4 * chance()); };
    Shake shake{{X, swing(), 0.08, Ease::BOUNCE_IN_OUT},
                {Y, swing(), 0.08, Ease::BOUNCE_IN_OUT},
                {X, 0, 0.075},
                {Y, 0, 0.075}};
    // The rounds die away. Each has four steps of 0.05 seconds, 0.8 in all, after 0.31 for the
    // swing.
    for (const f64 offset : {8, 6, 4, 2})
        addRound(shake, X, offset, Y, offset, 0.05);
    return shake;
}

Point offsetAt(const Shake& shake, f64 seconds) {
    Point now;
    for (const ShakeStep& step : shake) {
        const f64 part = std::min(seconds / step.seconds, 1.0);
        f64& value = now.*step.axis;
        value += (step.offset - value) * ease(step.curve, part);
        seconds -= step.seconds;
        if (seconds <= 0) break;
    }
    return now;
}

}  // namespace

Subscription CShakeTools::shake(const std::shared_ptr<Node>& node, u32 kind, CPoint rest) {
    Shake steps = kind == BIG_RANGE ? bigShake() : smallShake();
    f64 length = 0;
    // The sum must be taken before the steps are moved into the closure below.
    for (const ShakeStep& step : steps)
        length += step.seconds;
    const auto show = [weak = std::weak_ptr(node), rest, steps = std::move(steps)](f64 seconds) {
        const Point offset = offsetAt(steps, seconds);
        if (const auto shaken = weak.lock())
            shaken->setPosition(std::trunc(rest.x + offset.x), std::trunc(rest.y + offset.y));
    };
    return play(change(0, length, {length, Ease::LINEAR}, show), [weak = std::weak_ptr(node), rest] {
        if (const auto shaken = weak.lock()) shaken->setPosition(rest.x, rest.y);
    });
}

CPoint CShakeTools::pushedAway(CPoint place, CPoint hunter, i32 range) {
    const i32 distance = whole<i32>(CMath::getDistance(hunter.x, hunter.y, place.x, place.y));
    // On the same spot there is no direction to push in, and the factor would divide by zero.
    if (distance == 0) return place;
    // With the hunter at (0, 0), the place at (30, 40) and a range of 50, the distance is 50 and
    // the factor 100 / 50 = 2, which gives (60, 80).
    const f64 factor = f64(distance + range) / distance;
    return {whole<i32>(hunter.x + factor * (place.x - hunter.x)),
            whole<i32>(hunter.y + factor * (place.y - hunter.y))};
}

}  // namespace kv
