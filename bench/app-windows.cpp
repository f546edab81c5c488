// Measures the longest frame of every window and screen while it opens. Words of the command line choose
// among them: "UI_BAG".
#include "DrawnGame.h"
#include "Limits.h"
#include "app/AllWindows.h"

namespace kv {
namespace {

/// Long enough for the answers of the server, and for what is decoded beside the game.
f64 longestFrameOf(DrawnGame& game, const Opening& opening) {
    constexpr int FRAMES = 60;
    game.takeLongestFrame();
    game.frame(opening.open);
    game.playFor(FRAMES);
    game.playUntil([] { return !isBackgroundBusy(); });
    game.playFor(FRAMES);
    return game.takeLongestFrame();
}

}  // namespace
}  // namespace kv

int main(int count, char** words) {
    using namespace kv;
    const std::vector<std::string> chosen(words + 1, words + count);
    DrawnGame game;
    if (!game.run().goHomeAs("rich")) return 1;
    game.playFor(60);
    game.playUntil([] { return !isBackgroundBusy(); });

    std::vector<std::pair<f64, std::string>> all;
    const auto measure = [&](const std::vector<Opening>& openings) {
        for (const Opening& opening : openings)
            if (chosen.empty() || std::ranges::find(chosen, opening.name) != chosen.end()) {
                all.emplace_back(longestFrameOf(game, opening), opening.name);
                game.frame([] { CWindowManager::getInstance().closeAllOpenedWindow(); });
            }
    };
    measure(allWindows(game.run()));
    measure(allScreens(game.run()));
    std::ranges::sort(all, std::greater());
    Limits limits;
    for (const auto& [milliseconds, name] : all)
        limits.tell(milliseconds, 50, name);
    return limits.end();
}
