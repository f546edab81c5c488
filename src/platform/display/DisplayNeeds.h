#pragma once

#include <functional>

#include "platform/base/Subscription.h"

namespace kv {

/// What pictures ask of the rooms above: this one has no threads.
struct DisplayNeeds {
    /// Does this on a thread beside the game, unless the subscription ends before it begins.
    std::function<Subscription(std::function<void()> work)> workBeside = [](const auto& work) {
        work();
        return Subscription();
    };
};

inline DisplayNeeds& displayNeeds() {
    static DisplayNeeds needs;
    return needs;
}

}  // namespace kv
