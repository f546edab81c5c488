/*
 * Checks quests from both ends: the windows where players see and claim them, and the practice
 * server that counts deeds and grants rewards. Quests works on a PracticePlayer directly, so a
 * test can report deeds without playing them, then wait until QuestModel on the client shows the
 * new state. Answers take time to arrive, which is why run.until stands between a deed and its
 * check. The tests cover the windows in two languages, the way behind each go button, and rewards
 * that must be given only once.
 */
#include <gmock/gmock.h>

#include "app/GameRun.h"
#include "core/CWindowManager.h"
#include "core/GameText.h"
#include "core/Send.h"
#include "platform/display/List.h"
#include "player/CharModel.h"
#include "player/PackageItemModel.h"
#include "player/tables/MapTables.h"
#include "practice/answers/Quests.h"
#include "practice/answers/RechargeAnswers.h"
#include "progress/AwardMoneyNotEnoughView.h"
#include "progress/quests/QuestLinkType.h"
#include "progress/quests/QuestModel.h"
#include "progress/quests/QuestTool.h"
#include "progress/tables/QuestData.h"

namespace kv {
namespace {

using namespace QUEST_STATE_TYPE;

/// QST_NONE for a quest that the player doesn't have.
i32 stateOf(u32 questId) {
    // Quests of a chain disappear when their reward is taken and read as QST_NONE, while the gold
    // hand and the month card stay as QST_OVER. A test has to wait for the one that fits.
    const QuestInfo* quest = QuestModel::getInstance().getQuestInfo(questId);
    return quest ? i32(quest->m_nState) : QST_NONE;
}

constexpr u32 FIRST_BATTLE = 30020, SECOND_BATTLE = 30012, FIRST_POWER = 30003, POWER = 30030, SKILLS = 30015,
              TECH_CENTRE = 30004, GOLD_HAND = 30022, MONTH_CARD = 30007, BREAKFAST = 10014;

/// All windows, with what a player does there.
void walkThroughQuests(const GameRun::Options& options) {
    GameRun run(options);
    const auto shoot = [&](const std::string& name) { run.shoot("quests-" + options.language + "-" + name); };
    ASSERT_TRUE(run.goHomeAs("rich"));
    PracticePlayer& player = *run.server.findPlayer("rich");
    const CharModel& character = CharModel::getInstance();

    run.tap("btnExpand");
    run.tap("btnQuest");
    shoot("main");
    run.tap("btnGetReward");  // who is rich has the power for the next one, too
    ASSERT_TRUE(run.until([] { return stateOf(POWER) == QST_COMPLETE; }));
    run.step(2000);
    // Read after the pause, so that the first reward is already in and only the one for POWER can
    // change it.
    const i32 gold = character.gold;
    // The place is kept rather than the button, since the list is filled anew after a claim and
    // another quest's button may stand there.
    const Point reward = run.middleOf(*run.find("btnGetReward"));
    // The second tap comes before the list can change, so it tries to claim the same reward twice.
    run.doubleTap(reward);
    ASSERT_TRUE(run.until([] { return stateOf(POWER) == QST_NONE; }));
    run.tap(reward);  // another quest stands there now, which leads to the campaign
    EXPECT_TRUE(run.shows("lstQuest"));
    run.step(250);
    run.picture("quests-" + options.language + "-main-rewards");
    run.step(2000);
    EXPECT_EQ(character.gold, gold + i32(QuestData::getTemplet(POWER)->nRewardGolden)) << "given once";
    shoot("main-claimed");
    run.tap("btnClose");

    run.tap("btnDailyAct");
    EXPECT_EQ(stateOf(BREAKFAST), QST_COMPLETE);
    shoot("daily");
    run.tap("btnClose");

    run.tap("btnMonthcard");
    EXPECT_FALSE(run.shows("btnGetCash"));
    shoot("month-none");
    constexpr u32 MONTH_TIER = 300;
    // Credited on the server, as if the payment had gone through; the open window has to notice it
    // without being opened again.
    ASSERT_TRUE(creditRecharge(player, MONTH_TIER));
    ASSERT_TRUE(run.untilShown("btnGetCash"));
    shoot("month");
    const i32 cash = character.cash;
    run.tap("btnGetCash");
    // Unlike the quests of the main list, this one stays known after the claim, with a text in
    // place of the button.
    ASSERT_TRUE(run.until([&] { return stateOf(MONTH_CARD) == QST_OVER; }));
    EXPECT_EQ(character.cash, cash + 120);
    EXPECT_EQ(run.text("lblGetCash"), GameText::MONTHCARD_TIP3);
    shoot("month-claimed");
    run.tap("btnClose");
    EXPECT_FALSE(isOpen(WindowId::UI_MONTHCARD));

    // Put on the stage without the window manager, so the test listens for windowClose and takes
    // the notice off itself.
    const auto notice = std::make_shared<AwardMoneyNotEnoughView>();
    bool isClosed = false;
    const auto closing = notice->windowClose.listen([&] { isClosed = true; });
    run.stage()->add(notice);
    shoot("no-diamonds");
    run.tap("btnPay");
    EXPECT_TRUE(isClosed);
    GUITools::releaseChild(notice);
}

TEST(QuestsTest, WindowsInChinese) {
    walkThroughQuests({});
}
TEST(QuestsTest, WindowsInVietnameseOnASmallScreen) {
    walkThroughQuests({.language = "vi_VN", .width = 960, .height = 540});
}

TEST(QuestsTest, EachGoButtonLeadsToTheRightPlace) {
    using Link = QuestLinkType;
    struct Way {
        u32 link;
        // Left empty where the way leads to another game state, because windows are checked only
        // for MAIN.
        AnyWindow window;
        GameState state = GameState::MAIN;
        // True for windows that open above the quest list. For the other ways goQuest has to call
        // the callback, which closes the list.
        bool leavesQuestsOpen = false;
    };
    const Way WAYS[] = {
        {Link::OPEN_GOLD_HAND, WindowId::UI_GOLDHAND, GameState::MAIN, true},
        {Link::OPEN_EXPEDITION, WindowId::EXPEDITION_VIEW},
        {Link::OPEN_CHALLENG_BATTLE, WindowId::UI_CHALLENGE},
        {Link::OPEN_CHEST, WindowId::UI_CHEST, GameState::MAIN, true},
        {Link::OPEN_PVP_MATCH, {}, GameState::PVP_ROOM_LIST},
        {Link::OPEN_PVE_NORMAL_LASTCHAPTER, WindowId::INSTANCE},
        {Link::OPEN_PVE_HARD_LASTCHAPTER, WindowId::INSTANCE},
        {Link::OPEN_PVE_HERO_LASTCHAPTER, WindowId::INSTANCE},
        {Link::OPEN_LOSTTREASURE, {}, GameState::EARTH_MINE},
        {Link::OPEN_HEROTRAIN, {}, GameState::EARTH_MINE},
        {Link::OPEN_TANK_GARAGE, WindowId::UI_TANK, GameState::MAIN, true},
        {Link::OPEN_VIP_CHARGE, WindowId::UI_CHARGE_VIEW, GameState::MAIN, true},
        {Link::OPEN_VIP_PRIVILEGE, WindowId::UI_VIP_VIEW, GameState::MAIN, true},
        {Link::OPEN_TIANMA, WindowId::UI_TANK_INFO, GameState::MAIN, true},
        {Link::OPEN_CHARPOWER_RANK, WindowId::UI_CHAR_RANK, GameState::MAIN, true},
        {Link::OPEN_TANKPOWER_RANK, WindowId::UI_TANKTOP_RANK, GameState::MAIN, true},
    };
    GameRun run;
    ASSERT_TRUE(run.goHomeAs("rich"));
    for (const Way& way : WAYS) {
        const auto quests = QuestData::getAllTemplet();
        // Takes the first quest with this link, so the table must hold at least one for each way.
        // The assertion ends the whole test if it doesn't.
        const auto quest = std::ranges::find(quests, way.link, &QuestTemplet::nLinkType);
        ASSERT_NE(quest, quests.end()) << "no quest leads there: " << way.link;
        CWindowManager::getInstance().openWindow(WindowId::QUEST_VIEW, QUEST_TYPE::QTT_COMMON);
        QuestTool::goQuest((*quest)->nQuestId, [] { Send::sendMessage(MsgType::CLOSE_QUEST_VIEW); });
        run.step(100);
        EXPECT_EQ(GameViewData::getGameState(), way.state) << way.link;
        if (way.state == GameState::MAIN) {
            EXPECT_TRUE(isOpen(way.window)) << way.link;
            EXPECT_TRUE(CWindowManager::getInstance().isWindowOnTop(way.window)) << way.link;
        }
        EXPECT_EQ(isOpen(WindowId::QUEST_VIEW), way.leavesQuestsOpen) << way.link;
        // Each way starts from the main screen with nothing open, or a window left by the one
        // before could satisfy the checks.
        CWindowManager::getInstance().closeAllOpenedWindow();
        Send::sendMessage(MsgType::CHANGE_GAME_STATE, GameState::MAIN);
        run.step(100);
    }
}

TEST(QuestsTest, QuestsFillByWhatPlayersDo) {
    GameRun run;
    ASSERT_TRUE(run.goHomeAs("rich"));
    // From the quest to the gold hand, and back to the reward.
    run.tap("btnExpand");
    run.tap("btnDailyAct");
    EXPECT_EQ(stateOf(GOLD_HAND), QST_GOING);
    // Without a callback here: the daily window stays beneath the gold hand, and the claim below
    // goes through QuestTool instead of a button.
    QuestTool::goQuest(GOLD_HAND);
    ASSERT_TRUE(run.untilShown("btnConfirm"));
    run.step(500);
    run.tap("btnConfirm");
    ASSERT_TRUE(run.until([] { return stateOf(GOLD_HAND) == QST_COMPLETE; }));
    run.tap("btnClose");
    QuestTool::requestGetQuestReward(GOLD_HAND);
    ASSERT_TRUE(run.until([] { return stateOf(GOLD_HAND) == QST_OVER; }));
    // The quest is still in the model as QST_OVER, but the list for the daily window must leave it
    // out.
    EXPECT_THAT(QuestModel::getInstance().getQuestIdList(QUEST_TYPE::QTT_ACT_DAILY),
                testing::Not(testing::Contains(GOLD_HAND)));
}

TEST(QuestsTest, OneQuestLeadsToTheNextAndNothingIsGivenTwice) {
    GameRun run;
    run.goHome();
    const auto& players = run.server.players();
    // A new player has just been made by goHome and stands last in the list.
    PracticePlayer& player = *players.back();
    Quests deeds(player);
    std::string tips;
    // Tips are joined, so a second one would make the comparison with szErrDesc fail.
    const auto heard =
        Send::getMessage(MsgType::SHOW_SYSTEM_TIP_ON_UI, [&](const std::string& tip) { tips += tip; });

    run.tap("btnExpand");
    run.tap("btnQuest");
    EXPECT_EQ(stateOf(FIRST_BATTLE), QST_GOING);
    EXPECT_EQ(stateOf(SECOND_BATTLE), QST_NONE);
    // The quest is still going, so the server must refuse with the quest's own error text.
    QuestTool::requestGetQuestReward(FIRST_BATTLE);
    ASSERT_TRUE(run.until([&] { return !tips.empty(); }));
    EXPECT_EQ(tips, QuestData::getTemplet(FIRST_BATTLE)->szErrDesc);

    // Map 2025 belongs to SECOND_BATTLE, which the player doesn't have yet, and 2014 to
    // FIRST_BATTLE. Once the first reward is taken, the second quest must therefore appear
    // complete at once.
    deeds.count(CHECK_TYPE::CKT_BATTLE_MAP_ID_WIN, 2025);  // what was done before its quest came counts, too
    deeds.count(CHECK_TYPE::CKT_BATTLE_MAP_ID_WIN, 2014);
    ASSERT_TRUE(run.until([] { return stateOf(FIRST_BATTLE) == QST_COMPLETE; }));
    const i32 gold = CharModel::getInstance().gold;
    // The same claim twice and one for a quest that doesn't exist: together they may pay a single
    // reward.
    for (const u32 id : {FIRST_BATTLE, FIRST_BATTLE, 99'999U})
        QuestTool::requestGetQuestReward(id);
    ASSERT_TRUE(run.until([] { return stateOf(SECOND_BATTLE) == QST_COMPLETE; }));
    EXPECT_EQ(stateOf(FIRST_BATTLE), QST_NONE);
    // Gives the answers to the surplus claims time to arrive before the gold is compared.
    run.step(1000);
    EXPECT_EQ(CharModel::getInstance().gold, gold + i32(QuestData::getTemplet(FIRST_BATTLE)->nRewardGolden));
}

TEST(QuestsTest, WhatIsDoneComesIntoSightAndNothingElseMovesTheList) {
    GameRun run;
    run.goHome();
    Quests deeds(*run.server.players().back());
    run.tap("btnExpand");
    run.tap("btnQuest");
    const auto list = run.find<List>("lstQuest");
    const Point end = list->scrollRange();
    // If the list fitted on the screen, its end and its top would be the same position and the
    // checks below would prove nothing.
    ASSERT_GT(end.y, 0);
    list->setScrollPosition(end);
    deeds.count(CHECK_TYPE::CKT_UPGRADE_TANK_SKILL);
    ASSERT_TRUE(run.until([] { return QuestModel::getInstance().getQuestInfo(SKILLS)->m_nCheckCount == 1; }));
    // Mere progress, here a count of 1, must leave the player's scroll position alone.
    EXPECT_EQ(list->scrollPosition(), end);
    deeds.count(CHECK_TYPE::CKT_OPEN_UI, UI_TYPE::UI_RESEARCH_CENTER);
    ASSERT_TRUE(run.until([] { return stateOf(TECH_CENTRE) == QST_COMPLETE; }));
    // A quest that becomes complete brings the list back to the top, where Point() is the zero
    // position.
    EXPECT_EQ(list->scrollPosition(), Point());
}

TEST(QuestsTest, TwoRewardsMayBeGrantedAtOnce) {
    constexpr u32 CHESTS = 30006, ARENA = 30005, MATCH = 30017;  // each leads to the next
    GameRun run;
    ASSERT_TRUE(run.goHomeAs("rich"));
    Quests deeds(*run.server.findPlayer("rich"));
    // The deeds come first so that the claims below find complete quests, whether or not these
    // were there when the deeds were counted.
    deeds.count(CHECK_TYPE::CKT_OPEN_UI, UI_TYPE::UI_RESEARCH_CENTER);
    deeds.count(CHECK_TYPE::CKT_OPEN_CHEST, 0, 5);
    deeds.count(CHECK_TYPE::CKT_CHAR_BOOSTER_ATTACK, 0, 3);
    // The order matters: FIRST_POWER brings POWER, and CHESTS brings ARENA, so a later claim would
    // find no quest if it came earlier.
    for (const u32 id : {FIRST_POWER, POWER, TECH_CENTRE, CHESTS, ARENA})
        deeds.claim(id);
    deeds.count(CHECK_TYPE::CKT_JOIN_BATTLE);
    deeds.count(CHECK_TYPE::CKT_BATTLE_MAP_ID_WIN, 2014);
    ASSERT_TRUE(run.until([] { return stateOf(FIRST_BATTLE) == QST_COMPLETE; }));
    run.tap("btnExpand");
    run.tap("btnQuest");
    run.step(500);
    // Both claims are made without a step of the game between them, so the client has to take the
    // second change while its list is still busy with the first.
    deeds.claim(FIRST_BATTLE);
    deeds.claim(MATCH);  // its row has moved by now, and hasn't been filled again
    EXPECT_TRUE(run.until([] { return stateOf(MATCH) == QST_NONE; }));
}

}  // namespace
}  // namespace kv
