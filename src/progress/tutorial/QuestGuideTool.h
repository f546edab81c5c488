#pragma once

#include <optional>

#include "player/tables/GuideTables.h"

namespace kv {

/// Drives the tutorial. Whenever another screen or window comes on top, and whenever quests come or go, it
/// decides whether a guide shows, and which one: the first that has something to show of
///  - the direct guide of the quest that is guided: a talk, a way into a map, the first tank;
///  - the next step of that quest, which points at the screen;
///  - a guide that has waited for this screen;
///  - a hint for beginners.
///
/// What was shown for which quest is remembered by `QuestModel` until the player disconnects.
struct QuestGuideTool {
    static constexpr u32 CONDITION_ID_SIGN = 101;
    static constexpr u32 CONDITION_ID_MAIL = 102;
    static constexpr u32 CONDITION_ID_CHEST = 103;
    static constexpr u32 CONDITION_ID_DAILY = 104;
    static constexpr u32 CONDITION_ID_QUEST = 105;
    static constexpr u32 CONDITION_ID_EQUIP = 106;
    static constexpr u32 CONDITION_ID_CAMPAIGN = 107;

    static void checkQuestGuide();
    /// Is the step's screen on top, and its menu as it has to be?
    static bool canUIBeGuided(const QuestGuideTemplet& step);
    /// Starts a direct guide.
    static void directGuideHandle(u32 directId);

    /// A battle has ended since the last step: some steps wait for that.
    static inline bool isBattleEnd = false;

    /// Another player begins anew.
    static void reset();

private:
    static u32 guidedQuest();
    static bool directQuestGuideHandle(u32 questId);
    static bool oneArrowQuestGuideHandle(u32 questId);
    static bool questGuideHandler(const QuestGuideTemplet& step);
    static void showLastStage();
    static void lowLevelGuideHandle();

    static inline std::optional<QuestGuideTemplet> m_lastGuideTemplet;
};

}  // namespace kv
