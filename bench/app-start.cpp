// Measures the way from the start of the program to its login, and on to the home screen.
#include <filesystem>

#include "Benchmarks.h"
#include "DrawnGame.h"

namespace kv {
namespace {

/// What the way to the login can't do without: its pictures are decoded.
void decodeTheLogin(benchmark::State& state) {
    // Each round lists the folder, reads every file in it and decodes it, so listing and reading
    // count along with the decoding. A file that can't be read goes to the decoder as empty data.
    for (auto _ : state)
        for (const auto& file :
             std::filesystem::directory_iterator(KV_SOURCE_DIR "/build/app/res/zh_CN/UI/ui_1920x1080/login"))
            benchmark::DoNotOptimize(decodePicture(readFile(file.path()).value_or("")));
}
BENCHMARK(decodeTheLogin)->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond);

void startTheGame(benchmark::State& state) {
    for (auto _ : state) {
        DrawnGame game;
        game.frame([&] { game.run().start(); });
        game.playUntil(GameState::LOGIN);
        // The state alone isn't enough: the clock goes on until no picture of the stage is late
        // any more.
        game.playUntil([&] { return !game.run().stage()->isPictureLate(); });
        // The benchmark's own time ends here; the way on to the home screen is told only by the
        // counters.
        state.PauseTiming();
        state.counters["seconds to login"] = game.secondsShown();
        state.counters["longest ms to login"] = game.takeLongestFrame();
        game.run().tap("btnGuestLogin");
        game.playUntil([&] { return game.run().shows("btnConfirm"); });
        game.run().tap("btnConfirm");
        game.playUntil(GameState::CREATE_CHAR);
        game.run().tap("txtCharName");
        game.run().type("铁甲");
        game.run().tap("btnCreateChar");
        game.playUntil(GameState::MAIN);
        state.counters["longest ms to home"] = game.takeLongestFrame();
        game.playUntil([] { return !isBackgroundBusy(); });
        // The value is dropped, so that the next reading is about the 120 quiet frames and not
        // about the arrival.
        game.takeLongestFrame();
        game.playFor(120);
        state.counters["longest ms at home"] = game.takeLongestFrame();
        // The timer has to run again before the round ends. The game is taken down after this, so
        // that is timed as well.
        state.ResumeTiming();
    }
}
BENCHMARK(startTheGame)->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond)->Iterations(1);

}  // namespace
}  // namespace kv

int main(int count, char** words) {
    return kv::runBenchmarks(count, words,
                             {{"startTheGame", 0.8, "seconds to login"},
                              {"startTheGame", 50, "longest ms to login"},
                              {"startTheGame", 50, "longest ms to home"},
                              {"startTheGame", 25, "longest ms at home"}});
}
