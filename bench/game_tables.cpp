// Measures how long all game tables take at the start, beside their XML alone.
#include <pugixml.hpp>

#include "Benchmarks.h"
#include "app/tables/GameTables.h"
#include "core/GlobalData.h"
#include "platform/io/Files.h"
#include "platform/motion/Clock.h"
#include "resources/ResourceNeeds.h"
#include "resources/load/Inflate.h"
#include "resources/tables/PreloadTempletFromDat.h"

namespace kv {
namespace {

void usePackedFile() {
    resourceNeeds().gameTables = gameTables();
    GlobalData::localResourceRootFolder = KV_SOURCE_DIR "/build/server";
    ResPath::dataName = "tables.dat";
}

/// All tables from the packed file, as at the start of the game. May take 50 ms.
void fillGameTables(benchmark::State& state) {
    usePackedFile();
    for (auto _ : state) {
        PreloadTempletFromDat loader;
        bool isDone = false;
        const auto done = loader.loadComplete.listen([&] { isDone = true; });
        const auto failed = loader.loadFail.listen([&] {
            state.SkipWithError("build the target \"tables\" first");
            isDone = true;
        });
        loader.loadAll();
        while (!isDone)
            clock().advance(1);
    }
}
BENCHMARK(fillGameTables)->Unit(benchmark::kMillisecond)->UseRealTime();

/// The same bytes, only unpacked and parsed.
void parseTheirXml(benchmark::State& state) {
    usePackedFile();
    const auto packed = readFile(ResPath::XML_PACK_FILE()).value_or("");
    for (auto _ : state) {
        const std::string records = inflateWhole(packed).value_or("");
        for (std::size_t at = 0; at + 6 < records.size();) {
            std::size_t length = 0;
            for (std::size_t i = 2; i < 6; ++i)
                length = length << 8 | static_cast<u8>(records[at + i]);
            pugi::xml_document document;
            benchmark::DoNotOptimize(document.load_buffer(records.data() + at + 6, length));
            at += 6 + length;
        }
    }
}
BENCHMARK(parseTheirXml)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace
}  // namespace kv

int main(int count, char** words) {
    return kv::runBenchmarks(count, words, {{"fillGameTables", 50}});
}
