/*
 * Drives the own tank over a simulated line and compares what the scene shows with the server's
 * world. The scene moves the tank at once and sends its steps; the server follows later and sends
 * NotifyStopMove to correct it, so an undisturbed drive ends with equal places and no such
 * message. A delay is set before run.begin, and after the last key is released a pause lets the
 * steps on their way arrive before places are compared.
 */
#include <gtest/gtest.h>

#include "battle/model/TankModel.h"
#include "protocol/SceneMessages.h"
#include "support/SceneRun.h"

namespace kv {
namespace {

using namespace CAMP_TYPE;

/// The player drives on a line that is slow and uneven.
struct Driving : testing::Test {
    static void SetUpTestSuite() { ASSERT_TRUE(readGameTables(device().facts.packageFolder).empty()); }

    static constexpr u32 DUEL = 116;
    static constexpr UINT64 SELF{SceneRun::SELF, 0};
    SceneRun run;

    void key(EventType type, const std::string& letter) {
        Event event{type};
        event.key = Key::CHARACTER;
        event.text = letter;
        run.drive.stage()->key(type, event);
    }
    void press(const std::string& letter) { key(EventType::KEY_DOWN, letter); }
    void letGo(const std::string& letter) { key(EventType::KEY_UP, letter); }

    const Actors& actors() const { return run.scene->actors(); }
    CPoint place() const { return actors().selfTank->place(); }
    // The id must belong to a vehicle of the running battle. Vehicles are held by pointer, hence
    // the second dereference.
    field::Vehicle& onServer(const UINT64& id) const {
        return **std::ranges::find(run.battle->world().vehicles, id, &field::Vehicle::id);
    }
    field::Vehicle& tankOnServer() const { return onServer(SELF); }
    CPoint placeOnServer() const { return tankOnServer().place; }
    // Drives both sides apart: the server forgets the waiting steps and puts the tank five cells
    // to the left.
    void moveOnServer() {
        field::Vehicle& tank = tankOnServer();
        tank.steps.clear();
        tank.place.x -= 5 * GRID_EDGE;
    }
    // Counts all that was heard since the list was last cleared, so a test with several rounds
    // clears it first.
    i64 corrections() const {
        return std::ranges::count(run.allHeard<NotifyStopMove>(), SELF, &NotifyStopMove::m_oid);
    }
};

/// How far everybody gets in one frame.
class Jumps {
public:
    explicit Jumps(const Actors& actors) : m_actors(actors) {}

    // Compares with the previous call, so it has to run in every frame. The first call just
    // records, and a tank that is missing from one of the two frames counts as no jump.
    void look() {
        std::map<UINT64, Point> now;
        for (const auto& [id, tank] : m_actors.tanks)
            now[id] = {tank->x(), tank->y()};
        for (const auto& [id, place] : now)
            if (const auto before = m_before.find(id); before != m_before.end())
                farthest =
                    std::max(farthest, std::hypot(place.x - before->second.x, place.y - before->second.y));
        m_before = std::move(now);
    }
    f64 farthest = 0;

private:
    const Actors& m_actors;
    std::map<UINT64, Point> m_before;
};

TEST_F(Driving, TheOwnTankAnswersAtOnceAndNobodyJumps) {
    run.setDelay(150, 50);
    run.begin(DUEL, {SceneRun::player(SceneRun::SELF, CAMP_A), SceneRun::player(2, CAMP_B, true),
                     SceneRun::player(3, CAMP_A, true), SceneRun::player(4, CAMP_B, true)});
    tankOnServer().values.hp = -1;  // nobody ends the drive
    const CPoint start = place();
    press("d");
    // 40 ms are less than the delay of 150, so the server cannot have caused this movement.
    run.play(40);
    EXPECT_GT(place().x, start.x) << "no tick passes before the tank moves";

    Jumps jumps(actors());
    const auto look = [&] { jumps.look(); };
    run.play(1500, look);
    // Round the field, along walls and into corners.
    for (const char* next : {"s", "d", "w", "d", "s", "a", "s", "d", "w", "a"}) {
        // d is still held when the first s comes, so the round begins diagonally.
        press(next);
        run.play(900, look);
        letGo(next);
        run.play(300, look);
    }
    letGo("d");
    run.play(1500, look);
    const f64 speed = TankModel::getInstance().selfSpeed();
    // A frame of 17 ms at 2.5 times the speed, 5.1 units at speed 120: room for catching up, but
    // not for a leap.
    EXPECT_LT(jumps.farthest, speed * 0.017 * 2.5) << "in one frame";
    EXPECT_EQ(corrections(), 0);
    EXPECT_EQ(place(), placeOnServer());
    EXPECT_GT(run.allSent<RequestMoveForward>().size(), 50u);
}

TEST_F(Driving, NobodyIsSlowerWhereFramesAreFew) {
    constexpr UINT64 OTHER{2, 0};
    constexpr i64 DELAY = 100, LENGTH = 4800;
    const auto distance = [](const Node& one, CPoint there) {
        return std::hypot(one.x() - there.x, one.y() - there.y);
    };
    for (const std::vector<i64>& frames :
         std::vector<std::vector<i64>>{{16}, {50}, {100}, {200}, {250}, {20, 300, 100, 60}}) {
        SCOPED_TRACE(testing::PrintToString(frames));
        run.heard.clear();
        run.setDelay(DELAY, 0);
        run.begin(DUEL, {SceneRun::player(SceneRun::SELF, CAMP_A), SceneRun::player(2, CAMP_B, true)});
        tankOnServer().values.hp = -1;
        const f64 speed = TankModel::getInstance().selfSpeed();
        CPoint start = place();
        i64 passed = 0;
        press("s");
        // The last frame may go past LENGTH: twenty of 250 ms make 5000. That is why the distance
        // is measured against the time that passed.
        for (std::size_t i = 0; passed < LENGTH; ++i) {
            const i64 frame = frames[i % frames.size()];
            run.sent.clear();
            run.turn(frame);
            passed += frame;
            EXPECT_LE(run.allSent<RequestMoveForward>().size(), 2u) << "in one frame";
            // The other tank may lag by the delay and the longest frame, 350 ms of driving with
            // frames of 250, and by one cell more.
            EXPECT_LT(distance(*actors().getTank(OTHER), onServer(OTHER).place),
                      speed * f64(DELAY + std::ranges::max(frames)) / 1000 + GRID_EDGE);
        }
        EXPECT_NEAR(distance(*actors().selfTank, start), speed * f64(passed) / 1000, 1);

        // While nothing was shown, nobody drove.
        start = place();
        run.turn(5000);
        EXPECT_LE(distance(*actors().selfTank, start), 3 * GRID_EDGE);
        letGo("s");
        run.play(1000);
        EXPECT_EQ(corrections(), 0);
        EXPECT_EQ(place(), placeOnServer());
    }
}

TEST_F(Driving, ASlowLineCanBeDrivenOn) {
    run.setDelay(1500, 500);
    run.begin(DUEL, {SceneRun::player(SceneRun::SELF, CAMP_A), SceneRun::player(2, CAMP_B)});
    for (const char* next : {"d", "s", "a", "s", "d"}) {
        // With this delay, steps made under one key are still on their way when the next is
        // pressed.
        press(next);
        run.play(2000);
        letGo(next);
    }
    run.play(5000);
    EXPECT_EQ(corrections(), 0);
    EXPECT_EQ(place(), placeOnServer());

    // A correction is heard late, and nothing that was sent before calls for another one.
    moveOnServer();
    // Until the correction is heard, the scene keeps sending steps from the wrong place, and these
    // must not be answered one by one.
    press("w");
    run.play(6000);
    letGo("w");
    run.play(5000);
    EXPECT_EQ(corrections(), 1);
    EXPECT_EQ(place(), placeOnServer());
}

TEST_F(Driving, TheServerPutsTheTankWhereItIs) {
    run.setDelay(100, 0);
    run.begin(DUEL, {SceneRun::player(SceneRun::SELF, CAMP_A), SceneRun::player(2, CAMP_B)});
    press("d");
    run.play(1000);
    moveOnServer();
    run.play(2000);
    EXPECT_GE(corrections(), 1);
    EXPECT_LE(corrections(), 2) << "what was on its way is no reason for more";
    letGo("d");
    run.play(1000);
    EXPECT_EQ(place(), placeOnServer());
}

TEST_F(Driving, ABlockedTankGoesOnAsSoonAsThereIsAWay) {
    run.begin(DUEL, {SceneRun::player(SceneRun::SELF, CAMP_A), SceneRun::player(2, CAMP_B)});
    press("a");
    run.play(4000);
    const CPoint wall = place();
    run.play(500);
    EXPECT_EQ(place(), wall);
    // The list is not cleared in between, so an equal size means that no step was sent.
    const std::size_t steps = run.allSent<RequestMoveForward>().size();
    run.play(500);
    EXPECT_EQ(run.allSent<RequestMoveForward>().size(), steps) << "a tank that stands asks for nothing";
    // a is still held as well, so the tank is steered down and left; with the wall beside it, it
    // must still get down.
    press("s");
    run.play(300);
    EXPECT_GT(place().y, wall.y);
}

}  // namespace
}  // namespace kv
