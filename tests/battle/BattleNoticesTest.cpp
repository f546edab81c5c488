/*
 * Feeds server messages through FakeLink and checks what BattleNotices makes of them, both in the
 * shared models and in the battlefield it is given. Field stands in for that battlefield and keeps
 * the moves and shots it receives, while events of the models are caught by subscriptions or by
 * Heard. The fixture puts three tanks on the field, the own one and two others, before each test.
 * The models are shared instances, so tests set the values they depend on, such as isLook,
 * themselves. The last test sends odd values in bulk and then checks that ordinary messages still
 * work.
 */
#include <gmock/gmock.h>

#include "battle/BattleTool.h"
#include "battle/ObjectIds.h"
#include "battle/model/AINpcModel.h"
#include "battle/model/BattleModel.h"
#include "battle/model/BattleObjectTool.h"
#include "battle/model/BattleResultModel.h"
#include "battle/model/BattleSkillModel.h"
#include "battle/model/MapModel.h"
#include "battle/model/SceneItemModel.h"
#include "battle/model/SkillCoolManager.h"
#include "battle/model/TankModel.h"
#include "battle/notices/BattleNotices.h"
#include "battle/tables/SkillTables.h"
#include "core/LoadRows.h"
#include "core/Send.h"
#include "core/ServerTimeManager.h"
#include "platform/motion/Clock.h"
#include "player/CharModel.h"
#include "player/Heard.h"
#include "player/tables/SkillData.h"
#include "support/FakeLink.h"

namespace kv {
namespace {

using namespace BattleObjectType;
using namespace CAMP_TYPE;
using namespace GAME_OBJECT_TYPE;
using testing::ElementsAre;

/// Writes down what the notices ask of it. Everybody with an even number can fire.
struct Field : IBattleField {
    struct Shooter : IFire {
        void fire(BulletFireStruct shot) override { shots.push_back(shot); }
        // Adding 100 makes the origin visible: skill 1 must turn up in the shot as exhibit 101.
        u32 getBulletExhibitId(u32 skillId) const override { return skillId + 100; }
        std::vector<BulletFireStruct> shots;
    };
    struct Bullet : IBullet {
        u32 bulletExhitbitId() const override { return 1; }
        bool isNeedRotateBlowEffect() const override { return false; }
        // A point unlike zero, so a hit that found this bullet can be told from one that found
        // none.
        CPoint attackBegin() const override { return {40, 50}; }
    };

    void addToMoveList(const MoveInfo& step) override { movers.push_back(step.m_objId.lowpart); }
    void updateAimInfo(const std::vector<NotifyFire>&) override {}
    // Odd numbers get a null shooter, which the notices have to cope with.
    IFire* getShooter(const UINT64& id) override { return id.lowpart % 2 ? nullptr : &shooter; }
    // Only the bullet numbered 1 is known; any other id gives null.
    const IBullet* getBullet(const UINT64& id) const override { return id.lowpart == 1 ? &bullet : nullptr; }

    std::vector<u32> movers;
    Shooter shooter;
    Bullet bullet;
};

struct BattleNoticesTest : testing::Test {
    // The own id has to be set before the tanks arrive. Tanks 8 and 9 come by message, the own
    // tank 7 straight into the model.
    BattleNoticesTest() {
        CharModel::getInstance().charOid = SELF;
        battle.isLook = false;
        link.tell(NotifyOtherList{.m_otherList = {tank(8), tank(9)}});
        tanks.initSelfTankInfo({.m_selfData = tank(SELF)});
    }
    static TankInfo tank(u32 account) {
        const UINT64 id = idOf(TYPE_PLAYER, account);
        return {.m_acctOid = account, .m_tankObjId = id, .m_leadTankId = id, .m_hp = 100, .m_maxHp = 100};
    }

    static constexpr u32 SELF = 7;
    FakeLink link;
    // Declared before notices, which takes a reference to it, so it is built earlier and destroyed
    // later.
    Field field;
    BattleNotices notices{field};
    BattleModel& battle = BattleModel::getInstance();
    TankModel& tanks = TankModel::getInstance();
};

TEST_F(BattleNoticesTest, TheOwnTankMovesByItselfUnlessThePlayerOnlyWatches) {
    const SyncSceneData scene{.m_moveVec = {{.m_objId = idOf(TYPE_PLAYER, SELF)},
                                            {.m_objId = idOf(TYPE_PLAYER, 8)},
                                            {.m_objId = idOf(TYPE_AI_NPC, 4)},
                                            {.m_objId = idOf(TYPE_NPC, 5)}}};
    link.tell(scene);
    // The own tank is skipped and so is the plain NPC 5, leaving tank 8 and AI NPC 4. The exchange
    // empties the list for the second round.
    EXPECT_THAT(std::exchange(field.movers, {}), ElementsAre(8, 4));
    battle.isLook = true;
    link.tell(scene);
    EXPECT_THAT(field.movers, ElementsAre(SELF, 8, 4));
}

TEST_F(BattleNoticesTest, ShotsFlyAsTheirSkillsSay) {
    loadRows<SkillData>(
        "<r><nId>1</nId><iRange>300</iRange><iLifeTime>1000</iLifeTime></r>"
        "<r><nId>2</nId><iRange>300</iRange><nTrigger>2</nTrigger><fCondition>4</fCondition></r>");
    // Shots are lengthened to the edge of the map, so its size must be known before any is fired.
    // Here a shot from x 100 towards 160 ends at 2000.
    MapContent map;
    map.mapWidth = 2000;
    map.mapHeight = 1000;
    MapModel::getInstance().initMap(map);
    const auto shot = [](u32 shooter, u32 skill) {
        return NotifyFire{.m_bullteId = idOf(TYPE_BULLET, 1),
                          .m_objId = idOf(TYPE_AI_NPC, shooter),
                          .m_startX = 100,
                          .m_startY = 100,
                          .m_destX = 160,
                          .m_destY = 100,
                          .m_nTemplate = skill};
    };
    // Two of the four shots survive: shooter 3 is odd and so has no IFire, and no row was loaded
    // for skill 99.
    link.tell(SyncSceneData{.m_fireVec = {shot(2, 1), shot(2, 2), shot(3, 1), shot(2, 99)}});
    ASSERT_EQ(field.shooter.shots.size(), 2u) << "not from who can't fire, nor with an unknown skill";
    // These references point into the vector, so nothing may be fired while they are in use.
    const BulletFireStruct &gun = field.shooter.shots[0], &mine = field.shooter.shots[1];
    EXPECT_EQ(gun.fireX, 100);
    EXPECT_EQ(gun.destX, 2000);
    EXPECT_EQ(gun.bulletSpeed, 300);
    EXPECT_EQ(gun.bulletExhibitId, 101u);
    EXPECT_TRUE(gun.isRemoveWhenFlyEnd);
    // Skill 2, the one with a trigger, starts at its target x of 160 instead of the muzzle at 100,
    // has no speed and is not removed at the end of a flight.
    EXPECT_EQ(mine.fireX, 160) << "stands where it hits";
    EXPECT_EQ(mine.destX, 160);
    EXPECT_EQ(mine.bulletSpeed, 0);
    EXPECT_FALSE(mine.isRemoveWhenFlyEnd);
}

TEST_F(BattleNoticesTest, AHitRemembersWhereTheLastBulletCameFrom) {
    loadRows<AINpcData>("<r><nTemplateId>5</nTemplateId></r>");
    // Needs the row for template 5 loaded above, as the NPC refers to it by m_tplId.
    AINpcModel::getInstance().addNpc({.m_objId = idOf(TYPE_AI_NPC, 4), .m_tplId = 5, .m_hp = 50});
    std::vector<std::vector<i32>> hits;
    const auto opponents =
        AINpcModel::getInstance().getMessage(AINpcEvent::HP_UPDATE, [&](const NpcHpUpdateStruct& hit) {
            hits.push_back({hit.attackBeginX, hit.attackBeginY, hit.isCritical});
        });
    const auto hit = [](i32 casterType, u8 fury) {
        return ObjectHp{.m_objId = idOf(TYPE_AI_NPC, 4),
                        .m_objType = QROBJ_AINPC,
                        .m_objHp = 40,
                        .m_casterId = idOf(casterType, 1),
                        .m_nFury = fury};
    };
    // The first hit names a player, and no bullet has been seen yet, so its origin is 0, 0. The
    // second names bullet 1 and takes 40, 50 from it. The third names a player again and keeps
    // that point. Only fury 1 counts as critical, not 2. All three leave the same 40 hit points,
    // yet each is reported.
    link.tell(SyncSceneData{.m_hpVec = {hit(TYPE_PLAYER, 1), hit(TYPE_BULLET, 2), hit(TYPE_PLAYER, 0)}});
    EXPECT_THAT(hits, ElementsAre(ElementsAre(0, 0, 1), ElementsAre(40, 50, 0), ElementsAre(40, 50, 0)));
}

TEST_F(BattleNoticesTest, WhoKilledThePlayerIsKeptUntilItIsPaidBack) {
    const auto kill = [&](u32 killer, u32 victim) {
        link.tell(NotifyKillInfo{.m_killInfo = {.m_killerObjId = idOf(TYPE_PLAYER, killer),
                                                .m_deadObjId = idOf(TYPE_PLAYER, victim),
                                                .m_isKillEnemy = 1}});
    };
    Heard heard;
    heard.listenTo(battle, BattleEvent::SELF_KILLER_ID_ADD, BattleEvent::SELF_KILLER_ID_REMOVE);
    // Of these five kills two count. Tank 9 kills the player and is remembered; the player then
    // kills 9 and it is forgotten. A kill by one's own hand, the death of another tank, and a
    // death while only watching send nothing.
    kill(9, SELF);
    kill(SELF, SELF);
    kill(9, 8);
    kill(SELF, 9);
    battle.isLook = true;
    kill(9, SELF);
    EXPECT_EQ(heard.take(), "selfKillerIdAdd 9, selfKillerIdRemove 9");
}

TEST_F(BattleNoticesTest, OvertimeEndsAllTanksAndTheirBuffs) {
    // Gives tank 8 a buff first, so that the empty list at the end proves it was taken away.
    link.tell(NotifyAddBuff{.m_nObjId = idOf(TYPE_PLAYER, 8), .m_nBuffInfo = {1, {.lowpart = 30}}});
    EXPECT_EQ(tanks.getTankInfo(idOf(TYPE_PLAYER, 8))->m_buffVec.size(), 1u);
    // A listener may take others off the field meanwhile.
    const auto first =
        tanks.getMessage(TankEvent::TANK_DEAD, [&] { tanks.removeTank(idOf(TYPE_PLAYER, 9)); });
    // The three tanks die while the listener above removes tank 9, so the walk over them must bear
    // a list that shrinks under it. Two remain, both with no hit points and no buffs.
    link.tell(NotifyOverTimeStart{.m_overTime = 60});
    EXPECT_EQ(battle.extraTimeSecond, 60u);
    EXPECT_EQ(tanks.getAllTankInfo().size(), 2u);
    for (const TankInfo* tank : tanks.getAllTankInfo()) {
        EXPECT_EQ(tank->m_hp, 0);
        EXPECT_TRUE(tank->m_buffVec.empty());
    }
}

TEST_F(BattleNoticesTest, TheGunIsSelectedAgain) {
    loadRows<SkillData>("<r><nId>4</nId><iCoolTime>9000</iCoolTime></r>");
    BattleSkillModel& skills = BattleSkillModel::getInstance();
    // Slot 0 holds the gun, skill 3, and slot 1 the skill that will cool down.
    skills.initSkill({{.nPropsId = 3, .bSlotno = 0}, {.nPropsId = 4, .bSlotno = 1}});
    ServerTimeManager::getInstance().setServerUtcSecond(1000);
    // Selects slot 1 anew before each message and returns the slot selected afterwards, so the
    // calls don't depend on one another.
    const auto cool = [&](u32 tank, u32 until) {
        skills.selectBulletSlot = 1;
        link.tell(
            SyncSkillCooltime{.m_nSkillId = 4, .m_endTime = until, .m_tankId = idOf(TYPE_PLAYER, tank)});
        return skills.selectBulletSlot.get();
    };
    EXPECT_EQ(cool(8, 1003), 1) << "another tank's skill";
    EXPECT_EQ(cool(SELF, 900), 1) << "it is ready again";
    // The cooldown ends at 1003 and the server time is 1000, so 3 seconds are left and the
    // selection falls back to slot 0. An end at 900 is already past and changes nothing.
    EXPECT_EQ(cool(SELF, 1003), 0);
    EXPECT_EQ(SkillCoolManager::getInstance().getSkillLeftCoolSecond(idOf(TYPE_PLAYER, SELF), 4), 3);

    skills.selectBulletSlot = 1;
    // Death has the same effect as a cooldown, but again only that of the own tank.
    tanks.updateTankHp(idOf(TYPE_PLAYER, 8), 0, false);
    EXPECT_EQ(skills.selectBulletSlot, 1);
    tanks.updateTankHp(idOf(TYPE_PLAYER, SELF), 0, false);
    EXPECT_EQ(skills.selectBulletSlot, 0);
}

TEST_F(BattleNoticesTest, OnlyTheOwnTankLearnsHowFastItIs) {
    const auto update = [&](u32 tank, i32 type, i32 value) {
        link.tell(UpdateTankAttr{{}, idOf(TYPE_PLAYER, tank), static_cast<u8>(type), value});
    };
    update(8, TANK_ATTR_TYPE::ATTR_SPEED, 5);
    // The speed of tank 8 must not reach selfSpeed(), whereas its maximum of hit points is stored
    // with that tank below.
    EXPECT_EQ(tanks.selfSpeed(), 0);
    update(SELF, TANK_ATTR_TYPE::ATTR_SPEED, 120);
    update(SELF, TANK_ATTR_TYPE::ATTR_FIRE, 900);
    update(8, TANK_ATTR_TYPE::ATTR_MAXHP, 300);
    EXPECT_EQ(tanks.selfSpeed(), 120);
    EXPECT_EQ(tanks.selfFireRate(), 900);
    EXPECT_EQ(tanks.getTankInfo(idOf(TYPE_PLAYER, 8))->m_maxHp, 300);
}

TEST_F(BattleNoticesTest, ObjectsReachTheModelsOfTheirKind) {
    link.tell(NotifySceneObject{.m_objVec = {{.m_objId = idOf(TYPE_NPC, 1), .m_objType = QROBJ_NPC},
                                             {.m_objId = idOf(TYPE_AI_NPC, 2), .m_objType = QROBJ_AINPC},
                                             {.m_objId = idOf(TYPE_ITEM, 3), .m_objType = QROBJ_PROPS},
                                             {.m_objId = idOf(TYPE_BULLET, 4), .m_objType = QROBJ_BULLET}}});
    EXPECT_TRUE(NpcModel::getInstance().getNpc(idOf(TYPE_NPC, 1)));
    EXPECT_TRUE(AINpcModel::getInstance().getAINpcInfo(idOf(TYPE_AI_NPC, 2)));
    EXPECT_TRUE(SceneItemModel::getInstance().getItem(idOf(TYPE_ITEM, 3)));
    // A scene message with no objects empties the NPC list: it replaces what was there instead of
    // adding to it.
    link.tell(NotifySceneObject{});
    EXPECT_TRUE(NpcModel::getInstance().npcList().empty());

    link.tell(SyncSceneData{
        .m_delVec = {{idOf(TYPE_AI_NPC, 2), QROBJ_AINPC}, {idOf(TYPE_ITEM, 3), QROBJ_PROPS, 1}}});
    EXPECT_FALSE(AINpcModel::getInstance().getAINpcInfo(idOf(TYPE_AI_NPC, 2)));
    EXPECT_FALSE(SceneItemModel::getInstance().getItem(idOf(TYPE_ITEM, 3)));
}

TEST_F(BattleNoticesTest, VictoryIsSeenBeforeTheResult) {
    battle.roomType = ROOM_TYPE::ROOM_CHALLENGE_MATCH;  // the player is on side A
    std::string events;
    Subscriptions bus;
    bus += Send::getMessage(MsgType::SHOW_BATTLE_RESULT_MOVIE, [&](const std::string& path) {
        events += path.ends_with("winword.anim") ? "win " : "lose ";
    });
    bus += Send::getMessage(MsgType::HIDE_BATTLE_RESULT_MOVIE, [&] { events += "hide "; });
    bus += Send::getMessage(MsgType::SHOW_BATTLE_RESULT, [&] { events += "result "; });
    // Returns what happened in the first 1900 ms, a bar, and what came in the 200 ms after that.
    // The bar thus shows that the movie is hidden and the result appears only around the two
    // second mark.
    const auto end = [&](i32 winner) {
        NotifyBattleEnd notice;
        notice.m_winCamp = static_cast<u8>(winner);
        Send::sendMessage(MsgType::NOTIFY_BATTLE_END, notice);
        EXPECT_EQ(BattleResultModel::getInstance().battleResult->m_winCamp, winner);
        clock().play(1900);
        const std::string early = std::exchange(events, {});
        clock().play(200);
        return early + "| " + std::exchange(events, {});
    };
    EXPECT_EQ(end(CAMP_A), "win | hide result ");
    // A battle without a winner shows the movie of a defeat.
    EXPECT_EQ(end(CAMP_NONE), "lose | hide result ");
    battle.isLook = true;
    // A watcher gets no movie, yet waits just as long for the result.
    EXPECT_EQ(end(CAMP_A), "| result ");
}

/// Whatever a server says, and in whatever order: the battle goes on.
TEST_F(BattleNoticesTest, NothingThatComesBreaksTheBattle) {
    // Mixes the zero id, objects that exist, kinds the field may not know, and an id with all bits
    // set.
    const std::vector<UINT64> ids{{},
                                  idOf(TYPE_PLAYER, SELF),
                                  idOf(TYPE_BULLET, 1),
                                  idOf(TYPE_NPC, 2),
                                  idOf(TYPE_AI_NPC, 4),
                                  {1, 0xff000000},
                                  {~0u, ~0u}};
    // Collects one entry per id and number, 7 times 5, into a single scene message, then sends the
    // remaining kinds once per id or once per round.
    const auto everything = [&] {
        SyncSceneData scene;
        for (const UINT64& id : ids)
            for (const i32 number : {0, 1, 3, 5, 255}) {
                const auto byte = static_cast<u8>(number);
                // The number 5 gives -29500. For 255 the sum is 95500, too big for an i16, and it
                // wraps to 29964, so both ends of the range are covered.
                const auto place = static_cast<i16>(number * 500 - 32000);
                scene.m_moveVec.push_back({id, place, place, byte, -number, number});
                scene.m_fireVec.push_back({id, id, place, place, place, 0, static_cast<u32>(number)});
                scene.m_hpVec.push_back({id, byte, 1 << 30, id, 9, byte});
                scene.m_blowUpVec.push_back(id);
                scene.m_delVec.push_back({id, byte, byte});
                link.tell(UpdateTankAttr{{}, id, byte, -1});
            }
        link.tell(scene);
        for (const UINT64& id : ids) {
            link.tell(NotifyAddBuff{{}, id, {7, id}});
            link.tell(NotifyRemoveBuff{{}, id, {8, id}});
            // The victim is the own tank each time, and for the second id the killer is too.
            link.tell(NotifyKillInfo{.m_killInfo = {.m_killerObjId = id, .m_deadObjId = ids[1]}});
            link.tell(UpdateObjScoreInfo{.m_values = {id, std::numeric_limits<i32>::min()}, .m_target = id});
            link.tell(NotifySceneStat{.m_statVec = {{id, {}}}});
            link.tell(NotifyAddObject{.m_objVec = {.m_objId = id, .m_objType = 200}});
        }
        link.tell(NotifyAINpcWave{{}, -1, -1});
        link.tell(NotifySceneTalk{.m_nTalkId = 99});
        link.tell(NotifyOverTimeStart{{}, ~0u});
    };
    everything();
    // The second round meets models that have been released; the third comes after the own tank
    // has been told again.
    BattleTool::releaseBattleModel();
    everything();  // after the end
    link.tell(NotifySelfData{.m_selfData = tank(SELF)});
    link.tell(NotifyAddTank{.m_selfData = tank(SELF)});
    everything();
    // A sane word is understood again.
    link.tell(NotifyAddTank{.m_selfData = tank(8)});
    // The rounds above have left many movers behind, which would spoil the check that only tank 8
    // moves.
    field.movers.clear();
    link.tell(SyncSceneData{
        .m_moveVec = {{.m_objId = idOf(TYPE_PLAYER, 8)}},
        .m_hpVec = {{.m_objId = idOf(TYPE_PLAYER, 8), .m_objType = QROBJ_TANK, .m_objHp = 60}}});
    EXPECT_THAT(field.movers, ElementsAre(8));
    // Stops the test here if the tank is missing, as the next line goes through the pointer.
    ASSERT_TRUE(tanks.getTankInfo(idOf(TYPE_PLAYER, 8)));
    EXPECT_EQ(tanks.getTankInfo(idOf(TYPE_PLAYER, 8))->m_hp, 60);
}

}  // namespace
}  // namespace kv
