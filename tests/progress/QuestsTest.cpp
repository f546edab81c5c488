/*
 * Plays the server through a fake link and checks what the quest model tells its listeners, how it
 * orders its lists, and what the quest helpers send, open or refuse. The fixture writes model
 * events, system tips and calls of the tutorial hook as words into one string, so a test can
 * compare both their content and their order. A test usually calls give(), which fills the quest
 * table and then sends the matching notice, and takes the collected words with newEvents().
 */
#include <gmock/gmock.h>

#include "core/CLog.h"
#include "core/CWindowManager.h"
#include "core/GameText.h"
#include "core/GlobalData.h"
#include "core/LoadRows.h"
#include "core/Send.h"
#include "core/tables/ExpressionData.h"
#include "platform/io/Device.h"
#include "player/tables/ItemTables.h"
#include "progress/quests/QuestLinkType.h"
#include "progress/quests/QuestManager.h"
#include "progress/quests/QuestModel.h"
#include "progress/quests/QuestRewards.h"
#include "progress/quests/QuestTool.h"
#include "progress/tables/QuestData.h"
#include "support/FakeLink.h"

namespace kv {
namespace {

using namespace QUEST_TYPE;
using namespace QUEST_STATE_TYPE;
using namespace CHECK_TYPE;
using testing::ElementsAre;
using testing::IsEmpty;

/// A quest of the table, with the state and the progress in which the player has it.
struct Given {
    // Tests fill these fields by position, so their order matters: {2, QTT_STABLE_DAILY, QST_OVER,
    // 8, link} means id, type, state, heft and link. Moving a field would silently change the
    // meaning of those lists.
    u32 id{};
    i32 type{};
    i32 state = QST_GOING;
    u32 heft = 0, link = 0;
    i32 check = 0;
    // The wanted count goes into the table row and the done count into the server's notice; left
    // out, they make a quest that wants 1 and has 0.
    u32 checkId = 0, wanted = 1, done = 0;
};

struct QuestsTest : testing::Test {
    QuestsTest() {
        // The hook writes into the same string as the events, which shows that the tutorial looks
        // after the event and not before it.
        CWindowManager::getInstance().tutorial.checkQuestGuide = [this] { events += "guide "; };
        // Makes a listener that writes its name and the id without a gap: "update" for quest 2
        // becomes "update2 ".
        const auto hear = [this](const char* name) {
            return [this, name](u32 id) { events += fmt::format("{}{} ", name, id); };
        };
        heard += quests.getMessage(QuestEvent::QUEST_INIT, [this] { events += "init "; });
        heard += quests.getMessage(QuestEvent::QUEST_ADD, hear("add"));
        heard += quests.getMessage(QuestEvent::QUEST_DELETE, hear("delete"));
        heard += quests.getMessage(QuestEvent::QUEST_UPDATE, hear("update"));
        heard += quests.getMessage(QuestEvent::QUEST_COMPLETE, hear("complete"));
        heard += Send::getMessage(MsgType::SHOW_SYSTEM_TIP_ON_UI,
                                  [this](const std::string& text) { events += text + " "; });
    }

    static QuestInfo info(const Given& quest) {
        return {.m_nId = quest.id, .m_nState = u32(quest.state), .m_nCheckCount = quest.done};
    }
    /// Fills the table, and lets the server tell these quests.
    void give(const std::vector<Given>& all, i32 kind = QUEST_LIST_TYPE::QLT_INIT) {
        std::string rows;
        NotifyQuestList notice{.m_type = kind};
        for (const Given& quest : all) {
            rows += fmt::format(
                "<r><nQuestId>{}</nQuestId><nType>{}</nType><nHeft>{}</nHeft><nLinkType>{}</nLinkType>"
                "<nCheckType>{}</nCheckType><nCheckId>{}</nCheckId><nCheckCount>{}</nCheckCount>"
                "<szErrDesc>refused{}</szErrDesc></r>",
                quest.id, quest.type, quest.heft, quest.link, quest.check, quest.checkId, quest.wanted,
                quest.id);
            notice.m_questVec.push_back(info(quest));
        }
        // The table comes first, because the model looks up the quests of a notice in it: a quest
        // without a row can't be found by getQuestInfo.
        loadRows<QuestData>(rows);
        link.tell(notice);
    }
    // Hands out the words and empties the string, so the next check sees only what happened since.
    std::string newEvents() { return std::exchange(events, ""); }

    FakeLink link;
    QuestManager manager;
    QuestModel& quests = QuestModel::getInstance();
    std::string events;
    // The last member is destroyed first, so the subscriptions go while the string that their
    // listeners write to still exists.
    Subscriptions heard;
};

TEST_F(QuestsTest, EachNoticeTellsWhatHasChangedAndWhenTheTutorialLooks) {
    // Set before the first list arrives, to show that an initial list leaves the remembered step
    // alone.
    quests.setGuideQuest(1, QST_GOING, 3);
    give({{1, QTT_COMMON}, {2, QTT_COMMON}, {3, QTT_NONE}, {11147, QTT_STABLE_DAILY}});
    EXPECT_EQ(newEvents(), "init guide ");
    EXPECT_TRUE(quests.isQuestGuide(1, QST_GOING, 2)) << "new quests don't begin the tutorial anew";

    const auto update = [&](u32 id, i32 state) {
        link.tell(NotifyQuestInfo{.m_questInfo = {.m_nId = id, .m_nState = u32(state)}});
    };
    update(2, QST_COMPLETE);
    EXPECT_EQ(newEvents(), "update2 ");
    // An update for an id that the model doesn't hold is announced as an addition, even if the
    // table has no row for it.
    update(99, QST_GOING);
    EXPECT_EQ(newEvents(), "add99 ");
    EXPECT_EQ(quests.getQuestInfo(99), nullptr) << "the table doesn't know it";

    link.tell(NotifyCompleteQuest{.m_questId = 2});
    link.tell(NotifyCompleteQuest{.m_questId = 99});
    EXPECT_EQ(newEvents(), "complete2 complete99 ");
    // Completing doesn't remove the quest; it stays in the model and its state moves on to
    // QST_DRAWING.
    EXPECT_EQ(quests.getQuestInfo(2)->m_nState, u32(QST_DRAWING));
    link.tell(NotifyCompleteQuest{.m_questId = 11147});
    EXPECT_EQ(newEvents(), "complete11147 " + std::string(GameText::TIP_287) + " ");
    bool isRefreshed = false;
    heard += quests.changed.listen([&] { isRefreshed = true; });
    // A refusal signals a change, so that views refresh, and shows szErrDesc from the quest's row,
    // here "refused1". Quest 99 has no row and so adds no text.
    link.tell(NotifyCompleteQuestFail{.m_questId = 1});
    EXPECT_TRUE(isRefreshed) << "the reward can be asked for again";
    link.tell(NotifyCompleteQuestFail{.m_questId = 99});
    EXPECT_EQ(newEvents(), "refused1 ");

    // Three ids give one deletion event and a single look of the tutorial: quest 3 has type
    // QTT_NONE, and quest 99 isn't in the table.
    link.tell(NotifyDeleteQuest{.m_questIdVec = {2, 3, 99}});
    EXPECT_EQ(newEvents(), "delete2 guide ") << "nobody lists the third";
    // Added quests are announced with the same event as an initial list. A kind that is neither,
    // such as 7, changes nothing and stays silent.
    link.tell(NotifyQuestList{.m_questVec = {{.m_nId = 2}}, .m_type = QUEST_LIST_TYPE::QLT_ADD});
    EXPECT_EQ(newEvents(), "init guide ");
    link.tell(NotifyQuestList{.m_questVec = {{.m_nId = 3}}, .m_type = 7});
    EXPECT_EQ(newEvents(), "");
    EXPECT_EQ(quests.getQuestInfo(3), nullptr);
}

TEST_F(QuestsTest, ListsKeepTheirOwnOrder) {
    // Each type sorts by its own rule. The fizz list goes by id. The common list goes by state
    // first, claimable before going, drawing and over, and within a state by falling heft, so 12
    // with 20 stands before 11 with 10, and 14 comes last in spite of its 99. The direct list
    // keeps 22 ahead of 21 although 21 is claimable. The present list goes by rising wanted count:
    // 1, 3, 5.
    give({{7, QTT_DAILY_FIZZ},
          {3, QTT_DAILY_FIZZ},
          {5, QTT_DAILY_FIZZ},
          {11, QTT_COMMON, QST_COMPLETE, 10},
          {12, QTT_COMMON, QST_COMPLETE, 20},
          {13, QTT_COMMON, QST_GOING, 50},
          {14, QTT_COMMON, QST_OVER, 99},
          {15, QTT_COMMON, QST_DRAWING, 30},
          {22, QTT_DIRECT, QST_GOING, 1},
          {21, QTT_DIRECT, QST_COMPLETE, 9},
          {31, QTT_PRESENT, QST_GOING, 0, 0, 0, 0, 5},
          {32, QTT_PRESENT, QST_GOING, 0, 0, 0, 0, 1},
          {33, QTT_PRESENT, QST_GOING, 0, 0, 0, 0, 3},
          {34, QTT_FACEBOOK}});
    EXPECT_THAT(quests.getQuestIdList(QTT_DAILY_FIZZ), ElementsAre(3, 5, 7));
    EXPECT_THAT(quests.getQuestIdList(QTT_COMMON), ElementsAre(12, 11, 13, 15, 14));
    EXPECT_THAT(quests.getQuestIdList(QTT_DIRECT), ElementsAre(22, 21));
    EXPECT_THAT(quests.getQuestIdList(QTT_PRESENT), ElementsAre(32, 33, 31));
    EXPECT_THAT(quests.getQuestIdList(QTT_FACEBOOK), IsEmpty());
    EXPECT_TRUE(quests.getQuestInfo(34));
}

TEST_F(QuestsTest, ActivitiesShareOneList) {
    // Six types answer with the same merged list: claimable 3, then going 4, then finished 2. The
    // finished quests 1 and 5 are left out of it, though 5 still stands in the cash type's own
    // list. Quest 4 shows up only in the merged list, as asking for its own type gives nothing.
    give({{1, QTT_ACT_DAILY, QST_OVER, 9},
          {2, QTT_STABLE_DAILY, QST_OVER, 8, QuestLinkType::OPEN_VIP_CHARGE},
          {3, QTT_ACT_CASH, QST_COMPLETE, 7},
          {4, QTT_ACT_AWARD_LIMIT, QST_GOING, 6},
          {5, QTT_ACT_CASH, QST_OVER, 5}});
    for (const i32 type :
         {QTT_ACT_DAILY, QTT_RANK, QTT_ACT_SLICE, QTT_FACEBOOK, QTT_ACT_CYCLE, QTT_STABLE_DAILY})
        EXPECT_THAT(quests.getQuestIdList(type), ElementsAre(3, 4, 2)) << type;
    EXPECT_THAT(quests.getQuestIdList(QTT_ACT_CASH), ElementsAre(3, 5));
    EXPECT_THAT(quests.getQuestIdList(QTT_ACT_AWARD_LIMIT), IsEmpty());
    EXPECT_TRUE(QuestTool::hasQuestComplete(QTT_STABLE_DAILY));
    EXPECT_FALSE(QuestTool::hasQuestComplete(QTT_COMMON));
    // Quest 2 is the one whose link is OPEN_VIP_CHARGE. The check below is false while its state
    // is QST_OVER and true once an update makes it QST_COMPLETE.
    EXPECT_EQ(QuestTool::getMonthcardQuestInfo()->m_nId, 2U);
    EXPECT_FALSE(QuestTool::checkTodayMonthcardQuestComplete());
    link.tell(NotifyQuestInfo{.m_questInfo = {.m_nId = 2, .m_nState = QST_COMPLETE}});
    EXPECT_TRUE(QuestTool::checkTodayMonthcardQuestComplete());
}

TEST_F(QuestsTest, WhereMoneyIsSwitchedOffNoQuestSpeaksOfIt) {
    device().facts.isDevelopment = true;
    GlobalData::androidFuncBlock = true;
    // Quests 1 and 2 are checked by VIP level and by cash back, so the model doesn't take them in:
    // quest 1 can't even be found by its id.
    give({{1, QTT_COMMON, QST_GOING, 0, 0, CKT_CHAR_VIP_LEVEL},
          {2, QTT_COMMON, QST_GOING, 0, 0, CKT_PICK_CASH_BACK},
          {3, QTT_COMMON}});
    EXPECT_THAT(quests.getQuestIdList(QTT_COMMON), ElementsAre(3));
    EXPECT_EQ(quests.getQuestInfo(1), nullptr);
}

TEST_F(QuestsTest, TheTutorialRemembersTheLastStepOfEachState) {
    quests.setGuideQuest(1, 2, 3);
    EXPECT_TRUE(quests.isQuestGuide(1, 2, 2));
    EXPECT_FALSE(quests.isQuestGuide(1, 2, 4));
    EXPECT_FALSE(quests.isQuestGuide(1, 3, 1));
    // A later call overwrites the remembered step, even with a lower number: after 3 step 2 counts
    // as guided, after 1 it no longer does.
    quests.setGuideQuest(1, 2, 1);
    EXPECT_FALSE(quests.isQuestGuide(1, 2, 2));
    quests.reset();
    EXPECT_FALSE(quests.isQuestGuide(1, 2, 1));
}

TEST_F(QuestsTest, TheServerHearsOfAScreenOnceAndOnlyIfAQuestAsks) {
    give({{1, QTT_COMMON, QST_COMPLETE, 0, 0, CKT_OPEN_UI, UI_TYPE::UI_TANK}});
    QuestTool::notifyOpenUI(UI_TYPE::UI_TANK);
    EXPECT_FALSE(link.sent<RequestOpenUI>()) << "its reward already waits";
    // Two going quests ask for the same screen, yet one request must be enough. Reading a message
    // with sent() takes it off the link, so the second read comes back empty if nothing was sent
    // twice.
    give({{1, QTT_COMMON, QST_COMPLETE, 0, 0, CKT_OPEN_UI, UI_TYPE::UI_TANK},
          {2, QTT_COMMON, QST_GOING, 0, 0, CKT_OPEN_UI, UI_TYPE::UI_TANK},
          {3, QTT_COMMON, QST_GOING, 0, 0, CKT_OPEN_UI, UI_TYPE::UI_TANK}});
    QuestTool::notifyOpenUI(UI_TYPE::UI_MAIN);
    EXPECT_FALSE(link.sent<RequestOpenUI>());
    QuestTool::notifyOpenUI(UI_TYPE::UI_TANK);
    EXPECT_EQ(link.sent<RequestOpenUI>()->m_nUIType, UI_TYPE::UI_TANK);
    EXPECT_FALSE(link.sent<RequestOpenUI>());
}

TEST_F(QuestsTest, MainQuestsThatHaveComeFurthest) {
    const auto quest = [](u32 id, u32 done, u32 wanted) {
        return Given{.id = id, .type = QTT_COMMON, .wanted = wanted, .done = done};
    };
    // The shares are 2/2, 3/4, 1/4 and 1/9 for quests 3, 2, 1 and 6, and the default call stops
    // after these four. Quest 4 has done nothing, and quest 5 wants 0, which would give no share
    // to compute; both appear only when more are asked for.
    give({quest(1, 1, 4), quest(2, 3, 4), quest(3, 2, 2), quest(4, 0, 5), quest(5, 3, 0), quest(6, 1, 9)});
    EXPECT_THAT(QuestTool::getCompleteQuestList(), ElementsAre(3, 2, 1, 6));
    EXPECT_EQ(QuestTool::getCompleteQuestList(9).size(), 6U) << "one that asks for nothing, too";
}

TEST_F(QuestsTest, LinksThatLeadNowhereDoNothing) {
    give({{1, QTT_COMMON, QST_GOING, 0, QuestLinkType::OPEN_PACKAGE},
          {2, QTT_COMMON, QST_GOING, 0, QuestLinkType::OPEN_CHALLENG_BATTLE}});
    std::string order;
    heard += Send::getMessage(MsgType::OPEN_CHALLENGE_VIEW, [&] { order += "arena "; });
    const auto close = [&] { order += "close "; };
    // This link has no handler, so the click is logged and the close callback isn't run: the
    // player keeps the window from which nothing could be opened.
    QuestTool::goQuest(1, close);
    EXPECT_EQ(order, "");
    EXPECT_THAT(CLog::infoList().front(), testing::HasSubstr("未处理的任务连接类型：16"));
    QuestTool::goQuest(99, close);
    EXPECT_EQ(order, "");
    // The old window closes before the new view opens. The callback may also be left out, as the
    // last call shows.
    QuestTool::goQuest(2, close);
    EXPECT_EQ(order, "close arena ");
    QuestTool::goQuest(2);
    EXPECT_EQ(order, "close arena arena ");
}

TEST_F(QuestsTest, RewardsStandInTheirOrder) {
    using Award = AwardItemStruct;
    loadRows<ItemTempletData>("<r><nItemId>7</nItemId></r><r><nItemId>40100</nItemId></r>");
    // With VIP level 2 the script gives 2*2+1.9 = 5.9, which is cut down to the 5 items at the end
    // of the list.
    loadRows<ExpressionData>("<r><nId>52</nId><szScript>VAL1=A:VIP*2+1.9</szScript></r>");
    // Item 8 has no row in the item table and is skipped without leaving a gap; item 7 follows
    // with its count of 3.
    QuestTemplet quest{.nQuestId = 10014, .nRewardGolden = 100, .iThew = 5, .nItemId1 = 8, .nItemId2 = 7};
    quest.nItemCount2 = 3;
    std::vector<std::pair<i32, i32>> shown;
    for (const Award& reward : rewardsOf(quest, 2))
        shown.emplace_back(reward.m_awardtype, reward.m_count);
    EXPECT_THAT(shown,
                ElementsAre(std::pair(Award::AWARD_TYPE_THEW, 5), std::pair(Award::AWARD_TYPE_MONEY, 100),
                            std::pair(Award::AWARD_TYPE_ITEM, 3), std::pair(Award::AWARD_TYPE_ITEM, 5)))
        << "nobody knows the first item; the last ones are sweep tickets";
}

TEST_F(QuestsTest, AClaimOverALostLinkSaysSo) {
    EXPECT_TRUE(QuestTool::requestGetQuestReward(5));
    EXPECT_EQ(link.sent<RequestCompleteQuest>()->m_nQuestId, 5U);
    link.setUp(false);
    // Throws away whatever was written until now, so only the message about the failed claim is
    // compared.
    newEvents();
    EXPECT_FALSE(QuestTool::requestGetQuestReward(6));
    EXPECT_EQ(newEvents(), std::string(GameText::SYS_1) + " ");
}

}  // namespace
}  // namespace kv
