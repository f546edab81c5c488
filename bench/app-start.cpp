#include <benchmark/benchmark.h>
#include <filesystem>

#include "DrawnGame.h"

namespace kv {
namespace {

/// What the way to the login can't do without: its pictures are decoded.
void decodeTheLogin(benchmark::State& state) {
    for (auto _ : state)
        for (const auto& file :
             std::filesystem::directory_iterator(KV_SOURCE_DIR "/build/app/res/zh_CN/UI/ui_1920x1080/login"))
            benchmark::DoNotOptimize(decodePicture(readFile(file.path()).value_or("")));
}
BENCHMARK(decodeTheLogin)->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond);

/// From the program's first moment to the complete login, which may take 0.8 s, and on to the home screen. No
/// frame may take longer than 50 ms.
void startTheGame(benchmark::State& state) {
    for (auto _ : state) {
        DrawnGame game;
        game.frame([&] { game.run().start(); });
        game.playUntil(GameState::LOGIN);
        game.playUntil([&] { return !game.run().stage()->isPictureLate(); });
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
        state.ResumeTiming();
    }
}
BENCHMARK(startTheGame)->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond)->Iterations(1);

}  // namespace
}  // namespace kv

BENCHMARK_MAIN();
