/*
 * Takes clients through the server's whole road to a battle and back: asking for it, loading,
 * fighting, the reward and the way out. Two-player tests either start a match directly in the
 * BattleHall through fight() or ask for one with tryBattle(). In both cases load() gives the bot
 * the fixture's map, so openMap() has to name the same map as the battle. Checks on what clients
 * have heard wait with turnUntil() where messages may still be on their way.
 */
#include "player/tables/LevelTables.h"
#include "practice/BattleClient.h"
#include "practice/answers/Quartermaster.h"
#include "practice/answers/StageAnswers.h"
#include "practice/answers/TrialBattles.h"

namespace kv {
namespace {

using namespace CAMP_TYPE;

struct BattleRoadTest : ClientField {
    // The fixed seed is meant to make the battles' chances repeat from run to run.
    PracticeServer server{{.package = PACKAGE, .battleSeed = 3}};

    /// One against the other, on map 116.
    void fight(BattleClient& mei, BattleClient& jun) {
        mei.enterWorld();
        jun.enterWorld();
        const u32 role = TANK_EXT_FLAG_BIT::TEF_PVP;
        // Starts the battle without any search for opponents, so the sides are certain: mei is in
        // CAMP_A and jun in CAMP_B.
        ASSERT_TRUE(server.part<BattleHall>().start(
            {.setup = {.mapId = 116,
                       .roomType = ROOM_TYPE::ROOM_PVP,
                       .members = {memberOf(mei.player, role, CAMP_A), memberOf(jun.player, role, CAMP_B)}},
             .reward = rewardOfMatch}));
        mei.load(map);
        jun.load(map);
    }
};

TEST_F(BattleRoadTest, LeadsFromTheStageToItsStars) {
    openMap(2011);
    BattleClient mei(server, "Mei");
    Commander& commander = mei.player.part<Commander>();
    // Copied before any request, to be compared with what is left after the battle.
    const i32 thew = commander.character.thew;
    constexpr u32 VIP4 = 1280;
    commander.character.vipPoints = VIP4;
    mei.link.send(RequestSelectTutorMap{.m_nMapId = 2012});  // isn't open yet
    mei.link.send(RequestSelectTutorMap{.m_nMapId = 2011});
    mei.link.send(RequestSelectTutorMap{.m_nMapId = 2011});  // pressed twice
    mei.load(map);
    // Shows that the request for 2012 was turned down: otherwise the first start notice would name
    // that map.
    EXPECT_EQ(mei.start->m_nMapId, 2011U);
    EXPECT_EQ(mei.start->m_charData.size(), 1U);
    play({&mei}, 300);
    ASSERT_TRUE(mei.bot->result);
    // The client builds its scene in this order: itself first, then the others, then the objects.
    EXPECT_EQ(std::vector(mei.heard.begin(), mei.heard.begin() + 4),
              (std::vector<u16>{MSG_NOTIFY_ENTER_BATTLE, MSG_NOTIFY_SELF_DATA, MSG_NOTIFY_OTHER_LIST,
                                MSG_NOTIFY_SCENE_OBJECT}));
    const NotifyBattleEnd& end = *mei.bot->result;
    EXPECT_EQ(end.m_winCamp, CAMP_A);
    ASSERT_EQ(end.m_tankVec.size(), 1U);
    const i32 exp = end.m_tankVec[0].m_iCharExp;
    EXPECT_GT(exp, 0);
    ASSERT_TRUE(mei.award);
    // At this VIP level half of the experience comes on top, rounded down: 101 would bring 50 more
    // and 151 in all.
    EXPECT_EQ(mei.award->m_info.m_expVip, exp / 2);
    EXPECT_EQ(commander.character.exp, exp + exp / 2);
    EXPECT_FALSE(mei.award->m_info.m_itemVec.empty());
    ASSERT_TRUE(mei.stage);
    // Each time the player was destroyed costs one star of three, so one loss leaves two.
    EXPECT_EQ(mei.stage->m_infoVec[0].m_bEvalEasy,
              3 - end.m_tankVec[0].m_iStatData[DATA_STAT_TYPE::STAT_DEAD]);
    // Taken once, although the stage was requested twice.
    EXPECT_EQ(commander.character.thew, thew - 6);
    EXPECT_TRUE(turnUntil([&] { return mei.exit.has_value(); }));

    // The notice of the first battle is still stored and would end the wait below at once.
    mei.start.reset();
    mei.link.send(RequestSelectTutorMap{.m_nMapId = 2012});  // now it is
    EXPECT_TRUE(turnUntil([&] { return mei.start.has_value(); }));
}

TEST_F(BattleRoadTest, HelpersNeedAFreePlaceAndDontLead) {
    BattleClient rich(server, "rich");
    const auto& tanks = rich.player.part<Commander>().tanks;
    /// The places in the garage of all tanks that go into a battle then.
    const auto teamAfter = [&](const auto& request) {
        // settle() makes sure that the server has dealt with the request before the team is read
        // from the player's data.
        rich.link.send(request);
        rich.settle();
        std::string places;
        // Each tank becomes its index in the garage, so "03" means that the first tank leads and
        // the fourth helps. The test needs a garage of at least four.
        for (const TankInstance& one :
             memberOf(rich.player, TANK_EXT_FLAG_BIT::TEF_JOIN_BATTLE, CAMP_A, true).tanks)
            places += std::to_string(std::ranges::find(tanks, one.m_tankUuid, &TankInstance::m_tankUuid) -
                                     tanks.begin());
        return places;
    };
    const auto helpers = [&](std::size_t first, std::size_t second) {
        return RequestTankAssistant{.m_tankUuid1 = tanks[first].m_tankUuid,
                                    .m_tankUuid2 = tanks[second].m_tankUuid};
    };
    // The request is refused as a whole; tank 1 doesn't come along alone, though one place is
    // free.
    EXPECT_EQ(teamAfter(helpers(1, 2)), "0") << "the second place is still locked";
    EXPECT_EQ(teamAfter(RequestTankAssistant{.m_tankUuid1 = tanks[3].m_tankUuid}), "03");
    // Passing stage 2011 opens the second place, and the same request that failed above now
    // succeeds.
    rich.player.part<StageRecords>().pass(2011, 1);
    EXPECT_EQ(teamAfter(helpers(1, 2)), "012");
    // The leading tank can't be its own helper, so only tank 1 is added.
    EXPECT_EQ(teamAfter(helpers(0, 1)), "01");
    // A new leader starts without helpers: neither the old leader nor the helper entry for tank 1
    // shows up in the team.
    EXPECT_EQ(teamAfter(ChangeBattleTank{.m_tankUuid = tanks[1].m_tankUuid,
                                         .m_nFlag = TANK_EXT_FLAG_BIT::TEF_JOIN_BATTLE}),
              "1");
}

TEST_F(BattleRoadTest, SeveralLevelsAreOneAndKnowTheirStamina) {
    BattleClient mei(server, "Mei");
    const CHAR_BASIC& character = mei.player.part<Commander>().character;
    i32 stamina = 0;
    std::vector<std::pair<u32, i32>> levels;
    mei.kept += mei.link.on<NotifyThew>([&](const NotifyThew& notice) { stamina = notice.m_thew; });
    // Pairs each level with the stamina known at that moment. If the stamina notice came after the
    // level notice, the pair would hold an older value.
    mei.kept += mei.link.on<NotifyAddLevel>(
        [&](const NotifyAddLevel& notice) { levels.emplace_back(notice.m_nLevel, stamina); });
    // Exactly enough for two steps, from level 1 to 3, given in one go. One notice for level 3 is
    // expected, not one for 2 and another for 3.
    const i32 needed = CharLevelTool::getUpgradeNeedExp(1) + CharLevelTool::getUpgradeNeedExp(2);
    Quartermaster(mei.player).addExperience(needed);
    EXPECT_TRUE(turnUntil([&] { return !levels.empty(); }));
    EXPECT_EQ(levels, (std::vector<std::pair<u32, i32>>{{3, character.thew}}));
}

TEST_F(BattleRoadTest, TwoPlayersSeeTheSame) {
    openMap(116);
    BattleClient mei(server, "Mei"), jun(server, "Jun");
    fight(mei, jun);
    // Compares everything either client has been told, down to hit points and places.
    const auto isSame = [&] { return mei.bot->field() == jun.bot->field(); };
    for (int i = 0; i < 10; ++i) {
        play({&mei, &jun}, 10);
        // The two links may deliver at different moments, so the comparison gets some turns to
        // come true.
        EXPECT_TRUE(turnUntil(isSame)) << "after " << 10 * i << " s";
    }
    play({&mei, &jun}, 300);
    ASSERT_TRUE(mei.bot->result && jun.bot->result);
    EXPECT_EQ(mei.bot->result->m_winCamp, jun.bot->result->m_winCamp);
    // What one player gains in rating the other loses: 1216 and 1184 would fit, 1216 and 1200
    // would not.
    EXPECT_EQ(mei.player.part<Commander>().tanks[0].m_elo + jun.player.part<Commander>().tanks[0].m_elo,
              2400U);
}

/// 150 ms each way, 50 more or less: what both see agrees again as soon as all has arrived.
TEST_F(BattleRoadTest, FarAwayPlayersSeeTheSameALittleLater) {
    openMap(116);
    BattleClient mei(server, "Mei"), jun(server, "Jun");
    fight(mei, jun);
    play({&mei, &jun}, 1);
    // Set only after the battle has begun, so that login and loading aren't slowed down.
    server.options().delay = 150;
    server.options().jitter = 50;
    const std::size_t before = mei.heard.size();
    play({&mei, &jun}, 40);
    EXPECT_GT(mei.heard.size(), before + 100);
    // The bots stop acting so that the field can come to rest; while they drive, each client is
    // behind by a different amount.
    mei.bot->isIdle = jun.bot->isIdle = true;
    int corrections = 0;
    // Counts from the start of the battle, so the quick first second is included.
    for (const u16 type : mei.heard)
        corrections += type == MSG_NOTIFY_STOP_MOVE;
    EXPECT_EQ(corrections, 0);
    const auto isSame = [&] { return mei.bot->field() == jun.bot->field(); };
    for (int tick = 0; tick < 24 * 5 && !isSame(); ++tick)
        play({&mei, &jun}, 1);
    EXPECT_TRUE(isSame());
}

TEST_F(BattleRoadTest, TheOtherGoesOnWhenOneLeaves) {
    openMap(116);
    BattleClient mei(server, "Mei"), jun(server, "Jun");
    fight(mei, jun);
    play({&mei, &jun}, 5);
    mei.link.send(RequestExitBattle{.m_nSceneId = mei.start->m_nSceneId});
    EXPECT_TRUE(turnUntil([&] { return jun.exit && mei.exit; }));
    EXPECT_EQ(jun.exit->m_nCharId, mei.player.accountId);
    // Only jun is played on, since mei has left the battle.
    play({&jun}, 5);
    // Without a result this compares 0 and fails, instead of reading an empty optional.
    EXPECT_EQ(jun.bot->result ? jun.bot->result->m_winCamp : 0, CAMP_B);
    EXPECT_FALSE(server.part<BattleHall>().isFighting(mei.player.accountId));
}

TEST_F(BattleRoadTest, PeopleComeBeforeComputers) {
    openMap(203);
    BattleClient mei(server, "Mei"), jun(server, "Jun");
    ASSERT_TRUE(tryBattle(server, mei.player, 203));
    // Only mei has asked for a battle; jun is brought in because she is online.
    EXPECT_TRUE(turnUntil([&] { return mei.start && jun.start; }));
    const auto& fighters = mei.start->m_charData;
    ASSERT_EQ(fighters.size(), 6U);
    const auto place = std::ranges::find(fighters, jun.player.accountId,
                                         [](const CHAR_BRIEF& one) { return one.charData.nAcctId; });
    // Has to stop the test here, because the next line reads through the iterator.
    ASSERT_NE(place, fighters.end());
    EXPECT_EQ(place->bCamp, CAMP_B);
}

TEST_F(BattleRoadTest, TheArenaFightsByItself) {
    openMap(25);
    BattleClient mei(server, "rich");
    const auto& tanks = mei.player.part<Commander>().tanks;
    ASSERT_TRUE(tryBattle(server, mei.player, 25));
    mei.load(map);
    mei.bot->isIdle = true;
    // Written out instead of play(), because this battle ends with its own notice and not with a
    // bot's result. The bot isn't even ticked: the server has to move both sides.
    for (int tick = 0; tick < 24 * 200 && !mei.challengeEnd; ++tick) {
        clock().advance(1000 / 24);
        endTurn();
    }
    ASSERT_TRUE(mei.challengeEnd);
    // One entry for each tank of both sides, so a garage of six makes twelve.
    EXPECT_EQ(mei.challengeEnd->m_Stat.size(), 2 * tanks.size());
    EXPECT_EQ(mei.challenge->m_enemy.m_vecTank.size(), tanks.size());
}

TEST_F(BattleRoadTest, AStrongholdIsFollowedByWhatLiesBehindIt) {
    openMap(2055);
    BattleClient mei(server, "rich");
    // Strong enough that the bot takes the stronghold well within the time.
    for (TankInstance& tank : mei.player.part<Commander>().tanks)
        tank.m_level = 90;
    ASSERT_TRUE(tryBattle(server, mei.player, 2055));
    mei.load(map);
    // load() has just read the scene from this notice, so it can only be cleared now. The loop
    // then waits for the start of the next battle.
    mei.start.reset();
    for (int tick = 0; tick < 24 * 300 && !mei.start; ++tick) {
        clock().advance(1000 / 24);
        endTurn();
        mei.bot->tick();
    }
    ASSERT_TRUE(mei.start);
    // The chain goes on by itself: the client has sent no second request.
    EXPECT_EQ(mei.start->m_nMapId, 20552U);
    EXPECT_FALSE(mei.bot->result) << "there is one result, at the end of the chain";
}

TEST_F(BattleRoadTest, NobodyWaitsForWhoHasLostTheLine) {
    openMap(116);
    BattleClient mei(server, "Mei"), jun(server, "Jun");
    jun.enterWorld();
    ASSERT_TRUE(tryBattle(server, mei.player, 116));
    // Jun has to be part of the battle before the link is cut, or this would only test the search
    // for opponents.
    ASSERT_TRUE(turnUntil([&] { return mei.start && jun.start; }));
    jun.link.closeConnect();
    mei.load(map);
    play({&mei}, 2);
    EXPECT_TRUE(server.part<BattleHall>().find(mei.player.accountId)) << "it has begun";
    EXPECT_TRUE(server.part<BattleHall>().isFighting(jun.player.accountId)) << "he can come back";
}

/// Who has come back after a lost link may stay at the list of commanders.
TEST_F(BattleRoadTest, OnlyWhoIsInTheWorldIsWaitedFor) {
    openMap(116);
    for (const bool isInWorld : {true, false}) {
        BattleClient mei(server, "Mei"), jun(server, "Jun");
        if (isInWorld) jun.enterWorld();
        ASSERT_TRUE(tryBattle(server, mei.player, 116));
        mei.load(map);
        play({&mei}, 2);
        // Jun never loads. In the world she holds the battle up, so after two seconds it can't be
        // found yet; at the list of commanders she doesn't count and it has begun.
        EXPECT_EQ(server.part<BattleHall>().find(mei.player.accountId) == nullptr, isInWorld);
    }
}

}  // namespace
}  // namespace kv
