/*
 * Leads a player through the arena and the expedition by taps on named controls, and checks the
 * labels and models of the client against what the practice server has done. The steps of a walk
 * build on each other: a rank, a sum of hit points or a stage that one step leaves behind is what
 * the next one starts from. Server and client run in the same test, so a walk can change the
 * server's records directly and then watch how the client takes it. Both walks are done twice,
 * with the default options and in Vietnamese on a small window.
 */
#include <gtest/gtest.h>

#include "app/GameRun.h"
#include "arena/SportsFrame.h"
#include "arena/expedition/ExpeditionModel.h"
#include "core/CWindowManager.h"
#include "core/GameText.h"
#include "platform/display/List.h"
#include "player/CharModel.h"
#include "player/TankInstanceModel.h"
#include "practice/answers/ArenaLadder.h"
#include "practice/answers/Commander.h"

namespace kv {
namespace {

/// Each has a store of its own, for the coins that are won there.
void visitStore(GameRun& run, const std::string& title) {
    run.tap("btnShop");
    ASSERT_TRUE(run.untilShown("frmItem0"));
    EXPECT_EQ(run.text("lblShopTitle"), title);
    run.step(500);
    // Both kinds of offer are closed by their ids, without looking for a button, before the shop
    // itself is left.
    for (const AnyWindow offer :
         {AnyWindow(WindowId::SELL_GOLD_ITEM), AnyWindow(WindowId::SELL_DIAMOND_ITEM)})
        CWindowManager::getInstance().closeWindow(offer);
    run.step(500);
    run.tap("btnBack");
    EXPECT_FALSE(isOpen(WindowId::UI_SHOP));
    run.step(500);
}

/// From the home screen into the arena, up by three ranks, and down by one.
void visitArena(const GameRun::Options& options) {
    GameRun run(options);
    // The seed must be set before the first battle: the ranks expected below count on its being
    // won.
    run.server.options().battleSeed = 3;
    // The language is part of the name, so the two variants don't overwrite each other's pictures:
    // "main" becomes "arena-vi_VN-main".
    const auto shoot = [&](const std::string& name) { run.shoot("arena-" + options.language + "-" + name); };
    const auto lookInto = [&](const char* button, const std::string& name) {
        run.tap(button);
        shoot(name);
        run.tap("btnClose");
        run.step(500);
    };
    ASSERT_TRUE(run.goHomeAs("rich"));
    run.tap("btnChallenge");
    ASSERT_TRUE(run.untilShown("frmEnemy3"));
    // The later ranks count from this one: the victory leads from 61 to 58, the attack on the
    // defence to 59, and the defeat leaves it at 59.
    EXPECT_EQ(run.text("lblSelfRank"), "61");
    EXPECT_EQ(run.text("lblLeftTime"), "5/5");
    shoot("main");
    visitStore(run, GameText::SHOP_TITLE5);
    lookInto("btnRule", "rules");
    run.tap("btnRank");
    ASSERT_TRUE(run.untilShown("lblCharName"));
    run.step(500);
    run.tap(*run.find<List>("lstRank")->row(0));
    EXPECT_TRUE(run.shows("frmDetail"));
    shoot("ranking-detail");
    run.tap("frmDetail");
    shoot("ranking");
    run.tap("btnClose");

    // Only one tank stays to defend the rank.
    run.tap("btnSetDefence");
    shoot("lineup");
    // The same first place is tapped each time. Four taps on a line-up of five leave one tank.
    for (int i = 0; i < 4; ++i)
        run.tap("frmOnBattle1");
    run.step(500);
    run.tap("btnConfirm");
    EXPECT_FALSE(isOpen(WindowId::CHALLENGE_SET_DEFENCE));

    // Several enemies have a frame of this class, so the button is taken from its frame and not
    // looked up by name.
    run.tap(*run.find<SportsItemFrame>("frmEnemy1")->btnChallenge);
    ASSERT_TRUE(isOpen(WindowId::CHALLENGE_SELECT_TANK));
    run.step(500);
    run.tap("btnConfirm");
    ASSERT_TRUE(run.untilState(GameState::BATTLE));
    run.step(5000);
    shoot("battle");
    ASSERT_TRUE(run.untilState(GameState::CHALLENGE_RESULT));
    // The news of the best rank comes on top of the result and has to be confirmed before the
    // result can be shot.
    ASSERT_TRUE(run.until([] { return isOpen(WindowId::CHALLENGE_BEST_RANK); }));
    shoot("best-rank");
    EXPECT_EQ(run.text("lblNowRank"), "58");
    run.tap("btnConfirm");
    run.step(500);
    shoot("result");
    run.tap("btnContinue");
    // The label is asked for its text only once it is shown, since the battle's result may still
    // be in its place.
    ASSERT_TRUE(run.until([&] { return run.shows("lblSelfRank") && run.text("lblSelfRank") == "58"; }));
    EXPECT_TRUE(run.shows("btnResetCool"));
    shoot("cooling");

    // This happens on the server, without a tap. The client has to hear of it by itself and show
    // 59 instead of 58.
    attackDefence(run.server, *run.server.findPlayer("rich"));
    EXPECT_TRUE(run.until([&] { return run.text("lblSelfRank") == "59"; }));
    lookInto("btnRecord", "record");

    // Paid for, the next challenge is open at once.
    run.tap("btnResetCool");
    run.step(500);
    run.tap("btnConfirm");
    run.settle();
    ASSERT_TRUE(run.shows("btnChangeEnemy"));

    // A tank that has just been built gets nowhere alone.
    for (TankInstance& tank : run.server.findPlayer("rich")->part<Commander>().tanks)
        tank.m_level = 1;
    // The levels were lowered in the server's own records, where the battle is decided. The
    // line-up is then cut down to one tank, as before.
    run.tap(*run.find<SportsItemFrame>("frmEnemy3")->btnChallenge);
    run.step(500);
    for (int i = 0; i < 4; ++i)
        run.tap("frmOnBattle1");
    run.tap("btnConfirm");
    ASSERT_TRUE(run.untilState(GameState::BATTLE));
    ASSERT_TRUE(run.untilState(GameState::CHALLENGE_RESULT));
    EXPECT_TRUE(run.shows("imgLose"));
    shoot("result-lost");
    run.tap("btnContinue");
    // A lost challenge costs no rank, so 59 stays. The wait is for the arena to show again.
    EXPECT_TRUE(run.until([&] { return run.shows("lblSelfRank") && run.text("lblSelfRank") == "59"; }));
}

/// The first three steps: a battle, a chest, and another battle with what is left of the tanks.
void visitExpedition(const GameRun::Options& options) {
    GameRun run(options);
    run.server.options().battleSeed = 3;
    const auto shoot = [&](const std::string& name) {
        run.shoot("arena-" + options.language + "-expedition-" + name);
    };
    // Waits for the step and doesn't just ask for it, because the server has to answer first.
    // Steps count from 0, the buttons on the map from 1: while curStage() is 2, btnStage3 is next.
    const auto isAt = [&](i32 step) {
        return run.until([=] { return ExpeditionModel::getInstance().curStage() == step; });
    };
    // Adds up what the client knows of its tanks' hit points in the expedition, which are kept
    // apart from those of other battles.
    const auto hitPoints = [] {
        i64 sum = 0;
        for (const TankPtr& tank : TankInstanceModel::getInstance().getTankList())
            sum += tank->m_expHp;
        return sum;
    };
    ASSERT_TRUE(run.goHomeAs("rich"));
    run.tap("btnExpedition");
    ASSERT_TRUE(run.untilShown("btnReset"));
    // The sum is 0 until the expedition's data have arrived. Read earlier, atFirst would make the
    // comparisons below worthless.
    ASSERT_TRUE(run.until([&] { return hitPoints() > 0; }));
    const i64 atFirst = hitPoints();
    // This is step 3, which is still far off, so the tap only tells what the chest holds.
    run.tap("btnStage4");
    EXPECT_TRUE(run.shows("frmChestTip"));
    shoot("map");
    visitStore(run, GameText::SHOP_TITLE4);
    run.tap("btnRule");
    EXPECT_FALSE(run.shows("frmChestTip"));
    shoot("rules");
    run.tap("btnClose");

    // Fights the battle of a step and waits for the next one. tanks says how many rows of the list
    // are tapped to fill the line-up: fight(0, 5) opens btnStage1, taps rows 0 to 4 and ends at
    // step 1.
    const auto fight = [&](i32 step, std::size_t tanks) {
        run.step(500);
        run.tap("btnStage" + std::to_string(step + 1));
        ASSERT_TRUE(run.until([] { return isOpen(WindowId::EXPEDITION_ENEMY); }));
        shoot("enemy-" + std::to_string(step));
        run.tap("btnFight");
        run.step(500);
        for (std::size_t i = 0; i < tanks; ++i)
            run.tap(*run.find<List>("lstTank")->row(int(i)));
        shoot("lineup-" + std::to_string(step));
        run.tap("btnConfirm");
        ASSERT_TRUE(run.untilState(GameState::BATTLE));
        ASSERT_TRUE(run.untilState(GameState::MAIN));
        ASSERT_TRUE(isAt(step + 1));
    };
    fight(0, 5);
    const i64 afterwards = hitPoints();
    EXPECT_LT(afterwards, atFirst);
    // Read before the chest is opened, as the award is measured against it.
    const i32 gold = CharModel::getInstance().gold;
    run.step(500);
    shoot("chest");
    run.tap("btnStage2");
    ASSERT_TRUE(isAt(2));
    EXPECT_GT(CharModel::getInstance().gold, gold);
    run.step(500);
    shoot("award");
    if (run.shows("btnConfirm")) run.tap("btnConfirm");
    // No row is tapped here: the line-up is confirmed as the game offers it.
    fight(2, 0);
    EXPECT_LT(hitPoints(), afterwards);
    run.step(500);
    run.tap("btnStage4");
    ASSERT_TRUE(isAt(4));
    run.step(500);
    if (run.shows("btnConfirm")) run.tap("btnConfirm");

    // From the beginning, with all hit points
    run.step(500);
    run.tap("btnReset");
    run.step(500);
    run.tap("btnConfirm");
    ASSERT_TRUE(isAt(0));
    EXPECT_GE(hitPoints(), atFirst);
}

TEST(ArenaTest, AVisitInChinese) {
    visitArena({});
}
// The same expectations hold in both languages, because titles are compared with GameText and the
// other labels hold numbers.
TEST(ArenaTest, AVisitInVietnameseOnASmallWindow) {
    visitArena({.language = "vi_VN", .width = 960, .height = 540});
}

TEST(ExpeditionTest, AVisitInChinese) {
    visitExpedition({});
}
TEST(ExpeditionTest, AVisitInVietnameseOnASmallWindow) {
    visitExpedition({.language = "vi_VN", .width = 960, .height = 540});
}

}  // namespace
}  // namespace kv
