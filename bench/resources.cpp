// Measures how packs are unpacked, beside a copy of their files, and whether pictures hold a frame up.
#include <algorithm>
#include <chrono>
#include <filesystem>
#include <random>
#include <thread>
#include <unistd.h>

#include "Benchmarks.h"
#include "platform/io/Files.h"
#include "platform/motion/Clock.h"
#include "resources/cache/ResourcesPools.h"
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

/// Lets frames pass, one every 16 ms, until something is over.
class Turns {
public:
    void playUntil(const bool& isOver) {
        using namespace std::chrono;
        while (!isOver) {
            const auto start = steady_clock::now();
            clock().advance(16);
            const auto took = duration<f64, std::milli>(steady_clock::now() - start);
            m_longest = std::max(m_longest, took.count());
            if (took < 16ms && !isOver) std::this_thread::sleep_for(16ms - took);
        }
    }
    void tell(benchmark::State& state) const { state.counters["longest frame in ms"] = m_longest; }

private:
    f64 m_longest = 0;
};

/// No frame may take longer than 50 ms.
void expandThePack(benchmark::State& state) {
    const std::string& folder = files().folder;
    Turns turns;
    for (auto _ : state) {
        state.PauseTiming();
        fs::remove_all(folder + "/to");
        state.ResumeTiming();
        bool isOver = false;
        ExpendResPackProxy expansion;
        const auto end = expansion.COMPLETE.listen([&] { isOver = true; });
        expansion.expend({.name = "pack", .file = folder + "/pack", .folder = folder + "/to/"});
        turns.playUntil(isOver);
    }
    countBytes(state);
    turns.tell(state);
}
BENCHMARK(expandThePack)->UseRealTime()->Unit(benchmark::kMillisecond);

/// Sheets of a battle, which are noisy and therefore slow to decode.
const std::vector<std::string>& textures() {
    static const std::vector<std::string> paths = [] {
        constexpr int SIZE = 1024;
        std::vector<std::string> made;
        std::minstd_rand random;
        for (int i = 0; i < 12; ++i) {
            Pixels noise{SIZE, SIZE, std::vector<u8>(SIZE * SIZE * 4)};
            for (auto& byte : noise.data)
                byte = static_cast<u8>(random() >> 8);
            savePicture(noise, made.emplace_back(files().folder + "/" + std::to_string(i) + ".atf"));
        }
        return made;
    }();
    return paths;
}

/// What a frame would take that decodes a picture itself.
void decodeATexture(benchmark::State& state) {
    const std::string file = readFile(textures()[0]).value_or("");
    for (auto _ : state)
        benchmark::DoNotOptimize(decodePicture(file));
}
BENCHMARK(decodeATexture)->UseRealTime()->Unit(benchmark::kMillisecond);

/// The cache decodes beside the game: no frame waits for a picture.
void fillTheCache(benchmark::State& state) {
    Turns turns;
    auto& pools = ResourcesPools::instance();
    const auto& paths = textures();  // made before the time is taken
    for (auto _ : state) {
        pools.reset();
        std::size_t count = 0;
        bool isOver = false;
        Subscriptions requests;
        for (const auto& path : paths)
            requests +=
                pools.loadTexture(path, [&](const std::string&) { isOver = ++count == paths.size(); });
        turns.playUntil(isOver);
    }
    turns.tell(state);
}
BENCHMARK(fillTheCache)->UseRealTime()->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace kv

int main(int count, char** words) {
    return kv::runBenchmarks(count, words,
                             {{"expandThePack", 2, "", "copyTheFiles"},
                              {"expandThePack", 50, "longest frame in ms"},
                              {"fillTheCache", 50, "longest frame in ms"}});
}
