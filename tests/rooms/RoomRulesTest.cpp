/*
 * Checks how messages from the server and wishes of the player change the room, and which requests
 * go out. A test plays the server by passing messages to the fake link; the manager and the room
 * singleton take them in, and the fixture notes the tips and the changes of game state that
 * follow. Requests are then read from the link. The checks rely on sent() not giving the same
 * message twice, so a second look sees just what was sent since.
 */
#include <gtest/gtest.h>

#include "battle/model/BattleModel.h"
#include "core/GameModel.h"
#include "core/GameText.h"
#include "core/Send.h"
#include "match/RoomModel.h"
#include "player/CharModel.h"
#include "protocol/LoginMessages.h"
#include "rooms/PvpRoomListView.h"
#include "rooms/RoomManager.h"
#include "rooms/RoomTool.h"
#include "support/FakeLink.h"
#include "support/Players.h"

namespace kv {
namespace {

using namespace CAMP_TYPE;
using namespace ROOM_OP_TYPE;
using namespace ROOM_TYPE;

/// The player has the id 1.
struct RoomRulesTest : testing::Test {
    FakeLink link;
    RoomManager manager;
    RoomModel& room = RoomModel::getInstance();
    std::string tip;
    std::vector<GameState> states;
    // The subscriptions are declared after tip and states, which their lambdas write to, and so
    // are destroyed before them.
    Subscription tips =
        Send::getMessage(MsgType::SHOW_SYSTEM_TIP_ON_UI, [this](const std::string& text) { tip = text; });
    Subscription changes =
        Send::getMessage(MsgType::CHANGE_GAME_STATE, [this](GameState state) { states.push_back(state); });

    RoomRulesTest() { CharModel::getInstance().charOid = 1; }

    // Puts the player into a fresh room with six places, whatever room came before; a battle needs
    // at least two players.
    void enter(i32 type, u32 master, std::vector<CHAR_BRIEF> players, std::vector<u32> ready = {}) {
        link.tell(EnterRoomOk{.m_nRoomId = 1024,
                              .m_nCreateId = master,
                              .m_nMax = 6,
                              .m_nMin = 2,
                              .m_bType = u8(type),
                              .m_readyVec = std::move(ready),
                              .m_charVec = std::move(players)});
    }
    void tell(i32 operation, u32 by, u32 target) {
        link.tell(NotifyRoomOp{.m_roomOp = u8(operation), .m_nStartOid = by, .m_nTarget = target});
    }
};

TEST_F(RoomRulesTest, TheServerLeadsIntoTheRoomAndOutOfIt) {
    enter(ROOM_PVE, 1, {player(1, CAMP_A)});
    EXPECT_TRUE(states.empty());
    enter(ROOM_FREELY, 2, {player(1, CAMP_A), player(2, CAMP_A)});
    tell(ROPT_CHANGE_CAMP, 2, 1);
    EXPECT_EQ(room.getPlayerCampType(2), CAMP_B) << "who asks is who moves";
    tell(ROPT_CLOSE, 2, 0);
    // One close takes away a pair of places: 6 - 2 = 4.
    EXPECT_EQ(room.maxNum, 4U);

    // A kick during a battle ends the stay in the room but adds no state below: the battle isn't
    // left for the hall.
    BattleModel::getInstance().isInBattle = true;
    tell(ROPT_KICKOUT, 2, 1);
    EXPECT_FALSE(room.isSelfInRoom());
    BattleModel::getInstance().isInBattle = false;
    enter(ROOM_PVP, 2, {player(1, CAMP_A), player(2, CAMP_A)});
    tell(ROPT_LEAVE, 1, 1);
    GameViewData::setGameState(GameState::CHAR_LIST);
    tell(ROPT_LEAVE, 1, 1);  // the server has noticed that the last link was lost
    // Two entries and one departure make three changes. The PVE room, the kick in battle and the
    // departure while the character list is shown add none.
    EXPECT_EQ(states, (std::vector{GameState::FREE_ROOM, GameState::LADDER_ROOM, GameState::PVP_ROOM_LIST}));
}

TEST_F(RoomRulesTest, TheHallShowsFirstWhereOneCanPlay) {
    const auto entry = [](u32 id, i32 state) {
        return RoomInfo{.m_nRoomId = id, .m_state = u8(state), .m_type = ROOM_PVP};
    };
    const NotifyHallDisplayList page{
        .m_roomList = {entry(3, ROOM_STATE_TYPE::RST_BATTLE), entry(1, ROOM_STATE_TYPE::RST_WAIT),
                       entry(2, ROOM_STATE_TYPE::RST_PAIR)},
        .m_sceneList = {{.m_nSceneId = 9}},
        .m_bType = ROOM_PVP};
    link.tell(page);
    EXPECT_TRUE(room.getRoomList().empty()) << "nobody is in the hall";
    GameViewData::setGameState(GameState::PVP_ROOM_LIST);
    link.tell(page);
    std::vector<u32> ids;
    for (const HallRoomStruct& one : room.getRoomList())
        ids.push_back(one.id);
    // Room 1 is waiting and comes first although it was second in the message, then the scene 9.
    // Rooms 3 and 2, in battle and in pairing, follow in the order they were sent.
    EXPECT_EQ(ids, (std::vector<u32>{1, 9, 3, 2}));
}

TEST_F(RoomRulesTest, TheHallAsksAgainForWhoWasntLetInButNotForItself) {
    setPictureFolders({KV_SOURCE_DIR "/build/app"});
    const auto hall = std::make_shared<PvpRoomListView>();
    const auto requests = [&] {
        return std::ranges::count(link.sentTypes(), u16(RequestInHall::THIS_MSG_TYPE));
    };
    // Making the view has already asked once, and that request is still without an answer. An
    // error now is taken as the answer to it; asking again would only repeat what was refused.
    EXPECT_EQ(requests(), 1);
    link.tell(SystemErrorMessage());
    EXPECT_EQ(requests(), 1) << "this is what was refused";
    // Even an empty page counts as an answer. The next error must then belong to something else,
    // so the hall asks anew, and that request is open again for the error after it.
    room.initHallRoomList({}, 0);
    link.tell(SystemErrorMessage());
    EXPECT_EQ(requests(), 2) << "the page was old";
    link.tell(SystemErrorMessage());
    EXPECT_EQ(requests(), 2);
    hall->release();
}

TEST_F(RoomRulesTest, PlayersChangeSidesWhereThereIsRoom) {
    struct Case {
        const char* what;
        u32 master;
        i32 camp;
        std::vector<u32> ready;
        // Six places make three to a side, so 3 means that the other side is full.
        u32 others;  // on the other side
        std::string tip;
    };
    for (const Case& one :
         {Case{"free places", 2, CAMP_A, {}, 2, ""}, Case{"ready", 2, CAMP_A, {1}, 0, GameText::TIP_61},
          Case{"a master who is ready", 1, CAMP_A, {1}, 0, ""},
          Case{"red is full", 2, CAMP_A, {}, 3, GameText::TIP_60},
          Case{"blue is full", 2, CAMP_B, {}, 3, GameText::TIP_59}}) {
        std::vector<CHAR_BRIEF> players{player(1, one.camp)};
        for (u32 i = 0; i < one.others; ++i)
            players.push_back(player(10 + i, one.camp == CAMP_A ? CAMP_B : CAMP_A));
        enter(ROOM_FREELY, one.master, players, one.ready);
        tip.clear();
        RoomTool::selfChangeCampHandle();
        EXPECT_EQ(tip, one.tip) << one.what;
        EXPECT_EQ(link.sent<RequestRoomOp>().has_value(), one.tip.empty()) << one.what;
        RoomTool::selfChangeCampHandle();
        EXPECT_FALSE(link.sent<RequestRoomOp>()) << "it would lead back again: " << one.what;
        // The server's answer ends the wait for the first request; without it the next case could
        // send nothing. The sides are set afresh by the next enter().
        tell(ROPT_CHANGE_CAMP, 1, 1);
    }
}

TEST_F(RoomRulesTest, SomeRequestsAreNotSent) {
    // The flag lies in a singleton, so it is taken back below, which also shows that the same
    // request then goes out.
    GameModel::getInstance().setPairing(true);
    RoomTool::requestStarMatch(ROOM_PVP);
    EXPECT_EQ(tip, GameText::TIP_132);
    EXPECT_FALSE(link.sent<RequestStartMatch>());
    GameModel::getInstance().setPairing(false);
    RoomTool::requestStarMatch(ROOM_PVP);
    EXPECT_TRUE(link.sent<RequestStartMatch>());

    enter(ROOM_FREELY, 1, {player(1, CAMP_A)});
    RoomTool::sendTeamOptionRequest(ROPT_CLOSE);
    EXPECT_TRUE(link.sent<RequestRoomOp>());
    // The first close was allowed with six places; after this the room is too small to lose more.
    room.closeSite(4);
    RoomTool::sendTeamOptionRequest(ROPT_CLOSE);
    EXPECT_FALSE(link.sent<RequestRoomOp>()) << "a battle needs two";
}

}  // namespace
}  // namespace kv
