/*
 * Moves nodes by changing their pose, scale, position, alpha or clip over time. Entrances put a
 * node in its first state at once and leave the rest to playWhenSeen, which holds the motion back
 * while the stage's picture is late. Endless motions are repeated with ambience() instead. Apart
 * from breathe, which hands its subscription to the caller, a node keeps what moves it. Flights
 * move likenesses on the stage, so the things themselves stay untouched.
 */
#include "platform/motion/SmallMotions.h"

#include <cmath>
#include <numbers>

#include "platform/display/Canvas.h"
#include "platform/display/Fading.h"
#include "platform/display/List.h"
#include "platform/display/Shapes.h"
#include "platform/display/Stage.h"
#include "platform/motion/Ambience.h"
#include "platform/motion/Clock.h"
#include "platform/motion/Motion.h"

namespace kv {

namespace {

void comeIn(const std::shared_ptr<Node>& part, Point from, double delay) {
    constexpr double SECONDS = 0.25;
    // The node keeps the motion and the motion keeps this callback, so a shared pointer here would
    // keep the node alive through itself.
    const auto show = [raw = part.get(), from](double left) {
        raw->setPose({.aside = {from.x * left, from.y * left}});
    };
    // Moves the part aside before the delay begins; otherwise it would stand at its place first
    // and then jump away.
    show(1);
    playWhenSeen(*part, inOrder({wait(delay), change(1, 0, {SECONDS, Ease::CUBIC_OUT}, show)}));
}

/// What a thing looks like, wherever it is by now. It stands around its middle, in the coordinates of the
/// thing's parent.
class Likeness : public Node {
public:
    // The pivot is the middle in the parent's coordinates and the position is the same point on
    // the stage, so the likeness covers the thing exactly where it stands. Position and scale are
    // read once: the likeness doesn't follow if the thing moves later.
    explicit Likeness(const std::shared_ptr<Node>& of) : m_of(of) {
        const Rect place = of->matrix().bounds(of->extent());
        const Point middle{place.x + place.width / 2, place.y + place.height / 2};
        const Matrix toStage = of->parent()->stageMatrix();
        const Point seenAt = toStage.apply(middle);
        setPivot(middle);
        setPosition(seenAt.x, seenAt.y);
        setScale(toStage.a, toStage.d);
        setTouch(Touch::NONE);
    }

protected:
    void paint(Canvas& canvas) override { m_of->draw(canvas); }
    Rect paintedExtent() const override { return m_of->matrix().bounds(m_of->extent()); }

private:
    // Shared, so the thing can still be drawn after its window has let go of it.
    std::shared_ptr<Node> m_of;
};

/// The node holds what moves it for ever.
void playForEver(Node& node, const Motion& motion) {
    node.keep(play(repeat(motion), {}, ambience()));
}

void fly(Node& stage, Point goal, const std::vector<std::shared_ptr<Node>>& likenesses) {
    constexpr double SECONDS = 0.6, APART = 0.07, JUMP = 0.4, SMALL = 0.5, GOES_AT = 0.8;
    double delay = 0;
    for (const auto& flying : likenesses) {
        stage.add(flying);
        // The way is a quadratic curve whose middle control point lies straight above the start,
        // which makes the jump. From y 100 to y 500 the control point is at 100 - 0.4 * 400 = -60,
        // and halfway the likeness is at 25 - 30 + 125 = 120, hardly lower than where it began.
        const Point from{flying->x(), flying->y()}, top{from.x, from.y - JUMP * std::abs(from.y - goal.y)};
        const auto move = [=, raw = flying.get(), scale = flying->scaleX()](double way) {
            const double left = 1 - way;
            raw->setPosition(left * left * from.x + 2 * left * way * top.x + way * way * goal.x,
                             left * left * from.y + 2 * left * way * top.y + way * way * goal.y);
            raw->setScale(scale * (1 - way * way * (1 - SMALL)));
            // Opaque up to 0.8 of the way, then fading: at 0.9 the alpha is 0.1 / 0.2 = 0.5, at
            // the end 0.
            raw->setAlpha(std::min(1.0, left / (1 - GOES_AT)));
        };
        playWhenSeen(*flying, inOrder({wait(delay), change(0, 1, {SECONDS, Ease::LINEAR}, move),
                                       call([raw = flying.get()] { raw->removeFromParent(); })}));
        delay += APART;
    }
}

auto grower(const std::shared_ptr<Node>& node) {
    return [raw = node.get()](double growth) { raw->setPose({.growth = growth}); };
}

}  // namespace

// Asks again through the clock as long as the picture is late. The motion is copied into the
// callback, since the caller's may be a temporary, while the node is held by reference: it keeps
// the subscription itself. A node without a stage doesn't wait.
void playWhenSeen(Node& node, const Motion& motion) {
    node.keep(clock().after(0, [&node, motion] {
        if (node.stage() && node.stage()->isPictureLate())
            playWhenSeen(node, motion);
        else
            node.keep(play(motion));
    }));
}

void comeIn(const std::vector<std::shared_ptr<Node>>& parts, Point from) {
    constexpr double APART = 0.06;
    for (std::size_t i = 0; i < parts.size(); ++i)
        comeIn(parts[i], from, APART * double(i));
}

void comeIn(const List& list) {
    constexpr double UNITS_A_SECOND = 4000;  // a wave from the first to the last corner
    // Distances count from the visible corner, so a scrolled list starts its wave there too. A row
    // 400 to the right and 200 down begins after 600 / 4000 = 0.15 seconds; rows before the corner
    // begin at once.
    const Point seen = list.scrollPosition();
    for (int i = 0; i < list.itemCount(); ++i)
        if (const auto row = list.row(i))
            comeIn(row, FROM_THE_LEFT, std::max(0.0, row->x() - seen.x + row->y() - seen.y) / UNITS_A_SECOND);
}

void land(const std::shared_ptr<Node>& node, double from, double delay) {
    constexpr double SECONDS = 0.18, NOT_THERE_YET = 0.01;
    const auto grow = grower(node);
    // With a delay the node is shrunk to a hundredth until its turn, then jumps to its first size
    // and settles at 1.
    grow(delay > 0 ? NOT_THERE_YET : from);
    playWhenSeen(*node, inOrder({wait(delay), change(from, 1, {SECONDS, Ease::QUAD_IN}, grow)}));
}

void arrive(const std::shared_ptr<Node>& node, const Node& from) {
    constexpr double SECONDS = 0.2;
    if (!node->parent()) return;
    const auto onStage = [](const Node& thing) { return thing.stageMatrix().bounds(thing.extent()); };
    const auto middle = [](const Rect& place) {
        return Point{place.x + place.width / 2, place.y + place.height / 2};
    };
    const Rect there = onStage(from), here = onStage(*node);
    // Without a size there is no ratio to grow by, and an empty width would be a division by zero.
    // The node then just stays at its place.
    if (there.isEmpty() || here.isEmpty()) return;
    // Both places are measured on the stage, but the pose counts in the parent's coordinates.
    const Matrix toParent = node->parent()->stageMatrix().inverse();
    const Point begin = toParent.apply(middle(there)), end = toParent.apply(middle(here));
    // Left runs from 1 to 0. If the source is 200 wide and the node 100, the growth starts at 2,
    // is 1.5 halfway and ends at 1, with the shift aside shrinking in step.
    const auto show = [=, raw = node.get(), size = there.width / here.width](double left) {
        raw->setPose(
            {.aside = {(begin.x - end.x) * left, (begin.y - end.y) * left}, .growth = 1 + (size - 1) * left});
    };
    show(1);
    playWhenSeen(*node, change(1, 0, {SECONDS, Ease::QUAD_OUT}, show));
}

void shake(const std::shared_ptr<Node>& node) {
    constexpr double WAY = 10, SECONDS = 0.3, TIMES = 2.5;
    node->keep(play(change(0, 1, {SECONDS, Ease::LINEAR}, [raw = node.get()](double part) {
        // Two and a half swings that die away: at a tenth of the time the sine is 1 and the node
        // stands 10 * 0.9 = 9 aside. At the end it is exactly back.
        const double swing = part < 1 ? std::sin(2 * std::numbers::pi * TIMES * part) * (1 - part) : 0;
        raw->setPose({.aside = {WAY * swing, 0}});
    })));
}

void turnUp(const std::vector<std::shared_ptr<Node>>& cards) {
    constexpr double SECONDS = 0.2, APART = 0.06, EDGE = 0.0005;  // too narrow to be seen
    for (std::size_t i = 0; i < cards.size(); ++i) {
        const auto turn = [raw = cards[i].get()](double breadth) { raw->setPose({.breadth = breadth}); };
        // Later cards must be narrow from the start, or their faces would show while they wait for
        // their turn.
        turn(EDGE);
        playWhenSeen(*cards[i], inOrder({wait(APART * double(i)), change(EDGE, 1, SECONDS, turn)}));
    }
}

void unroll(const std::shared_ptr<Node>& cloth) {
    constexpr double SECONDS = 0.3, ROLLED_UP = 0.15;
    // The height is read before the cloth is rolled up, so it unrolls to the scale it had, which
    // needn't be 1.
    const auto show = [raw = cloth.get(), height = cloth->scaleY()](double part) {
        raw->setScaleY(height * part);
    };
    show(ROLLED_UP);
    playWhenSeen(*cloth, change(ROLLED_UP, 1, {SECONDS, Ease::CUBIC_OUT}, show));
}

void flyTo(Point goal, const std::vector<std::shared_ptr<Node>>& things) {
    flightTo(goal, things)();
}

// Takes the likenesses now and starts them when the result is called. Things without a stage or a
// parent are left out. The stage is held weakly: if it is gone by then, or nothing could fly, the
// call does nothing.
std::function<void()> flightTo(Point goal, const std::vector<std::shared_ptr<Node>>& things) {
    std::vector<std::shared_ptr<Node>> likenesses;
    std::weak_ptr<Node> stage;
    for (const auto& thing : things) {
        if (!thing->stage() || !thing->parent()) continue;
        likenesses.push_back(std::make_shared<Likeness>(thing));
        stage = thing->stage()->weak_from_this();
    }
    return [=] {
        if (const auto standing = stage.lock()) fly(*standing, goal, likenesses);
    };
}

Subscription breathe(const std::shared_ptr<Node>& node, double largest) {
    constexpr double SECONDS = 0.8;
    return play(repeat(change(1, largest, {SECONDS, Ease::QUAD_IN_OUT, true}, grower(node))), {}, ambience());
}

void turnSlowly(const std::shared_ptr<Node>& rays, double secondsForOneTurn) {
    playForEver(*rays, turnTo(rays, 360, {secondsForOneTurn, Ease::LINEAR}));
}

void sway(const std::shared_ptr<Node>& node, double degrees, double seconds) {
    // Starts at one end of the swing, since the motion goes from the present rotation to the other
    // end and back.
    node->setRotation(-degrees);
    playForEver(*node, turnTo(node, degrees, {seconds, Ease::QUAD_IN_OUT, true}));
}

void hover(const std::shared_ptr<Node>& node, Point way, double seconds) {
    playForEver(*node, change(0, 1, {seconds, Ease::QUAD_IN_OUT, true}, [raw = node.get(), way](double part) {
        raw->setPose({.aside = {way.x * part, way.y * part}});
    }));
}

void beat(const std::shared_ptr<Node>& node, double delay) {
    constexpr double LARGEST = 1.15, SECONDS = 0.14, EVERY = 3;
    const auto once = [&] { return change(1, LARGEST, {SECONDS, Ease::QUAD_OUT, true}, grower(node)); };
    // The last wait fills the round up to EVERY: two beats, there and back, take 4 * 0.14 = 0.56
    // seconds, so without a delay 2.44 are left. The delay is part of each round, so it must stay
    // below 2.44 to leave a pause.
    playForEver(*node, inOrder({wait(delay), once(), once(), wait(EVERY - delay - 4 * SECONDS)}));
}

void glow(const std::shared_ptr<Node>& light, double to, double seconds) {
    playForEver(*light, fadeTo(light, to, {seconds, Ease::QUAD_IN_OUT, true}));
}

void runLight(const std::shared_ptr<Picture>& picture, double pause) {
    constexpr double SECONDS = 1.2;
    const auto light = std::make_shared<Picture>(picture->image());
    light->setBlend(Blend::ADD);
    light->setTouch(Touch::NONE);
    light->setSize(picture->width(), picture->height());
    picture->add(light);
    // The light is a copy of the picture added onto it, seen through a strip a third as wide. For
    // a width of 300 the strip is 100 wide, with soft edges of 50, and runs from -100 to 300, so
    // it begins and ends outside the picture.
    const double width = picture->width() / 3;
    light->setSoftEdges({.left = width / 2, .right = width / 2});
    const auto run = [raw = light.get(), width](double x) { raw->setClip(Rect{x, 0, width, raw->height()}); };
    run(-width);
    playForEver(*light,
                inOrder({change(-width, picture->width(), {SECONDS, Ease::LINEAR}, run), wait(pause)}));
}

}  // namespace kv
