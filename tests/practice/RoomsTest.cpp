/*
 * Plays through the life of rooms with two clients on one server: opening, joining, getting ready,
 * fighting, searching for opponents and leaving. Clients send requests and collect notices, and
 * the tests wait for those notices or look into the server's Rooms and Matches. Time moves only
 * where a test advances the clock, so whatever the server does after a delay needs a call of wait.
 * Computer players are switched off unless a test turns them on.
 */
#include "practice/BattleClient.h"
#include "practice/answers/Rooms.h"

namespace kv {
namespace {

using namespace CAMP_TYPE;
using namespace ROOM_OP_TYPE;

/// A player who also hears what happens in the hall and in rooms.
struct RoomClient : BattleClient {
    // These hold the message that came last. A test that waits for another of the same kind has to
    // empty the optional first, or the old one ends the wait at once.
    std::optional<EnterRoomOk> room;
    std::optional<NotifyHallDisplayList> page;
    std::optional<NotifyPairSceneStart> match;
    std::optional<i32> refusal;
    std::vector<NotifyRoomOp> operations;
    int added = 0, stops = 0;

    RoomClient(PracticeServer& server, const std::string& name) : BattleClient(server, name) {
        keep(room);
        keep(page);
        keep(match);
        kept += link.on<SystemErrorMessage>(
            [this](const SystemErrorMessage& message) { refusal = message.m_ErrNo; });
        kept += link.on<NotifyRoomOp>([this](const NotifyRoomOp& notice) { operations.push_back(notice); });
        kept += link.on<NotifyRoomAdd>([this](const NotifyRoomAdd&) { ++added; });
        kept += link.on<NotifyStopMatch>([this](const NotifyStopMatch&) { ++stops; });
    }
    u32 id() const { return player.accountId; }
    void ask(i32 operation, u32 target = 0xffff'ffff) {
        link.send(RequestRoomOp{.m_roomOp = u8(operation), .m_nTarget = target});
    }
    // Searches everything heard since the client was made, as the list is never emptied. A notice
    // that came earlier with the same operation and target is therefore enough.
    bool hears(i32 operation, u32 target) {
        return turnUntil([&] {
            return std::ranges::any_of(operations, [&](const NotifyRoomOp& one) {
                return one.m_roomOp == operation && one.m_nTarget == target;
            });
        });
    }
    // Takes the refusal away while comparing it, so that the next call waits for a new one.
    // Without any refusal in time the result is false.
    bool isRefused(Refusal expected) {
        const bool isTold = turnUntil([&] { return refusal.has_value(); });
        return isTold && std::exchange(refusal, {}) == i32(expected);
    }
};

struct RoomsTest : ClientField {
    PracticeServer server{{.package = PACKAGE, .battleSeed = 3}};
    // The clients come after the server, so they connect to one that exists and are destroyed
    // before it.
    RoomClient mei{server, "Mei"}, jun{server, "Jun"};

    // Computers would take free seats and upset exact counts such as added == 1.
    RoomsTest() { server.part<Rooms>().hasComputers = false; }

    // A failed ASSERT_TRUE leaves only this function, not the test that called it.
    void open(i32 type) {
        mei.link.send(RequestCreateRoom{.m_bType = u8(type), .m_szName = "room"});
        ASSERT_TRUE(turnUntil([&] { return mei.room.has_value(); }));
    }
    // Only sends the request, because some tests expect an entrance and others a refusal. Mei must
    // have a room, or have had one: its number is read from her last EnterRoomOk.
    void join(u32 password = 0) {
        jun.link.send(RequestJoinRoom{.m_nRoomId = mei.room->m_nRoomId, .m_nPassword = password});
    }
    static void wait(i64 milliseconds) {
        // Time passes in steps of 50 milliseconds with a turn after each, so that what falls due
        // in between is handled in order. 500 makes ten steps, and 120 is rounded up to three. The
        // turns afterwards let the last messages arrive without moving the clock.
        for (; milliseconds > 0; milliseconds -= 50) {
            clock().advance(50);
            endTurn();
        }
        turnTimes(20);
    }
};

TEST_F(RoomsTest, TwoPlayersFightInALockedRoomAndStayInIt) {
    open(ROOM_TYPE::ROOM_FREELY);
    mei.ask(ROPT_PASSWORD, 2580);
    EXPECT_TRUE(mei.hears(ROPT_SVR_PASSWORD, 2580));
    join();
    EXPECT_TRUE(jun.isRefused(Refusal::WRONG_PASSWORD));
    join(2580);
    ASSERT_TRUE(turnUntil([&] { return jun.room && mei.added == 1; }));
    // The newcomer stands last in the list and was put on the side opposite the master.
    EXPECT_EQ(jun.room->m_charVec.back().bCamp, CAMP_B);

    // Changing sides puts both players in the same camp, so the master finds no opponent although
    // Jun is ready. The second change below undoes this.
    jun.ask(ROPT_CHANGE_CAMP);
    jun.ask(ROPT_MEMBER_READY);
    EXPECT_TRUE(mei.hears(ROPT_MEMBER_READY, jun.id()));
    mei.ask(ROPT_ENTER_SCENE);
    EXPECT_TRUE(mei.isRefused(Refusal::NO_OPPONENT));
    jun.ask(ROPT_CHANGE_CAMP);
    EXPECT_TRUE(jun.hears(ROPT_CHANGE_CAMP, jun.id()));
    mei.link.send(RequestSetMap{.m_nMapId = 116});
    mei.ask(ROPT_ENTER_SCENE);
    openMap(116);
    mei.load(map);
    jun.load(map);
    EXPECT_EQ(mei.start->m_type, ROOM_TYPE::ROOM_FREELY);
    // A short stretch of battle is enough here: while it runs, the room neither admits a third
    // player, even with the right password, nor lets the master send anyone away.
    play({&mei, &jun}, 1);
    RoomClient late(server, "Late");
    late.link.send(RequestJoinRoom{.m_nRoomId = mei.room->m_nRoomId, .m_nPassword = 2580});
    EXPECT_TRUE(late.isRefused(Refusal::ROOM_FIGHTS));
    mei.ask(ROPT_KICKOUT, jun.id());
    EXPECT_TRUE(mei.isRefused(Refusal::ROOM_FIGHTS));

    play({&mei, &jun}, 400);
    ASSERT_TRUE(mei.bot->result && jun.bot->result);
    wait(500);
    // The end of a battle takes back everybody's readiness, so the next one needs it again.
    EXPECT_TRUE(jun.hears(ROPT_SVR_ALL_CANCEL, 0));
    mei.ask(ROPT_ENTER_SCENE);  // nobody is ready yet
    jun.ask(ROPT_LEAVE);
    EXPECT_TRUE(mei.hears(ROPT_LEAVE, jun.id()));
}

TEST_F(RoomsTest, OnlyWhoIsntInTheBattleHearsThatAMateFights) {
    open(ROOM_TYPE::ROOM_FREELY);
    join();
    jun.ask(ROPT_MEMBER_READY);
    EXPECT_TRUE(mei.hears(ROPT_MEMBER_READY, jun.id()));
    // Both requests leave before any answer is read. The second finds the battle already starting
    // and must be passed over without a refusal.
    for (int tap = 0; tap < 2; ++tap)
        mei.ask(ROPT_ENTER_SCENE);
    mei.settle();
    EXPECT_TRUE(mei.start);
    EXPECT_FALSE(mei.refusal) << "the second tap was only impatient";
    // Mei leaves while Jun is still in the battle. Her next start is refused with a reason of its
    // own, since she is the one who can't see that he fights.
    mei.link.send(RequestExitBattle{});
    mei.ask(ROPT_ENTER_SCENE);
    EXPECT_TRUE(mei.isRefused(Refusal::MATE_FIGHTS));
}

TEST_F(RoomsTest, ALargerMapOpensTheSeatsAgain) {
    constexpr u32 FOR_TWO = 116, FOR_SIX = 203;
    open(ROOM_TYPE::ROOM_FREELY);
    for (const u32 mapId : {FOR_TWO, FOR_SIX})
        mei.link.send(RequestSetMap{.m_nMapId = mapId});
    EXPECT_TRUE(mei.hears(ROPT_OPEN, 0));
    // hears returns at the first matching notice. The wait lets any others arrive, so that one too
    // many would be counted as well.
    wait(100);
    EXPECT_EQ(std::ranges::count(mei.operations, ROPT_OPEN, &NotifyRoomOp::m_roomOp), 2) << "two seats each";
}

TEST_F(RoomsTest, MastersSendAwayAndLeave) {
    open(ROOM_TYPE::ROOM_PVP);
    join();
    ASSERT_TRUE(turnUntil([&] { return jun.room && mei.added == 1; }));
    // The tank is put straight into the server's state of the player, so that Jun owns what he
    // then asks to drive.
    const TankInstance other = jun.player.part<Commander>().addTank(100001, 3, 1);
    std::optional<NotifyRoomCharChange> change;
    mei.keep(change);
    jun.link.send(ChangeBattleTank{.m_tankUuid = other.m_tankUuid, .m_nFlag = TANK_EXT_FLAG_BIT::TEF_PVP});
    wait(500);
    ASSERT_TRUE(turnUntil([&] { return change.has_value(); })) << "everybody sees the new tank";
    EXPECT_EQ(change->m_otherData.tankId, 100001U);
    jun.ask(ROPT_KICKOUT, mei.id());
    EXPECT_TRUE(jun.isRefused(Refusal::NOT_MASTER));
    mei.ask(ROPT_KICKOUT, jun.id());
    EXPECT_TRUE(jun.hears(ROPT_KICKOUT, jun.id()));
    EXPECT_TRUE(jun.isRefused(Refusal::SENT_AWAY));
    // His first entrance is still kept and would end the wait below before he is back in the room.
    jun.room.reset();
    join();
    ASSERT_TRUE(turnUntil([&] { return jun.room.has_value(); }));
    mei.link.closeConnect();
    // The server has to notice the lost link before time is advanced, as the room passes to Jun
    // only after that.
    EXPECT_TRUE(turnUntil([&] { return mei.player.gate.expired(); }));
    wait(500);
    EXPECT_TRUE(jun.hears(ROPT_SVR_REPLEADER, jun.id()));
    jun.ask(ROPT_LEAVE);
    EXPECT_TRUE(jun.hears(ROPT_LEAVE, jun.id()));
    // Mei's client still knows the number of the room, but with its last member gone the room no
    // longer exists.
    join();
    EXPECT_TRUE(jun.isRefused(Refusal::ROOM_GONE));
}

TEST_F(RoomsTest, ATeamCancelsFromBothSidesAtOnce) {
    open(ROOM_TYPE::ROOM_PVP);
    join();
    jun.ask(ROPT_MEMBER_READY);
    EXPECT_TRUE(mei.hears(ROPT_MEMBER_READY, jun.id()));
    mei.link.send(RequestStartMatch{.m_bType = ROOM_TYPE::ROOM_PVP});
    const auto& matches = server.part<Matches>();
    // Only the master asked for a match, yet the search covers the whole team.
    ASSERT_TRUE(turnUntil([&] { return matches.isSearching(jun.id()); }));
    wait(500);
    // Whichever request comes second may find the search already over. Both players must get an
    // answer all the same, and their readiness is taken back.
    mei.link.send(RequestStopMatch());
    jun.link.send(RequestStopMatch());
    EXPECT_TRUE(turnUntil([&] { return mei.stops > 0 && jun.stops > 0; }));
    wait(500);
    EXPECT_FALSE(matches.isSearching(mei.id()) || matches.isSearching(jun.id()));
    EXPECT_TRUE(jun.hears(ROPT_SVR_ALL_CANCEL, 0));
}

TEST_F(RoomsTest, WhoSearchesAtTheSameTimeMeets) {
    mei.link.send(RequestStopMatch());
    EXPECT_TRUE(turnUntil([&] { return mei.stops == 1; })) << "the window waits for an answer";
    mei.link.send(RequestStartMatch{.m_bType = ROOM_TYPE::ROOM_PVP});
    jun.link.send(RequestStartMatch{.m_bType = ROOM_TYPE::ROOM_PVP});
    const auto& matches = server.part<Matches>();
    ASSERT_TRUE(turnUntil([&] { return matches.isSearching(mei.id()) && matches.isSearching(jun.id()); }));
    wait(4500);
    ASSERT_TRUE(turnUntil([&] { return mei.match && jun.match; }));
    // Each player gets a list of his own that begins with himself, so the two front entries are
    // different people in opposite camps.
    EXPECT_EQ(mei.match->m_charData.front().charData.nAcctId, mei.id());
    EXPECT_EQ(jun.match->m_charData.front().charData.nAcctId, jun.id());
    EXPECT_NE(mei.match->m_charData.front().bCamp, jun.match->m_charData.front().bCamp);
    mei.link.send(RequestStopMatch());  // too late: the battle comes
    // m_nTime is the countdown in seconds. It is widened before the multiplication, and half a
    // second is added to get past its end.
    wait(i64{mei.match->m_nTime} * 1000 + 500);
    EXPECT_TRUE(turnUntil([&] { return mei.start && jun.start; }));

    openMap(mei.match->m_nMapId);
    mei.load(map);
    jun.load(map);
    play({&mei, &jun}, 600);
    // Leaving with this exit type starts a new search without another RequestStartMatch.
    mei.link.send(RequestExitBattleEnd{.m_type = BATTLEEND_EXIT_TYPE::BE_T_PAIR});
    EXPECT_TRUE(turnUntil([&] { return matches.isSearching(mei.id()); }));
}

TEST_F(RoomsTest, ComputersDoNotWaitForEver) {
    Rooms& rooms = server.part<Rooms>();
    rooms.hasComputers = true;
    mei.link.send(RequestInHall{.m_bType = ROOM_TYPE::ROOM_PVP});
    ASSERT_TRUE(turnUntil([&] { return mei.page.has_value(); }));
    const auto isOpen = [](const RoomInfo& room) {
        return room.m_type == ROOM_TYPE::ROOM_PVP && room.m_nNum < room.m_nMax;
    };
    // The iterator points into the kept page and is used for both joins, so no new page may be
    // requested in between.
    const auto open = std::ranges::find_if(mei.page->m_roomList, isOpen);
    ASSERT_NE(open, mei.page->m_roomList.end());
    const auto join = [&] {
        mei.room.reset();
        mei.link.send(RequestJoinRoom{.m_nRoomId = open->m_nRoomId});
        EXPECT_TRUE(turnUntil([&] { return mei.room.has_value(); }));
    };
    join();
    // Mei does nothing for up to a minute and is sent away for it. The loop stops at the refusal,
    // so it takes no longer than needed.
    for (int second = 0; second < 60 && !mei.refusal; ++second)
        wait(1000);
    EXPECT_TRUE(mei.hears(ROPT_KICKOUT, mei.id()));
    EXPECT_TRUE(mei.isRefused(Refusal::SENT_AWAY));
    join();
    mei.ask(ROPT_MEMBER_READY);
    EXPECT_TRUE(mei.hears(ROPT_MEMBER_READY, mei.id()));
    // Once she is ready, the computers must get a match going within 15 seconds.
    wait(15'000);
    EXPECT_TRUE(turnUntil([&] { return mei.match.has_value(); }));
}

TEST_F(RoomsTest, TheHallLives) {
    server.part<Rooms>().hasComputers = true;
    const auto pageAt = [&](i32 site) {
        mei.page.reset();
        mei.link.send(RequestInHall{.m_bType = ROOM_TYPE::ROOM_PVP, .m_iSite = site});
        EXPECT_TRUE(turnUntil([&] { return mei.page.has_value(); }));
        return *mei.page;
    };
    // Pages outside the range are moved to its nearest end: -4 becomes 0, and 400 becomes 4, the
    // last one.
    EXPECT_EQ(pageAt(-4).m_iSite, 0);
    EXPECT_EQ(pageAt(400).m_iSite, 4);
    std::set<u32> seen;
    for (int minute = 0; minute < 5; ++minute) {
        const auto page = pageAt(0);
        EXPECT_EQ(page.m_roomList.size(), 4U);
        EXPECT_EQ(page.m_roomList.front().m_state, ROOM_STATE_TYPE::RST_WAIT) << "there is one to join";
        for (const RoomInfo& room : page.m_roomList)
            seen.insert(room.m_nRoomId);
        wait(60'000);
    }
    // Five looks at four rooms show only 4 numbers if nothing changes and 20 at most. More than 6
    // means that rooms are replaced over time.
    EXPECT_GT(seen.size(), 6U);

    open(ROOM_TYPE::ROOM_PVP);
    wait(20'000);
    EXPECT_TRUE(turnUntil([&] { return mei.added >= 2; })) << "computers take the free seats";
}

}  // namespace
}  // namespace kv
