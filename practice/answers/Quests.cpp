/*
 * Works out a player's quests afresh from the quest table whenever they are needed, so no quest
 * has a stored state. What is stored is deeds and claims, on one page that lasts and one for
 * today, and the list the client was last told. Deeds arrive through count, after which
 * tellChanges compares a fresh present() with the told list and sends the differences. A claim is
 * noted, paid out and then told in the same way. Until tellAll has sent a first list, tellChanges
 * stays silent.
 */
#include "practice/answers/Quests.h"

#include <algorithm>
#include <fmt/format.h>

#include "core/CTime.h"
#include "practice/answers/Quartermaster.h"
#include "progress/quests/QuestRewards.h"
#include "progress/tables/QuestData.h"
#include "protocol/EconomyCodes.h"

namespace kv {

namespace {

using namespace CHECK_TYPE;
using namespace QUEST_STATE_TYPE;
using namespace QUEST_TYPE;

bool isDaily(const QuestTemplet& quest) {
    return quest.nType == QTT_STABLE_DAILY || quest.nType == QTT_ACT_DAILY;
}

/// Main quests are gone when they are over; activities stay until the next day.
bool isForgotten(const QuestTemplet& quest) {
    return quest.nType == QTT_COMMON || quest.nType == QTT_DIRECT;
}

/// The check's id names the hours: 1214 is from 12 to 14 o'clock.
bool isWithin(u32 hours) {
    const u32 now = u32(std::stoi(CTime::utc2Date(serverSecond(), "J")));
    // The end hour lies outside: 1214 lets 12 and 13 pass, but not 14. The first hour must be the
    // smaller one, so a range can't run over midnight.
    return now >= hours / 100 && now < hours % 100;
}

}  // namespace

void Quests::count(i32 checkType, u32 id, u32 times) {
    lookAtTheClock();
    for (Page* page : {&m_book.ever, &*m_book.today}) {
        // Both pages get every deed, and pageOf decides later which one a quest reads. With id 7
        // and times 2, the keys {type, 0} and {type, 7} each grow by 2; with id 0 they would be
        // the same key, so the second line is skipped to avoid counting twice.
        page->deeds[{checkType, 0}] += times;
        if (id != 0) page->deeds[{checkType, id}] += times;
    }
    tellChanges();
}

// Sets the deed to 1 instead of adding, so it may run as often as it likes. It is called before
// quests are presented, because being there at the hour is an event that nobody reports.
void Quests::lookAtTheClock() {
    for (const QuestTemplet* quest : QuestData::getAllTemplet())
        if (quest->nCheckType == CKT_LOGIN_IN_TIME_RANGE && isWithin(quest->nCheckId))
            m_book.today->deeds[{CKT_LOGIN_IN_TIME_RANGE, quest->nCheckId}] = 1;
}

// ---- how they stand

Quests::Page& Quests::pageOf(const QuestTemplet& quest) const {
    // The method is const, yet the page may be changed through it, since m_book is a reference.
    // claim and passTutorial rely on that.
    return isDaily(quest) ? *m_book.today : m_book.ever;
}

bool Quests::isClaimed(const QuestTemplet& quest) const {
    return pageOf(quest).claimed.contains(quest.nQuestId);
}

/// A quest comes at its level, and after the one that leads to it.
bool Quests::isOffered(const QuestTemplet& quest) const {
    if (m_player.part<Commander>().character.level < quest.nLevelMin) return false;
    if (isForgotten(quest) && isClaimed(quest)) return false;
    // The table names the following quest as text, so the number is turned into text to compare.
    // Quest 12 stays hidden while a quest whose szNextQuestId is "12" is unclaimed; a quest that
    // none leads to passes.
    const std::string id = fmt::to_string(quest.nQuestId);
    return std::ranges::none_of(QuestData::getAllTemplet(), [&](const QuestTemplet* before) {
        return before->szNextQuestId == id && !isClaimed(*before);
    });
}

u32 Quests::progressOf(const QuestTemplet& quest) const {
    const Commander& commander = m_player.part<Commander>();
    const CHAR_BASIC& character = commander.character;
    switch (quest.nCheckType) {
        case CKT_LOGIN: return 1;
        case CKT_LEVEL: return character.level;
        // Negative values become 0 first, as the cast to unsigned would make them huge.
        case CKT_BT_LEVEL: return u32(std::max(character.milExp, 0));
        case CKT_CHAR_VIP_LEVEL: return commander.vipLevel();
        // Yields 1 while the end of the month card lies ahead, otherwise 0.
        case CKT_PICK_CASH_BACK: return character.cashback_time > serverSecond();
        default: break;
    }
    const Deeds& deeds = pageOf(quest).deeds;
    const auto done = deeds.find({i32(quest.nCheckType), quest.nCheckId});
    return done == deeds.end() ? 0 : done->second;
}

Quests::QuestList Quests::present() const {
    QuestList quests;
    for (const QuestTemplet* quest : QuestData::getAllTemplet()) {
        if (!isOffered(*quest)) continue;
        // With nCheckCount 3 and 5 deeds the client sees 3. Because of the cap, further deeds
        // leave the entry unchanged and tellChanges sends nothing more about it.
        const u32 progress = std::min(progressOf(*quest), quest->nCheckCount);
        const i32 state = isClaimed(*quest)                ? QST_OVER
                          : progress >= quest->nCheckCount ? QST_COMPLETE
                                                           : QST_GOING;
        quests[quest->nQuestId] = {
            .m_nId = quest->nQuestId, .m_nState = u32(state), .m_nCheckCount = progress};
    }
    return quests;
}

// ---- what the player hears

void Quests::tellAll() {
    lookAtTheClock();
    NotifyQuestList notice{.m_type = QUEST_LIST_TYPE::QLT_INIT};
    for (const auto& [id, quest] : m_book.told.emplace(present()))
        notice.m_questVec.push_back(quest);
    m_player.tell(notice);
}

void Quests::tellChanges() {
    if (!m_book.told) return;
    lookAtTheClock();
    // The new list is in place before anything is sent, and the old one is kept for comparing.
    // Quests that went or came are gathered in one message each, while a changed one gets its own.
    const QuestList before = std::exchange(*m_book.told, present());
    const QuestList& now = *m_book.told;
    NotifyDeleteQuest gone;
    for (const auto& [id, quest] : before)
        if (!now.contains(id)) gone.m_questIdVec.push_back(id);
    if (!gone.m_questIdVec.empty()) m_player.tell(gone);
    NotifyQuestList added{.m_type = QUEST_LIST_TYPE::QLT_ADD};
    for (const auto& [id, quest] : now) {
        const auto known = before.find(id);
        if (known == before.end())
            added.m_questVec.push_back(quest);
        else if (known->second.m_nState != quest.m_nState ||
                 known->second.m_nCheckCount != quest.m_nCheckCount)
            m_player.tell(NotifyQuestInfo{.m_questInfo = quest});
    }
    if (!added.m_questVec.empty()) m_player.tell(added);
}

// Only marks the quests as claimed: no reward is paid and nothing is sent. Quests that follow them
// are offered from then on, if the level allows.
void Quests::passTutorial() {
    for (const QuestTemplet* quest : QuestData::getAllTemplet())
        if (quest->nGoingDtID != 0 || quest->nCompleteDtID != 0)
            pageOf(*quest).claimed.insert(quest->nQuestId);
}

void Quests::claim(u32 questId) {
    lookAtTheClock();
    const QuestTemplet* quest = QuestData::getTemplet(questId);
    // A second tap on the button, while the first one was on its way, is no mistake to speak of.
    if (quest && isClaimed(*quest)) return;
    // An id that is unknown, not offered or not complete ends in the failure notice below. Whoever
    // passes is in the list, so quest can't be null after this check.
    const QuestList quests = present();
    const auto claimed = quests.find(questId);
    if (claimed == quests.end() || claimed->second.m_nState != QST_COMPLETE)
        return m_player.tell(NotifyCompleteQuestFail{.m_questId = questId});
    // Noted before tellChanges runs, which then finds the quest over or gone and its follower
    // offered.
    pageOf(*quest).claimed.insert(questId);
    m_player.tell(NotifyCompleteQuest{.m_questId = questId});
    give(*quest);
    tellChanges();
}

void Quests::give(const QuestTemplet& quest) {
    Quartermaster stores(m_player);
    for (const AwardItemStruct& reward : rewardsOf(quest, m_player.part<Commander>().vipLevel())) {
        switch (reward.m_awardtype) {
            case AwardItemStruct::AWARD_TYPE_EXP: stores.addExperience(reward.m_count); break;
            case AwardItemStruct::AWARD_TYPE_THEW: stores.addStamina(reward.m_count); break;
            case AwardItemStruct::AWARD_TYPE_ITEM:
                stores.addItem(u32(reward.m_itemId), reward.m_count);
                break;
            // Any other award type is paid as money of the kind in m_moneytype.
            default: stores.addMoney(reward.m_moneytype, reward.m_count, COIN_OPERATE::QUEST_AWARD);
        }
    }
}

}  // namespace kv
