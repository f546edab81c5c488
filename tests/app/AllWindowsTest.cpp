#include <gmock/gmock.h>

#include "app/AllWindows.h"
#include "support/Flaws.h"

namespace kv {
namespace {

/// Opens all windows and screens, looks for what can't be read or reached, and leaves a picture of each in
/// build/shots/.
void openAll(const GameRun::Options& options) {
    GameRun run(options);
    ASSERT_TRUE(run.goHomeAs("rich"));
    auto& windows = CWindowManager::getInstance();
    std::vector<Opening> all = allScreens(run);
    std::ranges::move(allWindows(run), std::back_inserter(all));
    for (const Opening& opening : all) {
        SCOPED_TRACE(opening.name);
        opening.open();
        EXPECT_TRUE(run.until([&] { return !run.shows("WaittingFrame"); }));
        const bool isScreen = opening.window == AnyWindow();
        if (isScreen) {  // without what comes up over it by itself
            run.step(500);
            windows.closeAllOpenedWindow();
        }
        run.shoot("window-" + opening.name + "-" + options.language.substr(0, 2));
        std::shared_ptr<const Node> shown = run.game;
        if (!isScreen) shown = windows.getWindow(opening.window);
        if (shown) {
            EXPECT_THAT(Flaws::of(*shown), testing::IsEmpty());
        } else {
            ADD_FAILURE() << "doesn't open";
        }
        windows.closeAllOpenedWindow();
        windows.closeWindow(opening.window);
    }
}

TEST(AllWindowsTest, InChinese) {
    openAll({});
}
TEST(AllWindowsTest, InVietnameseOnASmallScreen) {
    openAll({.language = "vi_VN", .width = 960, .height = 540});
}

}  // namespace
}  // namespace kv
