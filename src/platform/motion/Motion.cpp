/*
 * Builds motions as trees of steps and plays them on a clock. `play` puts the root step into a
 * `Playing`, which on each `frame` signal turns clock time into seconds since the start and hands
 * the span since the last frame down the tree. Groups and repeats translate that span into each
 * child's own time; the leaves ease it and set a value, or call a function. The `Playing` is also
 * the life that leaves check before they call out, so ending it halfway through a frame silences
 * the rest of the tree.
 */
#include "platform/motion/Motion.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <vector>

#include "platform/display/Node.h"
#include "platform/motion/Clock.h"

namespace kv {

/// Times are seconds since the step began. A step never looks at the clock, so steps can hold steps.
class Motion::Step {
public:
    struct Targets {
        int all = 0;
        int alive = 0;
    };

    virtual ~Step() = default;
    virtual double length() const = 0;
    /// Goes on from `before` to `now`. A negative `before` means that it begins, maybe once more. Once the
    /// owner's life is over (one of his own calls may end it), nothing more is called.
    virtual void advance(double before, double now, const Subscription::Life& owner) = 0;
    // Steps without a node add nothing, so a motion made only of waits, calls and plain changes is
    // not stopped for lack of living nodes.
    virtual void count(Targets&) const {}
};

namespace {
using Step = Motion::Step;
// It must be below 0: a step of no length that starts at 0 would count as over if `before` were 0,
// and a `Call` would never run.
constexpr double NOT_BEGUN = -1;

class Wait : public Step {
public:
    explicit Wait(double seconds) : m_seconds(std::max(seconds, 0.0)) {}
    double length() const override { return m_seconds; }
    void advance(double, double, const Subscription::Life&) override {}

private:
    double m_seconds;
};

// It does not remember whether it has run. The step that holds it passes each moment once, and
// that is what keeps it to one call a round.
class Call : public Step {
public:
    explicit Call(std::function<void()> function) : m_function(std::move(function)) {}
    double length() const override { return 0; }
    void advance(double, double, const Subscription::Life& owner) override {
        if (owner.alive) m_function();
    }

private:
    std::function<void()> m_function;
};

class Change : public Step {
public:
    Change(Pace pace, std::function<void(double)> show) : m_pace(pace), m_show(std::move(show)) {}
    double length() const override { return std::max(m_pace.seconds, 0.0) * (m_pace.isThereAndBack ? 2 : 1); }
    void advance(double, double now, const Subscription::Life& owner) override {
        if (!owner.alive) return;
        const double arrived = m_pace.isThereAndBack ? 2 : 1;
        // Without a duration it arrives at once, and there and back means at 2, so the value ends
        // where it began. With 0.5 seconds there and back, 0.75 gives part 1.5, which shows the
        // same as 0.5.
        const double part = m_pace.seconds > 0 ? now / m_pace.seconds : arrived;
        m_show(ease(m_pace.ease, m_pace.isThereAndBack && part > 1 ? 2 - part : part));
    }

private:
    Pace m_pace;
    std::function<void(double)> m_show;
};

double between(double from, double to, double part) {
    return from + (to - from) * part;
}
Point between(Point from, Point to, double part) {
    return {between(from.x, to.x, part), between(from.y, to.y, part)};
}

/// A change of a node, from the value that it has when its turn comes first.
template <class Value>
class NodeChange : public Step {
public:
    using Get = Value (*)(const Node&);
    using Set = void (*)(Node&, Value);

    // The inner change captures `this`, so the object must stay at its address; `changeOf` creates
    // it in place behind a shared pointer.
    NodeChange(const std::shared_ptr<Node>& node, Value to, Pace pace, Get get, Set set)
        : m_node(node), m_change(pace, [this, to, get, set](double part) {
              const auto target = m_node.lock();
              if (!target) return;
              // Read once and then kept. A later round of a `Repeat` therefore starts from the
              // first value, not from where the last round left the node.
              if (!m_from) m_from = get(*target);
              set(*target, between(*m_from, to, part));
          }) {}
    double length() const override { return m_change.length(); }
    void advance(double before, double now, const Subscription::Life& owner) override {
        m_change.advance(before, now, owner);
    }
    void count(Targets& targets) const override {
        ++targets.all;
        targets.alive += !m_node.expired();
    }

private:
    // Weak, so that a motion does not keep a node alive that the display has given up.
    std::weak_ptr<Node> m_node;
    std::optional<Value> m_from;
    Change m_change;
};

class Group : public Step {
public:
    // The steps are shared, not copied: a motion that is used in two places also shares the start
    // value it remembers.
    explicit Group(std::initializer_list<Motion> motions) {
        for (const Motion& motion : motions)
            m_steps.push_back(motion.step());
    }
    void count(Targets& targets) const override {
        for (const auto& step : m_steps)
            step->count(targets);
    }

protected:
    /// A step that begins at `start`: does it have anything to do between these times?
    static void advanceChild(Step& step, double start, double before, double now,
                             const Subscription::Life& owner) {
        // The end is cut to the child's length, so even a slow frame shows its final value. A
        // child that starts at 1 and lasts 0.5 gets NOT_BEGUN to 0.5 for the span 0.9 to 1.7; in
        // the next frame 1.7 is past 1.5 and it is skipped.
        const bool isOver = before >= start + step.length();
        if (now < start || isOver) return;
        step.advance(before < start ? NOT_BEGUN : before - start, std::min(now - start, step.length()),
                     owner);
    }
    std::vector<std::shared_ptr<Step>> m_steps;
};

class InOrder : public Group {
public:
    using Group::Group;
    double length() const override {
        double sum = 0;
        for (const auto& step : m_steps)
            sum += step->length();
        return sum;
    }
    void advance(double before, double now, const Subscription::Life& owner) override {
        double start = 0;
        // One long frame can finish a step and begin those after it, in order. After an endless
        // `Repeat` the start is infinite, so nothing behind it is reached.
        for (const auto& step : m_steps) {
            advanceChild(*step, start, before, now, owner);
            start += step->length();
        }
    }
};

class Together : public Group {
public:
    using Group::Group;
    double length() const override {
        double longest = 0;
        for (const auto& step : m_steps)
            longest = std::max(longest, step->length());
        return longest;
    }
    void advance(double before, double now, const Subscription::Life& owner) override {
        for (const auto& step : m_steps)
            advanceChild(*step, 0, before, now, owner);
    }
};

class Repeat : public Step {
public:
    // A round takes at least a millisecond; with a length of 0 the loop in `advance` would never
    // move on.
    Repeat(const Motion& motion, int times)
        : m_step(motion.step()), m_times(times), m_round(std::max(m_step->length(), SHORTEST_ROUND)) {}
    double length() const override {
        return m_times == FOR_EVER ? std::numeric_limits<double>::infinity() : m_round * std::max(m_times, 0);
    }
    void advance(double before, double now, const Subscription::Life& owner) override {
        // Begins with the round that `before` lies in, and finishes it before the next. With
        // rounds of 2, the span 3.5 to 4.5 becomes 1.5 to 2 of the second round, then NOT_BEGUN to
        // 0.5 of the third.
        double start = before < 0 ? 0 : std::floor(before / m_round) * m_round;
        for (; start <= now && start < length(); start += m_round) {
            const double begun = before < start ? NOT_BEGUN : before - start;
            // When the step is shorter than its round, the remainder passes without calling it
            // again.
            if (begun < m_step->length())
                m_step->advance(begun, std::min(now - start, m_step->length()), owner);
        }
    }
    void count(Targets& targets) const override { m_step->count(targets); }

private:
    static constexpr double SHORTEST_ROUND = 0.001;
    std::shared_ptr<Step> m_step;
    int m_times;
    double m_round;
};

struct Playing : Subscription::Life {
    std::shared_ptr<Step> step;
    std::function<void()> atEnd;
    i64 start = 0;
    double before = NOT_BEGUN;
    Subscription frames;

    void advanceTo(i64 time) {
        Step::Targets targets;
        step->count(targets);
        // Checked before the steps advance, so once the last node is gone neither calls nor
        // `atEnd` run. One living node is enough to go on.
        if (targets.all > 0 && targets.alive == 0) return stop();
        // Lengths are sums of fractions: what is over but for the last digit is over.
        constexpr double ROUNDING = 1e-6;
        const double now = static_cast<double>(time - start) / 1000 + ROUNDING;
        step->advance(std::exchange(before, now), now, *this);
        // A call inside the steps may have ended this playing; then `atEnd` must stay silent.
        if (!alive || now < step->length()) return;
        stop();
        // Taken out before it runs, so what it captured is let go right after the call.
        if (atEnd) std::exchange(atEnd, {})();
    }
    void stop() {
        alive = false;
        frames.end();
    }
};

template <class Value, class Get, class Set>
Motion changeOf(const std::shared_ptr<Node>& node, Value to, Pace pace, Get get, Set set) {
    return Motion(std::make_shared<NodeChange<Value>>(node, to, pace, get, set));
}
}  // namespace

Motion moveTo(const std::shared_ptr<Node>& node, Point place, Pace pace) {
    return changeOf(
        node, place, pace,
        [](const Node& it) {
            return Point{it.x(), it.y()};
        },
        [](Node& it, Point at) { it.setPosition(at.x, at.y); });
}
Motion moveToX(const std::shared_ptr<Node>& node, double x, Pace pace) {
    return changeOf(
        node, x, pace, [](const Node& it) { return it.x(); }, [](Node& it, double at) { it.setX(at); });
}
Motion moveToY(const std::shared_ptr<Node>& node, double y, Pace pace) {
    return changeOf(
        node, y, pace, [](const Node& it) { return it.y(); }, [](Node& it, double at) { it.setY(at); });
}
Motion fadeTo(const std::shared_ptr<Node>& node, double alpha, Pace pace) {
    return changeOf(
        node, alpha, pace, [](const Node& it) { return it.alpha(); },
        [](Node& it, double value) { it.setAlpha(value); });
}
// Both axes head for the same value, each from its own: from 1 and 2 towards 3, halfway is 2 and
// 2.5.
Motion scaleTo(const std::shared_ptr<Node>& node, double scale, Pace pace) {
    return changeOf(
        node, Point{scale, scale}, pace,
        [](const Node& it) {
            return Point{it.scaleX(), it.scaleY()};
        },
        [](Node& it, Point value) { it.setScale(value.x, value.y); });
}
// Goes straight through the numbers, not the shorter way round: from 350 to 10 it turns back
// through 180.
Motion turnTo(const std::shared_ptr<Node>& node, double degrees, Pace pace) {
    return changeOf(
        node, degrees, pace, [](const Node& it) { return it.rotation(); },
        [](Node& it, double value) { it.setRotation(value); });
}
Motion change(double from, double to, Pace pace, std::function<void(double)> set) {
    return Motion(std::make_shared<Change>(
        pace, [from, to, set = std::move(set)](double part) { set(between(from, to, part)); }));
}

Motion wait(double seconds) {
    return Motion(std::make_shared<Wait>(seconds));
}
Motion call(std::function<void()> function) {
    return Motion(std::make_shared<Call>(std::move(function)));
}
Motion inOrder(std::initializer_list<Motion> motions) {
    return Motion(std::make_shared<InOrder>(motions));
}
Motion together(std::initializer_list<Motion> motions) {
    return Motion(std::make_shared<Together>(motions));
}
Motion repeat(const Motion& motion, int times) {
    return Motion(std::make_shared<Repeat>(motion, times));
}

Subscription play(const Motion& motion, std::function<void()> atEnd) {
    return play(motion, std::move(atEnd), clock());
}

Subscription play(const Motion& motion, std::function<void()> atEnd, Clock& on) {
    auto playing = std::make_shared<Playing>();
    playing->step = motion.step();
    playing->atEnd = std::move(atEnd);
    playing->start = on.now();
    // The subscription that the caller holds is the only owner, so nothing goes on without him.
    playing->frames = on.frame.listen([weak = std::weak_ptr(playing), &on](f64) {
        // The lock keeps the `Playing` alive until `advanceTo` returns, even if one of its own
        // calls drops the subscription. The clock is held by reference and must outlive the
        // playing.
        if (const auto still = weak.lock()) still->advanceTo(on.now());
    });
    return Subscription(std::move(playing));
}

}  // namespace kv
