#pragma once

#include <functional>
#include <initializer_list>
#include <limits>
#include <memory>

#include "platform/base/Subscription.h"
#include "platform/display/Geometry.h"
#include "platform/motion/Ease.h"

namespace kv {

class Clock;
class Node;

/// How long a change takes, in seconds, and how it spreads over that time.
struct Pace {
    double seconds;
    Ease ease;
    bool isThereAndBack;  ///< when it has arrived, it goes back the same way in the same time

    Pace(double forSeconds, Ease curve = Ease::QUAD_OUT, bool thereAndBack = false)
        : seconds(forSeconds), ease(curve), isThereAndBack(thereAndBack) {}
};

/// Something that takes time: a change, a wait, or several of them. Make one for each time that it is played:
///
///     m_glow = play(repeat(inOrder({fadeTo(ring, 0.5, 1), wait(0.4), fadeTo(ring, 1, 0.8)})));
///     m_fly = play(moveTo(label, {x, y - 80}, {0.8, Ease::LINEAR}), [this] { flown(); });
class Motion {
public:
    class Step;
    explicit Motion(std::shared_ptr<Step> step) : m_step(std::move(step)) {}

    const std::shared_ptr<Step>& step() const { return m_step; }

private:
    std::shared_ptr<Step> m_step;
};

// Changes of a node start from where it is when their turn comes.
Motion moveTo(const std::shared_ptr<Node>& node, Point place, Pace pace);
Motion moveToX(const std::shared_ptr<Node>& node, double x, Pace pace);
Motion moveToY(const std::shared_ptr<Node>& node, double y, Pace pace);
Motion fadeTo(const std::shared_ptr<Node>& node, double alpha, Pace pace);
Motion scaleTo(const std::shared_ptr<Node>& node, double scale, Pace pace);
Motion turnTo(const std::shared_ptr<Node>& node, double degrees, Pace pace);
/// Any other value, handed to `set` whenever it changes.
Motion change(double from, double to, Pace pace, std::function<void(double)> set);

Motion wait(double seconds);
Motion call(std::function<void()> function);

Motion inOrder(std::initializer_list<Motion> motions);
/// Over when the last one is.
Motion together(std::initializer_list<Motion> motions);
constexpr int FOR_EVER = std::numeric_limits<int>::max();
/// Each round starts from the values of the first one.
Motion repeat(const Motion& motion, int times = FOR_EVER);

/// Runs it from now on, once a displayed frame, and then calls `atEnd`. Nothing happens inside this call.
/// When the subscription ends, or all the nodes that it moves are gone, it stops where it is and reports
/// nothing.
Subscription play(const Motion& motion, std::function<void()> atEnd = {});
Subscription play(const Motion& motion, std::function<void()> atEnd, Clock& on);

}  // namespace kv
