/*
 * Opens the result and loading screens of a battle on a test stage and checks their texts, buttons
 * and timing. A test first prepares the models, with begin() for a battle or end() for a finished
 * one, then open() builds a drive, a stage and the screen, and step() and tap() move it along. The
 * order matters, as the screens show what the models hold when they open. The last tests go
 * through the same screens to take pictures of them in two languages and stage sizes.
 */
#include <gmock/gmock.h>

#include "BattleScreens.h"
#include "battle/loading/BattleLoadingView.h"
#include "battle/map/ScrollDefine.h"
#include "battle/model/BattleResultModel.h"
#include "battle/result/PveResultWindow.h"
#include "battle/result/PvpResultView.h"
#include "core/GameState.h"
#include "core/MessageBoxes.h"
#include "core/Send.h"
#include "match/RoomModel.h"
#include "support/Unhurried.h"

namespace kv {
namespace {

using namespace CAMP_TYPE;
using namespace ROOM_TYPE;

struct Results : BattleScreens {
    std::optional<Drive> drive;
    std::shared_ptr<Node> screen;
    std::string suffix;

    // Takes a function and not a finished screen, so that the screen is built only once the drive
    // exists and the stage is set. A suffix also switches to the smaller stage of 960 by 540.
    void open(auto makeScreen) {
        suffix.empty() ? drive.emplace() : drive.emplace(960, 540);
        setStage(*drive);
        screen = makeScreen();
        drive->stage()->add(screen);
        drive->turn();
    }
    template <class Screen>
    void open() {
        open([] { return std::make_shared<Screen>(); });
    }
    // Clears the member while handing the screen over, so the call from TearDown after a test has
    // closed its screen passes null and releases nothing twice.
    void close() { GUITools::releaseChild(std::exchange(screen, nullptr)); }
    void TearDown() override { close(); }
    void shoot(const std::string& name) {
        // Pictures load in their own time; a shot taken earlier could miss some of them.
        waitForPictures(*drive);
        drive->picture("battle-" + name + suffix);
    }

    // Starts a battle and stores its outcome straight in the result model. The player appears with
    // two tanks, the second marked as an assist. Coins come in two entries, 5000 and 200 for a
    // victory.
    static void end(bool isWon, i32 deaths, i32 roomType = ROOM_PVE) {
        begin(roomType, roomType == ROOM_PVE ? MAP_STAGE : MAP_VERSUS);
        std::vector<i32> statistics(DATA_STAT_TYPE::STAT_MAX);
        statistics[DATA_STAT_TYPE::STAT_DEAD] = deaths;
        statistics[DATA_STAT_TYPE::STAT_EXP] = isWon ? 860 : 215;
        BattleResultModel& result = BattleResultModel::getInstance();
        result.battleResult = NotifyBattleEnd{
            .m_winCamp = u8(isWon ? CAMP_A : CAMP_B),
            .m_tankVec = {
                {.m_charId = SELF,
                 .m_nTankId = 100010,
                 .m_iStatData = statistics,
                 .m_iCharExp = isWon ? 3450 : 420,
                 .m_coinVec = {{.m_value = isWon ? 5000 : 600}, {.m_value = isWon ? 200 : 0}}},
                {.m_charId = SELF, .m_nTankId = 100001, .m_iStatData = statistics, .m_isAssist = 1}}};
        // The model outlives each test, so rewards of an earlier victory would otherwise show up
        // in a defeat.
        result.rewardItemList.clear();
        result.plusRewardItemList.clear();
        if (!isWon) return;
        result.rewardItemList = {{40001, 2}, {50003, 6}, {50001, 1}};
        // Item 40001 is in both lists, so the six entries name five different items.
        result.plusRewardItemList = {{50002, 1}, {40002, 2}, {40001, 9}};
    }
};

TEST_F(Results, AVictoryComesStepByStepAndATapShowsAllOfIt) {
    // No death earns three stars, one death two, and five deaths still leave one.
    for (const auto& [deaths, stars] : {std::pair{0, 3}, {1, 2}, {5, 1}}) {
        end(true, deaths);
        open<PveResultWindow>();
        EXPECT_FALSE(drive->shows("btnContinue"));
        drive->step(500 + 500);
        const int half = std::stoi(drive->text("lblCoin"));
        // After one second the coins are still being counted up, so the label is somewhere short
        // of the final 5200.
        EXPECT_TRUE(half > 1000 && half < 5200) << half;
        // The tap skips the rest: coins, experience, items, stars and the button must all be there
        // at once, with no further step.
        drive->tap({900, 300});
        EXPECT_TRUE(drive->shows("btnContinue"));
        EXPECT_EQ(drive->text("lblCoin"), "5200");
        EXPECT_TRUE(drive->text("gpExp").starts_with("3450"));
        EXPECT_TRUE(drive->shows("frmItem4"));
        for (int i = 0; i < 3; ++i)
            EXPECT_EQ(drive->shows("mcStar" + std::to_string(i)), i < stars) << deaths << " deaths";
        // Closed within the loop, since the next open() replaces the drive whose stage holds this
        // screen.
        close();
    }
}

TEST_F(Results, WithoutATapEverythingComesByItself) {
    end(true, 0);
    open<PveResultWindow>();
    stepUnhurried(*drive, 9000);  // each star loads when the one before has landed
    EXPECT_TRUE(drive->shows("mcStar2"));
    EXPECT_TRUE(drive->shows("frmItem4"));
    EXPECT_TRUE(drive->shows("btnContinue"));
}

TEST_F(Results, ADefeatShowsTheWaysToBecomeStronger) {
    end(false, 4);
    open<PveResultWindow>();
    drive->step(4000);
    EXPECT_TRUE(drive->shows("btnContinue"));
    std::vector<GameState> states;
    // Subscribed before the tap, and kept in a variable so that it is still listening when the
    // state changes.
    const auto changes =
        Send::getMessage(MsgType::CHANGE_GAME_STATE, [&](GameState state) { states.push_back(state); });
    drive->tap("btnTanks");
    EXPECT_THAT(states, testing::ElementsAre(GameState::MAIN));
}

TEST_F(Results, SurvivesABattleThatNobodyHasToldOf) {
    // Only begin() runs and no outcome is stored. The stage result must still reach its continue
    // button, and the match result shows a defeat.
    begin(ROOM_PVE, MAP_STAGE);
    open<PveResultWindow>();
    drive->step(5000);
    EXPECT_TRUE(drive->shows("btnContinue"));
    close();
    open<PvpResultView>();
    EXPECT_TRUE(drive->shows("imgLose"));
}

TEST_F(Results, AMatchTellsWhatBecameOfTheRating) {
    struct Case {
        i32 change;
        u32 elo, power;
        std::string hint;
    };
    // A change other than 0 is shown with its sign. For 0 the hint depends on the two ratings:
    // 1000 against 500, 1500 against 1200 and 1300 against 1300 each get a text of their own.
    for (const Case& one : {Case{15, 1386, 1000, "(+15)"}, Case{-8, 1386, 1000, "(-8)"},
                            Case{0, 1000, 500, "(" + GameText::UI_TEXT_105 + ")"},
                            Case{0, 1500, 1200, "(" + GameText::UI_TEXT_106 + ")"},
                            Case{0, 1300, 1300, "(" + GameText::UI_TEXT_107 + ")"}}) {
        TankInstance tank = ownTank(100010, 31, TANK_EXT_FLAG_BIT::TEF_PVP);
        tank.m_elo = one.elo;
        tank.m_power = one.power;
        TankInstanceModel::getInstance().initTankList({tank});
        TankInstanceModel::getInstance().pvpChangeElo = one.change;
        end(true, 0, ROOM_PVP);
        open<PvpResultView>();
        drive->step(1500);
        EXPECT_EQ(drive->text("lblElo"), std::to_string(one.elo));
        EXPECT_EQ(drive->text("lblEloChange"), one.hint);
        close();
    }
    // Reuses the last case, 1300 against 1300 without a change, and takes away only the winner.
    // The hint turns from UI_TEXT_107 into UI_TEXT_105.
    BattleResultModel::getInstance().battleResult->m_winCamp = CAMP_NONE;
    open<PvpResultView>();
    drive->step(1500);
    EXPECT_EQ(drive->text("lblEloChange"), "(" + GameText::UI_TEXT_105 + ")") << "nobody was too weak";
    close();
    open<PvpResultView>();
    drive->tap("btnPair");
    EXPECT_EQ(link.sent<RequestExitBattleEnd>()->m_type, BATTLEEND_EXIT_TYPE::BE_T_PAIR);
}

// ---- before the battle

TEST_F(Results, TheBattleFillsEveryStageWithTheSamePartOfTheMap) {
    ScrollDefine::setStandard(ROOM_PVP);
    // The larger of the two ratios to 1280 by 720 counts, rounded to two places. For 1280 by 800
    // these are 1 and 1.111, giving 1.11; for 1440 by 810 both are 1.125, giving 1.13.
    EXPECT_EQ(ScrollDefine::battleScale(1920, 1080), 1.5);
    EXPECT_EQ(ScrollDefine::battleScale(1280, 800), 1.11);
    EXPECT_EQ(ScrollDefine::battleScale(1334, 750), 1.04);
    EXPECT_EQ(ScrollDefine::battleScale(1440, 810), 1.13);
    EXPECT_EQ(ScrollDefine::battleScale(1680, 720), 1.31);
    ScrollDefine::setStandard(ROOM_EXPEDITION);
    // These numbers fit a part of 960 by 540 and the smaller ratio: 1680 by 720 gives 1.75 and
    // 1.333, and 1.33 is used.
    EXPECT_EQ(ScrollDefine::battleScale(1920, 1080), 2);
    EXPECT_EQ(ScrollDefine::battleScale(1680, 720), 1.33);  // nobody fights beside the stage
    // The camera goes by the same part of the map when it frames a boss.
    begin(ROOM_PVP, MAP_VERSUS);
    open<BattleLoadingView>();
    // The expedition standard set above must be gone once the loading screen of a match is open.
    EXPECT_EQ(ScrollDefine::STANDARD_WIDTH, 1280);
    EXPECT_EQ(ScrollDefine::STANDARD_HEIGHT, 720);
}

TEST_F(Results, TheOthersTellHowFarTheyHaveLoaded) {
    begin(ROOM_PVP, MAP_VERSUS);
    open<BattleLoadingView>();
    const auto tell = [](u32 player, u32 percent) {
        RoomModel::getInstance().setPlayerLoadAndDelay({.m_nTankId = player, .m_nLoaded = percent});
    };
    const auto other = drive->find("frmBlueTeam")->find("cvsLoading0");
    const auto textOf = [&](std::string_view name) { return other->find<Label>(name)->text(); };
    EXPECT_EQ(textOf("lblPlayerName"), "player 7");
    tell(OTHER, 64);
    EXPECT_EQ(textOf("lblProgress"), "64%");
    tell(OTHER, 100);
    // A late, lower number must not take a player back from complete.
    tell(OTHER, 20);
    EXPECT_EQ(std::static_pointer_cast<Layout>(other)->state(), BattleLoadingHexagonFrame::COMPLETE);
    // The own progress is told as well, but its label stays hidden.
    tell(SELF, 50);
    EXPECT_FALSE(drive->find("frmTeam")->find("lblProgress")->isVisible());
    // Nobody has the id 99; the call only has to pass without harm.
    tell(99, 50);
}

TEST_F(Results, WhoFightsForTheOtherCampSeesItsFriendsInBlue) {
    begin(ROOM_PVP, MAP_VERSUS);
    NotifyStartGame start{.m_nSceneId = SCENE, .m_nMapId = MAP_VERSUS, .m_type = ROOM_PVP};
    start.m_charData = {player(SELF, CAMP_B), player(OTHER, CAMP_A)};
    for (CHAR_BRIEF& one : start.m_charData)
        one.otherData = {.tankId = 100010, .tankStar = 1};
    // Replaces the battle that begin() set up with one where the player is in camp B.
    BattleModel::getInstance().initBattleModel(start);
    open<BattleLoadingView>();
    const auto isFoe = [&](const char* team) {
        return drive->find(team)->find<BattleLoadingHexagonFrame>("cvsLoading0")->isFoe;
    };
    // The friends' frames stand on the left whichever camp the player is in, and the foe mark
    // follows the player's side, not the camp.
    EXPECT_LT(Drive::middleOf(*drive->find("frmBlueTeam")).x, Drive::middleOf(*drive->find("frmTeam")).x);
    EXPECT_TRUE(isFoe("frmTeam"));
    EXPECT_FALSE(isFoe("frmBlueTeam"));
}

TEST_F(Results, AMissingMapLeadsHome) {
    begin(ROOM_PVE, 4711);
    // Keeps the callback of the message box, so that the test can confirm it in place of the
    // player.
    std::function<void()> answer;
    const auto boxes =
        Send::getMessage(MsgType::CALL_BACK_MESSAGE_BOX,
                         [&](const CallBackMessageStruct& box) { answer = box.confirmCallBack; });
    GameState state{};
    const auto changes = Send::getMessage(MsgType::CHANGE_GAME_STATE, [&](GameState next) { state = next; });
    open<BattleLoadingView>();
    // Calling an empty std::function would throw, so the test stops here if no box came.
    ASSERT_TRUE(answer);
    answer();
    EXPECT_EQ(state, GameState::MAIN);
    EXPECT_TRUE(link.sent<RequestExitBattle>());
}

// ---- pictures

struct ResultPictures : Results {
    // Each screen is closed before the next one opens, except the last, which TearDown closes.
    void shootAll() {
        end(true, 0);
        open<PveResultWindow>();
        drive->step(9000);
        shoot("result-won");
        close();
        end(false, 4);
        open<PveResultWindow>();
        drive->step(4000);
        shoot("result-lost");
        close();
        for (const bool isWon : {true, false}) {
            TankInstanceModel::getInstance().pvpChangeElo = isWon ? 18 : -12;
            end(isWon, 1, ROOM_PVP);
            open<PvpResultView>();
            shoot(isWon ? "match-won" : "match-lost");
            close();
        }
        begin(ROOM_PVP, MAP_VERSUS);
        open<BattleLoadingView>();
        RoomModel::getInstance().setPlayerLoadAndDelay({.m_nTankId = OTHER, .m_nLoaded = 64});
        shoot("loading-match");
        close();
        begin(ROOM_PVE, MAP_STAGE);
        open<BattleLoadingView>();
        shoot("loading-stage");
        close();
        begin(ROOM_CHALLENGE_MATCH, MAP_VERSUS);
        // Set after begin() and before the screen opens, so the arena picture has an opponent to
        // show.
        BattleModel::getInstance().enemyChallengeBrief = {
            .m_szName = "老橡树", .m_nLevel = 24, .m_nAvatar = 57001};
        open<BattleLoadingView>();
        shoot("loading-arena");
    }
};

TEST_F(ResultPictures, InChinese) {
    shootAll();
}
TEST_F(ResultPictures, InVietnameseOnASmallStage) {
    // Chooses the small stage in open() and also marks the file names, so these pictures don't
    // overwrite the Chinese ones.
    suffix = "-vi";
    speak("vi_VN");
    shootAll();
}

}  // namespace
}  // namespace kv
