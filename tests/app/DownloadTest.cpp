/*
 * Takes a game without its resources through the download, from the choice of quality over the
 * progress to the button that enters the game.
 */
#include <gtest/gtest.h>

#include "app/GameRun.h"
#include "shell/loading/LoadingParts.h"

namespace kv {
namespace {

TEST(DownloadTest, FromAnEmptyFolder) {
    GameRun run({.isDevelopment = false});
    run.start();
    ASSERT_TRUE(run.untilShown("btnResMode"));
    run.shoot("download-quality");
    run.tap("btnResMode");
    run.shoot("download-tip");
    run.step(2500);
    run.tap("rbtnFHD");
    run.shoot("download-quality2");
    run.tap("btnResMode");
    ASSERT_TRUE(run.untilShown("cbInit"));
    run.shoot("download-choose");
    run.tap("btnStart");
    ASSERT_TRUE(run.untilShown("cpPercent"));
    ASSERT_TRUE(run.until([&] { return !run.find<DownloadTip>("lblDownloadTip")->text().empty(); }));
    run.step(30);
    run.picture("download-progress");
    // The question about cancelling is left unanswered. The download has to finish behind it all
    // the same.
    run.tap("btnCancel");
    run.shoot("download-ask");
    ASSERT_TRUE(run.untilShown("btnEnterGame"));
    run.shoot("download-done");
}

}  // namespace
}  // namespace kv
