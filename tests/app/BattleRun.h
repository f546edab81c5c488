#pragma once

#include "app/Fighter.h"
#include "practice/answers/Commander.h"
#include "practice/answers/TrialBattles.h"
#include "protocol/TankCodes.h"

namespace kv {

/// Whole battles in the whole game: played by hand, over real sockets, against the practice server. Pictures
/// are named after the test.
struct BattleRun : testing::Test {
    GameRun run;
    std::optional<Fighter> fighter;

    explicit BattleRun(const GameRun::Options& options = {}) : run(options) {}

    PracticePlayer& player() { return *run.server.players().front(); }
    field::Battle* battle() { return fighter->battle(); }
    field::Vehicle& tank() { return fighter->tank(); }
    bool fightUntil(const std::function<bool()>& condition) { return fighter->fightUntil(condition); }

    /// A new player, whose only tank has been trained for the occasion, is at home.
    void goHome(u32 tankLevel, Fighter::Steering steering = Fighter::Steering::KEYS) {
        run.server.options().battleSeed = 3;
        run.goHome();
        fighter.emplace(run, player().accountId, steering);
        TankInstance& tank = player().part<Commander>().tanks.front();
        tank.m_level = tankLevel;
        player().part<Commander>().updatePower();
        player().tell(UpdateTankInstance{.m_tankInst = tank, .m_opType = TANK_INST_OP_TYPE::TIOT_GET_EXP});
    }
    /// What has been ordered loads, and begins.
    void load() {
        ASSERT_TRUE(run.untilState(GameState::PRELOAD_MAP_RES));
        run.step(300);
        picture("loading");
        ASSERT_TRUE(run.untilState(GameState::BATTLE));
        run.step(1500);
        picture("start");
    }
    void enter(u32 mapId, u32 tankLevel = 1) {
        goHome(tankLevel);
        ASSERT_TRUE(tryBattle(run.server, player(), mapId));
        load();
    }

    void picture(const std::string& moment) {
        // An explosion may just shake the display, which has been laid out for its place.
        if (run.shows("scene")) run.find("scene")->parent()->setPosition(0, 0);
        run.picture(name(moment));
    }
    static std::string name(const std::string& moment) {
        std::string test = testing::UnitTest::GetInstance()->current_test_info()->name();
        std::ranges::replace(test, '/', '-');
        return "battle-" + test + "-" + moment;
    }
};

}  // namespace kv
