#include "platform/motion/SmallMotions.h"

#include "platform/display/List.h"
#include "platform/display/Stage.h"
#include "platform/motion/Ambience.h"
#include "platform/motion/Clock.h"
#include "platform/motion/Motion.h"

namespace kv {

namespace {

/// The player may still see the last picture: what moves then is over before anybody sees it.
void playWhenSeen(Node& node, const Motion& motion) {
    node.keep(clock().after(0, [&node, motion] {
        if (node.stage() && node.stage()->isPictureLate())
            playWhenSeen(node, motion);
        else
            node.keep(play(motion));
    }));
}

void comeIn(const std::shared_ptr<Node>& part, Point from, double delay) {
    constexpr double SECONDS = 0.25;
    const auto show = [raw = part.get(), from](double left) {
        raw->setPose({.aside = {from.x * left, from.y * left}});
    };
    show(1);
    playWhenSeen(*part, inOrder({wait(delay), change(1, 0, {SECONDS, Ease::CUBIC_OUT}, show)}));
}

auto grower(const std::shared_ptr<Node>& node) {
    return [raw = node.get()](double growth) { raw->setPose({.growth = growth}); };
}

}  // namespace

void comeIn(const std::vector<std::shared_ptr<Node>>& parts, Point from) {
    constexpr double APART = 0.06;
    for (std::size_t i = 0; i < parts.size(); ++i)
        comeIn(parts[i], from, APART * double(i));
}

void comeIn(const List& list) {
    constexpr double UNITS_A_SECOND = 4000;  // a wave from the first to the last corner
    const Point seen = list.scrollPosition();
    for (int i = 0; i < list.itemCount(); ++i)
        if (const auto row = list.row(i))
            comeIn(row, FROM_THE_LEFT, std::max(0.0, row->x() - seen.x + row->y() - seen.y) / UNITS_A_SECOND);
}

void land(const std::shared_ptr<Node>& node, double from, double delay) {
    constexpr double SECONDS = 0.18;
    const auto grow = grower(node);
    grow(from);
    playWhenSeen(*node, inOrder({wait(delay), change(from, 1, {SECONDS, Ease::QUAD_IN}, grow)}));
}

Subscription breathe(const std::shared_ptr<Node>& node, double largest) {
    constexpr double SECONDS = 0.8;
    return play(repeat(change(1, largest, {SECONDS, Ease::QUAD_IN_OUT, true}, grower(node))), {}, ambience());
}

void turnSlowly(const std::shared_ptr<Node>& rays) {
    constexpr double SECONDS = 40;
    rays->keep(play(repeat(turnTo(rays, 360, {SECONDS, Ease::LINEAR})), {}, ambience()));
}

}  // namespace kv
