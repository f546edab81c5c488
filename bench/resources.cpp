#include <algorithm>
#include <benchmark/benchmark.h>
#include <chrono>
#include <filesystem>
#include <thread>
#include <unistd.h>

#include "platform/io/Files.h"
#include "platform/motion/Clock.h"
#include "resources/update/ExpendResPackProxy.h"
#include "resources/update/ResExchangeTool.h"

namespace kv {
namespace {

namespace fs = std::filesystem;

/// A pack like those of a large game: many small files, and some textures.
struct Files {
    const std::string folder = fs::temp_directory_path() / ("korvenhale-bench-" + std::to_string(getpid()));
    std::string pack;

    Files() {
        for (int i = 0; i < 1200; ++i) {
            const std::string path = "zh_CN/" + std::to_string(i % 40) + "/" + std::to_string(i);
            std::string content(i % 30 == 0 ? 2'000'000 : 8'000 + 17 * i, 'x');
            for (std::size_t at = 0; at < content.size(); at += 5)
                content[at] = static_cast<char>(at * 31 + i);
            static_cast<void>(writeFileSoon(folder + "/files/" + path, content));
            ResExchangeTool::writeFileToByteArray(pack, path, folder + "/files/");
        }
        static_cast<void>(writeFileSoon(folder + "/pack", pack));
    }
    ~Files() { fs::remove_all(folder); }
};

Files& files() {
    static Files made;
    return made;
}

void countBytes(benchmark::State& state) {
    state.SetBytesProcessed(state.iterations() * static_cast<i64>(files().pack.size()));
}

/// What unpacking is measured against: it has to be at least half as fast.
void copyTheFiles(benchmark::State& state) {
    const std::string& folder = files().folder;
    for (auto _ : state) {
        state.PauseTiming();
        fs::remove_all(folder + "/to");
        state.ResumeTiming();
        fs::copy(folder + "/files", folder + "/to", fs::copy_options::recursive);
        static_cast<void>(reachDisk(folder));
    }
    countBytes(state);
}
BENCHMARK(copyTheFiles)->UseRealTime()->Unit(benchmark::kMillisecond);

/// No frame may take longer than 50 ms. Here they follow each other after 16.
void expandThePack(benchmark::State& state) {
    using namespace std::chrono;
    const std::string& folder = files().folder;
    f64 longestFrame = 0;
    for (auto _ : state) {
        state.PauseTiming();
        fs::remove_all(folder + "/to");
        state.ResumeTiming();
        bool isOver = false;
        ExpendResPackProxy expansion;
        const auto end = expansion.COMPLETE.listen([&] { isOver = true; });
        expansion.expend({.name = "pack", .file = folder + "/pack", .folder = folder + "/to/"});
        while (!isOver) {
            const auto start = steady_clock::now();
            clock().advance(16);
            const auto took = duration<f64, std::milli>(steady_clock::now() - start);
            longestFrame = std::max(longestFrame, took.count());
            if (took < 16ms && !isOver) std::this_thread::sleep_for(16ms - took);
        }
    }
    countBytes(state);
    state.counters["longest frame in ms"] = longestFrame;
}
BENCHMARK(expandThePack)->UseRealTime()->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace kv

BENCHMARK_MAIN();
