/*
 * Plays battles in the running game and checks that every tested way out of them leads on: to the
 * result, home, or back into the battle after a broken link. The tests reach into the server's
 * battle to set hit points, energy or time, and then wait for the client to follow. Where a battle
 * must outlast the player's absence, keepBattle() comes before breakLink(), and endBattle() comes
 * at the moment the test is about. After comeBack() the client either loads the battle again or
 * shows what was missed.
 */
#include "app/BattleRun.h"
#include "core/GameText.h"
#include "practice/answers/Matches.h"

namespace kv {
namespace {

struct BattleWalkTest : BattleRun {
    // Nothing is tapped here: the game has to find its way to the login by itself within this
    // time.
    void breakLink() {
        run.loseLink();
        run.step(5000);
        EXPECT_EQ(GameViewData::getGameState(), GameState::LOGIN);
    }
    // Logs in as the guest who has played before, so the list of commanders comes and not the
    // creation of one. It stops there, which lets a test do something before enterWorld().
    void logIn() {
        ASSERT_TRUE(run.untilLogin());
        run.tap("btnGuestLogin");
        run.tap("btnConfirm");
        ASSERT_TRUE(run.untilState(GameState::CHAR_LIST));
    }
    void enterWorld() {
        device().facts.isDevelopment = false;  // else the tables are read anew, in which the server looks too
        run.tap("btnLogin");
        device().facts.isDevelopment = true;
    }
    void comeBack() {
        logIn();
        enterWorld();
    }
    /// It goes on until the player is back: a test's minutes are short.
    void keepBattle() {
        // More time keeps the clock from ending the battle, and vehicles without pilots don't
        // decide it in the meantime.
        battle()->world().overtime = 10'000;
        for (const auto& vehicle : battle()->world().vehicles)
            vehicle->pilot.reset();
    }
    // Takes away both the time and the whole of camp B, then waits until the server has given the
    // battle up. The reference to its world mustn't be used after that wait.
    void endBattle() {
        field::World& field = battle()->world();
        field.overtime = -10'000;
        std::erase_if(field.vehicles, [](const auto& one) { return one->camp == CAMP_TYPE::CAMP_B; });
        ASSERT_TRUE(run.until([&] { return !battle(); }));
    }
};

/// The whole road: from home over a lost tank and a beaten boss to the stars, and home again.
TEST_F(BattleWalkTest, RoadToVictory) {
    enter(2015, 30);
    ASSERT_TRUE(run.until([&] { return run.shows("skill1"); }));

    // A finger steers where there is a way.
    const CPoint start = tank().place;
    // The way is asked from the terrain, so the finger doesn't push the tank against a wall. If it
    // is (1, 0), the finger goes from (400, 700) to (550, 700).
    const Way way = wayOf(battle()->world().terrain.wayTo(start, {1000, 700}, TANK_EDGE));
    const Point finger{400, 700};
    run.press(finger, 1);
    run.move({finger.x + way.x * 150, finger.y + way.y * 150}, 1);
    run.step(1000);
    picture("steering");
    run.release(finger, 1);
    EXPECT_NE(tank().place, start);

    const auto anybody = [](const field::Vehicle&) { return true; };
    ASSERT_TRUE(fightUntil([&] { return fighter->isNear(anybody); }));
    run.step(700);
    picture("firefight");

    // The next hit is one too many. It comes back, bought or not.
    ASSERT_TRUE(fightUntil([&] {
        // The condition is asked again and again, so the hit points are pressed down to 1 until a
        // hit takes the last one. A dead tank is left alone, or this would bring it back.
        if (tank().isAlive()) tank().hp = 1;
        return !tank().isAlive();
    }));
    ASSERT_TRUE(run.untilShown("relive"));
    run.step(500);
    picture("death");
    run.press(Key::ENTER);
    ASSERT_TRUE(fightUntil([&] { return tank().isAlive(); }));

    ASSERT_TRUE(fightUntil([&] { return fighter->isNear(anybody); }));
    field::ReadySkill& stunt = tank().skills.at(1);
    // With an iSp of 100 the energy starts at 99, which isn't enough yet. The skill counts as used
    // once less than 50 is left, a drop that only spending it explains.
    stunt.energy = stunt.row->iSp - 1;  // almost full
    const auto isUsed = [&] { return tank().skills.at(1).energy < stunt.row->iSp / 2; };
    ASSERT_TRUE(fightUntil([&] {
        // Pressed at each turn until it works, because the last bit of energy is still missing at
        // first.
        if (!isUsed()) run.press(Key::CHARACTER, "2");
        return isUsed();
    }));
    run.step(250);
    picture("skill");

    ASSERT_TRUE(fightUntil(
        [&] { return fighter->isNear([](const field::Vehicle& other) { return other.isBoss; }); }));
    run.step(500);
    picture("boss");
    fighter->fightToTheEnd();
    run.step(600);
    picture("end");
    ASSERT_TRUE(run.untilState(GameState::PVE_RESULT));
    EXPECT_TRUE(run.shows("imgWin"));
    run.tap(Point{960, 300});
    run.shoot(name("result"));
    // The commander has risen, too; news about it take the first touches.
    for (int touches = 0; touches < 4 && GameViewData::getGameState() != GameState::MAIN; ++touches) {
        run.tap(run.shows("lblNewThew") ? "btnClose" : "btnContinue");
        run.step(600);
    }
    EXPECT_TRUE(run.untilState(GameState::MAIN));
}

TEST_F(BattleWalkTest, TheExitLeadsHome) {
    enter(2011);
    ASSERT_TRUE(run.untilShown("btnExit"));
    run.tap("btnExit");
    run.tap("btnExit");
    EXPECT_TRUE(run.untilState(GameState::MAIN));
    // Home is checked a second time after a while, in case something late from the battle leads
    // away again.
    run.step(3000);
    EXPECT_EQ(GameViewData::getGameState(), GameState::MAIN);
}

/// From now on the game finds only these of its files.
void keepOnly(const std::function<bool(const std::filesystem::path&)>& isKept) {
    namespace fs = std::filesystem;
    // The folder must be a symbolic link here, else read_symlink() throws. Removing it takes away
    // the link alone and leaves the real files untouched; a folder of single links then takes its
    // place.
    const fs::path files = device().facts.packageFolder + "/res/zh_CN", original = fs::read_symlink(files);
    fs::remove(files);
    for (const auto& file : fs::recursive_directory_iterator(original)) {
        if (!file.is_regular_file() || !isKept(file.path())) continue;
        // The place below the folder is kept: a/b.map in the original becomes a link at a/b.map
        // here. Folders without a kept file don't come into being.
        const fs::path link = files / fs::relative(file.path(), original);
        fs::create_directories(link.parent_path());
        fs::create_symlink(file.path(), link);
    }
}

TEST_F(BattleWalkTest, WithoutSheetsAnimationsAndSoundsItIsABattleAllTheSame) {
    goHome(30);
    // Done after goHome(), so the way to the home screen still has all files and just the battle
    // lacks them.
    keepOnly([](const auto& file) { return file.extension() == ".map"; });
    ASSERT_TRUE(tryBattle(run.server, player(), 2012));
    load();
    ASSERT_TRUE(fightUntil([&] { return battle()->world().now > 15'000 && run.shows("standIn"); }));
    picture("fight");
    fighter->fightToTheEnd();
    EXPECT_TRUE(run.untilState(GameState::PVE_RESULT));
}

TEST_F(BattleWalkTest, WithoutAMapThePlayerGoesHome) {
    goHome(1);
    keepOnly([](const auto& file) { return file.extension() != ".map"; });
    ASSERT_TRUE(tryBattle(run.server, player(), 2012));
    ASSERT_TRUE(run.untilShown("txtContent"));
    EXPECT_EQ(run.text("txtContent"), GameText::BATTLE_NO_MAP);
    run.tap("btnConfirm");
    EXPECT_TRUE(run.untilState(GameState::MAIN));
    // The server has to let go of the player too, or the next login would lead back into this
    // battle.
    EXPECT_TRUE(run.until([&] { return !run.server.part<BattleHall>().isFighting(player().accountId); }));
}

TEST_F(BattleWalkTest, AServerThatLetsNobodyInLeadsHome) {
    goHome(1);
    // Set once the player is at home. The battle is ordered and loaded, but the request to enter
    // it gets no answer.
    run.server.options().ignores = RequestBattleEnter::THIS_MSG_TYPE;
    ASSERT_TRUE(tryBattle(run.server, player(), 2011));
    ASSERT_TRUE(run.untilShown("txtContent"));
    EXPECT_EQ(run.text("txtContent"), GameText::SYS_5);
    run.tap("btnConfirm");
    EXPECT_TRUE(run.untilState(GameState::MAIN));
}

// A link that breaks leads to the login, wherever the player is, and from there back into a battle that still
// runs.
TEST_F(BattleWalkTest, ALinkBreaksWhileLoading) {
    goHome(1);
    ASSERT_TRUE(tryBattle(run.server, player(), 2011));
    ASSERT_TRUE(run.untilState(GameState::PRELOAD_MAP_RES));
    breakLink();
    comeBack();
    // The client has lost the battle with the link, so it goes through the whole loading again.
    load();
    EXPECT_TRUE(run.shows("skill1"));
}
TEST_F(BattleWalkTest, AMatchBeginsWhileThePlayerChoosesTheCommander) {
    goHome(1);
    run.server.part<Matches>().search({memberOf(player(), TANK_EXT_FLAG_BIT::TEF_PVP, CAMP_TYPE::CAMP_A)});
    ASSERT_TRUE(run.untilState(GameState::PVP_CHOISE_TANK));
    breakLink();
    logIn();
    // The match goes on without the player and becomes a battle on the server. The client has to
    // stay with the list of commanders all the same, until the player enters the world.
    ASSERT_TRUE(run.until([&] { return run.server.part<BattleHall>().isFighting(player().accountId); }));
    run.step(500);
    ASSERT_EQ(GameViewData::getGameState(), GameState::CHAR_LIST);
    enterWorld();
    load();
    EXPECT_TRUE(run.shows("btnExit"));
}
TEST_F(BattleWalkTest, ALinkBreaksInBattle) {
    enter(116, 30);
    ASSERT_TRUE(fightUntil([&] { return battle()->world().now > 8000; }));
    keepBattle();
    breakLink();
    comeBack();
    load();
    // Compared as whole numbers. A change after the return shows that the tank's battle is still
    // running.
    const i32 energy = i32(tank().skills.at(1).energy);
    picture("back");
    ASSERT_TRUE(fightUntil([&] { return i32(tank().skills.at(1).energy) != energy; }));
    fighter->fightToTheEnd();
    EXPECT_TRUE(run.untilState(GameState::PVP_RESULT));
}
TEST_F(BattleWalkTest, ALinkBreaksAtTheResult) {
    enter(2011);
    endBattle();
    ASSERT_TRUE(run.untilState(GameState::PVE_RESULT));
    breakLink();
    comeBack();
    ASSERT_TRUE(run.untilState(GameState::MAIN));
    // The result was reached before the link broke. It mustn't lead away from home once more.
    run.step(5000);
    EXPECT_EQ(GameViewData::getGameState(), GameState::MAIN);
}
TEST_F(BattleWalkTest, ABattleEndsBeforeThePlayerIsBack) {
    enter(116);
    keepBattle();
    breakLink();
    // The player is away when the battle ends, so the awards are shown after the return in place
    // of a battle.
    endBattle();
    comeBack();
    ASSERT_TRUE(run.untilShown("lstAward"));
    run.shoot(name("missed"));
    run.tap("btnConfirm");
    EXPECT_EQ(GameViewData::getGameState(), GameState::MAIN);
}
TEST_F(BattleWalkTest, ABattleEndsWhileThePlayerComesBack) {
    enter(116);
    keepBattle();
    breakLink();
    comeBack();
    // Here the client is already loading a battle that ends before it gets in. The awards have to
    // come out of the loading, too.
    ASSERT_TRUE(run.untilState(GameState::PRELOAD_MAP_RES));
    endBattle();
    ASSERT_TRUE(run.untilShown("lstAward"));
    run.tap("btnConfirm");
    EXPECT_NE(GameViewData::getGameState(), GameState::BATTLE);
}

}  // namespace
}  // namespace kv
