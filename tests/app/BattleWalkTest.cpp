#include <gtest/gtest.h>

#include "app/GameRun.h"
#include "practice/answers/Commander.h"
#include "practice/answers/TrialBattles.h"

namespace kv {
namespace {

/// Plays whole battles in the whole game: with the keys, over real sockets, against the practice server.
struct BattleWalkTest : testing::Test {
    GameRun run;

    PracticePlayer& player() { return *run.server.players().front(); }
    field::Battle* battle() { return run.server.part<BattleHall>().find(player().accountId); }

    void enter(u32 mapId, u32 tankLevel = 1) {
        clock().setDate(1'700'000'000'000);  // from now on the date goes with the game's own time
        run.server.options().battleSeed = 3;
        run.goHome();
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
            fight();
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
    /// Holds the arrow keys for a direction, and no others.
    void steer(i32 direction) {
        const Way way = wayOf(direction);
        const std::pair<Key, bool> keys[] = {
            {Key::UP, way.y < 0}, {Key::DOWN, way.y > 0}, {Key::LEFT, way.x < 0}, {Key::RIGHT, way.x > 0}};
        for (const auto& [key, isWanted] : keys)
            if (m_held.contains(key) != isWanted) {
                isWanted ? run.hold(key) : run.letGo(key);
                isWanted ? void(m_held.insert(key)) : void(m_held.erase(key));
            }
    }
    /// Drives to the nearest opponent. The gun fires by itself.
    void fight() {
        field::World& world = battle()->world();
        const field::Vehicle* tank = world.tankOf(player().accountId);
        if (!tank) return;
        const field::Vehicle* nearest = nullptr;
        for (const auto& other : world.vehicles)
            if (other->camp != tank->camp && other->canBeHurt() &&
                (!nearest || field::distanceBetween(other->place, tank->place) <
                                 field::distanceBetween(nearest->place, tank->place)))
                nearest = other.get();
        const bool isThere = nearest && field::distanceBetween(nearest->place, tank->place) < 300 &&
                             world.terrain.isInSight(tank->place, nearest->place);
        steer(nearest && !isThere ? world.terrain.wayTo(tank->destination(), nearest->place, TANK_EDGE)
                                  : DirectionType::NONE);
    }

private:
    std::set<Key> m_held;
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

}  // namespace
}  // namespace kv
