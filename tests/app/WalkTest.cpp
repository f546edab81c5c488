/*
 * Drives the whole game through its interface, tapping widgets by name and waiting for the screen
 * or game state that should follow, so each step builds on the one before. The two tests that set
 * isDevelopment to false first pass through the quality, pack and logo screens; after that all
 * runs share one path from the login. Waits sit in ASSERT_TRUE, which leaves walk at once, because
 * the later taps would find no widget to hit.
 */
#include <gtest/gtest.h>

#include "app/GameRun.h"

namespace kv {
namespace {

/// Plays the game from its start to the home screen and the commander's office, and leaves a picture of each
/// screen in build/shots/.
void walk(const GameRun::Options& options) {
    GameRun run(options);
    const auto shoot = [&](const std::string& screen) {
        // For vi_VN without development the login picture is walk-vi_VN-download-login, so runs
        // with and without the download keep their pictures apart.
        run.shoot("walk-" + options.language + (options.isDevelopment ? "-" : "-download-") + screen);
    };
    const auto expectRest = [&] {
        constexpr i64 NOBODY_IS_THERE = 15'000;
        device().deactivated.send();
        run.step(NOBODY_IS_THERE);
        // EXPECT rather than ASSERT, so that a failure still reaches the activated signal below
        // and the walk goes on with an active device.
        EXPECT_TRUE(run.until([&] { return run.isResting(); }));  // a slow machine takes longer
        device().activated.send();
    };

    run.start();
    if (!options.isDevelopment) {
        // In Vietnamese the quality choice is skipped and btnStart comes first; both ways meet
        // again at the wait for btnStart below.
        ASSERT_TRUE(run.untilShown(options.language == "vi_VN" ? "btnStart" : "btnResMode"));
        shoot("quality");
        if (run.shows("btnResMode")) {
            run.tap("rbtnFHD");
            run.tap("btnResMode");
        }
        ASSERT_TRUE(run.untilShown("btnStart"));
        shoot("packs");
        run.tap("btnStart");
        ASSERT_TRUE(run.untilShown("btnEnterGame"));
        shoot("downloaded");
        run.tap("btnEnterGame");
        ASSERT_TRUE(run.untilState(GameState::COM_LOGO));
        run.step(1500);
        run.picture("walk-logo");
    }
    ASSERT_TRUE(run.untilLogin());
    shoot("login");
    expectRest();
    run.tap("btnRegister");
    shoot("register");
    run.tap("btnBack");
    ASSERT_TRUE(run.untilLogin());
    run.tap("btnSelectServer");
    shoot("servers");
    run.tap("btnSvrListClose");

    run.tap("btnGuestLogin");
    shoot("guest");
    run.tap("btnConfirm");
    ASSERT_TRUE(run.untilState(GameState::CREATE_CHAR));
    shoot("commander");
    expectRest();
    run.tap("imgGirl");
    run.tap("txtCharName");
    run.type(options.language == "vi_VN" ? "ThépĐen" : "铁甲先锋");
    shoot("commander-chosen");
    run.tap("btnCreateChar");
    ASSERT_TRUE(run.untilState(GameState::MAIN));
    shoot("home");
    run.tap("btnExpand");
    run.step(500);
    run.tap("btnPackage");
    shoot("bag");
    run.tap("btnBack");
    run.tap("frmPortrait");
    ASSERT_TRUE(run.untilState(GameState::SELF_INFO));
    shoot("office");
    run.tap("btnSystemSet");
    shoot("settings");
    run.tap("btnClose");
    run.tap("btnBack");
    ASSERT_TRUE(run.untilState(GameState::MAIN));
}

TEST(WalkTest, InChinese) {
    walk({});
}
TEST(WalkTest, InVietnamese) {
    walk({.language = "vi_VN"});
}
TEST(WalkTest, FromAnEmptyFolder) {
    walk({.isDevelopment = false});
}
TEST(WalkTest, FromAnEmptyFolderInVietnameseOnASmallWindow) {
    walk({.isDevelopment = false, .language = "vi_VN", .width = 960, .height = 540});
}

}  // namespace
}  // namespace kv
