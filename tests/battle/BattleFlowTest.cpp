/*
 * Tests how notices from the server lead the player into a battle and out again, with a fake link
 * in place of a server. link.tell() hands a notice to BattleFlowManager, and the fixture keeps the
 * last GameState that was asked for in state. This is only the request: where the player really is
 * stands in GameViewData, which the tests set by hand. The models for battle, room and character
 * are singletons shared with the code under test, so each test sets the fields it depends on.
 */
#include <gtest/gtest.h>

#include "battle/BattleFlowManager.h"
#include "battle/model/BattleModel.h"
#include "core/CWindowManager.h"
#include "core/GameModel.h"
#include "core/GameState.h"
#include "core/LoadRows.h"
#include "core/Send.h"
#include "match/PvpReadyModel.h"
#include "match/RoomModel.h"
#include "platform/motion/Clock.h"
#include "player/CharModel.h"
#include "player/tables/MapTables.h"
#include "protocol/LoginMessages.h"
#include "support/FakeLink.h"
#include "support/Players.h"

namespace kv {
namespace {

using namespace BATTLE_EXIT_TYPE;
using namespace BATTLE_MAP_TYPE;
using namespace CAMP_TYPE;
using namespace ROOM_TYPE;

struct BattleFlowTest : testing::Test {
    BattleFlowTest() {
        // The manager tells the player's own exit from that of others by this id.
        CharModel::getInstance().charOid = SELF;
        states = Send::getMessage(MsgType::CHANGE_GAME_STATE, [this](GameState next) { state = next; });
        std::string rows;
        for (i32 type = MAPT_PVP; type <= MAPT_CHALLENGE; ++type)  // each kind of map has its number as id
            rows += fmt::format("<r><nMapId>{0}</nMapId><iMapType>{0}</iMapType></r>", type);
        loadRows<MapTempletData>(rows);
    }
    void sit(bool isInRoom) {
        // Outside still means that there is a room, but with a stranger in it: number 8 instead of
        // 7.
        RoomModel::getInstance().initRoom({.m_charVec = {player(isInRoom ? SELF : SELF + 1, CAMP_A)}});
    }
    /// Where the player stands after leaving. GameState() when nothing happens.
    GameState leave(i32 mapType, i32 roomType, bool isInRoom, i32 exitType) {
        sit(isInRoom);
        // Works because each sample map has its type as its id; 99 therefore finds no map.
        battle.mapId = static_cast<u32>(mapType);
        battle.roomType = roomType;
        battle.isInBattle = true;
        // Forgets earlier requests, so that the result can only come from this exit.
        state = {};
        link.tell(NotifyExitBattle{.m_nCharId = SELF, .m_exitType = static_cast<u32>(exitType)});
        EXPECT_FALSE(battle.isInBattle);
        return state;
    }

    static constexpr u32 SELF = 7;
    FakeLink link;
    BattleFlowManager flow;
    BattleModel& battle = BattleModel::getInstance();
    GameState state{};
    // Declared after state and so destroyed before it, as its callback writes there.
    Subscription states;
};

TEST_F(BattleFlowTest, ThePlayerComesBackToWhereTheBattleBegan) {
    // The same value that leave() returns when no change was asked for.
    constexpr GameState STAYS{};  // the result screen leads on
    constexpr auto MAIN = GameState::MAIN, HALL = GameState::PVP_ROOM_LIST;
    // Each row is left twice, first at the regular end and then early by the player. A happy
    // battle from a room asks for nothing at its end, as the result screen follows, but leads to
    // MAIN when left early.
    const struct {
        i32 mapType, roomType;
        bool isInRoom;
        GameState afterTheEnd, early;
    } CASES[] = {
        {MAPT_PVP, ROOM_PVP, true, GameState::LADDER_ROOM, GameState::LADDER_ROOM},
        {MAPT_PVP, ROOM_PVP, false, HALL, HALL},
        {MAPT_PVP, ROOM_FREELY, true, GameState::FREE_ROOM, GameState::FREE_ROOM},
        {MAPT_PVP, ROOM_FREELY, false, MAIN, MAIN},
        {MAPT_HAPPY, ROOM_HAPPY, false, MAIN, MAIN},
        {MAPT_HAPPY, ROOM_HAPPY, true, STAYS, MAIN},
        {MAPT_CHALLENGE, ROOM_CHALLENGE_MATCH, false, STAYS, MAIN},
        {MAPT_PVE, ROOM_PVE, false, STAYS, MAIN},
        {MAPT_PVE_SOLO, ROOM_SOLO, false, STAYS, MAIN},
        {MAPT_TYRO_PVE, ROOM_TYRO_PVE, false, MAIN, MAIN},
        {MAPT_TYRO_HAPPY, ROOM_HAPPY, false, MAIN, MAIN},
        {MAPT_PVE_TUTOR, ROOM_PVE_TUROR, false, STAYS, HALL},
        {MAPT_PVE_TRAIN, ROOM_PVE_TRAIN, false, STAYS, HALL},
        {99, ROOM_PVP, true, STAYS, STAYS},  // no such map
    };
    for (const auto& [mapType, roomType, isInRoom, afterTheEnd, early] : CASES) {
        SCOPED_TRACE(fmt::format("map {}, room {}, {}", mapType, roomType, isInRoom ? "in it" : "outside"));
        EXPECT_EQ(leave(mapType, roomType, isInRoom, EXIT_END), afterTheEnd);
        EXPECT_EQ(leave(mapType, roomType, isInRoom, EXIT_PLAYER), early);
    }
    // While the map is still loading there is no result screen to lead on, so even a regular end
    // has to go to MAIN. The same stage stays put in the table above.
    GameViewData::setGameState(GameState::PRELOAD_MAP_RES);
    EXPECT_EQ(leave(MAPT_PVE, ROOM_PVE, false, EXIT_END), MAIN) << "it hadn't even begun";
    EXPECT_EQ(leave(MAPT_PVE, ROOM_PVE, true, EXIT_END), MAIN);
}

TEST_F(BattleFlowTest, SpectatorsAreToldThatTheyLeave) {
    std::string tip;
    const auto tips =
        Send::getMessage(MsgType::SHOW_SYSTEM_TIP_ON_UI, [&](const std::string& text) { tip = text; });
    battle.isLook = true;
    // A spectator outside a room goes to MAIN, where a player in the same battle would go to the
    // list of rooms.
    EXPECT_EQ(leave(MAPT_PVP, ROOM_PVP, false, EXIT_PLAYER), GameState::MAIN);
    // Clears the tip while reading it, so that the check after the second exit can't be met or
    // spoilt by the first one.
    EXPECT_EQ(std::exchange(tip, {}), "退出观战");
    EXPECT_EQ(leave(MAPT_PVP, ROOM_PVP, true, EXIT_PLAYER), GameState::LADDER_ROOM);
    EXPECT_EQ(tip, "");
}

TEST_F(BattleFlowTest, OthersComeAndGoWhileThePlayerStays) {
    link.tell(NotifyMidwayJoin{.m_charBrief = player(9, CAMP_B)});
    EXPECT_EQ(battle.getPlayerInfo(9), nullptr) << "not in a battle";
    battle.isInBattle = true;
    link.tell(NotifyMidwayJoin{.m_charBrief = player(9, CAMP_B)});
    EXPECT_NE(battle.getPlayerInfo(9), nullptr);
    // The exit of somebody else removes only that player: the battle goes on and no change of
    // state is asked for.
    link.tell(NotifyExitBattle{.m_nCharId = 9});
    EXPECT_EQ(battle.getPlayerInfo(9), nullptr);
    EXPECT_TRUE(battle.isInBattle);
    EXPECT_EQ(state, GameState());
}

TEST_F(BattleFlowTest, FromTheSearchForOpponentsIntoTheBattle) {
    // Stands in for the real window and counts how often its time is started, which shows whether
    // a second notice starts it again.
    struct MatchWindow : CModalWindow, IMatchWindow {
        void startMatchTime() override { ++starts; }
        int starts = 0;
    };
    const auto layer = std::make_shared<Node>();
    auto& windows = CWindowManager::getInstance();
    windows.registerWindow(WindowId::UI_PVP_PAIR, windowType<MatchWindow>(WindowId::UI_PVP_PAIR), layer);
    const GameModel& game = GameModel::getInstance();

    link.tell(NotifyStartMatch{});
    // The cast gives null if no window was opened or if it isn't the one registered here, and the
    // assertion then stops before it is used.
    const auto window = std::dynamic_pointer_cast<MatchWindow>(windows.getWindow(WindowId::UI_PVP_PAIR));
    ASSERT_TRUE(window);
    link.tell(NotifyStartMatch{});
    EXPECT_EQ(window->starts, 1) << "the open one goes on";
    EXPECT_TRUE(game.isPairing());

    // Puts in progress left over from an earlier battle, under the player's id, to see that the
    // next notice clears it. It is put in again further down, because NotifyStartGame has to clear
    // it as well.
    RoomModel::getInstance().setPlayerLoadAndDelay({.m_nTankId = SELF, .m_nLoaded = 100});
    link.tell(
        NotifyPairSceneStart{.m_nMapId = MAPT_PVP, .m_type = ROOM_PVP, .m_charData = {player(SELF, 1)}});
    EXPECT_EQ(RoomModel::getInstance().getPlayerLoadAndDelay(SELF), nullptr) << "that was another battle";
    EXPECT_EQ(state, GameState::PVP_CHOISE_TANK);
    EXPECT_FALSE(game.isPairing());
    EXPECT_FALSE(windows.isWindowOpened(WindowId::UI_PVP_PAIR));
    // The player counts too: nobody else is in the notice.
    EXPECT_EQ(PvpReadyModel::getInstance().teamMateCount(), 1u);
    EXPECT_TRUE(battle.isInBattle);

    RoomModel::getInstance().setPlayerLoadAndDelay({.m_nTankId = SELF, .m_nLoaded = 100});
    link.tell(NotifyStartGame{.m_nMapId = MAPT_PVP, .m_type = ROOM_PVP});
    EXPECT_EQ(state, GameState::PRELOAD_MAP_RES);
    EXPECT_EQ(RoomModel::getInstance().getPlayerLoadAndDelay(SELF), nullptr) << "that was another battle";
    // GameViewData doesn't stand at the loading screen yet, though state has asked for it, so this
    // first notice must change nothing. The second one comes after the place has been set and
    // leads into the battle.
    link.tell(NotifyBattleEnter{.m_nStartTime = 1700});
    EXPECT_EQ(state, GameState::PRELOAD_MAP_RES) << "the player has left the loading screen";
    GameViewData::setGameState(GameState::PRELOAD_MAP_RES);
    link.tell(NotifyBattleEnter{.m_nStartTime = 1800});
    EXPECT_EQ(state, GameState::BATTLE);
    battle.isServerInBattle = true;
    link.tell(NotifyBattleEnd{.m_battleTime = 95});
    EXPECT_FALSE(battle.isServerInBattle);
    EXPECT_EQ(battle.battleEndTime, 95u);

    // Puts the player into a room first, so that the last check shows that going back to MAIN has
    // emptied it.
    sit(true);
    link.tell(NotifyBackToMain{});
    EXPECT_EQ(state, GameState::MAIN);
    EXPECT_FALSE(RoomModel::getInstance().isSelfInRoom());
}

TEST_F(BattleFlowTest, NobodyIsCalledAwayOnTheWayIntoTheWorld) {
    // An old map is left in the model, so that the exit below has something it could wrongly act
    // on.
    battle.mapId = MAPT_TYRO_PVE;  // of the session before
    for (const GameState place : {GameState::LOGIN, GameState::CHAR_LIST, GameState::GAME_RES_PRELOAD}) {
        GameViewData::setGameState(place);
        link.tell(NotifyPairSceneStart{.m_nMapId = MAPT_PVP, .m_type = ROOM_PVP});
        link.tell(NotifyStartGame{.m_nMapId = MAPT_PVP, .m_type = ROOM_PVP});
        link.tell(NotifyChallengeBattleStart{.m_type = ROOM_CHALLENGE_MATCH});
        link.tell(NotifyExitBattle{.m_nCharId = SELF});
        link.tell(NotifyBackToMain{});
        // The state is never reset in this loop, so a single request from any of the five notices
        // would show here.
        EXPECT_EQ(state, GameState()) << i32(place);
        EXPECT_FALSE(battle.isInBattle);
    }
    // The counterpart: the same notice does its work once the player is in the world, so it was
    // the place that held it back before.
    GameViewData::setGameState(GameState::MAIN);
    link.tell(NotifyStartGame{.m_nMapId = MAPT_PVP, .m_type = ROOM_PVP});
    EXPECT_EQ(state, GameState::PRELOAD_MAP_RES);
}

TEST_F(BattleFlowTest, ArenaShowsWhoHasWonAndThenTheResult) {
    link.tell(NotifyChallengeBattleStart{.m_type = ROOM_CHALLENGE_MATCH});
    EXPECT_EQ(state, GameState::PRELOAD_MAP_RES);
    std::string movie;
    const auto movies =
        Send::getMessage(MsgType::SHOW_BATTLE_RESULT_MOVIE, [&](const std::string& path) { movie = path; });
    link.tell(NotifyChallengeBattleEnd{.m_bwin = 1});
    // Only a part of the path is compared, and the whole path is printed on failure.
    EXPECT_NE(movie.find("winword"), std::string::npos) << movie;
    EXPECT_TRUE(link.sent<RequestChangeEnemyList>());
    // The movie gets its time before the result: nothing happens up to 1900 after the end, and by
    // 2100 the result has been asked for.
    clock().play(1900);
    EXPECT_TRUE(battle.isInBattle);
    clock().play(200);
    EXPECT_EQ(state, GameState::CHALLENGE_RESULT);
    EXPECT_FALSE(battle.isInBattle || battle.isServerInBattle);

    state = GameState::MAIN;
    link.tell(NotifyChallengeBattleEnd{});  // once more
    link.tell(NotifyChallengeBattleStart{.m_type = ROOM_CHALLENGE_MATCH});
    link.tell(NotifyChallengeBattleEnd{});
    // The exit falls into the wait between the end of the battle and its result, so it has to call
    // off the result that is still to come.
    link.tell(NotifyExitBattle{.m_nCharId = SELF, .m_exitType = EXIT_PLAYER});  // left at the same moment
    state = GameState::MAIN;
    // Longer than the 2100 from above, so a result that was still waiting would have changed the
    // state by now.
    clock().play(3000);
    EXPECT_EQ(state, GameState::MAIN);

    link.tell(NotifyChallengeBattleStart{.m_type = ROOM_CHALLENGE_MATCH});
    link.tell(NotifyChallengeBattleEnd{});
    // Releasing the flow must call off the waiting result in the same way, or the player would be
    // pulled from the login to a result screen.
    flow.release();  // the connection is lost meanwhile
    state = GameState::LOGIN;
    clock().play(3000);
    EXPECT_EQ(state, GameState::LOGIN);
}

}  // namespace
}  // namespace kv
