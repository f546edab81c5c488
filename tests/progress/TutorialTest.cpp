#include <fmt/format.h>
#include <gtest/gtest.h>

#include "core/CLog.h"
#include "core/CWindowManager.h"
#include "core/GUITools.h"
#include "core/GameDefine.h"
#include "core/LoadRows.h"
#include "core/Send.h"
#include "net/Waiting.h"
#include "platform/io/Device.h"
#include "player/CharModel.h"
#include "player/TankInstanceModel.h"
#include "progress/quests/QuestModel.h"
#include "progress/tables/QuestData.h"
#include "progress/tutorial/ConditionGuideTool.h"
#include "progress/tutorial/DirectTipView.h"
#include "progress/tutorial/HelpTipsFrame.h"
#include "progress/tutorial/QuestGuideTool.h"
#include "progress/tutorial/QuestGuideView.h"
#include "protocol/ChapterMessages.h"
#include "protocol/EconomyCodes.h"
#include "protocol/ProgressCodes.h"
#include "shell/GameView.h"
#include "shell/ShellNeeds.h"
#include "shell/home/HomeNeeds.h"
#include "support/Drive.h"
#include "support/FakeLink.h"
#include "theme/MessageBoxFrame.h"

namespace kv {
namespace {

using namespace QUEST_STATE_TYPE;

/// A screen of the player's own, with one thing to press, on which a small one does something else.
struct Home : Node, IMenu {
    // The building covers 100 to 300 across and 100 to 200 down. The lamp lies on it at 120 to 140
    // and 170 to 190 and stops its taps, so without a guide a tap on the lamp wouldn't enter the
    // building.
    Home() {
        setSize(1920, 1080);
        const auto building = std::make_shared<Box>(Colour(0x808080));
        building->setPosition(100, 100);
        building->setSize(200, 100);
        building->keep(building->on(EventType::TAP, [] { ++entered; }));
        const auto lamp = std::make_shared<Box>(Colour(0xffff00));
        lamp->setPosition(20, 70);
        lamp->setSize(20, 20);
        lamp->keep(lamp->on(EventType::TAP, [](Event& event) { event.stop(); }));
        building->add(lamp);
        add(building);
    }
    bool isMenuExpand() const override { return isMenuOpen; }
    // Static, because GameView makes the screen through a factory and the tests never hold the
    // object itself.
    static inline int entered = 0;
    static inline bool isMenuOpen = false;
};
struct Screen : Box {};
struct Window : CModalWindow {
    Window() = default;
    // Keeps the data that the window was opened with, so a test can check the tank and run the
    // close callback by hand.
    explicit Window(const GetNewTankStruct& data) { newTank = data; }
    static inline GetNewTankStruct newTank;
};

// The first point lies within the building and the usual hole of a step, the second outside both,
// and the third on the lamp.
constexpr Point INSIDE{150, 150}, BESIDE{900, 900}, ON_THE_LAMP{130, 180};

struct TutorialTest : testing::Test {
    TutorialTest() {
        device().facts.isDevelopment = true;
        dressMessageBoxes();
        // The view type appears only as a template argument and can't be deduced from the call,
        // hence the explicit operator() below.
        const auto screen = []<class View>(GameState state) {
            return GameScreen{state, "", [] { return std::make_shared<View>(); }};
        };
        const auto window = [](const auto& id) { return GameWindow{id, windowType<Window>(id)}; };
        view = std::make_shared<GameView>(
            std::vector{screen.operator()<Screen>(GameState::LOGIN), screen.operator()<Home>(GameState::MAIN),
                        screen.operator()<Screen>(GameState::BATTLE),
                        screen.operator()<Screen>(GameState::PVE_RESULT)},
            std::vector{
                window(WindowId::UI_TANK), window(WindowId::UI_BAG), window(WindowId::GET_NEW_TANK),
                GameWindow{WindowId::UI_GUIDE_TIP, windowType<QuestGuideView>(WindowId::UI_GUIDE_TIP)}});
        drive.stage()->add(view);
        // Connects the real check to the hook of the window manager, which lets the tutorial react
        // to screens and quests by itself.
        windows.tutorial.checkQuestGuide = &QuestGuideTool::checkQuestGuide;
        shellNeeds().makeDirectTipView = [](u32 id) { return std::make_shared<DirectTipView>(id); };
        // During a battle a step isn't drawn by the overlay but sent as this message, so its
        // number is collected here.
        heard += Send::getMessage(MsgType::OPEN_GUIDE_TIP, [this](const QuestGuideTemplet& step) {
            inBattle += fmt::format("{} ", step.nStep);
        });
        // Entered last, when the view, the hook and the listeners are all in place.
        go(GameState::MAIN);
    }
    ~TutorialTest() override {
        // The window manager is a singleton and outlives the test, so the hook is replaced by one
        // that does nothing before the view leaves the stage.
        windows.tutorial.checkQuestGuide = [] {};
        GUITools::releaseChild(view);
    }

    static void go(GameState state) { Send::sendMessage(MsgType::CHANGE_GAME_STATE, state); }
    void open(const WindowOf<>& id) { windows.openWindow(id); }
    void close(AnyWindow id) { windows.closeWindow(id); }

    /// A step of quest 1 while it goes on, at the building, unless `fields` say otherwise.
    static std::string step(u32 number, const std::string& fields = "") {
        std::string row = fmt::format("<nStep>{}</nStep>", number);
        const std::pair<const char*, const char*> usual[] = {
            {"iGuideType", "1"}, {"nQuestId", "1"}, {"iQuestState", "2"}, {"szUI", "Main"},
            {"canSkip", "1"},    {"iPosX", "100"},  {"iPosY", "100"},     {"iWidth", "200"},
            {"iHeight", "100"},  {"iIsModal", "1"}, {"szArrowType", "up"}};
        // Adds a usual value only if the given fields don't name that tag, so none appears twice.
        // An empty tag counts as named: "<szUI></szUI>" makes a step that asks for no screen.
        for (const auto& [name, value] : usual)
            if (fields.find(fmt::format("<{}>", name)) == std::string::npos)
                row += fmt::format("<{0}>{1}</{0}>", name, value);
        return "<r>" + row + fields + "</r>";
    }
    static std::string hint(u32 id, u32 number, const std::string& fields = "") {
        // A hint is a row of guide type 2, in which nQuestId holds the id of the hint instead of a
        // quest.
        return step(number, fmt::format("<iGuideType>2</iGuideType><nQuestId>{}</nQuestId>", id) + fields);
    }
    // Goes straight to the model, without a notice over the link.
    static void give(const std::vector<QuestInfo>& all) { QuestModel::getInstance().initQuestList(all); }

    /// The guide that the player sees: the number of a step, or the instructor's words.
    std::string shown() {
        // Time has to pass first, since a guide may still be on its way in or out.
        drive.step(900);
        // The instructor's words are looked for first, then the overlay; an empty string means
        // that neither is there.
        if (drive.shows("txtDesc")) return drive.text("txtDesc");
        const auto overlay = windows.getWindow(WindowId::UI_GUIDE_TIP);
        if (!overlay) return "";
        // The cast to a reference throws if another kind of window is registered under this id, so
        // a wrong set-up can't pass unnoticed.
        const QuestGuideTemplet& step = dynamic_cast<const QuestGuideView&>(*overlay).templet();
        return fmt::format("{}/{}", step.nQuestId, step.nStep);
    }

    FakeLink link;
    Drive drive;
    CWindowManager& windows = CWindowManager::getInstance();
    std::shared_ptr<GameView> view;
    std::string inBattle;
    Subscriptions heard;
};

TEST_F(TutorialTest, TheQuestWithAGuideLeadsClaimableOnesFirst) {
    loadRows<QuestData>(
        "<r><nQuestId>1</nQuestId><nType>3</nType><nHeft>9</nHeft></r>"
        "<r><nQuestId>2</nQuestId><nType>8</nType><nHeft>5</nHeft>"
        "<nGoingDtID>20</nGoingDtID><nCompleteDtID>21</nCompleteDtID></r>"
        "<r><nQuestId>3</nQuestId><nType>3</nType><nHeft>99</nHeft></r>");
    loadRows<QuestGuideData>(step(1) + step(1, "<iQuestState>3</iQuestState>"));
    loadRows<DirectData>(
        "<r><nId>20</nId><nGuideType>1</nGuideType><szContent>go</szContent></r>"
        "<r><nId>21</nId><nGuideType>1</nGuideType><szContent>well done</szContent></r>");
    // Quest 3 has the most heft but no guide, and 404 has no row, so neither can lead.
    give({{.m_nId = 3, .m_nState = QST_GOING}, {.m_nId = 404, .m_nState = QST_GOING}});
    EXPECT_EQ(shown(), "");
    // Both quests have a guide now, and quest 1 leads with a heft of 9 against 5.
    give({{.m_nId = 1, .m_nState = QST_NEW_QUEST}, {.m_nId = 2, .m_nState = QST_GOING}});
    EXPECT_EQ(shown(), "1/1") << "new quests are guided like those that go on";
    // Being claimable outweighs heft: quest 2 now comes before quest 1 and speaks through its
    // nCompleteDtID, talk 21.
    give({{.m_nId = 1, .m_nState = QST_GOING}, {.m_nId = 2, .m_nState = QST_COMPLETE}});
    EXPECT_EQ(shown(), "well done");
    drive.tap(BESIDE);
    EXPECT_EQ(shown(), "") << "a direct guide shows once";
    // Quest 1 does have a step for state 3, but it isn't used, so the turn passes to quest 2 and
    // its talk for going quests.
    give({{.m_nId = 1, .m_nState = QST_COMPLETE}, {.m_nId = 2, .m_nState = QST_GOING}});
    EXPECT_EQ(shown(), "go") << "what can be claimed is guided by talks only";
    drive.tap(BESIDE);
    // The reset makes the model forget what was guided, so the silence that follows comes from the
    // result screen and not from the talk having been shown before.
    QuestModel::getInstance().reset();
    go(GameState::PVE_RESULT);
    give({{.m_nId = 2, .m_nState = QST_GOING}});
    EXPECT_EQ(shown(), "");
}

TEST_F(TutorialTest, StepsFollowTheScreensOnTop) {
    loadRows<QuestData>("<r><nQuestId>1</nQuestId><nType>3</nType></r>");
    // Every step fits a different place: the home screen, the tank window, the home screen with
    // its menu open, and the battle.
    loadRows<QuestGuideData>(step(1) + step(2, "<szUI>TankList</szUI>") +
                             step(3, "<szState>menuOpen</szState>") + step(4, "<szUI>Battle</szUI>"));
    give({{.m_nId = 1, .m_nState = QST_GOING}});
    EXPECT_EQ(shown(), "1/1");
    // The bag covers the home screen and no step belongs to it, so the guide goes away until it is
    // closed.
    open(WindowId::UI_BAG);
    EXPECT_EQ(shown(), "");
    close(WindowId::UI_BAG);
    EXPECT_EQ(shown(), "1/1") << "the first step comes again";
    open(WindowId::UI_TANK);
    EXPECT_EQ(shown(), "1/2");
    QuestModel::getInstance().addQuestList({{.m_nId = 1, .m_nState = QST_GOING}});
    QuestGuideTool::checkQuestGuide();
    EXPECT_EQ(shown(), "1/2") << "news of quests don't disturb it";
    // Uncovering the tank window makes its step fit again, but unlike the first step it isn't
    // repeated right after itself.
    open(WindowId::UI_BAG);
    close(WindowId::UI_BAG);
    EXPECT_EQ(shown(), "") << "no other step is said twice in a row";
    close(WindowId::UI_TANK);
    drive.step(500);
    drive.tap(INSIDE);
    EXPECT_EQ(shown(), "") << "the menu is folded";
    Home::isMenuOpen = true;
    // Changing the flag tells nobody, so the check has to be called by hand.
    QuestGuideTool::checkQuestGuide();
    EXPECT_EQ(shown(), "1/3");
    go(GameState::BATTLE);
    // Step 4 arrives as a message, and the overlay stays away.
    EXPECT_EQ(inBattle, "4 ");
    EXPECT_EQ(shown(), "");
}

TEST_F(TutorialTest, SomeStepsNeedTheOneBeforeOrTheEndOfABattle) {
    loadRows<QuestData>("<r><nQuestId>1</nQuestId><nType>3</nType></r>");
    // Step 1 can't be skipped and belongs to the tank window. On the home screen step 2 would have
    // its place, but it has to wait for step 1 and also for the end of a battle.
    loadRows<QuestGuideData>(step(1, "<szUI>TankList</szUI><canSkip>0</canSkip>") +
                             step(2, "<nNeedBattleEnd>1</nNeedBattleEnd>"));
    give({{.m_nId = 1, .m_nState = QST_GOING}});
    EXPECT_EQ(shown(), "");
    open(WindowId::UI_TANK);
    EXPECT_EQ(shown(), "1/1");
    close(WindowId::UI_TANK);
    // Step 1 has been shown by now, so only the missing end of a battle still holds step 2 back.
    EXPECT_EQ(shown(), "");
    QuestGuideTool::isBattleEnd = true;
    QuestGuideTool::checkQuestGuide();
    EXPECT_EQ(shown(), "1/2");
    drive.tap(INSIDE);
    // Pressing the step uses the flag up, so one battle can't release another such step later.
    EXPECT_FALSE(QuestGuideTool::isBattleEnd);
}

TEST_F(TutorialTest, TheHoleLetsTapsThroughAndNobodyIsLockedIn) {
    loadRows<QuestData>("<r><nQuestId>1</nQuestId><nType>3</nType></r>");
    const auto show = [&](const std::string& fields) {
        // Cases share one fixture, so the remembered steps, the old overlay and the count are all
        // cleared; otherwise step 1 would count as guided after the first case.
        QuestModel::getInstance().reset();
        close(WindowId::UI_GUIDE_TIP);
        loadRows<QuestGuideData>(step(1, fields));
        give({{.m_nId = 1, .m_nState = QST_GOING}});
        Home::entered = 0;
        EXPECT_EQ(shown(), "1/1") << fields;
    };
    struct Case {
        const char* fields;
        Point tap;
        // The first tells whether the step is over after the tap, the second whether the building
        // got the tap.
        bool leadsOn, reachesBuilding;
    };
    // The usual hole is exactly as large as the building. A tap on its edge at x = 100 still
    // enters the building but doesn't finish the step. With a width of 300 the hole reaches to x =
    // 400, and a tap at 350, beside the building, enters it all the same. Without an arrow, or
    // where the hole has nothing to press, a tap anywhere finishes the step and enters nothing. A
    // step that isn't modal lets taps outside its hole pass and stays.
    const Case cases[] = {
        {"", INSIDE, true, true},
        {"", {100, 150}, false, true},                     // on the edge
        {"<iWidth>300</iWidth>", {350, 150}, true, true},  // in the hole, but beside the building
        {"", ON_THE_LAMP, true, true},
        {"", BESIDE, false, false},
        {"<iIsModal>0</iIsModal><iPosX>0</iPosX><iWidth>90</iWidth>", INSIDE, false, true},
        {"<iIsModal>0</iIsModal>", INSIDE, true, true},
        {"<szArrowType>none</szArrowType>", INSIDE, true, false},
        {"<szArrowType>none</szArrowType>", BESIDE, true, false},
        // Nothing to press there.
        {"<iPosX>700</iPosX>", BESIDE, true, false},
        {"<iWidth>0</iWidth>", BESIDE, true, false},
        {"<szArrowType>sideways</szArrowType>", INSIDE, true, true},
    };
    for (const Case& one : cases) {
        show(one.fields);
        drive.tap(one.tap);
        EXPECT_EQ(shown(), one.leadsOn ? "" : "1/1") << one.fields << one.tap.x;
        // The flag compares as 0 or 1, so a tap that entered the building twice would fail as
        // well.
        EXPECT_EQ(Home::entered, one.reachesBuilding) << one.fields << one.tap.x;
    }
    show("");
    // A modal window on top of the guide takes the tap and removes itself. Its listener captures
    // the pointer by reference, so the window doesn't keep itself alive.
    const auto film = std::make_shared<CModalWindow>();
    film->keep(film->on(EventType::TAP, [&] { GUITools::releaseChild(film); }));
    view->add(film);
    drive.tap(INSIDE);
    EXPECT_EQ(shown(), "1/1") << "the tap was for what had come over it";
    // The hole now begins at x = 150, so a tap at 110 hits the building but misses the hole. Three
    // such taps are swallowed and the fourth is let through, while the step stays.
    show("<iPosX>150</iPosX>");
    for (int i = 0; i < 3; ++i)
        drive.tap({110, 110});
    EXPECT_EQ(Home::entered, 0);
    drive.tap({110, 110});
    EXPECT_EQ(Home::entered, 1) << "who insists is free";
    EXPECT_EQ(shown(), "1/1");
}

TEST_F(TutorialTest, ARefusedMapHoldsNobody) {
    loadRows<QuestData>("<r><nQuestId>1</nQuestId><nType>3</nType></r>");
    loadRows<QuestGuideData>(step(1, "<szUI></szUI><nMap>100</nMap>"));
    // Counts begun waits minus ended ones, so 0 means that the player isn't blocked.
    int waits = 0;
    heard += Send::getMessage(MsgType::COMMON_BEGIN_WAITTING, [&](const auto&) { ++waits; });
    heard += Send::getMessage(MsgType::COMMON_END_WAITTING, [&] { --waits; });
    // With the link down the map can't be requested. No wait may begin then, and the step must
    // remain open for the next check.
    link.setUp(false);
    give({{.m_nId = 1, .m_nState = QST_GOING}});
    EXPECT_EQ(waits, 0);
    link.setUp(true);
    QuestGuideTool::checkQuestGuide();
    EXPECT_EQ(link.sent<RequestSelectTutorMap>()->m_nMapId, 100u) << "it was not lost";
    EXPECT_EQ(waits, 1);
    // No answer comes from the fake server, so the wait has to end by itself when its patience
    // runs out.
    drive.step(Waiting::PATIENCE + 100);
    EXPECT_EQ(waits, 0);
    QuestGuideTool::checkQuestGuide();
    EXPECT_FALSE(link.sent<RequestSelectTutorMap>()) << "asked once";
}

TEST_F(TutorialTest, ATalkLeadsToItsEnd) {
    // A name that looks like the line-break mark shows the order of replacing. From "#name##n##n#"
    // the first #n# becomes a line break, then #name# becomes "#n#", which gives "#n#", a break
    // and "#n#". The other way round, the break would be put into the name.
    CharModel::getInstance().charName = "#n#";
    loadRows<QuestData>("<r><nQuestId>1</nQuestId><nType>8</nType><nGoingDtID>1</nGoingDtID></r>");
    // Talk 1 leads to 2, which claims quest 7, then to 3, which presents a tank, and to 4, which
    // asks for map 100. Row 5 points to an id that doesn't exist, and row 6 has a type without a
    // handler.
    loadRows<DirectData>(
        "<r><nId>1</nId><nNextId>2</nNextId><nGuideType>1</nGuideType><szUI>Main</szUI>"
        "<szContent>#name##n##n#</szContent></r>"
        "<r><nId>2</nId><nNextId>3</nNextId><nGuideType>1</nGuideType><nQuestId>7</nQuestId>"
        "<szContent>take</szContent></r>"
        "<r><nId>3</nId><nNextId>4</nNextId><nGuideType>3</nGuideType></r>"
        "<r><nId>4</nId><nGuideType>2</nGuideType><nMapId>100</nMapId></r>"
        "<r><nId>5</nId><nNextId>99</nNextId><nGuideType>1</nGuideType></r>"
        "<r><nId>6</nId><nGuideType>8</nGuideType></r>");
    open(WindowId::UI_BAG);
    give({{.m_nId = 1, .m_nState = QST_GOING}});
    EXPECT_EQ(shown(), "") << "he waits for the home screen";
    close(WindowId::UI_BAG);
    EXPECT_EQ(shown(), "#n#\n#n#") << "only the first of each is filled in";
    drive.tap(BESIDE);
    EXPECT_EQ(shown(), "take");
    // Leaving the talk claims its quest and goes on to the tank window in the same move.
    drive.tap(INSIDE);
    EXPECT_EQ(link.sent<RequestCompleteQuest>()->m_nQuestId, 7u);
    EXPECT_EQ(shown(), "");
    EXPECT_EQ(Window::newTank.tankId, GameDefine::FIRST_TANK_ID);
    Window::newTank.funcCloseCallback();
    EXPECT_EQ(link.sent<RequestSelectTutorMap>()->m_nMapId, 100u);

    QuestGuideTool::directGuideHandle(5);
    drive.step(500);
    drive.tap(BESIDE);
    EXPECT_EQ(shown(), "") << "a chain that breaks off ends";
    // The newest entry stands in front, so each check reads the line that the call before it
    // wrote.
    EXPECT_EQ(CLog::infoList().front(), "无效的指引ID：99 @QuestGuideTool");
    QuestGuideTool::directGuideHandle(6);
    EXPECT_EQ(CLog::infoList().front(), "未处理的指引类型：8 @QuestGuideTool");
}

TEST_F(TutorialTest, HintsWaitForTheirScreensAndAreReportedAtTheirEnd) {
    loadRows<QuestGuideData>(hint(200, 1) +
                             hint(200, 2, "<szUI>TankList</szUI><iQuestState>1</iQuestState>") +
                             hint(201, 1, "<szUI>TankList</szUI>"));
    EXPECT_FALSE(ConditionGuideTool::guideHandle(404, 1));
    // Refused for now because the tank window isn't open, but hint 201 stays in the queue and
    // appears below.
    EXPECT_FALSE(ConditionGuideTool::guideHandle(201, 1));
    EXPECT_TRUE(ConditionGuideTool::guideHandle(200, 1));
    EXPECT_EQ(shown(), "200/1");
    drive.tap(INSIDE);
    EXPECT_EQ(shown(), "");
    open(WindowId::UI_TANK);
    // Step 2 of hint 200 fits this window too, but hint 201 was already waiting when 200 finished
    // its first step.
    EXPECT_EQ(shown(), "201/1") << "it has waited longer";
    // Hint 200 still has a step to go, so nothing is reported yet; 201 has a single step and is
    // reported after its tap.
    EXPECT_FALSE(link.sent<UpdateCharGuide>());
    drive.tap(INSIDE);
    EXPECT_EQ(link.sent<UpdateCharGuide>()->m_guideId, 201u);
    // Covering and uncovering the tank window makes the tutorial look again, now with only hint
    // 200 left.
    open(WindowId::UI_BAG);
    close(WindowId::UI_BAG);
    EXPECT_EQ(shown(), "200/2");
    drive.tap(INSIDE);
    EXPECT_TRUE(ConditionGuideTool::isGuided(200));
}

TEST_F(TutorialTest, AHintForAnotherScreenHoldsNobodyUp) {
    loadRows<QuestGuideData>(hint(200, 1, "<szUI>TankList</szUI>") + hint(201, 1));
    // The bag covers the home screen, so both hints have to queue. Once it is closed, 201 passes
    // the older 200, whose window isn't open.
    open(WindowId::UI_BAG);
    ConditionGuideTool::guideHandle(200, 1);
    ConditionGuideTool::guideHandle(201, 1);
    close(WindowId::UI_BAG);
    EXPECT_EQ(shown(), "201/1");
}

TEST_F(TutorialTest, BeginnersGetTheFirstHintThatTheyNeed) {
    std::string rows;
    // Makes a row for every id of the range, so a hint that doesn't appear lacks its reason and
    // not its row.
    for (u32 id = QuestGuideTool::CONDITION_ID_SIGN; id <= QuestGuideTool::CONDITION_ID_CAMPAIGN; ++id)
        rows += hint(id, 1, "<iQuestState>1</iQuestState>");
    loadRows<QuestGuideData>(rows);
    loadRows<QuestData>("<r><nQuestId>1</nQuestId><nType>10</nType></r>");
    CharModel& character = CharModel::getInstance();
    const auto look = [this] {
        QuestGuideTool::checkQuestGuide();
        return shown();
    };
    character.level = 10;
    give({{.m_nId = 1, .m_nState = QST_COMPLETE}});
    EXPECT_EQ(look(), "") << "the server hasn't switched them on";
    character.actionFlag = CHAR_ACTION_FLAG_BIT::CAFB_IC_OPEN_RED_DOT_GUIDE;
    // Level 11 is too high even with the flag set, while level 10 still gets the hints.
    character.level = 11;
    EXPECT_EQ(look(), "");
    character.level = 10;
    homeNeeds().hasUnreadMail = [] { return true; };
    // The hints come in order of their ids, one for each look, and a tap finishes the current one.
    // Those with no reason, such as 103, are passed over, and in the end nothing is left.
    for (const char* expected : {"101/1", "102/1", "104/1", "107/1", ""}) {
        EXPECT_EQ(look(), expected);
        drive.tap(INSIDE);
    }
}

TEST_F(TutorialTest, AHintIsForgottenWhenItsReasonGoesWhileAWindowHidesThePlace) {
    loadRows<QuestGuideData>(hint(QuestGuideTool::CONDITION_ID_SIGN, 1) +
                             hint(QuestGuideTool::CONDITION_ID_CAMPAIGN, 1));
    loadRows<QuestData>("<r><nQuestId>1</nQuestId></r>");
    CharModel& character = CharModel::getInstance();
    character.level = 1;
    character.actionFlag = CHAR_ACTION_FLAG_BIT::CAFB_IC_OPEN_RED_DOT_GUIDE;
    // Opened before the quests arrive, so the sign-in hint becomes due while its place is covered
    // and can only wait.
    open(WindowId::UI_BAG);
    give({{.m_nId = 1, .m_nState = QST_GOING}});
    QuestGuideTool::checkQuestGuide();
    EXPECT_EQ(shown(), "");
    // Signing in removes the reason of the waiting hint. It must be dropped when the bag closes,
    // or it would appear in place of 107.
    character.signIn = 1 << 16;  // today
    close(WindowId::UI_BAG);
    EXPECT_EQ(shown(), "107/1");
}

TEST(HelpTipsFrame, ItsWordsStandBesideAPointerThatHasNoRoomForThem) {
    constexpr f64 WIDTH = 1920, HEIGHT = 1080;
    const struct {
        const char* state;
        Point at;  // on the screen
        // Where the pointer is drawn, relative to the point that it shows: left, top, width and
        // height.
        Rect pointer;
    } cases[] = {{"down_right", {700, 420}, {-50, -260, 100, 200}},
                 {"down_left", {1800, 420}, {-50, -260, 100, 200}},
                 {"down_left", {1200, 900}, {-50, -260, 100, 200}},
                 {"up_right", {300, 800}, {-50, 60, 100, 200}}};
    for (const auto& one : cases) {
        HelpTipsFrame frame;
        frame.setState(one.state);
        frame.pointAt({300, 300});
        // The screen as seen from the frame, whose origin is the point. For the point 1800, 420 it
        // runs from -1800 to 120 across, which leaves too little room on the right for the words.
        const Rect screen{-one.at.x, -one.at.y, WIDTH, HEIGHT};
        frame.placeDialog(screen);
        const Rect words = frame.dlgBg->matrix().bounds(frame.dlgBg->box());
        // The words may not overlap the pointer, and cutting them to the screen must change
        // nothing, which means that they lie wholly on it.
        EXPECT_TRUE(words.cutTo(one.pointer).isEmpty()) << one.state << one.at.x;
        EXPECT_EQ(words.cutTo(screen), words) << one.state << one.at.x;
    }
}

}  // namespace
}  // namespace kv
