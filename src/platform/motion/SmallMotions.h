#pragma once

#include <memory>
#include <vector>

#include "platform/base/Subscription.h"
#include "platform/display/Node.h"

namespace kv {

class List;

// The small motions that all windows share. They show what has come, what is new, and where to go on. None
// changes what a layout has set, nobody waits for them, and they end with their nodes: begin them and forget
// them.

constexpr Point FROM_BELOW{0, 40}, FROM_ABOVE{0, -40}, FROM_THE_LEFT{-40, 0}, FROM_THE_RIGHT{40, 0};

/// Parts of a screen that has just opened come to their places, one after the other.
void comeIn(const std::vector<std::shared_ptr<Node>>& parts, Point from = FROM_BELOW);
/// The same for the rows that a list shows. Those of windows do so by themselves.
void comeIn(const List& list);

/// Something has arrived here, or is another one now: it is large at first.
void land(const std::shared_ptr<Node>& node, double from = 1.15, double delay = 0);

/// Cards turn round to show their faces, from the first to the last.
void turnUp(const std::vector<std::shared_ptr<Node>>& cards);

/// Something jumps up and flies to a place on the stage, where it goes; several things do so one after the
/// other. A likeness flies: the things themselves may stay, or leave with their window.
void flyTo(Point onStage, const std::vector<std::shared_ptr<Node>>& things);

/// Calls for attention as long as somebody is there and the subscription holds: grows and shrinks a little.
Subscription breathe(const std::shared_ptr<Node>& node, double largest = 1.03);

/// The light behind something precious turns around its pivot, once in 40 seconds.
void turnSlowly(const std::shared_ptr<Node>& rays);

}  // namespace kv
