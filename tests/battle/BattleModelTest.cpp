/*
 * Puts the shared BattleModel through starts, joins, departures and a reset, and checks its player
 * lists, its single values and the events it sends. start() fills the model with a fixed set of
 * players, the test then changes it, and Heard gathers the events as text until take() hands them
 * over and begins anew. The model is one instance for the whole process, so each test calls
 * start() first to replace what an earlier one left.
 */
#include <gtest/gtest.h>

#include "battle/model/BattleModel.h"
#include "player/CharModel.h"
#include "player/Heard.h"
#include "protocol/MatchMessages.h"
#include "protocol/RoomMessages.h"
#include "support/Players.h"

namespace kv {
namespace {

using namespace CAMP_TYPE;
using namespace ENTER_SCENE_TYPE;
using namespace ROOM_TYPE;

struct BattleModelTest : testing::Test {
    BattleModelTest() {
        CharModel::getInstance().charOid = 3;
        using Event = BattleEvent;
        heard.listenTo(battle, Event::SELF_KILLER_ID_ADD, Event::SELF_KILLER_ID_REMOVE,
                       Event::ALIVE_KILL_NUM_UPDATE, Event::SCROLL_MAP_TANK_CHANGE, Event::EXTRA_TIME_CHANGE,
                       Event::WAVE_UPDATE, Event::PLAYER_ADD, Event::PLAYER_REMOVE, Event::PLAYER_VIP_UPDATE,
                       Event::FORCE_UPDATE, Event::FORCE_RAGE_CHANGE);
    }
    // Sides 1 and 3 against 2 and 5, with the own player 3 in camp A. Player 4 carries CAMP_MAX,
    // which is no side, and 8 comes only as back data.
    void start(i32 roomType, i32 enterType = EST_NATURAL) {
        battle.initBattleModel({.m_nSceneId = 70,
                                .m_nMapId = 5,
                                .m_type = static_cast<u8>(roomType),
                                .m_charData = {player(1, CAMP_A), player(2, CAMP_B), player(3, CAMP_A),
                                               player(4, CAMP_MAX), player(5, CAMP_B)},
                                .m_backData = {player(8, CAMP_A)},
                                .m_bEnterType = static_cast<u8>(enterType)});
    }

    BattleModel& battle = BattleModel::getInstance();
    Heard heard;
};

TEST_F(BattleModelTest, KnowsWhoFightsOnWhichSide) {
    start(ROOM_PVP);
    // Camp A comes first, then camp B, then the back data; player 4 is left out.
    EXPECT_EQ(idsOf(battle.getAllPlayerInfoList()), "1 3 2 5 8");
    EXPECT_EQ(battle.getSelfCampType(), CAMP_A);
    EXPECT_EQ(battle.getPlayerCampType(4), CAMP_NONE);
    EXPECT_EQ(battle.getPlayerInfo(8), nullptr);
    EXPECT_EQ(idsOf(battle.getPlayerList(CAMP_NONE)), "2 5");

    start(ROOM_HAPPY);
    EXPECT_EQ(idsOf(battle.getPlayerList(CAMP_A)), "3 1") << "the player comes first";
    start(ROOM_HAPPY, EST_LOOKER);
    EXPECT_EQ(idsOf(battle.getPlayerList(CAMP_A)), "1 3");
    EXPECT_TRUE(battle.isLook);

    battle.initChallengeModel({.m_nSceneId = 71, .m_type = ROOM_CHALLENGE_MATCH});
    EXPECT_FALSE(battle.isLook);
    EXPECT_EQ(battle.getSelfCampType(), CAMP_A);
    EXPECT_EQ(battle.getPlayerCampType(0), CAMP_B);
    EXPECT_EQ(battle.getPlayerInfo(3), nullptr);
}

TEST_F(BattleModelTest, PlayersComeChangeAndGo) {
    start(ROOM_PVP);
    const auto removed = battle.getMessage(BattleEvent::PLAYER_REMOVE, [](const BattlePlayerRemove& gone) {
        EXPECT_EQ(gone.campType, CAMP_B);
        EXPECT_EQ(gone.slotIndex, 0);
        EXPECT_EQ(gone.charOid, 2u);
    });
    battle.removePlayer(2);
    // The second removal finds nobody and must stay silent, so take() below shows one
    // playerRemove.
    battle.removePlayer(2);
    EXPECT_EQ(battle.getPlayerInfoIndex(CAMP_B, 5), 0);
    // Player 6 names no camp and lands in camp B behind 5, where one player is left against two.
    battle.addPlayer(player(6, CAMP_NONE));
    EXPECT_EQ(battle.getPlayerInfoIndex(CAMP_B, 6), 1);
    EXPECT_EQ(heard.take(), "playerRemove, playerAdd");

    NotifyRoomCharChange change{.m_charData = player(5, 0).charData};
    battle.updatePlayer(change);
    EXPECT_EQ(heard.take(), "");
    // The same data again sent no event; only a different VIP level does.
    change.m_charData.nVipLevel = 2;
    battle.updatePlayer(change);
    EXPECT_EQ(heard.take(), "playerVipChange 5");
    EXPECT_EQ(battle.getPlayerInfo(5)->bCamp, CAMP_B);
}

TEST_F(BattleModelTest, TellsHowItStandsAndForgetsWhenItIsLeft) {
    start(ROOM_PVP);
    battle.addSelfKillerId(2);
    battle.addSelfKillerId(2);
    battle.removeSelfKillerId(5);
    battle.removeSelfKillerId(2);
    EXPECT_EQ(heard.take(), "selfKillerIdAdd 2, selfKillerIdRemove 2");

    for (int i = 0; i < 2; ++i) {  // the second time nothing is new
        battle.setAliveKillCount(1, 2);
        battle.extraTimeSecond = 60;
        battle.force = 40;
        battle.isForceRage = true;
        battle.curScrollTankId = {.lowpart = 3, .hipart = 1};
    }
    // Kill counts and extra time are announced on each call, even unchanged; force, rage and the
    // scroll tank only when the value differs.
    EXPECT_EQ(heard.take(),
              "aliveKillNumUpdate, extraTimeChange, forceUpdate, forceRageChange, scrollMapTankChange, "
              "aliveKillNumUpdate, extraTimeChange");
    battle.activeScriptZone(10001);

    // A reset clears the values without any event, but the players stay and the model still counts
    // as in battle.
    battle.reset();
    EXPECT_EQ(heard.take(), "");
    EXPECT_EQ(battle.redKillNum() + battle.blueKillNum() + i32(battle.extraTimeSecond), 0);
    EXPECT_EQ(battle.curScrollTankId.get(), BattleModel::NO_SCROLL_TANK);
    EXPECT_FALSE(battle.isScriptZoneActive(10001));
    EXPECT_TRUE(battle.isInBattle);
    EXPECT_EQ(battle.force, 0);
    EXPECT_EQ(idsOf(battle.getPlayerList(CAMP_A)), "1 3");
}

}  // namespace
}  // namespace kv
