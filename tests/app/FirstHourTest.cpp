/*
 * Lives through a new player's first hour by touching controls and waiting for what the server and
 * the screens make of it. The helpers build on each other: wait() is the base of tap(), which is
 * the base of go() and goHome(), and the larger steps are made of these. What they achieve is read
 * from the client's models, such as the stars of a stage or the level of a tank. A step begins on
 * the screen where the one before has ended, so the order in the two tests matters. A wait that
 * fails throws and ends the test.
 */
#include <gtest/gtest.h>

#include "app/Pupil.h"
#include "bag/Outfitter.h"
#include "campaign/MapTool.h"
#include "campaign/PveLockModel.h"
#include "core/CWindowManager.h"
#include "core/GameDefine.h"
#include "platform/display/List.h"
#include "player/CharModel.h"
#include "player/EquipTool.h"
#include "player/ItemTool.h"
#include "player/PackageItemModel.h"
#include "player/TankInstanceModel.h"
#include "player/TankInstanceTool.h"
#include "player/tables/LevelTables.h"
#include "player/tables/MapTables.h"
#include "player/tables/TankTables.h"
#include "practice/answers/Quartermaster.h"
#include "progress/quests/QuestModel.h"
#include "protocol/ProgressCodes.h"
#include "shell/SoundTool.h"

namespace kv {
namespace {

/// A new player's first hour, in the order in which most live it. Everything is reached by touches and keys,
/// and each step leaves a picture.
class FirstHour : public testing::Test {
protected:
    GameRun run{{.guidesBeginners = true}};
    std::optional<Fighter> fighter;
    // Bound once and still read after comeBack() has quit and started the game, so the instance
    // has to stay the same object throughout.
    CharModel& character = CharModel::getInstance();

    PracticePlayer& player() { return *run.server.players().front(); }
    const TankInstance& tank() { return *TankInstanceModel::getInstance().getTankList().front(); }

    // Counts up before it is used, so these pictures begin with 01, and 00 is left to the lesson.
    void shoot(const std::string& name) { run.shoot(fmt::format("hour-{:02}-{}", ++m_pictures, name)); }
    /// No longer than a player would.
    void wait(std::string_view what, const std::function<bool()>& condition, i64 patience = 20'000) {
        const i64 end = clock().now() + patience;
        // The loop also stops when the time is up, so the condition is asked once more to tell
        // success from running out of patience.
        if (run.until([&] { return condition() || clock().now() > end; }) && condition()) return;
        shoot("stuck");
        // An exception leaves all the nested helpers at once, while a failed ASSERT would only
        // leave the one it stands in.
        throw std::runtime_error("Waited in vain for " + std::string(what));
    }
    /// Touches a control as soon as it is there, and sees what comes of it.
    void tap(std::string_view control) {
        wait(control, [&] { return run.shows(control); });
        constexpr i64 A_MOMENT = 600;
        run.step(A_MOMENT);
        run.tap(control);
        run.step(A_MOMENT);
    }
    /// Touches a control that leads to another one. News such as greater power may take the first touch.
    void go(std::string_view control, std::string_view leadsTo) {
        // Nothing is touched if the goal is already shown. A control that vanishes before its goal
        // appears makes the next tap() wait for it to return.
        for (int touches = 0; touches < 3 && !run.shows(leadsTo); ++touches)
            tap(control);
        wait(leadsTo, [&] { return run.shows(leadsTo); });
    }
    /// By the ways back that the screens show.
    void goHome() {
        constexpr int MOST = 10;
        const auto isAway = [&] { return run.shows("btnBack") || run.shows("btnClose"); };
        // Where both are shown, the window is closed before the way back is taken.
        for (int touches = 0; touches < MOST && isAway(); ++touches)
            tap(run.shows("btnClose") ? "btnClose" : "btnBack");
        wait("home", [&] { return GameViewData::getGameState() == GameState::MAIN && !isAway(); });
    }
    void waitFor(GameState state) {
        wait("the screen " + std::to_string(int(state)),
             [=] { return GameViewData::getGameState() == state; });
    }
    void fight(GameState result, const std::string& name) {
        constexpr i64 LONGEST_LOADING = 60'000;
        // Loading gets three times the usual patience.
        wait(
            "the battle", [] { return GameViewData::getGameState() == GameState::BATTLE; }, LONGEST_LOADING);
        run.step(6000);
        run.picture(fmt::format("hour-{:02}-{}", ++m_pictures, name));
        // The condition is never true, so the fight goes on until the server has no battle any
        // more. It is asked once a turn, and that is when the skills are used.
        fighter->fightUntil([&] {
            fighter->useSkills();
            return false;
        });
        waitFor(result);
        run.step(6000);
        shoot(name + "-result");
    }

    void arrive() {
        // Set before the game gets going, so that the battles of the lesson have the fixed seed
        // too.
        run.server.options().battleSeed = 3;
        run.goHome();
        // The account id is needed here, and a player exists only after run.goHome().
        fighter.emplace(run, player().accountId);
    }
    /// Old Oak takes the player by the hand: a training, the first stage, and a better tank.
    void learn() {
        Pupil(run, *fighter, "hour-00-lesson").followToTheEnd();
        EXPECT_EQ(SoundTool::music(), std::string(ResPath::MP3_LOGIN_BGM));
        goHome();
        shoot("home");
    }
    /// Starts the game again, and plays with an account of one's own, or as the guest of before.
    void comeBack(const std::string& account = "") {
        run.quit();
        run.start();
        if (!run.untilLogin()) throw std::runtime_error("There is no login");
        if (account.empty()) {
            tap("btnGuestLogin");
            tap("btnConfirm");
            tap("btnLogin");
        } else {
            tap("btnRegister");
            // One text serves as account, as both passwords and later as the character's name, so
            // it has to be acceptable for all of them.
            for (const char* field : {"txtAccount", "txtPassword", "txtPassword0"}) {
                run.tap(field);
                run.type(account);
            }
            tap("btnRegister");
            go("txtCharName", "btnCreateChar");
            run.type(account);
            tap("btnCreateChar");
        }
        waitFor(GameState::MAIN);
        shoot(account.empty() ? "guest-again" : "another-account");
    }
    // Stations count from 0, so stageAt(2) is the third stage of the chapter. The index is not
    // checked against the number of stages.
    static u32 stageAt(int station) {
        return MapTool::getMapsIdByChapter(1, CITY_TYPE::CITY_TRUNK)[std::size_t(station)];
    }
    static u32 starsOf(int station) { return PveLockModel::getInstance().starsOf(stageAt(station)); }
    static i64 thingsOwned() {
        i64 all = 0;
        // Adds up the counts and not the slots, so that one more piece on an existing stack is
        // noticed too.
        for (const ItemPtr& item : PackageItemModel::getInstance().getAllItemInSlots())
            all += item->m_count;
        return all;
    }
    void payStamina(int station, const std::function<void()>& begin) {
        // Worked out before begin() spends anything: with 60 left and a price of 6, the wait is
        // for exactly 54.
        const i32 left = character.curThew - MapTempletData::getTemplet(stageAt(station))->iNeedThew;
        begin();
        wait("the price of the stage", [&] { return character.curThew == left; });
    }
    /// It costs stamina, and gives stars, things, and the way to the next one.
    void winStage(int station) {
        // Has to be called with the stations on the screen, and ends there again, so that stages
        // can be won in a row. The station after this one must exist, as it is checked to be open.
        const i64 things = thingsOwned();
        tap("imgStation" + std::to_string(station));
        payStamina(station, [&] { tap("btnQuickJoin"); });
        fight(GameState::PVE_RESULT, "stage");
        EXPECT_TRUE(run.shows("imgWin")) << "stage " << station + 1;
        EXPECT_GT(starsOf(station), 0U);
        EXPECT_GT(thingsOwned(), things);
        EXPECT_TRUE(MapTool::isMapOpend(stageAt(station + 1)));
        run.step(2000);
        // A new level shows its window above the result, and it has to go before the button to
        // continue can be touched.
        if (run.shows("lblNewThew")) {
            shoot("level-up");
            tap("btnClose");
        }
        go("btnContinue", "imgStation0");
    }
    /// What was won with all stars gives its things without another battle. Whoever has lost a tank there
    /// comes back with a better one.
    void sweepStage(int station) {
        constexpr u32 ALL_STARS = 3;
        for (int battles = 0; battles < 3 && starsOf(station) < ALL_STARS; ++battles)
            winStage(station);
        // Counted only after the battles, so that their rewards are not taken for those of the
        // sweep.
        const i64 things = thingsOwned();
        tap("imgStation" + std::to_string(station));
        tap("btnAuto");
        payStamina(station, [&] { tap("btnConfirm"); });  // a diamond, while there are no tickets
        wait("what it gives", [&] { return run.shows("scRewards") && thingsOwned() > things; });
        run.step(3000);
        shoot("sweep");
        // First the rewards are closed, then the details of the stage, which leads back to the
        // stations.
        tap("btnClose");
        tap("btnBack");
    }
    /// With the books that everybody gets at first.
    void improveTank() {
        // The button may be folded away in the menu, which is then opened first.
        if (!run.shows("btnTank")) tap("btnExpand");
        tap("btnTank");
        run.tapText("铁锤");
        tap("btnLevelPlus");
        // A copy, to be compared with the level after the books.
        const u32 level = tank().m_level;
        for (int books = 0; books < 8; ++books)
            tap("item1");
        EXPECT_GT(tank().m_level, level);
        shoot("better-tank");
        goHome();
    }
    /// Fights there until the stage is won, and goes home.
    void winOnceAt(u32 mapId) {
        // A stage that already has stars is not fought again, and after three battles without any
        // the check below fails.
        for (int battles = 0; battles < 3 && !PveLockModel::getInstance().starsOf(mapId); ++battles) {
            CWindowManager::getInstance().openWindow(WindowId::STATION_DETAIL_WINDOW, mapId);
            tap("btnQuickJoin");
            fight(GameState::PVE_RESULT, "stage-" + std::to_string(mapId));
            goOnFromResult();
        }
        EXPECT_GT(PveLockModel::getInstance().starsOf(mapId), 0U) << mapId;
    }
    void goOnFromResult() {
        run.step(4000);
        if (run.shows("lblNewThew")) tap("btnClose");
        go("btnContinue", "btnBack");
        goHome();
    }
    /// Whatever waits in the list of the main quests.
    void claimMainQuests() {
        const auto isWaiting = [](u32 id) {
            return QuestModel::getInstance().getQuestInfo(id)->m_nState == QUEST_STATE_TYPE::QST_COMPLETE;
        };
        // Reads the list anew whenever it is called, since a reward that is claimed changes it.
        const auto quests = [] { return QuestModel::getInstance().getQuestIdList(QUEST_TYPE::QTT_COMMON); };
        if (std::ranges::none_of(quests(), isWaiting)) return;
        if (!run.shows("btnQuest")) tap("btnExpand");
        go("btnQuest", "btnGetReward");
        while (std::ranges::any_of(quests(), isWaiting)) {
            // Counted before the touch. A smaller number shows that the server has answered, so no
            // reward is asked for twice.
            const auto waiting = std::ranges::count_if(quests(), isWaiting);
            tap("btnGetReward");
            wait("the reward", [&] { return std::ranges::count_if(quests(), isWaiting) < waiting; });
            seeTheFilm();
        }
        goHome();
    }
    /// Of the new power, and of a new level: a touch would only end them.
    void seeTheFilm() {
        constexpr i64 FILM = 8000;
        run.step(FILM);
        if (run.shows("lblNewThew")) tap("btnClose");
    }
    /// Puts on whatever has been found for the tank, and reads books to it.
    void careForTank() {
        CWindowManager::getInstance().openWindow(WindowId::UI_TANK_INFO, tank().m_tankUuid);
        // The pieces belong to the present grade of the tank, and their order is that of its
        // slots.
        const auto pieces = TankStrengthData::getTemplet(tank().m_tpltId, u32{tank().m_grade})->equipment();
        for (std::size_t slot = 0; slot < pieces.size(); ++slot) {
            if (tank().m_equipVec[slot] == 1 || !EquipTool::hasItemToEquip(pieces[slot])) continue;
            // Slots count from 0 but the controls from 1, so slot 0 is touched as equip1.
            tap("equip" + std::to_string(slot + 1));
            // The waiting is handed in as a function, so that a piece that never comes ends like
            // any other wait() here, with a picture and an exception.
            Outfitter(run, [this](const auto& isAnswered) {
                wait("the piece", isAnswered);
            }).putOn(pieces[slot]);
            run.step(1500);
            if (m_pieces++ == 0) shoot("first-piece");
            seeTheFilm();
        }
        tap("btnLevelPlus");
        for (const auto& [button, book] : {std::pair("item1", 40004U), {"item2", 40001U}})
            for (u32 left = ItemTool::getItemNum(book); left > 0; --left) {
                run.tap(button);
                run.step(100);
            }
        goHome();
    }
    void raiseSkill(i32 times) {
        CWindowManager::getInstance().openWindow(WindowId::UI_TANK_INFO, tank().m_tankUuid);
        // The goal is fixed at the start: from level 1 with 3 times it is 4. Each touch waits
        // until the level has risen, so none is sent on an old level.
        for (const i32 last = tank().m_skill_Lv1 + times; tank().m_skill_Lv1 < last;) {
            const i32 level = tank().m_skill_Lv1;
            // Looked up inside skill1, so that the button of this skill is the one touched.
            run.tap(*run.find("skill1")->find("btnSkillUpgrade"));
            wait("the skill", [&] { return tank().m_skill_Lv1 > level; });
        }
        seeTheFilm();
        goHome();
    }
    void buildTank(const std::string& name) {
        if (!run.shows("btnTank")) tap("btnExpand");
        tap("btnTank");
        run.tapText(name);
        tap("btnConfirm");
        wait("the new tank", [&] { return isOpen(WindowId::GET_NEW_TANK); });
        shoot("second-tank");
        tap("btnConfirm");
        run.step(1500);
        shoot("second-tank-power");
        seeTheFilm();
        goHome();
    }
    /// The place beside the first tank is still empty.
    void chooseHelper() {
        CWindowManager::getInstance().openWindow(WindowId::STATION_DETAIL_WINDOW, stageAt(1));
        tap("frmTankIcon0");
        // The first row of the list is taken, so at least one tank must be free to help.
        // buildTank() has to come before.
        run.tap(*run.find<List>("lstTank")->row(0));
        tap("btnSure");
        wait("the helper", [] { return !TankInstanceTool::getAssistTankList().empty(); });
        shoot("helper");
        goHome();
    }
    void raiseGrade() {
        CWindowManager::getInstance().openWindow(WindowId::UI_TANK_INFO, tank().m_tankUuid);
        tap("btnUpgrade");
        wait("the grade", [&] { return isOpen(WindowId::TANK_UPGRADE_SUCCESS); });
        shoot("first-grade");
        tap("btnClose");
        seeTheFilm();
        goHome();
    }
    void openChest() {
        go("btnChest", "btnSingleBuy");
        shoot("chests");
        tap("btnSingleBuy");
        wait("what is in the chest", [&] { return run.shows("btnConfirm"); });
        shoot("chest");
        // The lucky ones get a tank, and confirm that they have seen it.
        if (CWindowManager::getInstance().isWindowOpened(WindowId::GET_NEW_TANK)) tap("btnConfirm");
        tap("btnCancel");
        goHome();
    }
    void readMail() {
        go("btnEmail", "lstMail");
        run.tap(*run.find<List>("lstMail")->row(0));
        run.step(600);
        shoot("mail");
        const i32 gold = character.gold, cash = character.cash;
        tap("btnGetAward");
        // The attachment may hold either of the two, so their sum is watched.
        wait("the attachment", [&] { return character.gold + character.cash > gold + cash; });
        goHome();
    }
    /// One for each day: three victories.
    void claimQuest() {
        if (!run.shows("btnDailyAct")) tap("btnExpand");
        go("btnDailyAct", "btnGetReward");
        shoot("quests");
        // The text of the whole list is kept, and any change in it after the touch is taken as the
        // answer.
        const std::string before = run.text("lstQuest");
        tap("btnGetReward");
        wait("the reward", [&] { return run.text("lstQuest") != before; });
        goHome();
    }
    /// What the other stages of the hour bring, until everything is open.
    void growUp() {
        constexpr u32 OPEN_ALL = BuildOpenDefine::CHAR_LEVEL_PVP;
        // Starts below zero by what the present level already has. At level 5 with 30 gained,
        // needs of 100 and 120 and a goal of 7, it comes to -30 + 100 + 120 = 190, which just
        // reaches that level.
        i32 missing = -character.curExp();
        for (u32 level = character.level; level < OPEN_ALL; ++level)
            missing += CharLevelTool::getUpgradeNeedExp(level);
        Quartermaster(player()).addExperience(missing);
        wait("the next level", [&] { return character.level >= OPEN_ALL && run.shows("lblNewThew"); });
        shoot("grown-up");
        goHome();
    }
    void climbLadder() {
        go("btnPvp", "btnSinglePair");
        shoot("hall");
        tap("btnSinglePair");
        fight(GameState::PVP_RESULT, "ladder");
        goHome();
    }
    void challenge() {
        go("btnChallenge", "frmEnemy3");
        shoot("arena");
        tap("btnChallenge");
        tap("btnConfirm");
        waitFor(GameState::BATTLE);
        // Nobody steers or taps in the arena. The test only waits, ten times as long as usual,
        // until the result is there.
        constexpr i64 WHOLE_BATTLE = 200'000;
        wait(
            "the arena", [] { return GameViewData::getGameState() == GameState::CHALLENGE_RESULT; },
            WHOLE_BATTLE);
        shoot("arena-result");
        if (run.shows("btnConfirm")) tap("btnConfirm");
        tap("btnContinue");
        goHome();
    }
    void sayHello() {
        tap("btnToggle");
        run.tap("txtInput");
        run.type("大家好！");
        run.press(Key::ENTER);
        // The words have to come back in the list of the chat; having typed them is not enough.
        wait("the own words",
             [&] { return run.text("lstChatContent").find("大家好！") != std::string::npos; });
        shoot("chat");
        tap("btnToggle");
    }

private:
    int m_pictures = 0, m_pieces = 0;
};

TEST_F(FirstHour, OwnDeedsBringAPieceASecondTankAndAGrade) {
    arrive();
    learn();
    careForTank();
    raiseSkill(3);
    for (const u32 chapter : {1, 2})
        for (const u32 mapId : MapTool::getMapsIdByChapter(chapter, CITY_TYPE::CITY_TRUNK)) {
            // Asked before every stage, so no battle is fought once the tank has all pieces. The
            // break leaves only the inner loop, and in the second chapter it comes at once.
            if (TankInstanceTool::hasAllEquip(tank())) break;
            winOnceAt(mapId);
            claimMainQuests();
            // Comes after the quests, so that whatever they give can be put on before the next
            // stage.
            careForTank();
        }
    buildTank("白鸽");
    chooseHelper();
    raiseGrade();
}

TEST_F(FirstHour, FromTheLoginToAFriendlyWord) {
    arrive();
    learn();
    go("btnPve", "imgStation0");
    // Still closed here, so that winStage(1) can show that the victory is what opens it.
    EXPECT_FALSE(MapTool::isMapOpend(stageAt(2)));
    winStage(1);
    goHome();
    improveTank();
    go("btnPve", "imgStation0");
    winStage(2);
    sweepStage(0);
    goHome();
    openChest();
    claimQuest();
    readMail();
    growUp();
    climbLadder();
    challenge();
    sayHello();

    // Kept after the last step that could change it, to be compared when the guest returns.
    const i32 gold = character.gold;
    comeBack("second");
    EXPECT_EQ(character.level, 1U);
    comeBack();
    // Must be exactly this level: growUp() just reaches it, and the ladder and arena after it may
    // not bring another.
    EXPECT_EQ(character.level, BuildOpenDefine::CHAR_LEVEL_PVP);
    EXPECT_EQ(character.gold, gold);
}

}  // namespace
}  // namespace kv
