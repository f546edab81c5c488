#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "platform/base/Subscription.h"
#include "platform/display/Node.h"

namespace kv {

class List;
class Motion;
class Picture;

// The small motions that all windows share. They show what has come, what is new, and where to go on. None
// changes what a layout has set, nobody waits for them, and they end with their nodes: begin them and forget
// them.

constexpr Point FROM_BELOW{0, 40}, FROM_ABOVE{0, -40}, FROM_THE_LEFT{-40, 0}, FROM_THE_RIGHT{40, 0};

/// Parts of a screen that has just opened come to their places, one after the other.
void comeIn(const std::vector<std::shared_ptr<Node>>& parts, Point from = FROM_BELOW);
/// The same for the rows that a list shows. Those of windows do so by themselves.
void comeIn(const List& list);

/// Something has arrived here, or is another one now: it is large at first. With a delay it comes only then.
void land(const std::shared_ptr<Node>& node, double from = 1.15, double delay = 0);

/// What was chosen over there comes to its place here.
void arrive(const std::shared_ptr<Node>& node, const Node& from);

/// Something says no: a field that is wrong, a thing that can't be chosen.
void shake(const std::shared_ptr<Node>& node);

/// Cards turn round to show their faces, from the first to the last.
void turnUp(const std::vector<std::shared_ptr<Node>>& cards);

/// Cloth unrolls from its upper edge.
void unroll(const std::shared_ptr<Node>& cloth);

/// Something jumps up and flies to a place on the stage, where it goes; several things do so one after the
/// other. A likeness flies: the things themselves may stay, or leave with their window.
void flyTo(Point onStage, const std::vector<std::shared_ptr<Node>>& things);
/// The same for what may have to wait: they fly when the result is called, from where they stand now.
std::function<void()> flightTo(Point onStage, const std::vector<std::shared_ptr<Node>>& things);

/// Any other motion. It waits while the player still sees the last picture, since it would be over before
/// anybody sees it, and ends with the node.
void playWhenSeen(Node& node, const Motion& motion);

/// Calls for attention as long as somebody is there and the subscription holds: grows and shrinks a little.
Subscription breathe(const std::shared_ptr<Node>& node, double largest = 1.03);

// What moves for ever only to be looked at. It rests when nobody is there.

/// The light behind something precious turns around its pivot.
void turnSlowly(const std::shared_ptr<Node>& rays, double secondsForOneTurn = 40);
/// Hangs or stands on its pivot, and swings so many degrees to both sides.
void sway(const std::shared_ptr<Node>& node, double degrees, double seconds = 2.4);
/// Floats that far aside, and back.
void hover(const std::shared_ptr<Node>& node, Point way, double seconds = 1.5);
/// Beats like a heart, every three seconds.
void beat(const std::shared_ptr<Node>& node, double delay = 0);
/// Fades that far and back: lamps and fires.
void glow(const std::shared_ptr<Node>& light, double to = 0.6, double seconds = 1.2);
/// Light runs over a picture from left to right, again and again.
void runLight(const std::shared_ptr<Picture>& picture, double pause = 0.6);

}  // namespace kv
