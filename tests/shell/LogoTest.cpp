/*
 * Plays the start of the game on a driven stage: first the maker's mark, then the intro movie,
 * then the change to the login state. The fixture counts those changes, so a test sees both that
 * the login comes and that it comes once.
 */
#include <gtest/gtest.h>

#include "core/GUITools.h"
#include "core/GlobalData.h"
#include "core/Send.h"
#include "shell/login/ComLogoView.h"
#include "support/Drive.h"

namespace kv {
namespace {

/// The maker's mark and the intro movie.
class Logo : public testing::Test {
protected:
    Logo() {
        // Checked in the handler, so a change to any other state fails whichever test is running.
        heard = Send::getMessage(MsgType::CHANGE_GAME_STATE, [this](GameState state) {
            EXPECT_EQ(state, GameState::LOGIN);
            ++logins;
        });
    }
    void open(Drive& drive) {
        setPictureFolders({KV_SOURCE_DIR "/build/app"});
        Define::setStageSize(i32(drive.stage()->width()), i32(drive.stage()->height()));
        drive.stage()->add(view = std::make_shared<ComLogoView>());
    }
    bool isMoviePlaying(Drive& drive) const { return drive.shows("movie"); }

    std::shared_ptr<ComLogoView> view;
    int logins = 0;
    Subscription heard;
};

TEST_F(Logo, TheMovieFillsTheStageAndLeadsToTheLogin) {
    struct Case {
        int width, height;
        Point place;
        f64 scale;
    };
    // The smaller ratio wins, so the whole movie of 1138 by 640 is seen, centred. For 1280 by 600
    // that is 600 / 640 = 0.9375: the width becomes 1066.9, and half of the remaining 213.1, cut
    // to whole pixels, is 106.
    for (const Case& each : {Case{1280, 600, {106, 0}, 600 / 640.0}, Case{1024, 768, {0, 96}, 1024 / 1138.0},
                             Case{1920, 1080, {0, 0}, 1920 / 1138.0}}) {
        Drive drive(each.width, each.height);
        open(drive);
        drive.tap({300, 300});  // the maker's mark can't be skipped
        drive.step(5000);
        ASSERT_TRUE(isMoviePlaying(drive));
        EXPECT_EQ(logins, 0);
        const auto movie = drive.find("movie");
        EXPECT_EQ(movie->x(), each.place.x);
        EXPECT_EQ(movie->y(), each.place.y);
        EXPECT_DOUBLE_EQ(movie->scaleX(), each.scale);
        GUITools::releaseChild(view);
    }
    Drive drive;
    open(drive);
    drive.step(9400);
    drive.picture("intro-shot");
    drive.step(2000);
    drive.picture("intro-name");
    drive.step(3000);
    EXPECT_EQ(logins, 1);
}

TEST_F(Logo, ATapSkipsTheMovie) {
    Drive drive;
    open(drive);
    drive.step(4200);
    ASSERT_TRUE(drive.shows("skipTip"));
    // The hint goes after a while, but a tap still skips.
    drive.step(3200);
    EXPECT_FALSE(drive.shows("skipTip"));
    EXPECT_EQ(logins, 0);
    drive.tap({30, 30});
    EXPECT_EQ(logins, 1);
}

TEST_F(Logo, WithoutAMovieTheLoginComesAtOnce) {
    Drive drive;
    open(drive);
    // Has to follow open(), which sets the folders itself. No movie is found there.
    setPictureFolders({KV_SOURCE_DIR "/tests"});
    drive.step(200);
    EXPECT_EQ(logins, 1);
}

}  // namespace
}  // namespace kv
