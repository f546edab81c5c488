/*
 * Plays a long row of battles in a single GameRun, and fight() checks on entering that the client
 * carries nothing over from the last one. A battle is ordered from the server or tapped for at
 * home. Then fight() waits for its screen, compares the client's models with the server's world
 * and drives a little, end() lets the server finish it, and goHome() taps through the results. The
 * order matters, since world() reads the battle that the current Fighter finds. A listing of one
 * account's home, taken first, is compared with a new one at the end.
 */
#include <gmock/gmock.h>

#include "app/BattleRun.h"
#include "arena/SportsFrame.h"
#include "battle/model/BattleModel.h"
#include "battle/model/BattleResultModel.h"
#include "battle/model/NpcModel.h"
#include "battle/scene/BattleScene.h"
#include "core/CWindowManager.h"
#include "platform/display/List.h"
#include "player/CharModel.h"
#include "player/TankInstanceModel.h"

namespace kv {
namespace {

using namespace CAMP_TYPE;
using Steering = Fighter::Steering;

/// One long evening in one process: battles of all kinds in mixed order, on both sides, with keys and with a
/// finger. Whatever a battle leaves behind would show in one of the next.
struct Evening : testing::Test {
    GameRun run;
    // Empty until the first battle has loaded. It is built anew for the next one, so that no held
    // key or finger is remembered from before.
    std::optional<Fighter> fighter;

    PracticePlayer& player() { return *run.server.findPlayer("rich"); }
    // Only valid while the server still has the battle: afterwards battle() is null, and there is
    // nothing to dereference.
    field::World& world() { return fighter->battle()->world(); }

    // ---- in and out

    void logIn(const std::string& account) {
        for (const auto& [field, text] : {std::pair("txtAccount", account), {"txtPassword", "123456"}}) {
            run.find<InputField>(field)->setText(text);
        }
        run.tap("btnEnterGame");
        ASSERT_TRUE(run.untilState(GameState::CHAR_LIST));
        device().facts.isDevelopment = false;  // else the tables are read anew, in which the server looks too
        run.tap("btnLogin");
        // Set back right after the tap, so that only what the tap does at once sees the flag off.
        device().facts.isDevelopment = true;
    }
    /// All that can be seen and read.
    static void list(const Node& node, std::string& all) {
        // Returning here leaves out the children too, so whatever lies under a hidden node is not
        // listed.
        if (!node.isVisible() || !node.isPresent() || node.alpha() == 0) return;
        if (!node.name().empty()) all += node.name() + "\n";
        if (const auto* label = dynamic_cast<const Label*>(&node)) all += "\"" + label->text() + "\"\n";
        for (const auto& child : node.children())
            list(*child, all);
    }
    std::string home() {
        EXPECT_TRUE(run.untilState(GameState::MAIN));
        run.step(3000);
        std::string all;
        list(*GameView::getGameStateObj(), all);
        return all;
    }

    // ---- battles

    bool stage(u32 mapId) { return tryBattle(run.server, player(), mapId); }
    bool match(u32 mapId, i32 camp) {
        const bool isHappy = MapTempletData::getTemplet(mapId)->iMapType == BATTLE_MAP_TYPE::MAPT_HAPPY;
        const BattleMember self = memberOf(player(), TANK_EXT_FLAG_BIT::TEF_PVP, camp);
        // In a happy room the computers join the player's own camp. Elsewhere the sum minus one
        // camp gives the other: for CAMP_B, CAMP_A + CAMP_B - CAMP_B leaves CAMP_A.
        const i32 others = isHappy ? camp : CAMP_A + CAMP_B - camp;
        return run.server.part<BattleHall>().start(
            {.setup = {.mapId = mapId,
                       .roomType = isHappy ? ROOM_TYPE::ROOM_HAPPY : ROOM_TYPE::ROOM_PVP,
                       .members = {self, computerMember(1, others, self.tanks.front()),
                                   computerMember(2, others, self.tanks.front())}},
             .reward = rewardOfMatch});
    }

    const BattleScene& scene() { return *run.find<BattleScene>("scene"); }
    /// The client shows every tank where the server has it, give or take what happens on the way.
    void expectTanksInPlace() {
        constexpr f64 A_STEP = 70;
        for (const auto& vehicle : world().vehicles) {
            // The dead are passed over, so an actor is demanded only for tanks that still live.
            if (!vehicle->isAlive()) continue;
            const TankActor* actor = scene().actors().getTankActor(vehicle->id);
            ASSERT_TRUE(actor) << vehicle->name;
            EXPECT_LT(field::distanceBetween(actor->place(), vehicle->place), A_STEP) << vehicle->name;
        }
    }
    bool isInView(CPoint place) {
        // The first child of the scene is the map, so its toStage() turns a place on the field
        // into one on the screen.
        const Point at = scene().children().front()->toStage({f64(place.x), f64(place.y)});
        return Rect{0, 0, run.stage()->width(), run.stage()->height()}.contains(at);
    }

    void fight(Steering steering = Steering::KEYS) {
        ASSERT_TRUE(run.untilState(GameState::BATTLE));
        fighter.emplace(run, player().accountId, steering);
        run.step(1000);

        // Nothing is left of the last one.
        EXPECT_FALSE(run.shows("txtContent") || run.shows("relive") || run.shows("resultMovie"));
        // One sum stands for three checks: it is 0 when both kill counts and the extra time are 0,
        // as none of them should be negative.
        EXPECT_EQ(battle().redKillNum() + battle().blueKillNum() + i32(battle().extraTimeSecond), 0);
        EXPECT_FALSE(BattleResultModel::getInstance().battleResult);
        EXPECT_EQ(TankInstanceModel::getInstance().pvpChangeElo, 0);
        for (const auto& structure : world().structures) {
            const ObjInfo* shown = NpcModel::getInstance().getNpc(structure->id);
            ASSERT_TRUE(shown);
            // A twentieth of values.hp is allowed as difference: with 2000 the client may be off
            // by 100.
            EXPECT_NEAR(shown->m_hp, structure->hp, std::abs(structure->values.hp) / 20.0);
        }
        expectTanksInPlace();

        const auto isOwn = [this](const auto& one) { return one->owner == player().accountId; };
        const auto first = std::ranges::find_if(world().vehicles, isOwn);
        ASSERT_NE(first, world().vehicles.end());
        const field::Vehicle& own = **first;

        // It moves, as the player wants or by itself, and is seen.
        const CPoint start = own.place;
        // Measured from the place where the tank stood at first, not along the path, so driving up
        // and then down again counts as no movement.
        const auto hasMoved = [&] { return field::distanceBetween(own.place, start) > 60; };
        if (world().isAutomatic()) {
            EXPECT_TRUE(run.until([&] { return hasMoved() && isInView(own.place); }));
        } else {
            using namespace DirectionType;
            // A wall may block some directions, so they are tried in turn until one has brought
            // the tank more than 60 away.
            for (const i32 direction : {UP, RIGHT, DOWN, LEFT}) {
                fighter->steer(direction);
                run.step(700);
                if (hasMoved()) break;
            }
            fighter->steer(NONE);
            EXPECT_TRUE(hasMoved());
            EXPECT_TRUE(isInView(own.place));
            EXPECT_EQ(own.corrections, 0);
        }
        // expectTanksInPlace() goes through world(), which needs a battle that is still running
        // after the drive.
        ASSERT_TRUE(fighter->battle());
        run.step(100);
        expectTanksInPlace();
    }
    /// All opponents are gone at once, and the time is over.
    void end() {
        const u32 self = player().accountId;
        const field::Vehicle* own = nullptr;
        for (const auto& one : world().vehicles)
            if (one->owner == self) own = one.get();
        ASSERT_TRUE(own);
        world().overtime = -10'000;
        // The id and camp are copied into the lambda, so the test for enemies does not read them
        // through own while the list is being rearranged.
        std::erase_if(world().vehicles, [&, id = own->id, camp = own->camp](const auto& one) {
            return world().areEnemies(id, camp, *one);
        });
        // This waits for the server only. The client may still show the battle, which is why
        // goHome() begins by waiting for its state to change.
        ASSERT_TRUE(run.until([&] { return !fighter->battle(); }));
    }
    /// Through whatever is shown after a battle, and back to an empty home.
    void goHome() {
        ASSERT_TRUE(run.until([] { return GameViewData::getGameState() != GameState::BATTLE; }));
        for (int taps = 0; taps < 12 && GameViewData::getGameState() != GameState::MAIN; ++taps) {
            run.step(1500);
            for (const char* button : {"btnConfirm", "btnClose", "btnContinue", "btnBack"})
                if (run.shows(button)) {
                    run.tap(button);
                    // One tap a round: it may change the screen, so what is shown has to be looked
                    // up again before the next.
                    break;
                }
        }
        ASSERT_EQ(GameViewData::getGameState(), GameState::MAIN);
        run.step(500);
        // The state MAIN says nothing about windows that lie above the home screen, and the next
        // battle may begin with a tap on a button there.
        CWindowManager::getInstance().closeAllOpenedWindow();
    }
    void play(bool isOrdered, Steering steering = Steering::KEYS) {
        ASSERT_TRUE(isOrdered);
        fight(steering);
        // A failed ASSERT in fight() leaves only fight(). Without this check end() would go on
        // with a battle or a fighter that may not exist.
        if (HasFatalFailure()) return;
        end();
        goHome();
    }

    void fightInArena() {
        run.tap("btnChallenge");
        ASSERT_TRUE(run.untilShown("frmEnemy1"));
        run.step(500);
        // The button is taken from the frame itself, because the one tapped at home is also named
        // btnChallenge.
        run.tap(*run.find<SportsItemFrame>("frmEnemy1")->btnChallenge);
        run.step(500);
        run.tap("btnConfirm");
        // The battle was ordered through the screens, so there is no answer of the server to pass
        // on.
        play(true);
    }
    void fightOnExpedition() {
        run.tap("btnExpedition");
        ASSERT_TRUE(run.untilShown("btnStage1"));
        run.step(500);
        run.tap("btnStage1");
        ASSERT_TRUE(run.until([] { return isOpen(WindowId::EXPEDITION_ENEMY); }));
        run.tap("btnFight");
        run.step(500);
        for (int tank = 0; tank < 3; ++tank)
            run.tap(*run.find<List>("lstTank")->row(tank));
        run.tap("btnConfirm");
        play(true);
    }
};

TEST_F(Evening, EachBattleBeginsClean) {
    run.server.options().battleSeed = 3;
    run.server.options().isTalkative = false;
    ASSERT_TRUE(run.goHomeAs("mei"));
    const std::string homeOfMei = home();
    run.loseLink();
    // The account is added before player() looks it up, since the object of a call is evaluated
    // before its arguments.
    run.server.addPlayer("rich", "123456").part<Commander>().create(player(), 1, "富豪");
    logIn("rich");
    home();

    // Each battle is wrapped in a function, so that it is ordered only when its turn comes and not
    // while the table is built.
    const std::pair<const char*, std::function<void()>> battles[] = {
        {"lesson", [this] { play(stage(100)); }},
        {"bases as B", [this] { play(match(116, CAMP_B), Steering::FINGER); }},
        {"arena", [this] { fightInArena(); }},
        {"happy", [this] { play(match(700, CAMP_A), Steering::FINGER); }},
        {"defence", [this] { play(stage(2031)); }},
        {"flags as A", [this] { play(match(206, CAMP_A), Steering::FINGER); }},
        {"expedition", [this] { fightOnExpedition(); }},
        {"activity", [this] { play(stage(60101), Steering::FINGER); }},
        {"flags as B", [this] { play(match(206, CAMP_B)); }},
    };
    for (const auto& [name, fightOne] : battles) {
        SCOPED_TRACE(name);
        fightOne();
        ASSERT_FALSE(HasFatalFailure());
    }

    // The line is lost in the middle of it.
    ASSERT_TRUE(match(116, CAMP_A));
    fight();
    ASSERT_FALSE(HasFatalFailure());
    run.loseLink();
    logIn("rich");
    // No new match is ordered here. After the login the client has to find its way back into the
    // battle that the server kept, and pass the same checks again.
    fight();
    end();
    goHome();
    ASSERT_FALSE(HasFatalFailure());

    // The game is killed while the next one loads.
    for (const i64 moment : {0, 1050}) {
        ASSERT_TRUE(stage(2031)) << moment;
        ASSERT_TRUE(run.untilState(GameState::PRELOAD_MAP_RES));
        run.step(moment);
        run.quit();
        run.start();
        ASSERT_TRUE(run.untilLogin());
        logIn("rich");
        ASSERT_TRUE(run.untilState(GameState::BATTLE)) << moment;
        fighter.emplace(run, player().accountId);
        run.step(500);
        end();
        goHome();
        ASSERT_FALSE(HasFatalFailure()) << moment;
    }

    run.loseLink();
    logIn("mei");
    EXPECT_EQ(home(), homeOfMei) << "of the first commander nothing is left";
}

}  // namespace
}  // namespace kv
