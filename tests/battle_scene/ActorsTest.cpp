/*
 * Puts tanks, computer opponents, objects and items into the battle models and checks what the
 * running scene makes of them: the actors it shows, where its camera looks and which skill
 * requests it sends. The fixture starts a battle, swaps its map for an empty one and places the
 * own tank in the middle, so a test adds just what it is about. Changes go in through the shared
 * models and messages, run.play lets time pass, and results are read from the scene's actors, the
 * view and the list of sent messages.
 */
#include <gmock/gmock.h>

#include "battle/control/Joystick.h"
#include "battle/map/ScrollTool.h"
#include "battle/model/AINpcModel.h"
#include "battle/model/BattleObjectTool.h"
#include "battle/model/NpcModel.h"
#include "battle/model/SceneItemModel.h"
#include "battle/model/TankBuffModel.h"
#include "battle/model/TankModel.h"
#include "core/GameText.h"
#include "core/Send.h"
#include "support/SceneRun.h"

namespace kv {
namespace {

using namespace CAMP_TYPE;
using namespace BattleObjectType;

/// A field on which the test says what there is.
struct Field : testing::Test {
    static void SetUpTestSuite() { ASSERT_TRUE(readGameTables(device().facts.packageFolder).empty()); }

    static constexpr UINT64 SELF{1, 0}, FRIEND{3, 0}, ENEMY{2, 0};
    static constexpr u32 CRAB = 5;  // a computer opponent
    SceneRun run;

    void SetUp() override { open(); }
    /// A map of 3000 x 2000 without anything on it.
    void open(i32 roomType = ROOM_TYPE::ROOM_PVP, u32 mapId = 116) {
        run.end();
        run.tellStart(mapId,
                      {SceneRun::player(1, CAMP_A), SceneRun::player(3, CAMP_A), SceneRun::player(2, CAMP_B)},
                      roomType);
        // Goes in between the start and show, so that the scene is shown with this empty map and
        // not with that of mapId.
        MapModel::getInstance().initMap({{.mapWidth = 3000, .mapHeight = 2000}});
        run.show();
        place(SELF, CAMP_A, {1500, 1000});
    }
    // Full health is 100, speed 120 covers 24 units in 200 ms, and m_iFire is the reload time in
    // milliseconds. Coordinates are cut to 16 bits, so places must stay below 32768.
    static TankInfo tank(const UINT64& id, i32 camp, CPoint at, i32 hp = 100) {
        return {.m_acctOid = id.lowpart,
                .m_tankObjId = id,
                .m_leadTankId = id,
                .m_tpltId = 100010,
                .m_x = static_cast<i16>(at.x),
                .m_y = static_cast<i16>(at.y),
                .m_hp = hp,
                .m_maxHp = 100,
                .m_iStar = 1,
                .m_iCamp = static_cast<u8>(camp),
                .m_iSpeed = 120,
                .m_iFire = 1000};
    }
    // Calling this again for the own tank is how tests move it; the camera follows without time
    // passing.
    void place(const UINT64& id, i32 camp, CPoint at, i32 hp = 100) {
        if (id == SELF)
            TankModel::getInstance().initSelfTankInfo(
                {.m_selfData = tank(id, camp, at, hp), .m_skillVec = skills});
        else
            TankModel::getInstance().addOtherTank(tank(id, camp, at, hp));
    }
    UINT64 placeOpponent(u32 templetId, i32 camp, CPoint at, u32 number = 1) {
        const UINT64 id = BattleObjectTool::getObjectId(TYPE_AI_NPC, number);
        AINpcModel::getInstance().addNpc({.m_objId = id,
                                          .m_tplId = templetId,
                                          .m_x = static_cast<i16>(at.x),
                                          .m_y = static_cast<i16>(at.y),
                                          .m_hp = 100,
                                          .m_bCamp = static_cast<u8>(camp),
                                          .m_maxHp = 100});
        return id;
    }
    const Actors& actors() const { return run.scene->actors(); }
    /// The place on the map that is seen in the middle of the screen.
    CPoint view() const {
        // Relies on the map being the first child of the scene. Converting the centre of the stage
        // into the map's coordinates allows for both scrolling and scale.
        const Node& map = *run.scene->children().front();
        const Point at = map.toLocal({GlobalData::stageWidth / 2.0, GlobalData::stageHeight / 2.0});
        return {i32(std::lround(at.x)), i32(std::lround(at.y))};
    }
    // Hands over the skill requests since the last call and empties the whole list, other kinds of
    // messages included.
    std::vector<RequestUseSkill> requests() {
        const auto all = run.allSent<RequestUseSkill>();
        run.sent.clear();
        return all;
    }
    void click(u32 skillId, i32 slot, const UINT64& caster = SELF) {
        Send::sendMessage(MsgType::SKILL_CLICK,
                          {caster, SkillData::getTemplet(skillId), slot, caster == SELF});
        run.play(1);
    }

    std::vector<PropsInfo> skills{{.nPropsId = 1, .bSlotno = 0}};
};

// ---- tanks

TEST_F(Field, ATankComesBackAsTheSameObject) {
    place(ENEMY, CAMP_B, {1600, 1000});
    const auto enemy = actors().tanks.at(ENEMY);
    const auto self = actors().selfTank;
    // Health 0 takes the actor off the stage and makes getTank answer null. Placing the same id
    // again must revive the old object at the new place, with selfTank and tanks agreeing on it.
    for (const UINT64& id : {ENEMY, SELF}) {
        TankModel::getInstance().updateTankHp(id, 0, false);
        EXPECT_EQ(actors().getTank(id), nullptr);
    }
    EXPECT_FALSE(enemy->parent());
    EXPECT_FALSE(self->parent());
    place(ENEMY, CAMP_B, {1700, 1100});
    place(SELF, CAMP_A, {1400, 900});
    EXPECT_EQ(actors().tanks.at(ENEMY), enemy);
    EXPECT_EQ(enemy->place(), (CPoint{1700, 1100}));
    EXPECT_EQ(actors().selfTank, self);
    EXPECT_EQ(actors().tanks.at(SELF), self);
}

TEST_F(Field, NoTankIsDrawnOverTheOwnOne) {
    place(ENEMY, CAMP_B, {1500, 1000});
    const UINT64 boss = placeOpponent(CRAB, CAMP_B, {1500, 1000});
    // The layers share one parent, so a higher index means drawn later and thus on top. Both
    // rivals stand on the very spot of the own tank.
    const auto layerOf = [&](const Node& actor) {
        return actors().selfTank->parent()->parent()->indexOf(actor.parent());
    };
    EXPECT_GT(layerOf(*actors().selfTank), layerOf(*actors().getTank(ENEMY)));
    EXPECT_GT(layerOf(*actors().selfTank), layerOf(*actors().getAINpc(boss)));
}

TEST_F(Field, LateStepsAreCaughtUpWith) {
    place(ENEMY, CAMP_B, {1600, 1000});
    CTank& enemy = *actors().getTank(ENEMY);
    // x is where a step begins: the one from 1600 ends at 1624.
    const auto step = [&](i32 x) { enemy.addToMoveList({{x, 1000}, DirectionType::RIGHT, 120}); };
    step(1600);
    run.play(100);
    step(1624);
    step(1648);
    EXPECT_EQ(enemy.place().y, 1000);
    // The first step still needs 100 ms, the two others take 100 ms each instead of 200, and 34 ms
    // are spare. The last one began at 1648, hence 1672.
    run.play(100 + 100 + 100 + 34);  // the rest of the first one, and two at double speed
    EXPECT_EQ(enemy.place(), (CPoint{1672, 1000}));
    EXPECT_FALSE(enemy.isMoving());
    // So far behind that it is no use.
    for (const i32 x : {1672, 1696, 1720, 1744})
        step(x);
    // With four steps waiting, the tank is set at once on the start of the last one, without any
    // time being played.
    EXPECT_EQ(enemy.place(), (CPoint{1744, 1000}));
    // Where it is put, it stays, whatever was still to come.
    step(1768);
    enemy.stopMoveAt({1700, 1000});
    run.play(1000);
    EXPECT_EQ(enemy.place(), (CPoint{1700, 1000}));
}

TEST_F(Field, OnlyOnesOwnSideSeesWhoIsCamouflaged) {
    constexpr u32 STEALTH = 8;
    place(ENEMY, CAMP_B, {1600, 1000});
    place(FRIEND, CAMP_A, {100, 100});  // far away
    // The view reaches from (860, 640) to (2140, 1360), so at first it is the distance that hides
    // the friend.
    EXPECT_FALSE(actors().getTank(FRIEND)->isVisible());
    // Two instances of one buff: the enemy must stay hidden until the second is gone as well. The
    // friend turns half transparent and is shown even outside the view.
    for (const UINT64& id : {ENEMY, FRIEND})
        for (u32 instance : {1u, 2u})
            TankBuffModel::getInstance().addBuff(id, {STEALTH, {instance, 0}});
    EXPECT_FALSE(actors().getTank(ENEMY)->isVisible());
    EXPECT_TRUE(actors().getTank(FRIEND)->isVisible());
    EXPECT_EQ(actors().getTank(FRIEND)->alpha(), 0.5);
    TankBuffModel::getInstance().removeBuff(ENEMY, {STEALTH, {1, 0}});
    EXPECT_FALSE(actors().getTank(ENEMY)->isVisible());
    TankBuffModel::getInstance().removeBuff(ENEMY, {STEALTH, {2, 0}});
    EXPECT_TRUE(actors().getTank(ENEMY)->isVisible());
}

TEST_F(Field, ATapDoesNotStopWhoDrivesWithTheKeys) {
    const auto key = [&](EventType type) {
        Event event{type};
        event.key = Key::RIGHT;
        run.drive.stage()->key(type, event);
    };
    key(EventType::KEY_DOWN);
    run.play(200);
    // Stick and keys steer the same tank, so CENTER from the stick must not cancel a key that is
    // still down.
    JoystickModel::instance().direction = JoystickDirection::CENTER;  // a finger has lifted
    run.play(500);
    EXPECT_TRUE(actors().selfTank->isMoving());
    key(EventType::KEY_UP);
    run.play(500);
    EXPECT_FALSE(actors().selfTank->isMoving());
}

TEST_F(Field, ChaosTurnsTheSteeringRound) {
    constexpr u32 CHAOS = 30101;
    TankBuffModel::getInstance().addBuff(SELF, {CHAOS, {1, 0}});
    JoystickModel::instance().direction = JoystickDirection::LEFT_UP;
    run.play(200);
    // The joystick model outlives the test, and a direction left in it would steer the next one.
    JoystickModel::instance().direction = JoystickDirection::CENTER;
    EXPECT_GT(actors().selfTank->x(), 1500);
    EXPECT_GT(actors().selfTank->y(), 1000);
}

// ---- the camera

TEST_F(Field, TheCameraFollowsAsFarAsTheMapReaches) {
    const auto viewAt = [&](CPoint tank) {
        place(SELF, CAMP_A, tank);
        return view();
    };
    // Half a window is 640 x 360, and the view's centre keeps at least that far from the edges of
    // the map. In between it sits on the tank.
    EXPECT_EQ(viewAt({100, 100}), (CPoint{640, 360}));
    EXPECT_EQ(viewAt({2000, 1000}), (CPoint{2000, 1000}));
    EXPECT_EQ(viewAt({3000, 2000}), (CPoint{3000 - 640, 2000 - 360}));
}

TEST_F(Field, AnotherWindowShowsTheSamePartOfTheMap) {
    place(SELF, CAMP_A, {2000, 1000});
    Define::setStageSize(960, 540);
    EXPECT_EQ(view(), (CPoint{2000, 1000}));
    const MapArea seen = ScrollTool::getVisibleArea();
    EXPECT_EQ(seen.right - seen.left, 1280);
    Define::setStageSize(1920, 1080);
    EXPECT_EQ(view(), (CPoint{2000, 1000}));
}

TEST_F(Field, TheCameraShowsABossAndComesBack) {
    const CPoint alone = view();
    const UINT64 boss = placeOpponent(CRAB, CAMP_B, {1700, 1000});
    // The boss is 200 units to the right and the camera heads for the middle, 100 units away. The
    // glide takes about a second: 50 units after 500 ms, all of it within 1100.
    EXPECT_EQ(view(), alone);
    run.play(500);
    EXPECT_NEAR(view().x, alone.x + 50, 5) << "it glides there";
    run.play(600);
    EXPECT_EQ(view().x, alone.x + 100) << "half-way";
    AINpcModel::getInstance().removeAINpc(boss);
    // The view holds still for at least 1900 ms after the boss is gone, and 3200 ms after it the
    // way back is done too.
    run.play(1900);
    EXPECT_EQ(view().x, alone.x + 100);
    run.play(1300);
    EXPECT_EQ(view(), alone);
}

TEST_F(Field, TheCameraStaysWhereATankWasThatLeavesWhileItGlides) {
    const CPoint alone = view();
    placeOpponent(CRAB, CAMP_B, {1700, 1000});
    run.play(300);
    // The tank leaves 300 ms into the glide. The view must come to rest within the next 1100 ms
    // and neither spring back nor drift on.
    TankModel::getInstance().removeTank(SELF);
    run.play(1100);
    const CPoint last = view();
    EXPECT_GT(last.x, alone.x);
    run.play(500);
    EXPECT_EQ(view(), last);
}

TEST_F(Field, AFallenBaseIsTheLastThingToBeSeen) {
    constexpr u32 BASE = 2;
    const UINT64 id = BattleObjectTool::getObjectId(TYPE_NPC, 1);
    NpcModel::getInstance().initNpcList(
        {{.m_objId = id, .m_tplId = BASE, .m_x = 2000, .m_y = 1200, .m_hp = 1}});
    // The view turns to the base at once, with no time played. From then on even a new place of
    // the own tank must not move it.
    NpcModel::getInstance().removeNpc(id);
    const CPoint base = view();
    EXPECT_EQ(base, (CPoint{2000, 1200}));
    place(SELF, CAMP_A, {1000, 1000});
    run.play(500);
    EXPECT_EQ(view(), base);
}

// ---- fire

TEST_F(Field, TheGunPrefersTanksAndObeysTaps) {
    // Drone and sleeper stand 10 and 20 units away, the fox 50, yet the gun picks the fox: it does
    // not choose the other two by itself.
    constexpr u32 FOX = 1, SLEEPER = 3, DRONE = 4;
    placeOpponent(FOX, CAMP_B, {1550, 1000}, 1);
    placeOpponent(SLEEPER, CAMP_B, {1520, 1000}, 2);
    placeOpponent(DRONE, CAMP_B, {1510, 1000}, 3);
    run.play(100);
    EXPECT_EQ(requests().back().m_destX, 1550);
    place(ENEMY, CAMP_B, {1900, 1000});
    run.play(100);
    EXPECT_EQ(requests().back().m_destX, 1550) << "a target is kept";
    AINpcModel::getInstance().removeAINpc(BattleObjectTool::getObjectId(TYPE_AI_NPC, 1));
    run.play(100);
    EXPECT_EQ(requests().back().m_destX, 1900);
    // A tap that is nearer to the sleeper than to the tank.
    Send::sendMessage(MsgType::MAP_MOUSE_DOWN, {1500, 1060});
    run.play(100);
    const auto last = requests().back();
    // The tap is about 61 units from the drone and 63 from the sleeper, but the sleeper is taken:
    // a tap can choose it, not the drone.
    EXPECT_EQ(last.m_destX, 1520);
    EXPECT_EQ(last.m_iDir, DirectionType::RIGHT);
    EXPECT_EQ(last.m_casterId, SELF);
    // The gun needs its time.
    actors().selfTank->fire({});
    // Before fire was called, 100 ms were enough for a new request. Now the reload time of 1000 ms
    // counts: none by 900, one by 1100.
    run.play(900);
    EXPECT_TRUE(requests().empty());
    run.play(200);
    EXPECT_FALSE(requests().empty());
}

TEST_F(Field, SkillsGoToWhomTheyAreFor) {
    constexpr u32 SALVO = 101, REPAIR = 102, SHIELD = 103;
    std::vector<std::string> tips;
    const auto heard =
        Send::getMessage(MsgType::SHOW_BATTLE_TIP, [&](const std::string& tip) { tips.push_back(tip); });
    // Silences the gun, whose requests would mix with those of the clicked skills.
    Send::sendMessage(MsgType::STOP_FIRE);

    click(SHIELD, 1);
    // A shield goes out with an empty target id. A salvo without a target sends nothing and shows
    // a tip.
    EXPECT_EQ(requests().at(0).m_targetId, UINT64{});
    click(SALVO, 1);
    EXPECT_TRUE(requests().empty());
    EXPECT_THAT(tips, testing::ElementsAre(GameText::TIP_395));

    place(ENEMY, CAMP_B, {2070, 1000});
    Send::sendMessage(MsgType::MAP_MOUSE_DOWN, {2070, 1000});
    click(SALVO, 1);
    // At 570 units the enemy is out of reach, at 560 it is not. It is removed and placed anew in
    // between, so it has to be tapped again.
    EXPECT_THAT(tips, testing::ElementsAre(GameText::TIP_395, GameText::TIP_323));
    TankModel::getInstance().removeTank(ENEMY);
    place(ENEMY, CAMP_B, {2060, 1000});
    Send::sendMessage(MsgType::MAP_MOUSE_DOWN, {2060, 1000});
    click(SALVO, 1);
    EXPECT_EQ(requests().at(0).m_targetId, ENEMY);

    // The friend who needs it most, as far as it reaches.
    place(FRIEND, CAMP_A, {1900, 1000}, 30);
    place({4, 0}, CAMP_A, {1901, 1000}, 10);
    // The tank with 10 health needs it more but stands 401 units away, the friend with 30 stands
    // at 400. Reach comes before need.
    click(REPAIR, 1);
    EXPECT_EQ(requests().at(0).m_targetId, FRIEND);
}

TEST_F(Field, InHappyBattlesTheOwnCampIsNoFriend) {
    constexpr u32 REPAIR = 102;
    open(ROOM_TYPE::ROOM_HAPPY);
    place(ENEMY, CAMP_A, {1600, 1000}, 10);
    run.play(100);
    // The tank is of the own camp and is shot at all the same. The repair then goes to the own
    // tank at full health, not to the one with 10.
    EXPECT_EQ(requests().back().m_destX, 1600);
    Send::sendMessage(MsgType::STOP_FIRE);
    click(REPAIR, 1);
    EXPECT_EQ(requests().at(0).m_targetId, SELF);
}

TEST_F(Field, GunsFollowWhomTheyShootAt) {
    open(ROOM_TYPE::ROOM_PVE, 2011);
    constexpr u32 FOX = 1;
    const UINT64 fox = placeOpponent(FOX, CAMP_B, {1500, 1300});
    place(FRIEND, CAMP_A, {1300, 1300});

    const auto degrees = [&] { return actors().getAINpc(fox)->cannon()->rotation(); };
    const auto shootTowards = [&](CPoint to) {
        run.scene->field().updateAimInfo({{.m_objId = fox,
                                           .m_startX = 1500,
                                           .m_startY = 1300,
                                           .m_destX = static_cast<i16>(to.x),
                                           .m_destY = static_cast<i16>(to.y)}});
        run.play(100);
    };
    // Angles run clockwise from straight up. 0 is exactly the way from the fox to the own tank and
    // 270 the way to the friend, though both shots end slightly beside those lines.
    shootTowards({1520, 900});
    EXPECT_EQ(degrees(), 0);
    shootTowards({1000, 1310});
    EXPECT_EQ(degrees(), 270);
    shootTowards({1900, 1300});  // at nobody: it stays where it is
    // Turning with the shot to the right would give 90, following the friend to its new place 225.
    // The gun does neither.
    actors().getTank(FRIEND)->stopMoveAt({1300, 1500});
    run.play(100);
    EXPECT_EQ(degrees(), 270);
}

// ---- objects and items

TEST_F(Field, ObjectsLookAsTheyAre) {
    constexpr u32 HOUSE = 1;
    const UINT64 id = BattleObjectTool::getObjectId(TYPE_NPC, 1);
    NpcModel::getInstance().initNpcList(
        {{.m_objId = id, .m_tplId = HOUSE, .m_x = 1500, .m_y = 900, .m_hp = 1000, .m_maxHp = 1000}});
    // The map is walked by rising key, so health climbs from 1 to 1000 and the damage must also go
    // back. The first change lies between 760 and 759, not at 750, which fits whole percents
    // rounded down.
    for (const auto& [hp, damage] :
         std::map<i32, i32>{{1000, 0}, {760, 0}, {759, 1}, {500, 2}, {250, 3}, {1, 3}}) {
        NpcModel::getInstance().updateNpcHp(id, hp, false);
        EXPECT_EQ(actors().getNpc(id)->damage(), damage) << hp;
    }
    NpcModel::getInstance().updateNpcHp(id, 10, false);
    NpcModel::getInstance().updateNpcHp(id, 0, false);
    EXPECT_EQ(actors().getNpc(id)->damage(), 3);
}

TEST_F(Field, AMineIsSeenByThoseWhoLaidIt) {
    constexpr u32 MINE = 30052, REPAIR = 1000;
    const auto lay = [](u32 number, u32 templetId, i32 camp) {
        const UINT64 id = BattleObjectTool::getObjectId(TYPE_ITEM, number);
        SceneItemModel::getInstance().addItemFromList(
            {{.m_objId = id, .m_tplId = templetId, .m_bCamp = static_cast<u8>(camp)}});
        return id;
    };
    const UINT64 own = lay(1, MINE, CAMP_A);
    lay(2, MINE, CAMP_B);
    const UINT64 box = lay(3, REPAIR, CAMP_NONE);
    lay(4, 123456, CAMP_NONE);
    // Shown are the own camp's mine and the box of no camp. The enemy's mine and the item with
    // template 123456 get no actor.
    EXPECT_EQ(actors().items.size(), 2u);
    EXPECT_TRUE(actors().items.contains(own) && actors().items.contains(box));
    SceneItemModel::getInstance().removeItem(own, true);
    EXPECT_FALSE(actors().items.contains(own));
}

}  // namespace
}  // namespace kv
