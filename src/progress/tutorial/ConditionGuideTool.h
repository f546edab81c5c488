#pragma once

#include <set>
#include <vector>

#include "player/tables/GuideTables.h"

namespace kv {

/// Short guides that belong to no quest: they show a beginner what waits for him, or begin when the server
/// says so. A step whose screen isn't on top waits for it in a queue.
struct ConditionGuideTool {
    /// Shows a step, or lets it wait. False when nothing is shown now.
    static bool guideHandle(u32 guideId, u32 step);
    /// Shows the step that has waited longest, of those whose screen is there.
    static bool storeGuideHandle();

    /// The player has followed a guide to its end. The server hears of it.
    static void updateCharGuide(u32 guideId);
    static bool isGuided(u32 guideId) { return m_mapGuidedId.contains(guideId); }

    /// Another player sees all of them anew.
    static void reset();

private:
    static void saveGuide(const QuestGuideTemplet& step);

    static inline std::vector<QuestGuideTemplet> m_arrStoreGuide;  ///< one step of each guide
    static inline std::set<u32> m_mapGuidedId;
};

}  // namespace kv
