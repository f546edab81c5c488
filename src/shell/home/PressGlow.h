#pragma once

#include "platform/display/Node.h"

namespace kv {

/// Lets something shine while it is pressed. What has a filter of its own keeps that instead.
inline void glowWhilePressed(const std::shared_ptr<Node>& node, const Glow& glow) {
    const auto darken = [raw = node.get(), glow](Event&) {
        if (raw->filters() == Filters{glow}) raw->setFilters({});
    };
    node->keep(node->on(EventType::PRESS, [raw = node.get(), glow](Event&) {
        if (raw->filters().empty()) raw->setFilters({glow});
    }));
    node->keep(node->on(EventType::RELEASE, darken));
    node->keep(node->on(EventType::ROLL_OUT, darken));
}

}  // namespace kv
