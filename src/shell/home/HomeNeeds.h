#pragma once

#include <functional>

#include "platform/base/Signal.h"
#include "platform/base/Types.h"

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
    /// A strip of news lies where the names of the functions are.
    bool hasNews = false;
    /// One of the answers above has changed.
    Signal<> changed;
};

inline HomeNeeds& homeNeeds() {
    static HomeNeeds needs;
    return needs;
}

}  // namespace kv
