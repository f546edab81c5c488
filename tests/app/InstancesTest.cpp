/*
 * Plays the activity chapters of the mine through the client's own windows, with a GameRun that
 * holds both the game and its practice server. Mine turns the taps into steps that rely on one
 * another: enter leads to the hall, openVault to the difficulties, chooseTank to a marked tank,
 * and win or lose carries the battle on to the result and back home. The checks read the windows'
 * texts and the ActInstanceModel singleton. The tests cover a day with its limits, a silent
 * server, missing maps and an unknown chapter.
 */
#include <gtest/gtest.h>

#include "app/Fighter.h"
#include "campaign/instances/ActInstanceModel.h"
#include "campaign/instances/ActInstanceTool.h"
#include "core/CTime.h"
#include "core/CWindowManager.h"
#include "core/GameText.h"
#include "net/Waiting.h"
#include "platform/display/List.h"
#include "player/CharModel.h"
#include "player/ItemTool.h"
#include "practice/answers/Commander.h"
#include "protocol/BattleCodes.h"

namespace kv {
namespace {

constexpr u32 VAULT = 6'000'100;    // the chapter
constexpr u32 DOUBLE_CARD = 55001;  // for it

/// The activities in the whole game, from the home screen on.
struct Mine {
    explicit Mine(const GameRun::Options& options = {}) : run(options), language(options.language) {
        run.server.options().battleSeed = 3;
    }

    GameRun run;
    std::string language;

    PracticePlayer& player() { return *run.server.findPlayer("rich"); }
    // The chapter must have reached the model before this is called: getInstanceInfo gives null
    // after a lost link, and the result is dereferenced at once.
    const CHAPTER_SCENE& vault() { return *ActInstanceModel::getInstance().getInstanceInfo(VAULT); }
    void shoot(const std::string& name) { run.shoot("activity-" + language + "-" + name); }

    // ASSERT_TRUE leaves only the function it stands in, which has to return void. The caller goes
    // on after a failed step, so look at the first failure in the log.
    void enter() {
        run.tap("btnMine");
        ASSERT_TRUE(run.untilState(GameState::EARTH_MINE));
        run.step(1500);
    }
    void openVault() {
        enter();
        run.tap("frmStage1");
        ASSERT_TRUE(isOpen(WindowId::ACT_INSTANCE_DIFFICULT));
        run.step(1000);
    }
    // Needs the difficulties on the screen. Rows count from 0, and the tank is only marked: the
    // caller taps btnSure to start the battle.
    void chooseTank(int place) {
        run.tap("frmDifficult1");
        ASSERT_TRUE(isOpen(WindowId::ACT_INSTANCE_SELECT_TANK));
        run.step(300);
        run.tap(*run.find<List>("lstTank")->row(place));
    }
    void finish(const std::string& name) {
        ASSERT_TRUE(run.untilState(GameState::ACT_INSTANCE_RESULT));
        run.step(5000);
        shoot(name);
        run.tap("btnContinue");
        ASSERT_TRUE(run.untilState(GameState::MAIN));
    }
    void win() {
        ASSERT_TRUE(run.untilState(GameState::BATTLE));
        run.step(1500);
        shoot("battle");
        Fighter(run, player().accountId).fightToTheEnd();
        finish("won");
    }
    void lose() {
        ASSERT_TRUE(run.untilState(GameState::BATTLE));
        const Fighter fighter(run, player().accountId);
        while (fighter.battle()) {
            // With one hit point left, the next hit that does damage ends it. The check for
            // isAlive keeps a destroyed tank from getting a hit point back.
            if (fighter.tank().isAlive()) fighter.tank().hp = 1;
            run.step(100);
        }
        finish("lost");
    }
    /// The tip goes by itself.
    void expectRefusal(const std::string& control, const std::string& tip) {
        // The tip is read right after the tap, without waiting for an answer. The pause that
        // follows keeps it from being taken for the tip of the next refusal.
        run.tap(control);
        EXPECT_EQ(run.text("txtContent"), tip);
        run.step(3000);
    }

    // Ends with the difficulties open, which useCard and chooseTank need.
    void lookAround() {
        shoot("hall");
        run.tap("frmStage2");  // opens on other days
        EXPECT_FALSE(isOpen(WindowId::ACT_INSTANCE_DIFFICULT));
        shoot("closed");
        run.tap("btnClose");
        run.step(300);
        run.tap("frmStage1");
        shoot("difficulties");
    }
    /// Two taps, one card.
    void useCard() {
        const u32 cards = ItemTool::getItemNum(DOUBLE_CARD);
        run.tap("btnUse");
        run.tap("itemFrame0");
        shoot("cards");
        run.tap("btnUse");
        EXPECT_FALSE(isOpen(WindowId::ACT_INSTANCE_USE_MULTIPLE));
        // The window has closed after the first use, so the second one is sent past it, before the
        // first is seen to take effect.
        const ItemPtr card = ItemTool::getFirstItemInstanceById(DOUBLE_CARD, CONTAINER_TYPE::CT_GROCERY);
        ItemTool::sendUseItemRequest(CONTAINER_TYPE::CT_GROCERY,
                                     ItemTool::getSlot(CONTAINER_TYPE::CT_GROCERY, card->m_itemUuid), 0, 1);
        ASSERT_TRUE(run.until([&] { return vault().m_nMultiple == 2; }));
        // Leaves time for the answer to the second request, or a card wrongly taken by it would go
        // unnoticed.
        run.step(500);
        EXPECT_EQ(ItemTool::getItemNum(DOUBLE_CARD), cards - 1);
        EXPECT_EQ(run.text("lblMultiTimes"), "X2");
    }

    void spendADay() {
        ASSERT_TRUE(run.goHomeAs("rich"));
        enter();
        lookAround();
        useCard();
        chooseTank(0);
        shoot("tanks");
        // Read before btnSure, so that the difference covers the whole battle: from 100, say, 94
        // must be left.
        const i32 stamina = CharModel::getInstance().curThew;
        run.tap("btnSure");
        win();
        EXPECT_EQ(CharModel::getInstance().curThew, stamina - 6);

        // The chapter has to cool down, and the tank has had its battle.
        openVault();
        EXPECT_EQ(run.text("lblLeftCount"), "4");
        shoot("cooling");
        expectRefusal("frmDifficult1", GameText::UI_TEXT_72);
        // COOL_SECOND counts seconds and step takes milliseconds. Before this time is over,
        // frmDifficult1 gives only the tip and chooseTank would fail.
        run.step(ActInstanceTool::COOL_SECOND * 1000);
        chooseTank(0);
        // A used tank can still be marked in the list; the refusal comes at btnSure. Row 1 is the
        // next tank that may go.
        expectRefusal("btnSure", GameText::UI_TEXT_92);
        shoot("tanks-used");
        run.tap(*run.find<List>("lstTank")->row(1));
        run.tap("btnSure");
        lose();
        EXPECT_EQ(vault().m_nPassTimes, 1);

        // In the morning all is as before.
        EXPECT_EQ(std::ranges::count(vault().m_szUsedTank, ','), 1);
        // The list of used tanks held one comma, so two entries: a lost battle uses up its tank,
        // too, though it doesn't count as a pass. The used tanks are awaited, and passes and
        // multiple must be reset along with them.
        clock().setDate(clock().date() + i64{CTime::DAY_SECOND} * 1000);
        EXPECT_TRUE(run.until([&] { return vault().m_szUsedTank.empty(); }));
        EXPECT_EQ(vault().m_nPassTimes, 0);
        EXPECT_EQ(vault().m_nMultiple, 1);
    }
};

TEST(InstancesTest, ADayInTheMine) {
    Mine().spendADay();
}
TEST(InstancesTest, ADayInVietnameseOnASmallWindow) {
    Mine({.language = "vi_VN", .width = 960, .height = 540}).spendADay();
}

/// Neither a server that says nothing, nor one that says it late, nor a lost line keeps the player in.
TEST(InstancesTest, NothingLocksThePlayerIn) {
    Mine mine;
    GameRun& run = mine.run;
    ASSERT_TRUE(run.goHomeAs("rich"));
    mine.openVault();
    // The server drops just this request, so btnSure is left waiting for an answer.
    run.server.options().ignores = RequestSelectTutorMap::THIS_MSG_TYPE;
    mine.chooseTank(0);
    run.tap("btnSure");
    EXPECT_TRUE(run.find<Button>("btnSure")->isWaiting());
    // Once PATIENCE is over the button has to work again, without any answer from the server.
    run.step(Waiting::PATIENCE + 3000);  // the player is told so
    run.server.options().ignores.reset();
    run.tap("btnSure");
    ASSERT_TRUE(run.untilState(GameState::BATTLE));
    Fighter(run, mine.player().accountId).fightToTheEnd();
    ASSERT_TRUE(run.untilState(GameState::ACT_INSTANCE_RESULT));

    run.loseLink();
    EXPECT_FALSE(ActInstanceModel::getInstance().getInstanceInfo(VAULT)) << "the next character begins anew";
}

/// The maps of the activities come with the extension, or alone.
TEST(InstancesTest, AMissingMapIsOfferedForDownload) {
    Mine mine({.language = "vi_VN", .width = 960, .height = 540});
    GameRun& run = mine.run;
    ASSERT_TRUE(run.goHomeAs("rich"));
    mine.openVault();
    // The device is shared beyond this run, so the flag is set back at the end, where chooseTank
    // also shows that the tank list opens again.
    device().facts.isDevelopment = false;  // from now on the application package isn't enough
    run.tap("frmDifficult1");
    EXPECT_FALSE(isOpen(WindowId::ACT_INSTANCE_SELECT_TANK));
    ASSERT_TRUE(isOpen(WindowId::UI_DOWN_MAPS));
    mine.shoot("extension");
    run.tap("btnCancel");
    CWindowManager::getInstance().openWindow(WindowId::UI_INSTANCE_DOWN, 60101);
    mine.shoot("map");
    run.tap("btnCancel");
    device().facts.isDevelopment = true;
    mine.chooseTank(0);
}

/// A chapter that no table knows has windows that open and lead nowhere.
TEST(InstancesTest, AnUnknownChapterLeadsNowhere) {
    Mine mine;
    ASSERT_TRUE(mine.run.goHomeAs("rich"));
    const ActInstanceStruct unknown{CITY_TYPE::CITY_TREASURE, 9, 5};
    // The model gets a record of the chapter, so the windows have something to open with although
    // no table describes it.
    mine.player().tell(NotifyChapterScenes{.m_scenes = {{.m_nChapterId = unknown.chapterId()}}});
    CWindowManager& windows = CWindowManager::getInstance();
    windows.openWindow(WindowId::ACT_INSTANCE_DIFFICULT, unknown);
    mine.run.step(1000);
    mine.run.tap("frmDifficult1");
    EXPECT_FALSE(isOpen(WindowId::ACT_INSTANCE_SELECT_TANK));
    windows.openWindow(WindowId::ACT_INSTANCE_USE_MULTIPLE, unknown);
    EXPECT_FALSE(mine.run.shows("itemFrame0"));
    // With no card to choose, btnUse must do nothing; a successful use would have closed the
    // window, as in useCard.
    mine.run.tap("btnUse");
    EXPECT_TRUE(isOpen(WindowId::ACT_INSTANCE_USE_MULTIPLE));
}

}  // namespace
}  // namespace kv
