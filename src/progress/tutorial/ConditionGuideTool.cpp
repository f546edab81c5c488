/*
 * Opens the tip for a step when its screen is on top, and otherwise parks a copy of the step in a
 * queue that storeGuideHandle goes through later.
 */
#include "progress/tutorial/ConditionGuideTool.h"

#include "core/CWindowManager.h"
#include "net/NetMsg.h"
#include "progress/tutorial/QuestGuideTool.h"
#include "protocol/QuestMessages.h"

namespace kv {

bool ConditionGuideTool::guideHandle(u32 guideId, u32 step) {
    const QuestGuideTemplet* row = QuestGuideData::getConditionTemplet(guideId, step);
    if (!row) {
        // Running past the last step is how a guide ends, so it is recorded then. A missing first
        // step ends nothing.
        if (step != 1) updateCharGuide(guideId);
        return false;
    }
    if (!QuestGuideTool::canUIBeGuided(*row)) {
        saveGuide(*row);
        return false;
    }
    CWindowManager::getInstance().openWindow(WindowId::UI_GUIDE_TIP, *row);
    return true;
}

void ConditionGuideTool::saveGuide(const QuestGuideTemplet& step) {
    std::erase_if(m_arrStoreGuide,
                  [&](const QuestGuideTemplet& waiting) { return waiting.nQuestId == step.nQuestId; });
    m_arrStoreGuide.push_back(step);
}

bool ConditionGuideTool::storeGuideHandle() {
    // One that still has to wait goes to the end, and holds nobody up.
    for (std::size_t left = m_arrStoreGuide.size(); left > 0; --left) {
        // Copied and taken out before the call, since guideHandle may append it again. The count
        // was fixed beforehand, so each waiting step gets at most one try.
        const QuestGuideTemplet oldest = m_arrStoreGuide.front();
        m_arrStoreGuide.erase(m_arrStoreGuide.begin());
        if (guideHandle(oldest.nQuestId, oldest.nStep)) return true;
    }
    return false;
}

void ConditionGuideTool::updateCharGuide(u32 guideId) {
    m_mapGuidedId.insert(guideId);
    NetMsg::send(UpdateCharGuide{.m_guideId = guideId});
}

void ConditionGuideTool::reset() {
    m_arrStoreGuide.clear();
    m_mapGuidedId.clear();
}

}  // namespace kv
