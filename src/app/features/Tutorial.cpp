/*
 * Hooks the guides into the window manager and the shell through slots, notes the end of a battle
 * for the quest guides, and clears the guides' static state when another character comes in.
 */
#include "app/features/Features.h"
#include "core/CWindowManager.h"
#include "core/Send.h"
#include "progress/tutorial/ConditionGuideTool.h"
#include "progress/tutorial/DirectTipView.h"
#include "progress/tutorial/QuestGuideTool.h"
#include "progress/tutorial/QuestGuideView.h"
#include "shell/ShellNeeds.h"

namespace kv {

void plugInTutorial(Feature& feature) {
    feature.window<QuestGuideView>(WindowId::UI_GUIDE_TIP);

    CWindowManager::getInstance().tutorial.checkQuestGuide = &QuestGuideTool::checkQuestGuide;
    shellNeeds().makeDirectTipView = [](u32 guideId) { return std::make_shared<DirectTipView>(guideId); };
    // The slot carries a guide id alone, so the second argument is fixed at 1 here.
    shellNeeds().guideHandle = [](u32 guideId) { ConditionGuideTool::guideHandle(guideId, 1); };
    feature.keep(Send::getMessage(MsgType::NOTIFY_BATTLE_END, [] { QuestGuideTool::isBattleEnd = true; }));
    feature.onAnotherCharacter([] {
        QuestGuideTool::reset();
        ConditionGuideTool::reset();
        QuestGuideView::reset();
    });
}

}  // namespace kv
