#pragma once

#include <memory>
#include <vector>

#include "platform/display/Node.h"

namespace kv {

// The moments when a player has got something. They end by themselves, and nothing waits for them.

/// It rains paper over a view, once: for a victory, a new level, a great prize.
void throwConfetti(Node& over);

/// Rewards that have been taken, and money that comes, fly to the top of the screen, where the player sees
/// what he has. Begin it before their window closes.
void flyToTopBar(const std::vector<std::shared_ptr<Node>>& rewards);

}  // namespace kv
