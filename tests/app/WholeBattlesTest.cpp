/*
 * Fights entire battles from the order to the result screen and checks that the expected side
 * wins. Each Kind sets the map, the levels and the steering; order() starts the battle, play()
 * fights it while watch() takes pictures on the way, and the test body then reads the outcome from
 * BattleResultModel. Battles are won or lost by the gap between levels, such as 40 against 10 or
 * 10 against 40, so a change to tank strength can turn a result around.
 */
#include "app/BattleRun.h"
#include "battle/model/BattleModel.h"
#include "battle/model/BattleResultModel.h"

namespace kv {
namespace {

using namespace CAMP_TYPE;
using enum Fighter::Steering;

/// A battle, and how it ends for somebody who always plays alike: what differs is the strength of the tanks.
struct Kind {
    const char* name;
    u32 mapId;
    u32 level;       ///< of the player's tank
    // Zero marks a stage: order() then goes through tryBattle, and the check of lblEloChange is
    // left out.
    u32 otherLevel;  ///< of the other players' tanks; stages bring their own opponents
    bool isWon;
    Fighter::Steering steering = KEYS;
    bool isFarAway = false;  ///< everything takes 150 ms each way, 50 more or less
    i32 camp = CAMP_A;       ///< the player's
};

// GoogleTest finds this function by its name and prints the kind with it when a test fails,
// instead of the raw bytes of the struct.
void PrintTo(const Kind& kind, std::ostream* out) {
    *out << kind.name;
}

/// Something worth a picture, a little after it has begun.
struct Moment {
    const char* name;
    i64 delay;
    std::function<bool()> hasBegun;
    // Clock time at which hasBegun was first true, or -1 before that. It stays once set, so a
    // moment that is over before its delay has run out still gets its picture.
    i64 begunAt = -1;
    bool isPast = false;
};

/// Who loses does so in Vietnamese, on a small screen.
struct WholeBattle : BattleRun, testing::WithParamInterface<Kind> {
    WholeBattle()
        : BattleRun(GetParam().isWon ? GameRun::Options()
                                     : GameRun::Options{.language = "vi_VN", .width = 960, .height = 540}) {}

    std::vector<Moment> moments;

    bool order() {
        const Kind& kind = GetParam();
        if (kind.otherLevel == 0) return tryBattle(run.server, player(), kind.mapId);
        const bool isHappy = MapTempletData::getTemplet(kind.mapId)->iMapType == BATTLE_MAP_TYPE::MAPT_HAPPY;
        const i32 others = isHappy || kind.camp == CAMP_B ? CAMP_A : CAMP_B;  // happy: everybody fights alone
        const BattleMember self = memberOf(player(), TANK_EXT_FLAG_BIT::TEF_PVP, kind.camp);
        // The opponents get a copy of the player's own first tank with another level, so that in
        // VersusWon the same model fights at 40 against two at 10.
        TankInstance equal = self.tanks.front();
        equal.m_level = kind.otherLevel;
        return run.server.part<BattleHall>().start(
            {.setup = {.mapId = kind.mapId,
                       .roomType = isHappy ? ROOM_TYPE::ROOM_HAPPY : ROOM_TYPE::ROOM_PVP,
                       .members = {self, computerMember(1, others, equal), computerMember(2, others, equal)}},
             .reward = rewardOfMatch});
    }

    void watch() {
        for (Moment& moment : moments) {
            // The conditions look at the fighter and the tank, so they are not asked while there
            // is no battle.
            if (moment.isPast || !battle()) continue;
            if (moment.begunAt < 0 && moment.hasBegun()) moment.begunAt = clock().now();
            // A firefight first seen at 10,000 with a delay of 700 is pictured by the first call
            // at 10,700 or later.
            if (moment.begunAt < 0 || clock().now() < moment.begunAt + moment.delay) continue;
            picture(moment.name);
            moment.isPast = true;
        }
    }
    void play() {
        // Tells a used skill by a drop in the energy of all skills together. The lambda keeps the
        // last sum: after 5, a sum of 2 gives true, as exchange returns the old 5. The first call
        // compares with 0 and so gives false for any sum that isn't negative.
        const auto hasUsedSkill = [this, energy = 0.0]() mutable {
            f64 sum = 0;
            for (const field::ReadySkill& skill : tank().skills)
                sum += skill.energy;
            return std::exchange(energy, sum) > sum;
        };
        moments = {{"firefight", 700, [&] { return fighter->isNear([](const auto&) { return true; }); }},
                   {"skill", 250, hasUsedSkill},
                   {"boss", 900, [&] { return fighter->isNear([](const auto& one) { return one.isBoss; }); }},
                   {"death", 400, [&] { return !tank().isAlive(); }}};
        // Copied on each round while the battle exists, because the tank can't be asked any more
        // once the battle is gone; the last value is what counts.
        i32 corrections = 0;
        fightUntil([&] {
            watch();
            if (battle()) corrections = tank().corrections;
            // Never asks for an early end, so the fight runs until fightUntil finishes by itself.
            return false;
        });
        EXPECT_EQ(corrections, 0) << "client and server don't agree where the tank can drive";
    }
};

TEST_P(WholeBattle, Is) {
    goHome(GetParam().level, GetParam().steering);
    ASSERT_TRUE(order());
    load();
    // Set only after loading, so that the delay falls on the fight and not on the way home, the
    // order or the loading.
    if (GetParam().isFarAway) {
        run.server.options().delay = 150;
        run.server.options().jitter = 50;
    }
    play();
    run.step(500);
    picture("end");
    const auto isOver = [] { return GameViewData::getGameState() != GameState::BATTLE; };
    ASSERT_TRUE(run.until(isOver));
    const auto& result = BattleResultModel::getInstance().battleResult;
    ASSERT_TRUE(result);
    // Compares two truths: a lost kind passes only if another camp than the player's has won.
    // Asking for the player's own camp keeps this right for CAMP_B too.
    EXPECT_EQ(result->m_winCamp == BattleModel::getInstance().getSelfCampType(), GetParam().isWon);
    run.step(8000);
    run.shoot(name("result"));
    // One result state shows neither imgWin nor imgLose, so the picture is only demanded in the
    // others.
    const bool hasScreen = GameViewData::getGameState() != GameState::ACT_INSTANCE_RESULT;
    EXPECT_TRUE(!hasScreen || run.shows(GetParam().isWon ? "imgWin" : "imgLose"));
    if (GetParam().otherLevel != 0) {
        EXPECT_NE(run.text("lblEloChange").find("16"), std::string::npos);
    }
}

// The last argument turns the names into test names, as in Fought/WholeBattle.Is/FlagsWon, so they
// must be unique and hold only letters, digits and underscores. The fields go by position, which
// is why KillsWonFarAway spells out KEYS before its true.
INSTANTIATE_TEST_SUITE_P(
    Fought, WholeBattle,
    testing::Values(
        Kind{"VersusWon", 116, 40, 10, true}, Kind{"OtherSideWon", 116, 40, 10, true, FINGER, false, CAMP_B},
        Kind{"VersusLost", 116, 10, 40, false, FINGER}, Kind{"FlagsWon", 206, 60, 10, true, FINGER},
        Kind{"FlagsLost", 206, 10, 40, false}, Kind{"HappyWon", 700, 40, 10, true},
        Kind{"HappyLost", 700, 10, 40, false}, Kind{"KillsWon", 2012, 30, 0, true},
        Kind{"KillsWonFarAway", 2011, 30, 0, true, KEYS, true}, Kind{"KillsLost", 5203, 1, 0, false, FINGER},
        Kind{"DefenceWon", 2031, 50, 0, true, FINGER}, Kind{"DefenceLost", 2031, 1, 0, false},
        Kind{"SurvivalWon", 60101, 50, 0, true}, Kind{"SurvivalLost", 60104, 1, 0, false, FINGER},
        Kind{"BossWon", 2015, 30, 0, true, FINGER}, Kind{"BossLost", 52015, 1, 0, false}),
    [](const auto& kind) { return kind.param.name; });

}  // namespace
}  // namespace kv
