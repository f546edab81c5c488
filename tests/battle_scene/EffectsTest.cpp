/*
 * Plays the visual effects of a battle in a running scene and checks which of them are on the
 * screen, where, and for how long. A test causes an effect through Send, a model or run.tell, lets
 * battle time pass with run.play, and then reads positions, visibility or the number of nodes in
 * the effect layer. The fixture starts a fresh battle before each test, and the helpers look the
 * layer up anew on each call, so they also work after a test has ended that battle and shown
 * another.
 */
#include <gmock/gmock.h>

#include "battle/model/BattleObjectTool.h"
#include "battle/model/TankModel.h"
#include "battle/scene/FlyNumber.h"
#include "core/Send.h"
#include "player/tables/LookTables.h"
#include "shell/SystemSetModel.h"
#include "support/SceneRun.h"

namespace kv {
namespace {

using namespace CAMP_TYPE;

/// With pictures, so that there is something to be seen.
struct Effects : testing::Test {
    static void SetUpTestSuite() {
        ASSERT_TRUE(readGameTables(device().facts.packageFolder).empty());
        SceneRun::loadPictures(
            {"anim", "battle", "npc/arrow.atf", "tank/bullet.atf", "UI/ui_1920x1080/GameUI.atf"});
    }
    // One id serves for each shot, so a bullet has to be blown up before the same id is fired as a
    // new one.
    const UINT64 shot = BattleObjectTool::getObjectId(BattleObjectType::TYPE_BULLET, 1);
    SceneRun run;

    // The scene is shown last, when both the players and the size of the map are known.
    void SetUp() override {
        SceneRun::tellStart(116, {SceneRun::player(1, CAMP_A), SceneRun::player(2, CAMP_B)},
                            ROOM_TYPE::ROOM_HAPPY);
        MapModel::getInstance().initMap({{.mapWidth = 3000, .mapHeight = 2000}});
        run.show();
    }
    const Node& layer() const { return *run.scene->children().front()->children().back(); }
    const Node& numbers() const { return *layer().children().back(); }  // above all other effects
    // The node that holds the numbers is itself a child of the layer, so it is taken off and its
    // own children are added. One explosion gives 2 - 1 + 0 = 1, one flying number 1 - 1 + 1 = 1.
    std::size_t shown() const { return layer().children().size() - 1 + numbers().children().size(); }
    void fire(CPoint from, CPoint to, u32 look = 1, bool isRemoved = true) {
        // The 400 is the speed in units per second: the first test sees 200 units covered in 500
        // ms.
        Send::sendMessage(MsgType::BULLET_FIRE,
                          {shot, from.x, from.y, to.x, to.y, 400, look, CAMP_A, isRemoved});
    }
    // A bullet that is not there gives a null pointer, which the cast passes on, so tests can
    // compare the result with nullptr.
    const Node* bullet() const { return dynamic_cast<const Node*>(run.scene->field().getBullet(shot)); }
};

TEST_F(Effects, ABulletFliesAtItsSpeedAndWaitsForTheServer) {
    fire({100, 100}, {500, 100});
    EXPECT_EQ(bullet()->rotation(), 90);
    run.play(500);
    EXPECT_NEAR(bullet()->x(), 300, 1);
    EXPECT_TRUE(bullet()->isVisible());
    // The way of 400 units takes 1000 ms, and 1100 have now passed. The bullet stays at its goal,
    // hidden but still known to the field, until it hears more.
    run.play(600);
    EXPECT_EQ(bullet()->x(), 500);
    EXPECT_FALSE(bullet()->isVisible());
    // A new orbit for the same id wakes the hidden bullet. It flies down from y = 100 at the old
    // speed and is at 300 after half a second.
    run.tell(UpdateBulletOrbit{
        .m_bullteId = shot, .m_startX = 500, .m_startY = 100, .m_destX = 500, .m_destY = 500});
    run.play(500);
    EXPECT_TRUE(bullet()->isVisible());
    EXPECT_NEAR(bullet()->y(), 300, 1);

    // Kept only to compare addresses later; it is not read through once the bullet has blown up.
    const Node* before = bullet();
    Send::sendMessage(MsgType::NOTIFY_BULLET_BLOW, shot);
    EXPECT_EQ(bullet(), nullptr);
    EXPECT_EQ(shown(), 1u);
    // Start and goal are the same here, so the flight has no length and no direction.
    fire({100, 100}, {100, 100});
    EXPECT_EQ(bullet(), before) << "it is used again";
    run.play(1000);
    EXPECT_EQ(shown(), 0u) << "an explosion goes by itself";
}

TEST_F(Effects, ExplosionsAreLeftOutWhereNobodyLooksOrWantsThem) {
    constexpr u32 SHELL = 1, ROCKET = 3;  // the second one can be switched off
    const auto explodesAt = [&](CPoint place, u32 look) {
        fire(place, place, look, false);
        // Counted after the shot and before the blow, so that only what the blow adds makes the
        // result true.
        const std::size_t before = shown();
        Send::sendMessage(MsgType::NOTIFY_BULLET_BLOW, shot);
        return shown() > before;
    };
    // The border lies 50 units beyond 1280: at 1329 an explosion is still shown, at 1330 it is
    // left out.
    EXPECT_TRUE(explodesAt({1280 + 49, 300}, SHELL));
    EXPECT_FALSE(explodesAt({1280 + 50, 300}, SHELL));
    SystemSetModel::getInstance().isShowSkillEffect.set(false);
    EXPECT_TRUE(explodesAt({300, 300}, SHELL));
    EXPECT_FALSE(explodesAt({300, 300}, ROCKET));
    // The settings are shared by the whole process, so the switch is put back for the tests that
    // follow.
    SystemSetModel::getInstance().isShowSkillEffect.set(true);
}

TEST_F(Effects, NumbersRiseAndGo) {
    const FlyNumber number(NumberImageDefine::TYPE_RED, 1205, NumberImageDefine::DEC);
    EXPECT_EQ(number.extent().x, -22);
    EXPECT_EQ(number.extent().right(), 60 + 32);
    // A value below zero has no digits to lay out and gives an empty extent.
    EXPECT_TRUE(FlyNumber(NumberImageDefine::TYPE_RED, -5, NumberImageDefine::DEC).extent().isEmpty());

    TankModel::getInstance().addOtherTank(
        {.m_tankObjId = {2, 0}, .m_x = 300, .m_y = 300, .m_hp = 100, .m_maxHp = 100});
    // Falling from 100 to 60 is what sends a number up; nothing else is in the layer, so the count
    // is exactly one.
    TankModel::getInstance().updateTankHp({2, 0}, 60, false);
    ASSERT_EQ(shown(), 1u);
    const auto flying = numbers().children().front();
    // The tank stands at y = 300. After half a second the number is above 220, and after 1100 ms
    // it is gone.
    run.play(500);
    EXPECT_LT(flying->y(), 220);
    run.play(600);
    EXPECT_EQ(shown(), 0u);
}

TEST_F(Effects, AnArrowOfTheMapShowsTheWayWhenItIsTold) {
    constexpr u32 ARROW = 6, NUMBER = 12;
    // The battle from SetUp has another room type and a map without arrows, so it is ended before
    // a new one is told and shown.
    run.end();
    SceneRun::tellStart(116, {SceneRun::player(1, CAMP_A)}, ROOM_TYPE::ROOM_PVE);
    MapContent map{{.mapWidth = 3000, .mapHeight = 2000}};
    map.npcInfo = {{.nInstanceId = NUMBER, .templetId = ARROW, .iCenterX = 300, .iCenterY = 300}};
    // The zone reaches from 600 to 700 both ways, and its script makes the arrow with this
    // instance number glow.
    map.scriptZoneList = {{.nId = 1,
                           .beginX = 600,
                           .beginY = 600,
                           .width = 100,
                           .height = 100,
                           .arrScriptStruct = {{ScriptType::ADD_GLOW, NUMBER}}}};
    MapModel::getInstance().initMap(std::move(map));
    run.show();
    // The decoration is found by its instance number, with 0 as the other half of the id. A
    // missing one makes at() throw, which fails the test here.
    const auto arrow = run.scene->actors().decorations.at({NUMBER, 0});
    EXPECT_FALSE(arrow->isVisible());
    // The player's tank comes into the zone.
    run.tell(NotifySelfData{
        .m_selfData = {.m_tankObjId = {1, 0}, .m_leadTankId = {1, 0}, .m_x = 650, .m_y = 650, .m_hp = 1}});
    EXPECT_TRUE(arrow->isVisible());
    // The glow changes the alpha over time, so a value below 0.8 shows that it is really running.
    run.play(500);
    EXPECT_LT(arrow->alpha(), 0.8);
    Send::sendMessage(MsgType::NPC_REMOVE_GLOW, NUMBER);
    EXPECT_FALSE(arrow->isVisible());
    // Ending the glow also has to put the alpha back, or the arrow would stay as faint as it was
    // at that moment.
    EXPECT_EQ(arrow->alpha(), 1);
    Send::sendMessage(MsgType::REMOVE_DECORATE_NPC, NUMBER);
    // A glow for an arrow that has been removed must neither fail nor bring it back.
    Send::sendMessage(MsgType::NPC_ADD_GLOW, NUMBER);
    EXPECT_TRUE(run.scene->actors().decorations.empty());
}

TEST_F(Effects, ThePlaneDropsItsCrateOverThePlace) {
    run.tell(NotifyAirDropProp{.m_x = 600, .m_y = 500});
    // After 900 ms there is only the plane, within 60 units of the place. By 1100 ms the crate has
    // joined it, and by 5100 ms both are gone.
    run.play(900);
    EXPECT_EQ(shown(), 1u);
    EXPECT_NEAR(layer().children().front()->x(), 600, 60);
    run.play(200);
    EXPECT_EQ(shown(), 2u);
    run.play(4000);
    EXPECT_EQ(shown(), 0u);
}

}  // namespace
}  // namespace kv
