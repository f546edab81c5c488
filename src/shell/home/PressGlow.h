#pragma once

#include "platform/display/Node.h"

namespace kv {

/// Lets something shine, and sink a little, while it is pressed. What has a filter of its own keeps that
/// instead.
inline void glowWhilePressed(const std::shared_ptr<Node>& node, const Glow& glow) {
    constexpr f64 DEPTH = 5;
    const auto rise = [raw = node.get(), glow] {
        if (raw->filters() != Filters{glow}) return;
        raw->setFilters({});
        raw->setY(raw->y() - DEPTH);
    };
    node->keep(node->on(EventType::PRESS, [raw = node.get(), glow] {
        if (!raw->filters().empty()) return;
        raw->setFilters({glow});
        raw->setY(raw->y() + DEPTH);
    }));
    node->keep(node->on(EventType::RELEASE, rise));
    node->keep(node->on(EventType::ROLL_OUT, rise));
}

}  // namespace kv
