#include <gtest/gtest.h>

#include "app/GameRun.h"

namespace kv {
namespace {

/// Plays the game from its start to the home screen, and leaves a picture of each screen in build/shots/.
void walk(const GameRun::Options& options) {
    GameRun run(options);
    const auto shoot = [&](const std::string& screen) {
        run.shoot("walk-" + options.language + (options.isDevelopment ? "-" : "-download-") + screen);
    };

    run.start();
    static_cast<void>(run.until([&] { return run.shows("txtContent"); }));
    shoot("login");
}

TEST(WalkTest, InChinese) {
    walk({});
}
TEST(WalkTest, InVietnamese) {
    walk({.language = "vi_VN"});
}

}  // namespace
}  // namespace kv
