/*
 * Starts the game on a watched device and follows it to the login, to an update notice or to an
 * error box. The fixture installs the device before a test builds its GameRun; tests then change
 * the device's facts, the files of the package or the server's answers, and only after that call
 * start(). What the game asks of the system, such as quitting or opening a page, is recorded in
 * watched, where the tests check it.
 */
#include <gmock/gmock.h>

#include "app/GameRun.h"
#include "core/CLog.h"
#include "core/GameText.h"
#include "core/GlobalData.h"
#include "player/CharModel.h"
#include "shell/LoginModel.h"
#include "support/WatchedDevice.h"

namespace kv {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::StartsWith;

/// The way from the program's first moment to the first screen, with all that can go wrong on it.
struct StartTest : testing::Test {
    std::shared_ptr<WatchedDevice> watched = WatchedDevice::install();

    // Call it after the GameRun is built and before start(), as the tests here do. A failed
    // assertion only leaves this function, not the test that called it.
    void replaceInPackage(const std::string& file, const std::string& content) const {
        const std::string path = watched->facts.packageFolder + "/" + file;
        ASSERT_TRUE(removePath(path));
        ASSERT_TRUE(writeFile(path, content));
    }
};

TEST_F(StartTest, TakesTheConfigurationOfTheServer) {
    GameRun run({.language = "vi_VN"});
    run.start();
    EXPECT_TRUE(run.shows("WaittingFrame"));
    ASSERT_TRUE(run.untilLogin());
    const LoginModel& login = LoginModel::getInstance();
    EXPECT_EQ(login.serverIP, "127.0.0.1");
    // The practice server's port comes from the run itself, so this value can only have reached
    // the model through the configuration.
    EXPECT_EQ(login.serverPort, run.server.port(PracticeLink::Role::LOGIN));
    EXPECT_EQ(login.cpNum, "1");
    EXPECT_EQ(GameText::SYS_8, "Bạn muốn thoát trò chơi?");
    EXPECT_TRUE(watched->isKeptAwake);
    EXPECT_THAT(watched->extensionCalls, ElementsAre());  // no push messages while developing
}

TEST_F(StartTest, WhoTypesAtTheLoginFillsInTheAccount) {
    GameRun run;
    run.start();
    ASSERT_TRUE(run.untilLogin());
    // No field is tapped first: the account field has to have the focus by itself.
    run.type("mei");
    EXPECT_EQ(run.text("txtAccount"), "mei");
}

TEST_F(StartTest, WithoutAServerThePlayerCanOnlyLeave) {
    GameRun run;
    // Leads the game to port 1 of this machine, where the test starts no server, so loading
    // server.cub fails.
    replaceInPackage("res/local.cub",
                     "<a><b><c><serverCubUrl>http://127.0.0.1:1/</serverCubUrl></c></b></a>");
    run.start();
    ASSERT_TRUE(run.untilShown("txtContent"));
    EXPECT_EQ(run.text("txtContent"), "Please check your network, load server.cub fail!");
    EXPECT_EQ(run.text("btnConfirm"), "ok");
    run.shoot("start-failure");
    run.tap("btnConfirm");
    // The device only counts the wish to quit, so the test goes on and can check it.
    EXPECT_EQ(watched->quits, 1);
}

TEST_F(StartTest, DamagedFilesOfThePackageEndInTheSameBox) {
    for (const char* file : {"res/local.cub", "cp.txt"}) {
        GameRun run;
        ASSERT_TRUE(removePath(watched->facts.packageFolder + "/" + file));
        run.start();
        EXPECT_TRUE(run.untilShown("txtContent")) << file;
        // Removes the whole folder, so that the next round doesn't begin with the files this one
        // damaged.
        ASSERT_TRUE(removePath(watched->facts.packageFolder));
    }
}

TEST_F(StartTest, WithoutItsTablesTheGameDoesNotBeginButWithoutAVersionFileItDoes) {
    GameRun run({.isDevelopment = false});
    // An opening bracket alone is no valid XML. For the version file the game puts up with that
    // and goes on to its first view; for the resource list, further down, the same content ends in
    // the error box.
    run.server.http().serve("/version.com.pellomar.korvenhale.cub", [](auto&) { return "<"; });
    run.start();
    EXPECT_TRUE(run.untilShown("GameView"));
    run.quit();
    run.server.http().serve("/resources/res/resConfig.cub", [](auto&) { return "<"; });
    run.start();
    ASSERT_TRUE(run.untilShown("txtContent"));
    run.tap("btnConfirm");
    // Only the tap on the box counts here; run.quit() between the two starts doesn't.
    EXPECT_EQ(watched->quits, 1);
}

TEST_F(StartTest, WithoutTranslationsTheGameSpeaksItsOwnLanguage) {
    GameRun run({.language = "vi_VN"});
    ASSERT_TRUE(removePath(watched->facts.packageFolder + "/res/vi_VN"));
    run.start();
    ASSERT_TRUE(run.untilLogin());
    const auto isComplaint = [](const std::string& line) { return line.starts_with("load mo io error"); };
    // The missing folder is noted in the log six times, but the login is still reached.
    EXPECT_EQ(std::ranges::count_if(CLog::infoList(), isComplaint), 6);
}

TEST_F(StartTest, ANewerVersionIsTheEndOfTheWay) {
    watched->facts.systemText = "Linux phone";
    GameRun run;
    run.server.options().newestVersion = "1.0.1";
    run.start();
    ASSERT_TRUE(run.untilShown("btnConfirm"));
    EXPECT_EQ(run.text("lblUpdateTip"), GameText::APPUPDATE);
    run.shoot("start-update");
    // Tapped twice to show that the box stays after opening the page: each tap opens it once more.
    run.tap("btnConfirm");
    run.tap("btnConfirm");
    ASSERT_EQ(watched->pages.size(), 2U);
    // Only the beginning is compared, as the digits after "0." aren't fixed.
    EXPECT_THAT(watched->pages[0], StartsWith(run.server.http().address("/update?channel=1&noCache=0.")));
    run.pressBack();
    EXPECT_TRUE(run.shows("lblUpdateTip"));
    EXPECT_FALSE(run.shows("GameView"));
}

TEST_F(StartTest, TheChannelStandsInThePackage) {
    struct Case {
        const char *system, *file, *channel;
        bool isDevelopment = false;
    };
    // A "0" in the file leaves the choice to the system: 0 for the desktop, 1 for the iPhone, 2
    // for Linux. Other content is taken as it stands, even with its line break. While developing,
    // the channel is 1 although the file says 7.
    for (const Case& one : {Case{"Desktop", "0", "0"}, Case{"iPhone", "0", "1"}, Case{"Linux", "0", "2"},
                            Case{"Linux", "7\n", "7\n"}, Case{"Linux", "7", "1", true}}) {
        watched->facts.systemText = one.system;
        GameRun run({.isDevelopment = one.isDevelopment});
        replaceInPackage("cp.txt", one.file);
        // The model outlives each run. Without this, the wait below would end at once with the
        // channel of the round before.
        LoginModel::getInstance().cpNum.clear();
        run.start();
        ASSERT_TRUE(run.until([] { return !LoginModel::getInstance().cpNum.empty(); }));
        EXPECT_EQ(LoginModel::getInstance().cpNum, one.channel) << one.system;
        run.quit();
        ASSERT_TRUE(removePath(watched->facts.packageFolder));
    }
}

// Only the overlay goes; the loading behind it continues and still reaches GameView.
TEST_F(StartTest, BackEndsTheWaitingOverlayAndNothingElse) {
    GameRun run;
    run.start();
    ASSERT_TRUE(run.shows("WaittingFrame"));
    run.pressBack();
    EXPECT_FALSE(run.shows("WaittingFrame"));
    EXPECT_TRUE(run.untilShown("GameView"));
}

TEST_F(StartTest, AWindowThatChangesItsSizeKeepsAllInPlace) {
    GameRun run;
    run.start();
    ASSERT_TRUE(run.untilLogin());
    Send::sendMessage(MsgType::COMMON_BEGIN_WAITTING);
    run.step(500);
    run.stage()->setSize(1200, 1000);
    run.turn();
    // The layout is made for 1920 by 1080 and takes the smaller ratio: 1200 / 1920 is 0.625, 1000
    // / 1080 about 0.93. The sign then stands at half the width, 600, and 40 scaled units above
    // the middle, at 500 - 25 = 475.
    EXPECT_DOUBLE_EQ(Define::scale, 0.625);
    const Point middle = Drive::middleOf(*run.find("busy"));
    EXPECT_NEAR(middle.x, 600, 1);
    EXPECT_NEAR(middle.y, 500 - 40 * 0.625, 1);
}

TEST_F(StartTest, GameMastersSeeTheLog) {
    GameRun run;
    run.start();
    ASSERT_TRUE(run.untilLogin());
    EXPECT_FALSE(run.shows("btnLog"));
    CharModel::getInstance().isGM = true;
    // The button follows the model, so a turn has to pass after the flag is set.
    run.turn();
    run.tap("btnLog");
    run.shoot("log");
    EXPECT_THAT(run.text("txtList"), HasSubstr("version.com.pellomar.korvenhale.cub"));
    run.stage()->setSize(960, 540);
    run.turn();
    // At 960 by 540 the scale is 0.5. The frame's corner at 720, 1080 has to meet the lower right
    // corner of the stage, so the log takes up the right side from x = 600 on.
    EXPECT_EQ(run.find("LogFrame")->toStage({720, 1080}), (Point{960, 540}));
    run.press(Key::KEYPAD_MINUS);
    EXPECT_FALSE(run.shows("txtList"));
}

}  // namespace
}  // namespace kv
