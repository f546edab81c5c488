/*
 * Drives RoomModel through entering, leaving, changing camps, getting ready and choosing a map,
 * and checks both the state it ends in and the events it sends. The fixture's Heard records the
 * events as one line of text and take empties that record, so an expected text covers what
 * happened since the last take. RoomModel is a single shared instance; the tests that use it call
 * enter first to start from a known room.
 */
#include <gtest/gtest.h>

#include "core/LoadRows.h"
#include "match/RoomModel.h"
#include "player/CharModel.h"
#include "player/Heard.h"
#include "player/tables/MapTables.h"
#include "support/Players.h"

namespace kv {
namespace {

using namespace CAMP_TYPE;
using namespace ROOM_TYPE;

struct RoomModelTest : testing::Test {
    RoomModelTest() {
        using Event = RoomEvent;
        // An event that isn't listed here leaves no trace in the expected texts, so a new one has
        // to be added before a test can see it.
        heard.listenTo(room, Event::MAP_CHANGE, Event::PLAYER_ADD, Event::PLAYER_REMOVE,
                       Event::SITE_READY_UPDATE, Event::ROOM_MASTER_CHANGE, Event::SITE_CHANGE,
                       Event::TANK_EXTERNAL_CHANGE, Event::MAX_NUM_CHANGE, Event::ROOM_STATE_CHANGE,
                       Event::PASSWORD_CHANGE, Event::CHAR_LEVEL_CHANGE, Event::CHAR_AVATAR_CHANGE,
                       Event::CHAR_VIP_CHANGE, Event::CHAR_MIC_CHANGE);
    }

    // Players 1 and 3 come in camp A, 2 and 5 in camp B, and 4 in none. Player 1 made the room and
    // player 3 is ready. The map is 5, and at least two players are needed.
    void enter(i32 type, u32 seats = 6) {
        room.initRoom({.m_nRoomId = 12,
                       .m_nCreateId = 1,
                       .m_nMapId = 5,
                       .m_nMax = seats,
                       .m_nMin = 2,
                       .m_szName = "来战",
                       .m_state = ROOM_STATE_TYPE::RST_WAIT,
                       .m_bType = static_cast<u8>(type),
                       .m_readyVec = {3},
                       .m_charVec = {player(1, CAMP_A), player(2, CAMP_B), player(3, CAMP_A),
                                     player(4, CAMP_NONE), player(5, CAMP_B)}});
    }

    RoomModel& room = RoomModel::getInstance();
    Heard heard;
};

TEST_F(RoomModelTest, SeatsFollowTheOrderOfEachCamp) {
    enter(ROOM_FREELY);
    EXPECT_EQ(heard.take(), "") << "the room's screen is made afterwards";
    EXPECT_EQ(idsOf(room.getPlayerList(CAMP_A)), "1 3");
    EXPECT_EQ(idsOf(room.getPlayerList(CAMP_B)), "2 5");
    EXPECT_EQ(room.getPlayerCampType(4), CAMP_NONE);

    room.removeRoomPlayer(1);
    // When player 1 leaves, those behind move up, so player 3 goes from seat 1 to seat 0.
    EXPECT_EQ(room.getPlayerSiteNo(3), 0);
    room.changeCamp(2);
    // Whoever changes camps joins at the end, behind player 3.
    EXPECT_EQ(idsOf(room.getPlayerList(CAMP_A)), "3 2");
    room.addPlayer(player(9, CAMP_NONE));
    // Camp A comes before camp B. Player 4, who entered without a camp, isn't in the list, while
    // player 9, added later without one, stands last.
    EXPECT_EQ(idsOf(room.getAllPlayerInfoList()), "3 2 5 9");
    // Player 1 was never ready, yet the ready update is sent, and it comes before the removal.
    EXPECT_EQ(heard.take(), "siteReadyUpdate 1, playerRemove, siteChange, playerAdd 0");

    room.removeRoomPlayer(77);
    room.changeCamp(77);
    // An unknown id still causes the ready update when it is removed, but no playerRemove; the
    // change of camp stays silent.
    EXPECT_EQ(heard.take(), "siteReadyUpdate 77");

    CharModel::getInstance().charOid = 5;
    EXPECT_TRUE(room.isSelfInRoom());
    room.setNoRoomInfo();
    EXPECT_FALSE(room.isSelfInRoom());
    EXPECT_EQ(room.roomId, 0u);
}

TEST_F(RoomModelTest, ThePlayerStillSitsWhenTheReadyMarkGoes) {
    enter(ROOM_FREELY);
    std::string seen;
    // The handler asks the room while the event is being sent, which makes the order of steps
    // inside the model visible.
    const auto marks = room.getMessage(RoomEvent::SITE_READY_UPDATE, [&](u32 id) {
        seen += fmt::format("{} in seat {}, {}; ", id, room.getPlayerSiteNo(id),
                            room.isPlayerReady(id) ? "ready" : "not ready");
    });
    room.removeRoomPlayer(3);
    // At this moment the mark is already gone but the seat is still there. If the player were
    // taken out first, a listener could no longer find the seat to redraw.
    EXPECT_EQ(seen, "3 in seat 1, not ready; ");

    room.setReadyState(2, true);
    room.setReadyState(5, true);
    // Players 1, 2 and 5 are left in the camps, and 1 made the room, so the marks of 2 and 5 are
    // enough.
    EXPECT_TRUE(room.isAllPlayerReady()) << "the master needn't say so";
    // Drops what the two calls above may have added, so that only the clearing is compared.
    seen.clear();
    room.clearAllReadyState();
    EXPECT_EQ(seen, "2 in seat 0, not ready; 5 in seat 1, not ready; ");
    EXPECT_FALSE(room.isAllPlayerReady());
}

TEST_F(RoomModelTest, SeatsAreLimitedByTheMap) {
    // Map 33 offers 3 + 3 seats and asks for four players; map 11 offers 1 + 1 and asks for two.
    loadRows<MapTempletData>(
        "<r><nMapId>33</nMapId><nRedNum>3</nRedNum><nBuleNum>3</nBuleNum><nMinNum>4</nMinNum></r>"
        "<r><nMapId>11</nMapId><nRedNum>1</nRedNum><nBuleNum>1</nBuleNum><nMinNum>2</nMinNum></r>");
    // Each case starts with four seats on map 5. Map 33 has six seats, but the room keeps its
    // four; map 11 cuts them to two. Map 99 has no row, so the numbers stay and only the change of
    // map is told. Choosing map 5 again tells nothing. With map 0 the type decides: 6, 3 or 3
    // seats, and at least 2, 3 or 1 players.
    const struct {
        i32 type;
        u32 mapId, open, fewest;
        std::string told;
    } CASES[] = {{ROOM_FREELY, 5, 4, 2, ""},
                 {ROOM_FREELY, 33, 4, 4, "mapChange, maxNumChange"},
                 {ROOM_FREELY, 11, 2, 2, "mapChange, maxNumChange"},
                 {ROOM_FREELY, 99, 4, 2, "mapChange"},
                 {ROOM_FREELY, 0, 6, 2, "mapChange, maxNumChange"},
                 {ROOM_TEAM_MATCH, 0, 3, 3, "mapChange, maxNumChange"},
                 {ROOM_PVP, 0, 3, 1, "mapChange, maxNumChange"}};
    for (const auto& [type, mapId, open, fewest, told] : CASES) {
        SCOPED_TRACE(fmt::format("type {}, map {}", type, mapId));
        enter(type, 4);
        room.setRoomMapId(mapId);
        EXPECT_EQ(room.maxNum, open);
        EXPECT_EQ(room.minNum, fewest);
        EXPECT_EQ(heard.take(), told);
    }
    // More seats are closed than the room has. The count must end at 0, since 1 - 2 in unsigned
    // numbers would wrap round to a huge value.
    enter(ROOM_FREELY, 1);
    room.closeSite(2);
    EXPECT_EQ(room.maxNum, 0u);
}

TEST_F(RoomModelTest, TellsWhatIsNewAboutAPlayer) {
    enter(ROOM_FREELY);
    // Starts from the same data that enter gave the player, so that level, avatar and the like
    // differ only where edit changes them.
    const auto change = [](u32 id, auto edit) {
        const CHAR_BRIEF known = player(id, CAMP_NONE);
        NotifyRoomCharChange notice{.m_charData = known.charData};
        edit(notice);
        return notice;
    };
    const auto newLook = [](NotifyRoomCharChange& notice) { notice.m_otherData.tankExternal = 8; };
    room.updateCharBrief(change(1, newLook));
    EXPECT_EQ(heard.take(), "tankExternalChange 1");
    room.updateCharBrief(change(2, newLook));
    EXPECT_EQ(heard.take(), "") << "camp B doesn't show it";
    // The new look is stored for camp B as well; only the event is left out.
    EXPECT_EQ(room.getPlayerInfo(2)->otherData.tankExternal, 8u);

    room.updateCharBrief(change(5, [](NotifyRoomCharChange& notice) {
        notice.m_otherData.tankLevel = 9;
        notice.m_charData.bLevel = 9;
        notice.m_charData.nAvatar = 9;
        notice.m_charData.nVipLevel = 9;
        notice.m_isOpenMic = 1;
    }));
    // Player 5 is in camp B too, yet tankExternalChange is expected this time, when the notice
    // brings a new tankLevel. The mic is told before the VIP level.
    EXPECT_EQ(
        heard.take(),
        "tankExternalChange 5, charLevelChange 5, charAvatarChange 5, charMicChange 5, charVipChange 5");
    // The notice was made from a player without a camp, and the seat in camp B must survive it.
    EXPECT_EQ(room.getPlayerCampType(5), CAMP_B);

    room.updateCharElo("5", 1500);
    EXPECT_EQ(room.getPlayerInfoByUuid("5")->otherData.nElo, 1500u);
}

TEST_F(RoomModelTest, TheHallShowsRoomsAndRunningBattles) {
    // The score is signed, and a value below zero has to come through unchanged.
    const auto waiting = HallRoomStruct::createRoomStructFromRoomInfo(
        {.m_nRoomId = 3, .m_nNum = 1, .m_nMax = 6, .m_isValidate = 1, .m_iElo = -5});
    EXPECT_TRUE(waiting.isValidate);
    EXPECT_EQ(waiting.score, -5);
    // A running battle gives no largest number here, so the five players present stand in for it.
    const auto running = HallRoomStruct::createRoomStructFromSceneInfo(
        {.m_nSceneId = 4, .m_nNum = 5, .m_roomType = ROOM_FREELY, .m_isLookerMax = 1});
    EXPECT_TRUE(running.isIdScene && running.isLookMax);
    EXPECT_EQ(running.maxNum, 5u);
    EXPECT_EQ(running.roomState, ROOM_STATE_TYPE::RST_BATTLE);
}

}  // namespace
}  // namespace kv
