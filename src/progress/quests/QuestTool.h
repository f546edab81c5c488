#pragma once

#include <functional>
#include <vector>

#include "protocol/ProgressCodes.h"
#include "protocol/QuestMessages.h"

namespace kv {

/// What screens do with quests.
struct QuestTool {
    static constexpr i32 AHIEVEMENT_TYPE = QUEST_TYPE::QTT_COMMON;

    /// Leads to where the quest can be done. Some places lie beneath the caller's window: `close` is called
    /// before they open.
    static void goQuest(u32 questId, const std::function<void()>& close = {});
    /// The answer comes as a notice. False when there is no link, and the player is told.
    static bool requestGetQuestReward(u32 questId);
    /// The player has opened a screen, a UI_TYPE. The server only hears of it when a quest asks for it.
    static void notifyOpenUI(i32 uiType);

    /// The reward of one of the quests of this type waits.
    static bool hasQuestComplete(i32 questType);
    /// The main quests that have come furthest.
    static std::vector<u32> getCompleteQuestList(std::size_t count = 4);

    /// The quest by which a month card gives its diamonds each day; nothing when the player has none.
    static const QuestInfo* getMonthcardQuestInfo();
    static bool checkTodayMonthcardQuestComplete();
};

}  // namespace kv
