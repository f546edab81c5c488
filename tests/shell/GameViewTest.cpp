/*
 * Drives the main view through messages and checks which screens and windows are on the stage. The
 * fixture gives the view simple screens and windows whose names carry numbers, so a test can ask
 * the drive whether "screen5" or "window1" is shown. State changes and most entrances go through
 * the message bus, while windows are also opened and closed through the window manager; the view
 * has to keep both in step. Tips, awards and the tutorial come from replaceable needs that the
 * tests fill with their own objects.
 */
#include <gmock/gmock.h>

#include "core/CLog.h"
#include "core/GameText.h"
#include "core/GlobalData.h"
#include "core/OpenedWindowManager.h"
#include "player/CharModel.h"
#include "player/CharTool.h"
#include "player/TankInstanceModel.h"
#include "protocol/ItemMessages.h"
#include "resources/ResourceNeeds.h"
#include "shell/GameTool.h"
#include "shell/GameView.h"
#include "shell/ShellNeeds.h"
#include "support/Drive.h"
#include "support/WatchedDevice.h"
#include "theme/MessageBoxFrame.h"

namespace kv {
namespace {

using testing::HasSubstr;

/// A screen that knows its state, and may want to leave at once.
template <GameState STATE>
struct Screen : Box {
    Screen() {
        ++made;
        // The number is the value of the state: screen2 is the login, screen5 the main screen and
        // screen8 the battle.
        setName("screen" + std::to_string(i32(STATE)));
        setSize(1920, 1080);
        // This is sent from within the constructor, so the next change begins before the view has
        // even received this screen.
        if (leavesFor != GameState{}) Send::sendMessage(MsgType::CHANGE_GAME_STATE, leavesFor);
    }
    static inline int made = 0;
    static inline GameState leavesFor{};
};

// Stands for a real window under a number. It takes one argument of whatever type and ignores it,
// so it can be opened with an id alone or with a value such as "uuid".
template <int NUMBER>
struct Window : CModalWindow {
    Window() { setName("window" + std::to_string(NUMBER)); }
    explicit Window(const auto&) : Window() {}
};

struct GameViewTest : testing::Test {
    GameViewTest() {
        watched->facts.isDevelopment = true;
        setPictureFolders({watched->facts.packageFolder});
        dressMessageBoxes();
        // NUMBER can't be deduced from the arguments, hence the spelled-out operator() calls
        // below. hides marks a window that covers all beneath it, here the bag and the shop.
        const auto window = []<int NUMBER>(const auto& id, bool hides = false) {
            return GameWindow{id, windowType<Window<NUMBER>>(id), hides};
        };
        const std::vector<GameWindow> windows{
            window.operator()<1>(WindowId::UI_BAG, true),
            window.operator()<2>(WindowId::UI_SHOP, true),
            window.operator()<3>(WindowId::TANK_USE_EXP),
            window.operator()<4>(WindowId::UI_DOWN_MAPS),
            window.operator()<5>(WindowId::EXPEDITION_VIEW),
            window.operator()<6>(WindowId::UI_GOLDHAND),
            window.operator()<7>(WindowId::CHAR_LEVEL_UP),
            window.operator()<8>(WindowId::TANK_ADD_STAR_SUCCESS),
        };
        const std::vector<GameScreen> screens{
            {GameState::LOGIN, "", [] { return std::make_shared<Screen<GameState::LOGIN>>(); }},
            {GameState::MAIN, "", [] { return std::make_shared<Screen<GameState::MAIN>>(); }},
            {GameState::BATTLE, "", [] { return std::make_shared<Screen<GameState::BATTLE>>(); }},
        };
        view = std::make_shared<GameView>(screens, windows);
        drive.stage()->add(view);
    }
    // Releases the view while the drive with its stage and the device are still there; the members
    // go after this body.
    ~GameViewTest() override { GameTool::releaseChild(view); }

    // Static, so that lambdas without a capture can call it too.
    static void go(GameState state) { Send::sendMessage(MsgType::CHANGE_GAME_STATE, state); }
    static void open(const auto&... window) { CWindowManager::getInstance().openWindow(window...); }
    static void close(AnyWindow id) { CWindowManager::getInstance().closeWindow(id); }

    std::shared_ptr<WatchedDevice> watched = WatchedDevice::install();
    Drive drive;
    std::shared_ptr<GameView> view;
};

TEST_F(GameViewTest, EachStateHasItsScreen) {
    EXPECT_TRUE(drive.shows("screen2"));
    // A weak pointer, because the test must not keep the screen alive whose end it checks.
    const auto first = std::weak_ptr(GameView::getGameStateObj());
    go(GameState::LOGIN);
    EXPECT_EQ(GameView::getGameStateObj(), first.lock());  // the same again

    go(GameState::MAIN);
    // The old screen is expected to be gone after one turn of the drive.
    drive.turn();
    EXPECT_TRUE(first.expired());
    EXPECT_TRUE(drive.shows("screen5"));
    EXPECT_EQ(GameViewData::getGameState(), GameState::MAIN);

    // A state without a screen leaves none in place and is logged; the latest line stands at the
    // front.
    go(GameState(99));
    EXPECT_EQ(GameView::getGameStateObj(), nullptr);
    EXPECT_EQ(CLog::infoList().front(), "未处理的游戏状态类型：99 @GameView");
}

TEST_F(GameViewTest, AScreenMayLeaveWhileItIsMade) {
    Screen<GameState::MAIN>::leavesFor = GameState::BATTLE;
    // The change to BATTLE runs inside the one to MAIN. When the outer one goes on, it must not
    // put its screen over the newer one.
    go(GameState::MAIN);
    EXPECT_EQ(GameViewData::getGameState(), GameState::BATTLE);
    EXPECT_TRUE(drive.shows("screen8"));
    EXPECT_FALSE(drive.shows("screen5"));
}

TEST_F(GameViewTest, TheTutorialIsAskedAfterEachChange) {
    TutorialNeeds& tutorial = CWindowManager::getInstance().tutorial;
    static int checks = 0;  // the last window closes after this test
    tutorial.checkQuestGuide = [] { ++checks; };
    open(WindowId::UI_BAG);
    go(GameState::MAIN);
    EXPECT_EQ(tutorial.arrIsLastOpenState, std::vector{true});
    // Opening the bag and changing the state make two checks; asking for the same state again
    // below adds none.
    EXPECT_EQ(checks, 2);
    go(GameState::MAIN);
    EXPECT_EQ(checks, 2);
    tutorial.checkQuestGuide = [] {};  // the view still closes its windows
}

TEST_F(GameViewTest, WhatLiesBeneathAFullWindowIsHidden) {
    open(WindowId::UI_BAG);
    open(WindowId::TANK_USE_EXP, "uuid");
    // The bag covers the screen. Window 3 lies above the bag and doesn't hide it, so both are
    // shown.
    EXPECT_FALSE(drive.shows("screen2"));
    EXPECT_TRUE(drive.shows("window1") && drive.shows("window3"));
    open(WindowId::UI_SHOP, 1);
    EXPECT_FALSE(drive.shows("window1") || drive.shows("window3"));
    close(WindowId::UI_SHOP);
    EXPECT_TRUE(drive.shows("window1") && drive.shows("window3"));
    // The shop is gone, but the bag still covers the screen. Closing a window may bring back just
    // what no other one hides.
    EXPECT_FALSE(drive.shows("screen2"));
    close(WindowId::UI_BAG);
    // Window 3 was opened over the bag but outlives it.
    EXPECT_TRUE(drive.shows("screen2") && drive.shows("window3"));
}

TEST_F(GameViewTest, WindowsOpenWithTheCommandersProgress) {
    CharModel& character = CharModel::getInstance();
    // The first level that arrives is no progress, so this opens nothing; the step from 5 to 6
    // does.
    character.level = 5;
    EXPECT_FALSE(drive.shows("window7"));  // the character has only arrived
    character.level = 6;
    EXPECT_TRUE(drive.shows("window7"));
    close(WindowId::CHAR_LEVEL_UP);
    go(GameState::BATTLE);
    character.level = 7;
    EXPECT_FALSE(drive.shows("window7"));
    // In battle the window would be in the way, so the rise is just noted.
    EXPECT_TRUE(character.isLevelUpInBattle);
}

TEST_F(GameViewTest, ALostConnectionLeadsBackToTheLogin) {
    go(GameState::MAIN);
    open(WindowId::UI_BAG);
    // Such a box leads to MAIN when it is answered. One comes before the loss and one after it,
    // and neither may take the place of the box that leads to the login.
    const auto tellTimeout = [](const char* text) {
        Send::sendMessage(MsgType::CALL_BACK_MESSAGE_BOX, {text, [] { go(GameState::MAIN); }});
    };
    tellTimeout("before");
    Send::sendMessage(MsgType::DISCONNECT_GATE, GameText::SYS_1);
    tellTimeout("after");
    EXPECT_FALSE(drive.shows("window1"));
    // The windows close at once, but the screen stays until the player has answered the box.
    EXPECT_TRUE(drive.shows("screen5"));
    EXPECT_EQ(drive.text("txtContent"), GameText::SYS_1);
    drive.tap("btnClose");
    EXPECT_TRUE(drive.shows("screen2"));
    // The two other boxes don't turn up afterwards either.
    EXPECT_FALSE(drive.shows("txtContent"));
}

TEST_F(GameViewTest, EntrancesAskForTheLevelAndForTheMap) {
    CharModel& character = CharModel::getInstance();
    character.level = 29;
    Send::sendMessage(MsgType::OPEN_EXPEDITION_VIEW);
    // At level 29 the box names the level that is needed, and the expedition stays shut.
    EXPECT_THAT(drive.text("txtContent"), HasSubstr("30"));
    EXPECT_FALSE(drive.shows("window5"));

    character.level = 30;
    bool isThere = false;
    resourceNeeds().allMapIds = [&] { return isThere ? std::vector<u32>() : std::vector<u32>{30}; };
    watched->facts.isDevelopment = false;
    Send::sendMessage(MsgType::OPEN_EXPEDITION_VIEW);
    // The level is reached, but a map is still named as wanting, so the download window comes
    // instead of the expedition.
    EXPECT_TRUE(drive.shows("window4"));
    isThere = true;
    Send::sendMessage(MsgType::OPEN_EXPEDITION_VIEW);
    EXPECT_TRUE(drive.shows("window5"));
}

TEST_F(GameViewTest, WhoIsShortOfGoldGetsAnOfferWhereItMayBeMade) {
    Send::sendMessage(MsgType::OPEN_GOLDEN_NOT_ENOUGH_VIEW);
    EXPECT_EQ(drive.text("txtContent"), GameText::TIP_393);
    drive.tap("btnConfirm");
    EXPECT_TRUE(drive.shows("window6"));
    close(WindowId::UI_GOLDHAND);

    // With this block the same message brings another text instead of the offer. The flag is
    // global and is set back for the tests that follow.
    GlobalData::androidFuncBlock = true;
    Send::sendMessage(MsgType::OPEN_GOLDEN_NOT_ENOUGH_VIEW);
    EXPECT_EQ(drive.text("txtContent"), GameText::TIP_413);
    GlobalData::androidFuncBlock = false;
}

/// What the features will bring: a tip, an animation, an award.
struct Bulletins : IBulletins {
    void addBulletin(const std::string& text) override { texts.push_back(text); }
    std::vector<std::string> texts;
};
struct PowerMovie : IPowerMovie {
    void update(const MilExpChangeStruct&) override { ++updates; }
    int updates = 0;
};

TEST_F(GameViewTest, TipsLieOverTheWindows) {
    const auto bulletins = std::make_shared<Bulletins>();
    bulletins->setName("bulletins");
    bulletins->setSize(100, 50);
    std::shared_ptr<PowerMovie> movie;
    // Hands out the same object each time, so "c" brings back the view that was taken off the
    // stage when its display was complete.
    shellNeeds().makeScrollBulletinView = [=] { return bulletins; };
    shellNeeds().makeCharPowerMovieView = [&](auto&) { return movie = std::make_shared<PowerMovie>(); };

    Send::sendMessage(MsgType::SHOW_SCROLL_BULLETIN, "a");
    Send::sendMessage(MsgType::SHOW_SCROLL_BULLETIN, "b");
    EXPECT_EQ(bulletins->texts.size(), 2U);
    bulletins->displayComplete.send();
    EXPECT_FALSE(drive.shows("bulletins"));
    Send::sendMessage(MsgType::SHOW_SCROLL_BULLETIN, "c");
    EXPECT_TRUE(drive.shows("bulletins"));

    Send::sendMessage(MsgType::SHOW_MILEXP_CHANGE_MOVIE, {1, 2});
    // Holding the first movie keeps its address in use, so the comparison at the end can't be
    // fooled by a new object in the same place.
    const auto first = movie;
    Send::sendMessage(MsgType::SHOW_MILEXP_CHANGE_MOVIE, {2, 3});
    // The second change went to the movie that was already running; after its windowClose the
    // third one gets a new movie.
    EXPECT_EQ(first->updates, 1);
    first->windowClose.send();
    Send::sendMessage(MsgType::SHOW_MILEXP_CHANGE_MOVIE, {3, 4});
    EXPECT_NE(movie, first);
}

TEST_F(GameViewTest, AwardsLieOnTopOfEachOther) {
    std::vector<std::shared_ptr<CModalWindow>> awards;
    shellNeeds().makeSettleAwardView = [&](auto&) {
        return awards.emplace_back(std::make_shared<CModalWindow>());
    };
    open(WindowId::UI_BAG);
    Send::sendMessage(MsgType::SHOW_SETTLE_ITEM_TIP, NotifySettleAward{});
    Send::sendMessage(MsgType::SHOW_SETTLE_ITEM_TIP, NotifySettleAward{});
    // Stops the test here if a window is missing, since the next line reaches for the second one.
    ASSERT_EQ(awards.size(), 2U);
    awards[1]->windowClose.send();
    // Closing the upper award takes away that one alone; the lower award and the bag stay.
    EXPECT_EQ(awards[1]->parent(), nullptr);
    EXPECT_NE(awards[0]->parent(), nullptr);
    EXPECT_TRUE(drive.shows("window1"));
}

}  // namespace
}  // namespace kv
