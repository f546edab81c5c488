/*
 * Keeps the player's quests by id, together with the order in which they arrived, and derives the
 * lists on display from both. New quests go through store(), which filters them by their template,
 * and each change is then announced by tell(): first the particular event, then `changed`. The
 * lists are computed anew at each call, so nothing has to be kept sorted. m_arrived holds the same
 * ids as m_quests, each once, and the two must be changed together.
 */
#include "progress/quests/QuestModel.h"

#include <algorithm>
#include <fmt/format.h>

#include "core/CLog.h"
#include "core/CWindowManager.h"
#include "core/GameDefine.h"
#include "core/GlobalData.h"
#include "progress/quests/QuestLinkType.h"
#include "progress/tables/QuestData.h"
#include "protocol/ProgressCodes.h"

namespace kv {

using namespace QUEST_TYPE;
using namespace QUEST_STATE_TYPE;

namespace {

/// The list in which quests of a type stand, called by one of its types; QTT_NONE: in none.
i32 listOf(i32 questType) {
    switch (questType) {
        case QTT_DAILY_FIZZ:
        case QTT_ACHIEVEMENT:
        case QTT_COMMON:
        case QTT_LATERAL:
        case QTT_PROMPT:
        case QTT_ONLINE:
        case QTT_DIRECT:
        case QTT_PRESENT: return questType;
        case QTT_RANK:
        case QTT_STABLE_DAILY:
        case QTT_ACT_DAILY:
        case QTT_ACT_SLICE:
        case QTT_ACT_CASH:
        case QTT_ACT_AWARD_LIMIT:
        case QTT_ACT_CYCLE: return QTT_ACT_DAILY;
        // Outside the Facebook app these quests are still stored, but stand in no list.
        case QTT_FACEBOOK: return GameDefine::isFacebookApp ? QTT_ACT_DAILY : QTT_NONE;
        default: return QTT_NONE;
    }
}

i32 listOf(const QuestTemplet* quest) {
    return quest ? listOf(i32(quest->nType)) : QTT_NONE;
}

/// Quests about money are left out where the servers have switched money off.
bool isBlocked(const QuestTemplet& quest) {
    const bool isAboutMoney = quest.nCheckType == CHECK_TYPE::CKT_PICK_CASH_BACK ||
                              quest.nCheckType == CHECK_TYPE::CKT_CHAR_VIP_LEVEL;
    return isAboutMoney && GlobalData::isBlockFunc();
}

}  // namespace

QuestModel& QuestModel::getInstance() {
    static QuestModel model;
    return model;
}

void QuestModel::initQuestList(const std::vector<QuestInfo>& quests) {
    // The steps of the tutorial that were shown are kept here; only reset() forgets them.
    m_quests.clear();
    m_arrived.clear();
    addQuestList(quests);
    CWindowManager::getInstance().tutorial.checkQuestGuide();
}

void QuestModel::addQuestList(const std::vector<QuestInfo>& quests) {
    for (const QuestInfo& quest : quests)
        store(quest);
    // One message for the whole batch, so the views don't refresh for each quest.
    tell(QuestEvent::QUEST_INIT);
}

void QuestModel::updateQuest(const QuestInfo& quest) {
    if (const auto known = m_quests.find(quest.m_nId); known != m_quests.end()) {
        // Overwritten in place: the quest keeps its position in m_arrived, and pointers from
        // getQuestInfo() see the new data.
        known->second = quest;
        return tell(QuestEvent::QUEST_UPDATE, quest.m_nId);
    }
    store(quest);
    tell(QuestEvent::QUEST_ADD, quest.m_nId);
}

void QuestModel::store(const QuestInfo& quest) {
    const QuestTemplet* known = QuestData::getTemplet(quest.m_nId);
    // Since a quest without a template never gets in, getQuestIdList() can use the templates of
    // its ids without a check for null.
    if (!known) return CLog::log(fmt::format("无效的任务id:{}", quest.m_nId), "QuestModel");
    if (isBlocked(*known)) return;
    // Only logged, not refused: getQuestInfo() will find the quest, though no list shows it.
    if (listOf(known) == QTT_NONE) CLog::log(fmt::format("未分类的任务ID：{}", quest.m_nId), "QuestModel");
    // `second` is true only for a new id. One that comes again replaces the data but isn't entered
    // in m_arrived twice.
    if (m_quests.insert_or_assign(quest.m_nId, quest).second) m_arrived.push_back(quest.m_nId);
}

void QuestModel::deleteQuest(u32 questId) {
    if (m_quests.erase(questId) == 0) return;
    std::erase(m_arrived, questId);
    // A quest that stood in no list goes silently, without even `changed`, as no list looks
    // different.
    if (listOf(QuestData::getTemplet(questId)) != QTT_NONE) tell(QuestEvent::QUEST_DELETE, questId);
}

void QuestModel::completeQuest(u32 questId) {
    // QST_DRAWING is neither claimable nor over, so the quest moves from the front group to the
    // middle one in sortQuestByHeft().
    if (const auto quest = m_quests.find(questId); quest != m_quests.end())
        quest->second.m_nState = QST_DRAWING;
    tell(QuestEvent::QUEST_COMPLETE, questId);
}

std::vector<u32> QuestModel::questsOfList(i32 list) const {
    std::vector<u32> ids;
    for (const u32 id : m_arrived)
        if (listOf(QuestData::getTemplet(id)) == list) ids.push_back(id);
    return ids;
}

std::vector<u32> QuestModel::getQuestIdList(i32 questType) const {
    const auto templet = [](u32 id) { return QuestData::getTemplet(id); };
    std::vector<u32> ids;
    switch (questType) {
        case QTT_COMMON:
        case QTT_LATERAL:
        case QTT_ACHIEVEMENT:
        case QTT_PROMPT:
        case QTT_ONLINE: return sortQuestByHeft(questsOfList(questType));
        case QTT_DAILY_FIZZ:
            ids = questsOfList(questType);
            std::ranges::sort(ids);
            return ids;
        case QTT_DIRECT: return questsOfList(questType);
        case QTT_PRESENT:
            ids = questsOfList(questType);
            // The smallest target comes first, and equal ones stay in order of arrival: targets 7,
            // 3, 3 give 3, 3, 7.
            std::ranges::stable_sort(ids, {}, [&](u32 id) { return templet(id)->nCheckCount; });
            return ids;
        case QTT_ACT_CASH:
            // Cash quests stand in the shared list of activities, so they are picked out by their
            // own type. Those that are over stay in.
            ids = questsOfList(QTT_ACT_DAILY);
            std::erase_if(ids, [&](u32 id) { return templet(id)->nType != QTT_ACT_CASH; });
            return sortQuestByHeft(ids);
        case QTT_RANK:
        case QTT_STABLE_DAILY:
        case QTT_ACT_DAILY:
        case QTT_ACT_SLICE:
        case QTT_ACT_CYCLE:
        case QTT_FACEBOOK:
            // The month card stays in sight when the day's diamonds were taken.
            ids = questsOfList(QTT_ACT_DAILY);
            // at() can't fail here, because the ids come from m_arrived and so are in m_quests.
            std::erase_if(ids, [&](u32 id) {
                return m_quests.at(id).m_nState == QST_OVER &&
                       templet(id)->nLinkType != QuestLinkType::OPEN_VIP_CHARGE;
            });
            return sortQuestByHeft(ids);
        default:
            CLog::log(fmt::format("未处理的获取任务ID列表类型：{}", questType), "QuestModel");
            return ids;
    }
}

std::vector<u32> QuestModel::sortQuestByHeft(std::vector<u32> questIds) const {
    const auto place = [this](u32 id) {
        const QuestInfo* quest = getQuestInfo(id);
        const QuestTemplet* known = QuestData::getTemplet(id);
        const u32 state = quest ? quest->m_nState : QST_NONE;
        const int group = state == QST_COMPLETE ? 0 : state == QST_OVER ? 2 : 1;
        // Pairs compare by group first, then by negated heft, so the heavier quest leads. A
        // claimable quest of heft 5, running ones of 20 and 70 and a finished one of 90 give the
        // order 5, 70, 20, 90. The cast to i64 comes before the minus, which would wrap in an
        // unsigned type.
        return std::pair(group, -i64(known ? known->nHeft : 0));
    };
    std::ranges::stable_sort(questIds, {}, place);
    return questIds;
}

const QuestInfo* QuestModel::getQuestInfo(u32 questId) const {
    // The pointer belongs to the map. It lasts until the quest is deleted or the lists are
    // cleared, so callers shouldn't keep it across notices.
    const auto quest = m_quests.find(questId);
    return quest == m_quests.end() ? nullptr : &quest->second;
}

std::vector<QuestInfo> QuestModel::getAllQuest() const {
    std::vector<QuestInfo> all;
    for (const auto& [id, quest] : m_quests)
        all.push_back(quest);
    return all;
}

bool QuestModel::isQuestGuide(u32 id, u32 state, u32 step) const {
    // Only the last step set is stored for a quest and state: after step 3, steps 1 to 3 count as
    // shown and step 4 doesn't.
    const auto shown = m_guideSteps.find({id, state});
    return shown != m_guideSteps.end() && shown->second >= step;
}

// Sends no event, so views that are still open don't hear of it.
void QuestModel::reset() {
    m_guideSteps.clear();
    m_quests.clear();
    m_arrived.clear();
}

}  // namespace kv
