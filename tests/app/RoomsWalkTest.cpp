/*
 * Plays through the rooms for battles against other players: finding, locking, filling and leaving
 * them, searching for opponents, and coming back after the battle. The test's own player works the
 * real windows, while a Guest is a second player on the same server who has a connection but no
 * game. Both sides meet in the server, and the tests wait for RoomModel or the game state to show
 * what the other side did. goToHall has to come first, because it creates the run that a Guest and
 * the other helpers use.
 */
#include <gtest/gtest.h>

#include "app/GameRun.h"
#include "core/CWindowManager.h"
#include "core/GameText.h"
#include "core/Send.h"
#include "match/RoomModel.h"
#include "net/CNetConnection.h"
#include "platform/display/List.h"
#include "player/CharModel.h"
#include "practice/answers/Commander.h"
#include "practice/answers/Rooms.h"
#include "protocol/BattleMessages.h"
#include "shell/SoundTool.h"

namespace kv {
namespace {

using namespace ROOM_OP_TYPE;

/// Another player on the same server, who speaks to it without a game.
struct Guest {
    PracticePlayer& player;
    // Subscriptions are declared after the link and the room, so they end before what their
    // handlers use.
    CNetConnection link{CNetConnection::GATE_SERVER};
    std::optional<EnterRoomOk> room;
    Subscriptions kept;

    // The server must know the player, the session and the commander before the login, which names
    // the same session 1 and account. The constructor returns once the server has tied the player
    // to a link. The handlers keep this, so a Guest has to stay where it was built.
    Guest(GameRun& run, const std::string& name) : player(run.server.addPlayer(name, "")) {
        player.session = 1;
        player.part<Commander>().create(player, 1, name);
        bool isReady = false;
        link.connect("127.0.0.1", run.server.port(PracticeLink::Role::GATE), [&] { isReady = true; });
        EXPECT_TRUE(run.until([&] { return isReady; }));
        link.send(RequestServerLogin{.m_session = 1, .m_nAcctId = player.accountId});
        EXPECT_TRUE(run.until([&] { return !player.gate.expired(); }));
        kept += link.on<EnterRoomOk>([this](const EnterRoomOk& message) { room = message; });
        kept += link.on<NotifyStartGame>([this](const NotifyStartGame& start) {
            // There is nothing to load here, so the guest reports 100 at once and enters; the
            // battle need not wait for it.
            link.send(SyncLoadAndDelay{
                .m_nSceneId = start.m_nSceneId, .m_nTankId = player.accountId, .m_nLoaded = 100});
            link.send(RequestBattleEnter{.m_nSceneId = start.m_nSceneId});
        });
    }
    // Operations such as getting ready concern nobody else and leave the target at its default; a
    // kick names the player it is meant for.
    void ask(i32 operation, u32 target = 0xffff'ffff) {
        link.send(RequestRoomOp{.m_roomOp = u8(operation), .m_nTarget = target});
    }
};

struct RoomsWalkTest : testing::Test {
    std::optional<GameRun> run;
    RoomModel& room = RoomModel::getInstance();
    // Whole texts are kept one by one, so untilTip can look for an exact match among several.
    std::vector<std::string> tips;
    Subscription listening = Send::getMessage(MsgType::SHOW_SYSTEM_TIP_ON_UI,
                                              [this](const std::string& tip) { tips.push_back(tip); });

    void goToHall(const GameRun::Options& options = {}, bool hasComputers = false) {
        run.emplace(options);
        // A fixed seed for the battles. Computers are off unless asked for, so a test meets just
        // the rooms and players it has made.
        run->server.options().battleSeed = 3;
        run->server.part<Rooms>().hasComputers = hasComputers;
        run->goHome(options.language == "vi_VN" ? "ThépĐen" : "铁甲先锋");
        CharModel::getInstance().level.setSilently(20);
        run->tap("btnPvp");
        ASSERT_TRUE(run->untilState(GameState::PVP_ROOM_LIST));
    }
    void shoot(const std::string& name) { run->shoot("rooms-" + name); }
    // Returns right after the confirming tap without waiting; the caller decides whether a tip or
    // a room should follow. An empty password types nothing.
    void find(const std::string& number, const std::string& password = "") {
        run->tap("btnFindRoom");
        run->tap("txtRoomId");
        run->type(number);
        run->tap("txtPassword");
        run->type(password);
        run->tap("btnConfirm");
    }
    /// The player reads it, and closes the box.
    bool untilTip(const std::string& text) {
        // A tip counts even if it came before this call, as long as it came after the last one.
        // The list is then emptied whether or not the text was found, so one tip cannot satisfy
        // two checks.
        const bool isTold = run->until([&] { return std::ranges::find(tips, text) != tips.end(); });
        tips.clear();
        if (isTold) run->tap("btnClose");
        return isTold;
    }
    /// Everybody on the other side gives up.
    void win() {
        // Works on the server's own battle, not through the screen. Both the start and the result
        // are waited for, so the caller may go on from the result page.
        ASSERT_TRUE(run->untilState(GameState::BATTLE));
        run->step(2000);
        const u32 self = CharModel::getInstance().charOid;
        field::Battle& battle = *run->server.part<BattleHall>().find(self);
        // The owners are gathered first, so nobody leaves while the vehicles are being walked
        // through; the set makes an owner of several vehicles leave once.
        std::set<u32> opponents;
        for (const auto& vehicle : battle.world().vehicles)
            if (vehicle->camp != battle.world().tankOf(self)->camp) opponents.insert(vehicle->owner);
        for (const u32 opponent : opponents)
            battle.leave(opponent);
        ASSERT_TRUE(run->untilState(GameState::PVP_RESULT));
        run->step(6000);
    }
    // Looks at the four windows that searching, locking, finding and choosing a map open; others
    // may be open without changing the answer.
    bool hasWindows() const {
        auto& windows = CWindowManager::getInstance();
        return windows.isWindowOpened(WindowId::UI_PVP_PAIR) ||
               windows.isWindowOpened(WindowId::UI_SET_ROOM_PASSWORD) ||
               windows.isWindowOpened(WindowId::UI_FIND_ROOM) ||
               windows.isWindowOpened(WindowId::UI_PVP_SELECT_MAP);
    }
};

TEST_F(RoomsWalkTest, TwoPlayersFightInALockedRoom) {
    goToHall();
    run->tap("btnCreateRoom");
    run->tap("btnFree");
    run->tap("btnCreateRoom");
    ASSERT_TRUE(run->untilState(GameState::FREE_ROOM));
    run->tap("btnLock");
    // Eleven digits are typed and nine stay. Nine presses of backspace therefore empty the field
    // before the real password goes in.
    run->type("99999999999");  // more than the server can take
    EXPECT_EQ(run->text("txtPassword"), "999999999");
    for (int i = 0; i < 9; ++i)
        run->press(Key::BACKSPACE);
    run->type("2580");
    run->tap("btnConfirm");
    ASSERT_TRUE(run->until([&] { return room.password == 2580U; }));

    Guest guest(*run, "雷鸣");
    guest.link.send(RequestJoinRoom{.m_nRoomId = room.roomId, .m_nPassword = 2580});
    ASSERT_TRUE(run->until([&] { return room.getPlayerList(CAMP_TYPE::CAMP_B).size() == 1; }));
    // The first start comes before a map is chosen and before the guest is ready, and must end in
    // a tip. After both are done the same button leads to the battle.
    run->tap("btnStart");
    EXPECT_TRUE(untilTip(GameText::TIP_12));
    run->tap("imgMap");
    run->tap(*run->find<List>("lstMap")->row(1));
    ASSERT_TRUE(run->until([&] { return room.roomMapId() != 0; }));
    guest.ask(ROPT_MEMBER_READY);
    ASSERT_TRUE(run->until([&] { return room.isAllPlayerReady(); }));
    run->tap("btnStart");
    ASSERT_TRUE(run->untilState(GameState::BATTLE));
    run->step(3000);
    // The guest walks out, which has to end the battle for the player who stays.
    guest.link.send(RequestExitBattle{});
    ASSERT_TRUE(run->untilState(GameState::PVP_RESULT));
    shoot("result");
    run->tap("btnBack");
    ASSERT_TRUE(run->untilState(GameState::FREE_ROOM));
    EXPECT_EQ(SoundTool::music(), std::string(ResPath::MP3_LOGIN_BGM));
    // Both are still in the room after the battle, but the guest's readiness is gone and has to be
    // given anew.
    EXPECT_EQ(room.getAllPlayerInfoList().size(), 2U);
    EXPECT_FALSE(room.isPlayerReady(guest.player.accountId));
    run->tap("btnBack");
    EXPECT_TRUE(run->untilState(GameState::PVP_ROOM_LIST));
}

TEST_F(RoomsWalkTest, ARoomIsFoundByItsNumber) {
    goToHall();
    // No room has been made yet, so any number must be answered with "gone".
    find("77", "");
    EXPECT_TRUE(untilTip("房间已经不在了"));
    Guest guest(*run, "雷鸣");
    guest.link.send(
        RequestCreateRoom{.m_bType = ROOM_TYPE::ROOM_FREELY, .m_passWord = 1, .m_szName = "雷鸣"});
    ASSERT_TRUE(run->until([&] { return guest.room.has_value(); }));
    // The server chooses the number; the guest learns it from the answer to its own request.
    const std::string number = fmt::to_string(guest.room->m_nRoomId);
    // The room was made with password 1, so 2 must be turned down and 1 let in below.
    find(number, "2");
    EXPECT_TRUE(untilTip("房间密码不对"));
    run->step(500);
    EXPECT_EQ(room.getRoomList().size(), 1U) << "the page that led there was an old one";
    EXPECT_FALSE(hasWindows());
    find(number, "1");
    ASSERT_TRUE(run->untilState(GameState::FREE_ROOM));
    const u32 self = CharModel::getInstance().charOid;
    const i32 camp = room.getPlayerCampType(self);
    // Changing sides works before the player is ready. Once ready, the same button brings a tip.
    run->tap("btnChangeTeam");
    EXPECT_TRUE(run->until([&] { return room.getPlayerCampType(self) != camp; }));
    run->tap("btnStart");
    EXPECT_TRUE(run->until([&] { return room.isPlayerReady(self); }));
    EXPECT_EQ(run->text("btnStart"), GameText::CONTROL_TEXT3);
    run->tap("btnChangeTeam");
    EXPECT_TRUE(untilTip(GameText::TIP_61));

    // Tapped just before the kick, so that a window it brings up would still be there; none may be
    // left in the hall.
    run->tap("btnLock");
    guest.ask(ROPT_KICKOUT, self);
    EXPECT_TRUE(run->untilState(GameState::PVP_ROOM_LIST));
    EXPECT_TRUE(untilTip("房主请你离开了房间"));
    EXPECT_FALSE(hasWindows());
}

TEST_F(RoomsWalkTest, ARoomThatIsFullOrBusySaysSo) {
    goToHall();
    // Three guests fill the room. It is then tried in three states, full, searching and choosing
    // tanks, and each must give its own reason.
    Guest master(*run, "雷鸣"), second(*run, "沙丘"), third(*run, "望海");
    master.link.send(RequestCreateRoom{.m_bType = ROOM_TYPE::ROOM_PVP, .m_szName = "雷鸣"});
    ASSERT_TRUE(run->until([&] { return master.room.has_value(); }));
    for (Guest* guest : {&second, &third}) {
        guest->link.send(RequestJoinRoom{.m_nRoomId = master.room->m_nRoomId});
        ASSERT_TRUE(run->until([&] { return guest->room.has_value(); }));
    }
    const std::string number = fmt::to_string(master.room->m_nRoomId);
    find(number);
    EXPECT_TRUE(untilTip("房间里没有空位了"));
    for (Guest* guest : {&second, &third})
        guest->ask(ROPT_MEMBER_READY);
    // The guests and the master use separate connections, so the readiness gets time to arrive
    // before the start is asked for.
    run->step(500);
    master.link.send(RequestStartMatch{});
    run->step(500);
    find(number);
    EXPECT_TRUE(untilTip("房间正在找对手，等会儿再来"));
    Matches& matches = run->server.part<Matches>();
    // A match takes time to be found, so the server itself is asked when the room has moved on.
    ASSERT_TRUE(run->until([&] { return matches.isChoosing(master.player.accountId); }));
    find(number);
    EXPECT_TRUE(untilTip("房间正在战斗，等会儿再来"));
    EXPECT_FALSE(hasWindows());
}

TEST_F(RoomsWalkTest, ATeamCancelsTheSearchFromBothSidesAtOnce) {
    goToHall();
    Guest master(*run, "雷鸣");
    master.link.send(RequestCreateRoom{.m_bType = ROOM_TYPE::ROOM_PVP, .m_szName = "雷鸣"});
    ASSERT_TRUE(run->until([&] { return master.room.has_value(); }));
    find(fmt::to_string(master.room->m_nRoomId));
    ASSERT_TRUE(run->untilState(GameState::LADDER_ROOM));
    run->tap("btnStart");
    ASSERT_TRUE(run->until([&] { return room.isAllPlayerReady(); }));
    master.link.send(RequestStartMatch{});
    ASSERT_TRUE(run->untilShown("btnJoinCancel"));
    // The master's stop and the player's cancel follow each other without a wait, so the client
    // may hear that the search is over while its own request is under way. Neither the search nor
    // a waiting frame may remain, and both players keep their room.
    master.link.send(RequestStopMatch{});
    run->tap("btnJoinCancel");
    run->step(1000);
    EXPECT_FALSE(run->shows("btnJoinCancel"));
    EXPECT_FALSE(run->shows("WaittingFrame"));
    EXPECT_EQ(GameViewData::getGameState(), GameState::LADDER_ROOM);
    EXPECT_EQ(room.getAllPlayerInfoList().size(), 2U);
}

TEST_F(RoomsWalkTest, MatchForOne) {
    goToHall();
    run->tap("btnSinglePair");
    ASSERT_TRUE(run->untilShown("btnJoinCancel"));
    // A cancelled search must leave nothing behind that stops the second one, which goes through
    // to the choice of tanks.
    run->tap("btnJoinCancel");
    EXPECT_TRUE(run->until([&] { return !hasWindows(); }));
    run->tap("btnSinglePair");
    ASSERT_TRUE(run->untilState(GameState::PVP_CHOISE_TANK));
    EXPECT_FALSE(hasWindows());
    shoot("choice");
    win();
    run->tap("btnPair");
    ASSERT_TRUE(run->untilState(GameState::PVP_ROOM_LIST));
    // Pairing again from the result page passes through the hall, and the search must start there
    // without another tap.
    EXPECT_TRUE(run->untilShown("btnJoinCancel"));
}

TEST_F(RoomsWalkTest, ATeamComesBackToItsRoom) {
    goToHall({}, true);
    // The first tap brings up the window and the second confirms it. Without btnFree in between,
    // the room is a ladder room.
    run->tap("btnCreateRoom");
    run->tap("btnCreateRoom");
    ASSERT_TRUE(run->untilState(GameState::LADDER_ROOM));
    const auto& players = room.getPlayerList(CAMP_TYPE::CAMP_A);
    // Computers fill the places beside the player, so the start has to wait for three members who
    // are all ready.
    ASSERT_TRUE(run->until([&] { return players.size() == 3 && room.isAllPlayerReady(); }));
    run->tap("btnStart");
    win();
    run->tap("btnBack");
    ASSERT_TRUE(run->untilState(GameState::LADDER_ROOM));
    EXPECT_TRUE(room.isSelfInRoom());
    EXPECT_EQ(run->text("lblStart"), GameText::CONTROL_TEXT1);
}

/// No button leads there, but the window has its id.
TEST_F(RoomsWalkTest, ARoomCanTakeAStageOfTheCampaign) {
    goToHall();
    run->tap("btnCreateRoom");
    run->tap("btnCreateRoom");
    ASSERT_TRUE(run->untilState(GameState::LADDER_ROOM));
    auto& windows = CWindowManager::getInstance();
    windows.openWindow(WindowId::UI_SELECT_MAP);
    shoot("stages");
    run->tap("imgStation0");
    // One tap on a station must both set the room's map on the server's word and close the window.
    EXPECT_TRUE(run->until([&] { return room.roomMapId() == 2011; }));
    EXPECT_FALSE(windows.isWindowOpened(WindowId::UI_SELECT_MAP));
}

TEST_F(RoomsWalkTest, WhoIsNotReadyIsSentAway) {
    goToHall({}, true);
    ASSERT_TRUE(run->until([&] { return !room.getRoomList().empty(); }));
    const auto& rooms = room.getRoomList();
    const auto isOpen = [](const HallRoomStruct& one) {
        return one.roomType == ROOM_TYPE::ROOM_PVP && one.curNum < one.maxNum && !one.isValidate;
    };
    // Looks for a ladder room with a free place and no password, as the tap below enters directly.
    // Frames are numbered from 1, so the room at index 0 is frmRoom1.
    const auto open = std::ranges::find_if(rooms, isOpen);
    ASSERT_NE(open, rooms.end());
    run->tap(fmt::format("frmRoom{}", open - rooms.begin() + 1));
    ASSERT_TRUE(run->untilState(GameState::LADDER_ROOM));
    // From here the player does nothing: the countdown has to run out and the room has to send
    // them away with a tip.
    ASSERT_TRUE(run->untilShown("lblCountdown"));
    shoot("countdown");
    ASSERT_TRUE(run->untilState(GameState::PVP_ROOM_LIST));
    EXPECT_TRUE(untilTip("房主请你离开了房间"));
}

/// Everything as it looks in the middle of a busy day.
void showAll(RoomsWalkTest& test, const GameRun::Options& options) {
    const auto shoot = [&](const std::string& name) { test.shoot(options.language + "-" + name); };
    test.goToHall(options);
    GameRun& run = *test.run;
    shoot("hall-empty");
    // Turned on after the picture of the empty hall; the step that follows gives computers time to
    // open rooms.
    run.server.part<Rooms>().hasComputers = true;
    run.step(6000);
    shoot("hall");
    run.tap("btnExpand");
    run.step(1000);
    run.tap("btnPackage");
    EXPECT_TRUE(isOpen(WindowId::UI_BAG)) << "the menu lies above the hall's own buttons";
    CWindowManager::getInstance().closeWindow(WindowId::UI_BAG);
    // The menu is folded again, so that it does not lie over btnFindRoom.
    run.tap("btnExpand");
    run.step(1000);
    run.tap("btnFindRoom");
    shoot("find");
    run.tap("btnClose");

    run.tap("btnCreateRoom");
    run.tap("btnFree");
    shoot("create");
    run.tap("btnCreateRoom");
    ASSERT_TRUE(run.untilState(GameState::FREE_ROOM));
    shoot("free-empty");
    run.tap("btnLock");
    shoot("password");
    run.tap("btnClose");
    run.tap("imgMap");
    shoot("maps");
    run.tap("btnClose");
    // Full means three players in each camp named, and everybody ready. A free room is checked for
    // both camps, a ladder room for camp A alone.
    const auto isFull = [&](std::initializer_list<i32> camps) {
        return std::ranges::all_of(camps,
                                   [&](i32 camp) { return test.room.getPlayerList(camp).size() == 3; }) &&
               test.room.isAllPlayerReady();
    };
    ASSERT_TRUE(run.until([&] { return isFull({CAMP_TYPE::CAMP_A, CAMP_TYPE::CAMP_B}); }));
    shoot("free");
    run.tap("btnBack");
    ASSERT_TRUE(run.untilState(GameState::PVP_ROOM_LIST));

    run.tap("btnCreateRoom");
    run.tap("btnCreateRoom");
    ASSERT_TRUE(run.untilState(GameState::LADDER_ROOM));
    shoot("ladder-empty");
    ASSERT_TRUE(run.until([&] { return isFull({CAMP_TYPE::CAMP_A}); }));
    shoot("ladder");
    run.tap("btnStart");
    // Waits for the search window before the picture, as the choice of tanks replaces it once
    // opponents are found.
    ASSERT_TRUE(run.until([&] { return run.shows("btnJoinCancel"); }));
    shoot("ladder-search");
    ASSERT_TRUE(run.untilState(GameState::PVP_CHOISE_TANK));
    shoot("choice");
}

TEST_F(RoomsWalkTest, PicturesInChinese) {
    showAll(*this, {});
}
TEST_F(RoomsWalkTest, PicturesInVietnameseOnASmallWindow) {
    showAll(*this, {.language = "vi_VN", .width = 960, .height = 540});
}

}  // namespace
}  // namespace kv
