#pragma once

#include "theme/Face.h"

namespace kv {

/// Lets something brighten while the pointer rests on it, and shine and sink a little while it is pressed.
/// What has a filter of its own keeps that instead.
inline void glowWhilePressed(const std::shared_ptr<Node>& node, const Glow& glow) {
    constexpr f64 DEPTH = 5;
    const auto change = [raw = node.get()](const Filters& from, const Filters& to, f64 sinks) {
        if (raw->filters() != from) return;
        raw->setFilters(to);
        raw->setY(raw->y() + sinks);
    };
    const auto follow = [&](EventType type, std::function<void()> answer) {
        node->keep(node->on(type, std::move(answer)));
    };
    const Filters pressed{glow}, pointed = pointedFilters();
    follow(EventType::ROLL_OVER, [=] { change({}, pointed, 0); });
    follow(EventType::PRESS, [=] {
        change(pointed, {}, 0);
        change({}, pressed, DEPTH);
    });
    follow(EventType::RELEASE, [=] { change(pressed, {}, -DEPTH); });
    follow(EventType::ROLL_OUT, [=] {
        change(pressed, {}, -DEPTH);
        change(pointed, {}, 0);
    });
}

}  // namespace kv
