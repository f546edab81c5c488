#pragma once

#include <memory>
#include <vector>

#include "net/NetMsg.h"
#include "platform/display/Node.h"
#include "platform/motion/Motion.h"

namespace kv {

// The moments when a player has got something. They end by themselves, and nothing waits for them.

/// It rains paper, once: for a victory, a new level, a great prize. It falls in front of this part of a
/// window, which fills it, and behind the words that lie above.
void throwConfetti(Node& ground);

/// The title of a victory falls into its place: as large as the screen at first, and unseen.
Motion fall(const std::shared_ptr<Node>& title);

using Rewards = std::vector<std::shared_ptr<Node>>;

/// Rewards that have been taken, and money that comes, fly to the top of the screen, where the player sees
/// what he has. Begin it before their window closes.
void flyToTopBar(const Rewards& rewards);

/// The same for what the server may still refuse, begun with the request. They fly once the player's money
/// has changed for this reason (COIN_OPERATE), or a notice has come for which `isGrant` is true. Their window
/// may have closed by then. After a refusal they never fly; only the latest rewards wait.
void flyOncePaid(i32 reason, const Rewards& rewards);
template <IsNetMessage Notice>
void flyOnce(std::function<bool(const Notice&)> isGrant, const Rewards& rewards);

// ---- how they wait

/// What lets them fly, from where they stand now.
std::function<void()> rememberRewards(const Rewards& rewards);
void waitForGrant(Subscription grant, const Rewards& rewards);

template <IsNetMessage Notice>
void flyOnce(std::function<bool(const Notice&)> isGrant, const Rewards& rewards) {
    const auto fly = rememberRewards(rewards);
    waitForGrant(NetMsg::after<Notice>([isGrant = std::move(isGrant), fly](const Notice& notice) {
                     if (isGrant(notice)) fly();
                 }),
                 rewards);
}

}  // namespace kv
