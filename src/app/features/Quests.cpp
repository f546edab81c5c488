/*
 * Registers the quest windows and manager, clears the quest model on a reset, and links quests to
 * the home screen through slots and a change signal.
 */
#include "app/features/Features.h"
#include "progress/quests/MonthcardView.h"
#include "progress/quests/QuestManager.h"
#include "progress/quests/QuestModel.h"
#include "progress/quests/QuestTool.h"
#include "progress/quests/QuestView.h"
#include "shell/ShellNeeds.h"
#include "shell/home/HomeNeeds.h"

namespace kv {

void plugInQuests(Feature& feature) {
    feature.window<QuestView>(WindowId::QUEST_VIEW);
    feature.window<MonthcardView>(WindowId::UI_MONTHCARD);

    feature.manager<QuestManager>();
    feature.onReset([] { QuestModel::getInstance().reset(); });

    shellNeeds().notifyOpenUI = &QuestTool::notifyOpenUI;
    homeNeeds().hasQuestComplete = &QuestTool::hasQuestComplete;
    // Home reads hasQuestComplete through its slot, so it must be told when the answer may differ.
    feature.keep(QuestModel::getInstance().changed.listen([] { homeNeeds().changed.send(); }));
}

}  // namespace kv
