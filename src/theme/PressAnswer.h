#pragma once

#include "platform/display/Button.h"
#include "theme/Face.h"

namespace kv {

/// Lets something that is tapped, and is no button, answer like one: it brightens while the pointer rests on
/// it, and looks pressed and sinks a little under a finger. What has a filter of its own keeps that instead.
inline void answerPress(Node& node, const Filters& pressed = pressedFilters(Face::SIGN)) {
    constexpr f64 DEPTH = 5;
    const auto change = [&node](const Filters& from, const Filters& to, f64 depth) {
        if (node.filters() != from) return;
        node.setFilters(to);
        node.setPose({.aside = {0, depth}, .isPressed = depth > 0});
    };
    const Filters pointed = pointedFilters();
    node.keep(node.on(EventType::ROLL_OVER, [=] { change({}, pointed, 0); }));
    node.keep(node.on(EventType::PRESS, [=](Event& event) {
        if (dynamic_cast<const Button*>(event.target.get())) return;  // one that lies on it
        change(pointed, {}, 0);
        change({}, pressed, DEPTH);
    }));
    node.keep(node.on(EventType::RELEASE, [=] { change(pressed, {}, 0); }));
    node.keep(node.on(EventType::ROLL_OUT, [=] {
        change(pressed, {}, 0);
        change(pointed, {}, 0);
    }));
}

}  // namespace kv
