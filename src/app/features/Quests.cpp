#include "app/features/Features.h"
#include "progress/quests/QuestManager.h"
#include "progress/quests/QuestModel.h"
#include "progress/quests/QuestTool.h"
#include "shell/ShellNeeds.h"
#include "shell/home/HomeNeeds.h"

namespace kv {

void plugInQuests(Feature& feature) {
    feature.notBuilt(WindowId::QUEST_VIEW, "QuestView");
    feature.notBuilt(WindowId::UI_MONTHCARD, "MonthcardView");

    feature.manager<QuestManager>();
    feature.onReset([] { QuestModel::getInstance().reset(); });

    shellNeeds().notifyOpenUI = &QuestTool::notifyOpenUI;
    homeNeeds().hasQuestComplete = &QuestTool::hasQuestComplete;
    QuestModel& quests = QuestModel::getInstance();
    const auto refresh = [] { homeNeeds().changed.send(); };
    feature.keep(quests.getMessage(QuestEvent::QUEST_INIT, refresh));
    for (const auto& change : {QuestEvent::QUEST_ADD, QuestEvent::QUEST_DELETE, QuestEvent::QUEST_UPDATE,
                               QuestEvent::QUEST_COMPLETE})
        feature.keep(quests.getMessage(change, refresh));
}

}  // namespace kv
