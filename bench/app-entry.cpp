/*
 * Measures the longest frame while a battle loads and while it begins, each as a counter beside
 * the benchmark's own time. Both benchmarks build an `Entry`, which reads the tables, loads what
 * battles share and prepares the battle model before the timed loop starts. Then they exchange the
 * screen on the stage and turn the main loop by hand. Files come in the background, so the loops
 * go on until `isBackgroundBusy()` says no.
 */
#include <benchmark/benchmark.h>
#include <thread>

#include "Frames.h"
#include "app/tables/GameTables.h"
#include "battle/BattleView.h"
#include "battle/loading/BattleLoadingView.h"
#include "battle/model/BattleModel.h"
#include "battle/model/TankModel.h"
#include "battle/preload/BattleLoadCommon.h"
#include "core/GUITools.h"
#include "platform/io/Background.h"
#include "platform/io/Device.h"
#include "player/tables/MapTables.h"
#include "protocol/MatchMessages.h"
#include "protocol/TankCodes.h"

namespace kv {
namespace {

/// A player who is about to fight, with what all battles share.
struct Entry : Frames {
    // The one screen that is on the stage now; null before the first `enter` and after `leave`.
    std::shared_ptr<Node> screen;

    Entry() {
        // Must come first: the folders of pictures and the game tables are both looked up by this
        // path.
        device().facts.packageFolder = KV_SOURCE_DIR "/build/app";
        setPictureFolders({device().facts.packageFolder});
        // What comes back are the paths of tables that couldn't be had. They are only printed, and
        // the setup goes on without them.
        for (const std::string& path : readGameTables(device().facts.packageFolder))
            std::fprintf(stderr, "no game table %s\n", path.c_str());
        // One for the whole program, though each benchmark makes its own `Entry`; `load()` is
        // called for each of them.
        static BattleLoadCommon common;
        common.load();
        waitForFiles();
        BattleModel::getInstance().initBattleModel(
            {.m_nMapId = MapTempletData::DEFAULT_MAP_ID(), .m_type = ROOM_TYPE::ROOM_PVP});
    }
    ~Entry() { leave(); }

    // Turns a frame before it first asks, so that work which only a frame sets off is waited for,
    // too. The pause leaves the processor to the background threads.
    void waitForFiles() {
        do {
            frame();
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
        } while (isBackgroundBusy());
    }
    // Empties the member before the screen is released, so a second call, as from the destructor,
    // doesn't release the same screen twice.
    void leave() { GUITools::releaseChild(std::exchange(screen, nullptr)); }
    template <class Screen>
    void enter() {
        // The old screen goes before the new one is made, so two are never held here at once.
        leave();
        screen = std::make_shared<Screen>();
        stage()->addAt(screen, 0);
    }
};

/// No frame may take longer than 50 ms.
void loadingABattle(benchmark::State& state) {
    Entry entry;
    f64 longest = 0;
    for (auto _ : state) {
        entry.leave();
        // Otherwise a later iteration could find in the pools what an earlier one has loaded, and
        // would measure less.
        ResourcesPools::instance().release();
        // Entering is part of the first of 60 frames. The loop below adds at least 60 more, and
        // looks for background work only after each 60.
        longest = std::max(longest, entry.longestFrame([&] { entry.enter<BattleLoadingView>(); }));
        do
            longest = std::max(longest, entry.longestFrame([] {}));
        while (isBackgroundBusy());
    }
    state.counters["longest ms"] = longest;
}
// The number of iterations is fixed, as each one takes many frames; without it the library would
// choose one.
BENCHMARK(loadingABattle)->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond)->Iterations(3);

/// No frame may take longer than 25 ms.
void beginningABattle(benchmark::State& state) {
    Entry entry;
    f64 longest = 0;
    for (auto _ : state) {
        entry.enter<BattleLoadingView>();
        // The files must be there before the battle opens, or loading would count as part of its
        // beginning.
        entry.waitForFiles();
        const f64 first = entry.longestFrame([&] { entry.enter<BattleView>(); });
        // The player's own tank comes a second after the view, so that the two costs fall into
        // different frames and neither hides the other.
        const f64 second = entry.longestFrame([] {
            TankModel::getInstance().initSelfTankInfo({.m_selfData = {.m_tankObjId = {1, 0},
                                                                      .m_leadTankId = {1, 0},
                                                                      .m_tpltId = 100010,
                                                                      .m_x = 600,
                                                                      .m_y = 600,
                                                                      .m_hp = 9,
                                                                      .m_maxHp = 9,
                                                                      .m_iSpeed = 120,
                                                                      .m_iFire = 1000},
                                                       .m_skillVec = {{105, SKILL_SLOT::SSLOT_STUNT}}});
        });
        longest = std::max({longest, first, second});
    }
    state.counters["longest ms"] = longest;
}
BENCHMARK(beginningABattle)->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond)->Iterations(3);

}  // namespace
}  // namespace kv

BENCHMARK_MAIN();
