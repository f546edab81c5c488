#pragma once

#include <functional>
#include <memory>

#include "platform/base/Signal.h"
#include "platform/display/Node.h"

namespace kv {

/// What the home screen shows of the features, which stand above this room: each fills its slots when it
/// starts. Until then there is nothing to show.
struct HomeNeeds {
    // Where something waits for the player: red dots.
    std::function<bool()> hasUnreadMail = [] { return false; };
    std::function<bool()> isChestCanFreeOpenNow = [] { return false; };
    std::function<bool()> checkOpenServreActLevelAward = [] { return false; };
    std::function<bool()> checkInvestActAward = [] { return false; };
    std::function<bool(i32 questType)> hasQuestComplete = [](i32) { return false; };
    /// Activities of a young server run: their button is there.
    std::function<bool()> hasOpenActivities = [] { return false; };
    /// One of the answers above has changed.
    Signal<> changed;

    /// The bar with the newest chat line. It is released with the screen.
    std::function<std::shared_ptr<Node>()> makeChatBar = [] { return nullptr; };
    /// The player has opened a screen that a quest may wait for: a UI_TYPE.
    std::function<void(i32 uiType)> notifyOpenUI = [](i32) {};
};

inline HomeNeeds& homeNeeds() {
    static HomeNeeds needs;
    return needs;
}

}  // namespace kv
