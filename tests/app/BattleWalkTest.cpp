#include <gtest/gtest.h>

#include "app/Fighter.h"
#include "practice/answers/Commander.h"
#include "practice/answers/TrialBattles.h"

namespace kv {
namespace {

/// Plays whole battles in the whole game: with the keys, over real sockets, against the practice server.
struct BattleWalkTest : testing::Test {
    GameRun run;
    std::optional<Fighter> fighter;

    PracticePlayer& player() { return *run.server.players().front(); }
    field::Battle* battle() { return fighter->battle(); }
    field::Vehicle& tank() { return fighter->tank(); }
    bool fightUntil(const std::function<bool()>& condition) { return fighter->fightUntil(condition); }

    void enter(u32 mapId, u32 tankLevel = 1) {
        clock().setDate(1'700'000'000'000);  // from now on the date goes with the game's own time
        run.server.options().battleSeed = 3;
        run.goHome();
        fighter.emplace(run, player().accountId);
        player().part<Commander>().tanks.front().m_level = tankLevel;
        ASSERT_TRUE(tryBattle(run.server, player(), mapId));
        ASSERT_TRUE(run.untilState(GameState::PRELOAD_MAP_RES));
        run.step(300);
        run.picture(name("loading"));
        ASSERT_TRUE(run.untilState(GameState::BATTLE));
    }
    /// To the end of the battle, and of what the result screen has to show.
    void play(GameState result) {
        run.step(1500);
        run.picture(name("start"));
        constexpr int LONGEST = 4000, FIGHT = 150, LATER = 450;
        for (int i = 0; battle() && i < LONGEST; ++i) {
            fighter->fight();
            if (const auto* tank = battle()->world().tankOf(player().accountId))
                m_corrections = tank->corrections;
            run.step(100);
            if (i == FIGHT || i == LATER) run.picture(name(i == FIGHT ? "fight" : "fight-later"));
        }
        EXPECT_EQ(m_corrections, 0) << "client and server don't agree where the tank can drive";
        run.step(500);
        run.picture(name("end"));
        ASSERT_TRUE(run.untilState(result));
        run.step(8000);
        run.shoot(name("result"));
    }
    static std::string name(const std::string& moment) {
        return std::string("battle-") + testing::UnitTest::GetInstance()->current_test_info()->name() + "-" +
               moment;
    }
    bool isNear(auto&& isWanted) {
        return std::ranges::any_of(battle()->world().vehicles, [&](const auto& other) {
            return other->camp != tank().camp && other->canBeHurt() && isWanted(*other) &&
                   field::distanceBetween(other->place, tank().place) < 320;
        });
    }
    void breakLink() {
        player().gate.lock()->close();
        ASSERT_TRUE(run.untilShown("txtContent"));
        run.tap("btnConfirm");
        EXPECT_TRUE(run.untilState(GameState::LOGIN));
        run.step(5000);
        EXPECT_EQ(GameViewData::getGameState(), GameState::LOGIN);
    }

private:
    i32 m_corrections = 0;
};

TEST_F(BattleWalkTest, Stage) {
    enter(2011);
    play(GameState::PVE_RESULT);
}
/// Everything takes 150 ms each way, 50 more or less.
TEST_F(BattleWalkTest, StageFarAway) {
    enter(2011);
    run.server.options().delay = 150;
    run.server.options().jitter = 50;
    play(GameState::PVE_RESULT);
}
TEST_F(BattleWalkTest, Boss) {
    enter(2015, 12);
    play(GameState::PVE_RESULT);
}
TEST_F(BattleWalkTest, Defence) {
    enter(2031, 14);
    play(GameState::PVE_RESULT);
}
TEST_F(BattleWalkTest, Versus) {
    enter(203, 10);
    play(GameState::PVP_RESULT);
    EXPECT_NE(run.text("lblEloChange").find("16"), std::string::npos) << run.text("lblEloChange");
}
TEST_F(BattleWalkTest, Flags) {
    enter(206, 10);
    play(GameState::PVP_RESULT);
}

/// The whole road: from home over a lost tank and a beaten boss to the stars, and home again.
TEST_F(BattleWalkTest, RoadToVictory) {
    enter(2015, 30);
    ASSERT_TRUE(run.until([&] { return run.shows("skill1"); }));
    run.picture(name("start"));

    // A finger steers where there is a way.
    const CPoint start = tank().place;
    const Way way = wayOf(battle()->world().terrain.wayTo(start, {1000, 700}, TANK_EDGE));
    const Point finger{400, 700};
    run.press(finger, 1);
    run.move({finger.x + way.x * 150, finger.y + way.y * 150}, 1);
    run.step(1000);
    run.picture(name("steering"));
    run.release(finger, 1);
    EXPECT_NE(tank().place, start);

    const auto anybody = [](const field::Vehicle&) { return true; };
    ASSERT_TRUE(fightUntil([&] { return isNear(anybody); }));
    run.step(700);
    run.picture(name("firefight"));

    // The next hit is one too many. It comes back, bought or not.
    ASSERT_TRUE(fightUntil([&] {
        if (tank().isAlive()) tank().hp = 1;
        return !tank().isAlive();
    }));
    ASSERT_TRUE(run.untilShown("relive"));
    run.step(500);
    run.picture(name("death"));
    run.press(Key::ENTER);
    ASSERT_TRUE(fightUntil([&] { return tank().isAlive(); }));

    ASSERT_TRUE(fightUntil([&] { return isNear(anybody); }));
    field::ReadySkill& stunt = tank().skills.at(1);
    stunt.energy = stunt.row->iSp - 1;  // almost full
    const auto isUsed = [&] { return tank().skills.at(1).energy < stunt.row->iSp / 2; };
    ASSERT_TRUE(fightUntil([&] {
        if (!isUsed()) run.press(Key::CHARACTER, "2");
        return isUsed();
    }));
    run.step(250);
    run.picture(name("skill"));

    ASSERT_TRUE(fightUntil([&] { return isNear([](const field::Vehicle& other) { return other.isBoss; }); }));
    run.step(500);
    run.picture(name("boss"));
    fighter->fightToTheEnd();
    run.step(600);
    run.picture(name("end"));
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
    run.step(3000);
    EXPECT_EQ(GameViewData::getGameState(), GameState::MAIN);
}

// A link that breaks leads to the login, wherever the player is.
TEST_F(BattleWalkTest, ALinkBreaksWhileLoading) {
    run.goHome();
    ASSERT_TRUE(tryBattle(run.server, player(), 2011));
    ASSERT_TRUE(run.untilState(GameState::PRELOAD_MAP_RES));
    breakLink();
}
TEST_F(BattleWalkTest, ALinkBreaksInBattle) {
    enter(2011);
    run.step(500);
    breakLink();
}
TEST_F(BattleWalkTest, ALinkBreaksAtTheResult) {
    enter(2011);
    run.step(500);
    player().tell(NotifyBattleEnd{.m_winCamp = CAMP_TYPE::CAMP_B});
    ASSERT_TRUE(run.untilState(GameState::PVE_RESULT));
    breakLink();
}

}  // namespace
}  // namespace kv
