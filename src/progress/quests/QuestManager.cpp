/*
 * Connects the server's quest notices to QuestModel. The constructor subscribes one handler for
 * each kind of notice, and the subscriptions last until release() ends them. The handlers keep no
 * state: they pass the data to the model, which tells the views, and add the sound, the tips and
 * the check of the tutorial.
 */
#include "progress/quests/QuestManager.h"

#include <fmt/format.h>

#include "core/CLog.h"
#include "core/CWindowManager.h"
#include "core/GameText.h"
#include "core/ResPath.h"
#include "core/Tip.h"
#include "net/NetMsg.h"
#include "progress/quests/QuestModel.h"
#include "progress/tables/QuestData.h"
#include "shell/SoundTool.h"

namespace kv {

namespace {

/// What it gives comes days later, from outside the game.
constexpr u32 MEMBERSHIP_QUEST = 11147;

void checkQuestGuide() {
    CWindowManager::getInstance().tutorial.checkQuestGuide();
}

void takeList(const NotifyQuestList& notice) {
    QuestModel& quests = QuestModel::getInstance();
    switch (notice.m_type) {
        // No checkQuestGuide() here, because initQuestList() calls it itself.
        case QUEST_LIST_TYPE::QLT_INIT: return quests.initQuestList(notice.m_questVec);
        case QUEST_LIST_TYPE::QLT_ADD: quests.addQuestList(notice.m_questVec); return checkQuestGuide();
        default: CLog::log(fmt::format("未处理的新增任务列表类型：{}", notice.m_type), "QuestManager");
    }
}

}  // namespace

QuestManager::QuestManager() {
    // The handlers outlive this constructor. They may still capture `quests` by reference, since
    // it refers to the one static model.
    QuestModel& quests = QuestModel::getInstance();
    m_handlers += NetMsg::on<NotifyQuestList>(&takeList);
    m_handlers += NetMsg::on<NotifyQuestInfo>(
        [&](const NotifyQuestInfo& notice) { quests.updateQuest(notice.m_questInfo); });
    m_handlers += NetMsg::on<NotifyDeleteQuest>([&](const NotifyDeleteQuest& notice) {
        for (const u32 questId : notice.m_questIdVec)
            quests.deleteQuest(questId);
        // Once, after the whole batch is gone, so the tutorial doesn't judge a half-deleted list.
        checkQuestGuide();
    });
    m_handlers += NetMsg::on<NotifyCompleteQuest>([&](const NotifyCompleteQuest& notice) {
        quests.completeQuest(notice.m_questId);
        SoundTool::playUISoundEffect(ResPath::MP3_QUEST_COMPLETE);
        if (notice.m_questId == MEMBERSHIP_QUEST) tellPlayer(GameText::TIP_287);
    });
    m_handlers += NetMsg::on<NotifyCompleteQuestFail>([&](const NotifyCompleteQuestFail& notice) {
        if (const QuestTemplet* quest = QuestData::getTemplet(notice.m_questId)) tellPlayer(quest->szErrDesc);
        // Sent even if the quest has no template and so no tip: the views must offer the claim
        // again.
        quests.changed.send();
    });
}

}  // namespace kv
