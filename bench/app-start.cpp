#include <algorithm>
#include <benchmark/benchmark.h>
#include <filesystem>

#include "Screen.h"
#include "app/GameRun.h"
#include "platform/display/Canvas.h"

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

/// The game against the practice server, frame by frame, drawn without a graphics card.
class Start {
public:
    Start() {
        background::hasThreads = true;
        m_run.start();
    }
    void playUntil(const std::function<bool()>& condition) {
        while (!condition()) {
            const f64 start = workedMilliseconds();
            m_run.turn(16);
            m_canvas.begin(0x000000);
            m_run.stage()->draw(m_canvas);
            m_canvas.end();
            m_longest = std::max(m_longest, workedMilliseconds() - start);
            m_screen.finish();
        }
    }
    bool isAt(GameState state) const {
        return GameViewData::getGameState() == state && !m_run.shows("WaittingFrame");
    }
    /// Of the game's own thread since the last call.
    f64 takeLongestFrame() { return std::exchange(m_longest, 0); }
    GameRun& run() { return m_run; }

private:
    mutable GameRun m_run;
    Screen m_screen;
    Canvas m_canvas{m_screen.renderer};
    f64 m_longest = 0;
};

/// From the program's first moment to the login, and on to the home screen. No frame may take longer than 50
/// ms.
void startTheGame(benchmark::State& state) {
    for (auto _ : state) {
        Start start;
        start.playUntil([&] { return start.isAt(GameState::LOGIN); });
        state.PauseTiming();
        state.counters["longest ms to login"] = start.takeLongestFrame();
        start.run().tap("btnGuestLogin");
        start.playUntil([&] { return start.run().shows("btnConfirm"); });
        start.run().tap("btnConfirm");
        start.playUntil([&] { return start.isAt(GameState::CREATE_CHAR); });
        start.run().tap("txtCharName");
        start.run().type("铁甲");
        start.run().tap("btnCreateChar");
        start.playUntil([&] { return start.isAt(GameState::MAIN); });
        state.counters["longest ms to home"] = start.takeLongestFrame();
        state.ResumeTiming();
    }
}
BENCHMARK(startTheGame)->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond)->Iterations(1);

}  // namespace
}  // namespace kv

BENCHMARK_MAIN();
