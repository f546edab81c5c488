/*
 * Feeds the scene messages that contradict what it knows, such as unknown ids, repeated objects,
 * missing speeds and places far off the map, and checks that the battle carries on. Messages enter
 * through run.tell, and run.play then lets the frames pass in which they take effect. Some checks
 * are small, because reaching the end of the test is already a result. The last test plays whole
 * battles and compares the memory in use.
 */
#include <gtest/gtest.h>
#include <malloc.h>

#include "battle/control/Joystick.h"
#include "battle/model/BattleObjectTool.h"
#include "battle/model/TankModel.h"
#include "protocol/SceneMessages.h"
#include "support/SceneRun.h"

namespace kv {
namespace {

using namespace CAMP_TYPE;
using namespace BattleObjectType;

/// A server that is out of its mind, or one that is ahead: the battle goes on.
struct BadInput : testing::Test {
    static void SetUpTestSuite() { ASSERT_TRUE(readGameTables(device().facts.packageFolder).empty()); }

    // SetUp adds players 1 and 2 and one opponent, so 77 belongs to nobody, and the bullet's id
    // stands for no shot until a test fires it.
    static constexpr UINT64 SELF{1, 0}, OTHER{2, 0}, NOBODY{77, 0};
    const UINT64 opponent = BattleObjectTool::getObjectId(TYPE_AI_NPC, 5);
    const UINT64 bullet = BattleObjectTool::getObjectId(TYPE_BULLET, 9);
    SceneRun run;

    void SetUp() override {
        run.begin(116, {SceneRun::player(1, CAMP_A), SceneRun::player(2, CAMP_B)});
        run.tell(NotifyAddObject{.m_objVec = {.m_objId = opponent,
                                              .m_objType = GAME_OBJECT_TYPE::QROBJ_AINPC,
                                              .m_tplId = 1,
                                              .m_x = 300,
                                              .m_y = 300,
                                              .m_hp = 100,
                                              .m_bCamp = CAMP_B,
                                              .m_maxHp = 100}});
    }
    const Actors& actors() const { return run.scene->actors(); }
};

TEST_F(BadInput, UnknownObjectsAreLeftOut) {
    const std::size_t tanks = actors().tanks.size();
    SyncSceneData scene;
    // None of these five ids belongs to anything in the battle, not even the bullet, which has not
    // been fired.
    for (const UINT64& id : {NOBODY, UINT64{1, 0xff000000}, BattleObjectTool::getObjectId(TYPE_AI_NPC, 99),
                             BattleObjectTool::getObjectId(TYPE_NPC, 99), bullet}) {
        scene.m_moveVec.push_back({.m_objId = id, .m_x = 100, .m_y = 100, .m_direction = 3, .m_speed = 100});
        scene.m_fireVec.push_back({.m_bullteId = bullet, .m_objId = id, .m_nTemplate = 1});
        scene.m_blowUpVec.push_back(id);
        // Eight type numbers go with one id, so the type also disagrees with the kind that the id
        // was made from.
        for (u8 type = 0; type < 8; ++type) {
            scene.m_hpVec.push_back({.m_objId = id, .m_objType = type, .m_objHp = -5, .m_casterId = id});
            scene.m_delVec.push_back({.m_objId = id, .m_objType = type});
        }
        run.tell(NotifyStopMove{.m_oid = id, .m_x = 1, .m_y = 1});
        run.tell(NotifyUseSkill{.m_nCasterId = id, .m_nTargetId = id, .m_nSkillId = 101, .m_isReady = 1});
        run.tell(UpdateBulletOrbit{.m_bullteId = id});
        run.tell(NotifyAddBuff{.m_nObjId = id, .m_nBuffInfo = {9999, {1, 0}}});
    }
    run.tell(scene);
    run.play(500);
    EXPECT_EQ(actors().tanks.size(), tanks);
}

TEST_F(BadInput, AnObjectThatComesTwiceIsThereOnce) {
    // A copy, so that it does not depend on the model's entry while the same tank is added again.
    const TankInfo other = *TankModel::getInstance().getTankInfo(OTHER);
    const auto before = actors().tanks.at(OTHER);
    run.tell(NotifyAddTank{.m_selfData = other});
    // The second message makes a new actor: the old one leaves the stage and its successor takes
    // the entry.
    EXPECT_EQ(before->parent(), nullptr);
    EXPECT_NE(actors().tanks.at(OTHER)->parent(), nullptr);

    SyncSceneData shots;
    const NotifyFire fire{
        .m_bullteId = bullet, .m_objId = OTHER, .m_destX = 500, .m_destY = 400, .m_nTemplate = 1};
    // The same shot comes twice in one update, and then its explosion does. The bullet must be
    // there after the first update and gone after the second.
    shots.m_fireVec = {fire, fire};
    run.tell(shots);
    EXPECT_NE(run.scene->field().getBullet(bullet), nullptr);
    run.tell(SyncSceneData{.m_blowUpVec = {bullet, bullet}});
    EXPECT_EQ(run.scene->field().getBullet(bullet), nullptr);
}

TEST_F(BadInput, WithoutSpeedNobodyMoves) {
    TankModel::getInstance().setSelfSpeed(0);
    const CPoint self = actors().selfTank->place();
    JoystickModel::instance().direction = JoystickDirection::RIGHT;
    // The first step has no speed, the second no valid direction. At speed 9 a step of 24 units
    // lasts over 2.6 seconds, so it would still be under way after 1000 ms had it been accepted.
    run.tell(SyncSceneData{
        .m_moveVec = {{.m_objId = opponent, .m_x = 400, .m_y = 200, .m_direction = 3},
                      {.m_objId = opponent, .m_x = 424, .m_y = 200, .m_direction = 77, .m_speed = 9}}});
    run.play(1000);
    EXPECT_EQ(actors().selfTank->place(), self);
    EXPECT_FALSE(actors().getAINpc(opponent)->isMoving());
    // And as soon as it can, it does.
    TankModel::getInstance().setSelfSpeed(120);
    run.play(300);
    EXPECT_GT(actors().selfTank->place().x, self.x);
    JoystickModel::instance().direction = JoystickDirection::CENTER;
}

TEST_F(BadInput, ShotsAndStepsMayLeaveTheMap) {
    SyncSceneData scene;
    i32 number = 0;
    // One target is the starting point itself, a shot of length 0, and another has the smallest
    // 16-bit value.
    for (const CPoint to :
         {CPoint{0, 0}, CPoint{-3000, 10}, CPoint{32000, 1}, CPoint{300, 300}, CPoint{300, -32768}})
        scene.m_fireVec.push_back({.m_bullteId = BattleObjectTool::getObjectId(TYPE_BULLET, u32(++number)),
                                   .m_objId = opponent,
                                   .m_startX = 300,
                                   .m_startY = 300,
                                   .m_destX = static_cast<i16>(to.x),
                                   .m_destY = static_cast<i16>(to.y),
                                   .m_nTemplate = 1});
    // Speed and health come close to the 32-bit limit of 2,147,483,647, where doubling would
    // already overflow.
    for (int i = 0; i < 50; ++i)
        scene.m_moveVec.push_back(
            {.m_objId = opponent, .m_x = -500, .m_y = 30000, .m_direction = 1, .m_speed = 2'000'000'000});
    scene.m_hpVec.push_back({.m_objId = opponent, .m_objType = 5, .m_objHp = 2'000'000'000});
    scene.m_hpVec.push_back({.m_objId = OTHER, .m_objType = 1, .m_objHp = -2'000'000'000});
    run.tell(scene);
    run.play(3000);
    EXPECT_TRUE(actors().getAINpc(opponent));
}

TEST_F(BadInput, ATargetThatLeavesIsForgotten) {
    const CPoint self = actors().selfTank->place();
    const auto standBeside = [&](TankActor& target, i32 away) { target.stopMoveAt({self.x + away, self.y}); };
    // Tells how far to the right of the own tank the last shot was aimed, or nothing if none was
    // requested. Old requests are dropped first, so that a former target cannot count.
    const auto aimedAt = [&]() -> std::optional<i32> {
        run.sent.clear();
        run.play(1500);  // the gun needs its time
        const auto shots = run.allSent<RequestUseSkill>();
        return shots.empty() ? std::nullopt : std::optional<i32>(shots.back().m_destX - self.x);
    };
    standBeside(*actors().getTank(OTHER), 100);
    standBeside(*actors().getAINpc(opponent), 150);
    // The nearer one is chosen first. Once it is deleted the gun must turn to the one at 150, and
    // after that fall silent.
    EXPECT_EQ(aimedAt(), 100);
    run.tell(SyncSceneData{.m_delVec = {{OTHER, GAME_OBJECT_TYPE::QROBJ_TANK}}});
    EXPECT_EQ(aimedAt(), 150);
    run.tell(SyncSceneData{.m_delVec = {{opponent, GAME_OBJECT_TYPE::QROBJ_AINPC}}});
    EXPECT_EQ(aimedAt(), std::nullopt);
    run.tell(SyncSceneData{.m_delVec = {{SELF, GAME_OBJECT_TYPE::QROBJ_TANK}}});
    EXPECT_EQ(actors().selfTank, nullptr);
    // Frames must also run without an own tank.
    run.play(200);
}

TEST_F(BadInput, TwentyBattlesLeaveNothingBehind) {
    const auto fight = [&] {
        run.begin(116, {SceneRun::player(1, CAMP_A), SceneRun::player(2, CAMP_B, true),
                        SceneRun::player(3, CAMP_A, true)});
        run.play(3000);
        // A weak pointer does not keep the scene alive, so it shows whether run.end released the
        // last owner.
        const std::weak_ptr<BattleScene> scene = run.scene;
        run.end();
        // Recorded messages would otherwise pile up and count as memory in use.
        run.sent.clear();
        run.heard.clear();
        EXPECT_TRUE(scene.expired());
        EXPECT_TRUE(turnUntilAllIsLoaded()) << "pictures that it had asked for";
    };
    // Five battles come first, so that what is loaded once and kept is already part of the
    // measure.
    for (int i = 0; i < 5; ++i)
        fight();
    const auto before = mallinfo2().uordblks;
    for (int i = 0; i < 20; ++i)
        fight();
    constexpr std::size_t SLACK = 64 * 1024;  // logs and other lists with an end
    // 64 KB over twenty battles leaves about 3.2 KB for each.
    EXPECT_LT(mallinfo2().uordblks, before + SLACK);
}

}  // namespace
}  // namespace kv
