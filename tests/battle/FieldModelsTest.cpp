/*
 * Feeds the field models with what a server would tell and checks both their records and the
 * events they send: tanks, opponents, buildings, buffs, items, cool times and scores. Heard writes
 * down the names of events in their order, and take returns that list and begins a new one, so
 * each expectation covers the steps since the last take. Messages about unknown objects, and
 * removals said twice, are tried throughout, since they must pass without an event.
 */
#include <gmock/gmock.h>

#include "battle/ObjectIds.h"
#include "battle/model/AINpcModel.h"
#include "battle/model/BattleModel.h"
#include "battle/model/BattleObjectTool.h"
#include "battle/model/BattleSkillModel.h"
#include "battle/model/PlayerScoreModel.h"
#include "battle/model/SceneItemModel.h"
#include "battle/model/SkillCoolManager.h"
#include "battle/model/TankBuffModel.h"
#include "battle/model/TankModel.h"
#include "battle/tables/SkillTables.h"
#include "core/LoadRows.h"
#include "platform/motion/Clock.h"
#include "player/CharModel.h"
#include "player/Heard.h"
#include "player/tables/SkillData.h"

namespace kv {
namespace {

using namespace BattleObjectType;
using namespace CAMP_TYPE;
using namespace ROOM_TYPE;
using testing::ElementsAre;

// The tank leads itself, which marks it as driven by its account and not as an assistant. The
// maximum stays 100 whatever hp is given, so a record can begin above it.
TankInfo tank(u32 account, i32 hp = 100, i32 camp = CAMP_A) {
    const UINT64 id = idOf(TYPE_PLAYER, account);
    return {.m_acctOid = account,
            .m_tankObjId = id,
            .m_leadTankId = id,
            .m_hp = hp,
            .m_maxHp = 100,
            .m_iCamp = static_cast<u8>(camp)};
}

struct TankModelTest : testing::Test {
    TankModelTest() {
        using Event = TankEvent;
        heard.listenTo(tanks, Event::SELF_TANK_INIT, Event::OTHER_TANK_ADD, Event::TANK_REMOVE,
                       Event::TANK_DEAD, Event::SELF_TANK_RELIVE, Event::STAR_CHANGE);
        // The amounts are collected apart from the names, as Heard notes only that an event came.
        hits = tanks.getMessage(
            Event::HP_UPDATE, [this](const TankHpUpdateStruct& hit) { changes.push_back(hit.changeValue); });
    }

    TankModel& tanks = TankModel::getInstance();
    Heard heard;
    std::vector<i32> changes;
    // Declared after the list it writes to, and therefore ended before that list is destroyed.
    Subscription hits;
};

TEST_F(TankModelTest, HitPointsFollowTheServerAndUnknownTanksAreLeftOut) {
    tanks.addOtherTank(tank(9, 120));
    const UINT64 id = idOf(TYPE_PLAYER, 9);
    // Each change is the new value minus the old one: from 120 to 80 is -40, from 80 to 100 is 20,
    // from 100 to 5000 is 4900. The -7 is kept as 0, so the last change is 0. Updates that change
    // nothing are told too.
    for (const i32 hp : {80, 100, 100, 5000, 0, 0, -7})  // also above the maximum, and below nothing
        tanks.updateTankHp(id, hp, false);
    EXPECT_THAT(changes, ElementsAre(-40, 20, 0, 4900, -5000, 0, 0));
    EXPECT_EQ(tanks.getTankInfo(id)->m_hp, 0);
    // Death is told for each update that arrives at zero, so 0, 0 and -7 make three.
    EXPECT_EQ(heard.take(), "otherTankAdd, tankDead, tankDead, tankDead");

    // A second add under the same id is told again but leaves a single record.
    tanks.addOtherTank(tank(9, 50));  // once more
    EXPECT_EQ(tanks.getAllTankInfo().size(), 1u);
    tanks.removeTank(id);
    // The second removal and the two updates after it find no tank and stay silent.
    tanks.removeTank(id);
    tanks.updateTankHp(id, 10, false);
    tanks.updateTankStar(id, 3);
    EXPECT_EQ(heard.take(), "otherTankAdd, tankRemove");
}

TEST_F(TankModelTest, TheOwnTankComesBackWithANewRecord) {
    tanks.initSelfTankInfo({.m_selfData = tank(7)});
    // The listener runs inside initSelfTankInfo, before the new record replaces the old one.
    // Whoever reacts to the relive event must not expect the new hit points yet.
    const auto relive = tanks.getMessage(TankEvent::SELF_TANK_RELIVE, [this] {
        EXPECT_EQ(tanks.getSelfTankInfo()->m_hp, 0) << "still the lost one";
    });
    tanks.updateTankHp(idOf(TYPE_PLAYER, 7), 0, false);
    tanks.removeTank(idOf(TYPE_PLAYER, 7));
    // Removal keeps the record of the own tank, but its id no longer counts as the own one until
    // the next init. Code that needs a living tank cannot rely on the record being there.
    EXPECT_TRUE(tanks.getSelfTankInfo());
    EXPECT_FALSE(tanks.isSelfTank(idOf(TYPE_PLAYER, 7)));
    tanks.initSelfTankInfo({.m_selfData = tank(7), .m_skillVec = {{.nPropsId = 4, .bSlotno = 1}}});
    EXPECT_EQ(heard.take(), "selfTankInit, tankDead, tankRemove, selfTankRelive, selfTankInit");
    EXPECT_TRUE(tanks.isSelfTank(idOf(TYPE_PLAYER, 7)));
    EXPECT_EQ(BattleSkillModel::getInstance().getSkill(1)->nPropsId, 4u);
}

TEST_F(TankModelTest, TanksThatFightByThemselvesAreNotTheOwnOne) {
    // Each row gives the room, the hit points and whether another tank leads, then the event that
    // initSelfTankInfo should cause and whether the skills are filed under the tank's id as those
    // of another tank. The fourth row is an assistant that arrives dead: nobody is told of it, yet
    // its skills are known.
    const struct {
        i32 room;
        i32 hp;
        bool isAssistant;
        const char* told;
        bool knowsSkills;
    } CASES[] = {
        {ROOM_CHALLENGE_MATCH, 100, false, "otherTankAdd", false},
        {ROOM_EXPEDITION, 100, false, "otherTankAdd", true},
        {ROOM_PVE, 100, true, "otherTankAdd", true},
        {ROOM_PVE, 0, true, "", true},
        {ROOM_PVE, 100, false, "selfTankInit", false},
    };
    for (const auto& [room, hp, isAssistant, told, knowsSkills] : CASES) {
        SCOPED_TRACE(fmt::format("room {}, {} hit points", room, hp));
        tanks.reset();
        // Both models are emptied for each row; skills left from the row before would otherwise
        // satisfy the lookup.
        BattleSkillModel::getInstance().reset();
        BattleModel::getInstance().roomType = room;
        TankInfo one = tank(7, hp);
        // A leader other than the tank itself makes it an assistant.
        if (isAssistant) one.m_leadTankId.lowpart = 8;
        tanks.initSelfTankInfo({.m_selfData = one, .m_skillVec = {{.nPropsId = 4, .bSlotno = 1}}});
        EXPECT_EQ(heard.take(), told);
        EXPECT_EQ(BattleSkillModel::getInstance().getOtherTankSkillList(one.m_tankObjId) != nullptr,
                  knowsSkills);
    }
}

// From 500 to 450 hit points a building reports 50 and an opponent -50. Both send the same struct,
// so one listener serves both, but a reader of changeValue has to know which model it came from.
TEST(FieldModels, DamageOfBuildingsAndOfOpponentsHasOppositeSigns) {
    loadRows<AINpcData>(
        "<r><nTemplateId>5</nTemplateId><nType>5</nType></r><r><nTemplateId>3</nTemplateId></r>"
        "<r><nTemplateId>4</nTemplateId><iIsHideLife>1</iIsHideLife></r>");
    NpcModel& buildings = NpcModel::getInstance();
    AINpcModel& opponents = AINpcModel::getInstance();
    std::vector<i32> changes;
    Subscriptions hits;
    const auto note = [&](const NpcHpUpdateStruct& hit) { changes.push_back(hit.changeValue); };
    hits += buildings.getMessage(NpcEvent::HP_UPDATE, note);
    hits += opponents.getMessage(AINpcEvent::HP_UPDATE, note);
    Heard heard;
    heard.listenTo(opponents, AINpcEvent::NPC_ADD, AINpcEvent::BOSS_ADD, AINpcEvent::NPC_REMOVE);

    buildings.initNpcList({{.m_objId = idOf(TYPE_NPC, 1), .m_hp = 500}});
    buildings.updateNpcHp(idOf(TYPE_NPC, 1), 450, false);
    const auto hurt = [&](u32 templetId, i32 maxHp) {
        const UINT64 id = idOf(TYPE_AI_NPC, templetId);
        opponents.addNpc({.m_objId = id, .m_tplId = templetId, .m_hp = 500, .m_maxHp = maxHp});
        opponents.updateNpcHp(id, 450, false, 1, 2);
    };
    // Templet 5 is the one opponent here whose loss is told. The others have no hit points, hide
    // them or have no row in the table, and their records change without an event.
    hurt(5, 500);
    hurt(3, AINpcData::NO_HP);
    hurt(4, 500);   // hides its life
    hurt(99, 500);  // no such opponent
    opponents.removeAINpc(idOf(TYPE_AI_NPC, 5));
    opponents.removeAINpc(idOf(TYPE_AI_NPC, 5));
    // The opponent is gone by now, so this adds no third change.
    opponents.updateNpcHp(idOf(TYPE_AI_NPC, 5), 0, false, 0, 0);
    EXPECT_THAT(changes, ElementsAre(50, -50));
    // The boss is announced twice, first as an opponent and then as a boss. The three others
    // follow, and the removal counts once.
    EXPECT_EQ(heard.take(), "npcAdd, bossAdd, npcAdd, npcAdd, npcAdd, npcRemove");
}

TEST(FieldModels, EachKindOfObjectKeepsItsBuffsOnce) {
    TankModel::getInstance().addOtherTank(tank(9));
    AINpcModel::getInstance().addNpc({.m_objId = idOf(TYPE_AI_NPC, 1)});
    // The parameters are generic because three different models share these method names. A buff
    // is known by its own id, 30, not by its templet: the second add brings another templet under
    // the same id, and removing 31 must do nothing.
    const auto gainTwiceAndLose = [](auto& model, const UINT64& id, const auto& gained, const auto& lost) {
        Heard heard;
        heard.listenTo(model, gained, lost);
        model.addBuff(id, {1, {.lowpart = 30}});
        model.addBuff(id, {2, {.lowpart = 30}});
        model.removeBuff(id, {2, {.lowpart = 31}});
        model.removeBuff(id, {2, {.lowpart = 30}});
        model.removeBuff(id, {2, {.lowpart = 30}});
        return heard.take();
    };
    // A tank's buff that comes again is exchanged, heard as a removal and a new add.
    EXPECT_EQ(gainTwiceAndLose(TankBuffModel::getInstance(), idOf(TYPE_PLAYER, 9), TankBuffEvent::BUFF_ADD,
                               TankBuffEvent::BUFF_REMOVE),
              "buffAdd, buffRemove, buffAdd, buffRemove");
    // Tank 8 was not added, so its buffs are dropped without an event.
    EXPECT_EQ(gainTwiceAndLose(TankBuffModel::getInstance(), idOf(TYPE_PLAYER, 8), TankBuffEvent::BUFF_ADD,
                               TankBuffEvent::BUFF_REMOVE),
              "");
    // For opponents and buildings the repeated add is silent, in contrast to tanks.
    EXPECT_EQ(gainTwiceAndLose(AINpcModel::getInstance(), idOf(TYPE_AI_NPC, 1), AINpcEvent::BUFF_ADD,
                               AINpcEvent::BUFF_REMOVE),
              "buffAdd, buffRemove");
    EXPECT_EQ(gainTwiceAndLose(NpcModel::getInstance(), idOf(TYPE_NPC, 1), NpcEvent::BUFF_ADD,
                               NpcEvent::BUFF_REMOVE),
              "buffAdd, buffRemove");
}

TEST(FieldModels, ItemsGoForOneOfTwoReasons) {
    SceneItemModel& items = SceneItemModel::getInstance();
    Heard heard;
    heard.listenTo(items, SceneItemEvent::ITEM_ADD, SceneItemEvent::ITEM_REMOVE,
                   SceneItemEvent::ITEM_OVERTIME);
    items.addItemFromList({{.m_objId = idOf(TYPE_ITEM, 1)}, {.m_objId = idOf(TYPE_ITEM, 2)}});
    // True means that the item's time ran out, false that it went for another reason. The two
    // cause different events, and the repeated call causes none.
    items.removeItem(idOf(TYPE_ITEM, 1), true);
    items.removeItem(idOf(TYPE_ITEM, 1), true);
    items.removeItem(idOf(TYPE_ITEM, 2), false);
    EXPECT_EQ(heard.take(), "itemAdd, itemAdd, itemOvertime, itemRemove");
}

TEST(FieldModels, NamesAndCampsFollowFromIds) {
    loadRows<AINpcData>("<r><nTemplateId>5</nTemplateId><szName>虎式</szName></r>");
    // The type is in the top byte of the high part, 4 here. The bits below it are all set to show
    // that they don't disturb the reading.
    AINpcModel::getInstance().addNpc({.m_objId = {1, 0x04ffffff}, .m_tplId = 5, .m_bCamp = CAMP_B});
    EXPECT_EQ(BattleObjectTool::getObjectName({1, 0x04ffffff}), "虎式");
    EXPECT_EQ(BattleObjectTool::getObjectCamp({1, 0x04ffffff}), CAMP_B);
    // The top byte is read with its sign, so 0xff becomes -1 and not 255.
    EXPECT_EQ(BattleObjectTool::getObjectType({1, 0xff000000}), -1);
    // An object that is not there and a type that does not exist are treated alike: no name and no
    // camp.
    for (const UINT64 unknown : {UINT64{1, 0}, UINT64{1, 0x02000000}, UINT64{1, 0xff000000}}) {
        EXPECT_EQ(BattleObjectTool::getObjectName(unknown), "");
        EXPECT_EQ(BattleObjectTool::getObjectCamp(unknown), CAMP_NONE);
    }
}

TEST(SkillCoolManager, SkillsWaitForTimeOrForPoints) {
    loadRows<SkillData>(
        "<r><nId>1</nId><iCoolTime>9000</iCoolTime><iSp>5</iSp></r><r><nId>2</nId><iSp>100</iSp></r>");
    SkillCoolManager& cooling = SkillCoolManager::getInstance();
    Heard heard;
    heard.listenTo(cooling, SkillCoolEvent::BEGIN_COOL, SkillCoolEvent::END_COOL);
    const UINT64 id = idOf(TYPE_PLAYER, 7);
    cooling.updateSkillCoolTime(id, 1, 1500);
    // Left time is cut to whole seconds: 1500 ms give 1, and the 900 ms that remain after the next
    // step give 0, although the skill is still cooling.
    EXPECT_EQ(cooling.getSkillLeftCoolSecond(id, 1), 1);
    clock().play(600);
    EXPECT_EQ(cooling.getSkillLeftCoolSecond(id, 1), 0);
    // A time below zero ends the cooling at once; this causes the first endCool.
    cooling.updateSkillCoolTime(id, 1, -3);
    cooling.updateSkillSp(id, 2, 30);
    // Skill 2 has no cool time and waits for 100 points instead. The same method then returns the
    // missing points, 100 - 30 = 70, not seconds.
    EXPECT_EQ(cooling.getSkillLeftCoolSecond(id, 2), 70);
    EXPECT_EQ(cooling.getSkillNowSp(id, 2), 30);
    cooling.updateSkillSp(id, 2, 100);
    cooling.updateSkillSp(id, 99, 100);  // no such skill
    EXPECT_EQ(heard.take(), "beginCool, endCool, beginCool, endCool");
    // Cooling is kept per tank, so tank 8 knows nothing of it.
    EXPECT_EQ(cooling.getSkillLeftCoolSecond(idOf(TYPE_PLAYER, 8), 2), 0);
}

TEST(PlayerScoreModel, RanksByScoreAndTellsTheOwnChangesInWholePoints) {
    CharModel::getInstance().charOid = 7;
    PlayerScoreModel& scores = PlayerScoreModel::getInstance();
    std::vector<std::vector<i32>> changes;
    const auto own =
        scores.getMessage(PlayerScoreEvent::SELF_SCORE_UPDATE, [&](const SelfScoreChangeStruct& one) {
            changes.push_back({one.changeValue, one.selfOldRank, one.targerOldRank});
        });
    scores.updateSceneScoreInfo(
        {.m_values = {
             {idOf(TYPE_PLAYER, 7), 3000}, {idOf(TYPE_PLAYER, 5), 3000}, {idOf(TYPE_PLAYER, 2), 500}}});
    // Equal scores still get different ranks, and 5 stands before 7. The 500 of player 2 is less
    // than one whole point, and the rank is 0.
    EXPECT_EQ(scores.getHappyScoreRank(idOf(TYPE_PLAYER, 7)), 2);
    EXPECT_EQ(scores.getHappyScoreRank(idOf(TYPE_PLAYER, 5)), 1);
    EXPECT_EQ(scores.getHappyScoreRank(idOf(TYPE_PLAYER, 2)), 0);
    EXPECT_TRUE(scores.isHighThanSelfInHappy(idOf(TYPE_PLAYER, 5)));
    EXPECT_FALSE(scores.isHighThanSelfInHappy(idOf(TYPE_PLAYER, 7)));
    // Scores count in thousands when changes are told. From 3000 to 5500 is 3 to 5, told as 2;
    // 5999 is still 5 and is not told; 4200 is 4, told as -1.
    for (const i32 value : {5500, 5999, 4200})
        scores.updateObjScoreInfo(
            {.m_values = {idOf(TYPE_PLAYER, 7), value}, .m_target = idOf(TYPE_PLAYER, 5)});
    scores.updateObjScoreInfo({.m_values = {idOf(TYPE_PLAYER, 5), 9000}});
    // The ranks are those before the change: 2 against 1 at first, and 1 against 2 after the own
    // tank has overtaken. The last update belongs to player 5 and does not count as an own change.
    EXPECT_THAT(changes, ElementsAre(ElementsAre(2, 2, 1), ElementsAre(-1, 1, 2)));
}

TEST(PlayerScoreModel, StatisticsGoToTheSideOfTheTank) {
    TankModel::getInstance().addOtherTank(tank(1, 100, CAMP_A));
    TankModel::getInstance().addOtherTank(tank(2, 100, CAMP_B));
    PlayerScoreModel& scores = PlayerScoreModel::getInstance();
    Heard heard;
    heard.listenTo(scores, PlayerScoreEvent::RED_SCORE_UPDATE, PlayerScoreEvent::BLUE_SCORE_UPDATE);
    scores.addScoreData({{idOf(TYPE_PLAYER, 2), {1, 4}}, {idOf(TYPE_PLAYER, 3), {9}}});
    EXPECT_EQ(scores.getStatData(idOf(TYPE_PLAYER, 2))->m_iStatData[1], 4);
    // Adding a tank already gives it five zeros, so a screen can show it before the first
    // statistics come.
    EXPECT_EQ(scores.getStatData(idOf(TYPE_PLAYER, 1))->m_iStatData, std::vector<i32>(5));
    // Statistics for a tank that was not added are thrown away, not kept for later.
    EXPECT_EQ(scores.getStatData(idOf(TYPE_PLAYER, 3)), nullptr);
    scores.removeStatData(idOf(TYPE_PLAYER, 1));
    scores.removeStatData(idOf(TYPE_PLAYER, 1));
    // Tank 2 is of camp B and updates blue; removing tank 1 of camp A updates red, and the second
    // removal does nothing.
    EXPECT_EQ(heard.take(), "blueScoreUpdate, redScoreUpdate");
}

}  // namespace
}  // namespace kv
