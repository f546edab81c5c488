#include <benchmark/benchmark.h>

#include "app/tables/GameTables.h"
#include "platform/io/Files.h"
#include "practice/battle/Battle.h"
#include "practice/battle/Reinforcements.h"

namespace kv {
namespace {

constexpr const char* PACKAGE = KV_SOURCE_DIR "/build/app";
constexpr u32 MAP = 700;  // wide and open

/// Twelve tanks and forty opponents in the thick of it.
std::unique_ptr<field::Battle> crowdedBattle(const MapTemplet& row, const MapContent& map, u32 seed) {
    BattleSetup setup{.mapId = MAP, .roomType = ROOM_TYPE::ROOM_PVP, .seed = seed};
    for (u32 i = 0; i < 12; ++i)
        setup.members.push_back(
            {.accountId = i + 1,
             .camp = i % 2 ? CAMP_TYPE::CAMP_A : CAMP_TYPE::CAMP_B,
             .tanks = {{.m_tpltId = 100010, .m_level = 60, .m_star = 1, .m_equipVec = std::vector<u32>(6)}},
             .isComputer = true});
    auto battle = std::make_unique<field::Battle>(setup, row, map, [](u32, const Packet&) {});
    for (i32 i = 0; i < 40; ++i)
        field::addOpponent(battle->world(), 1 + i % 2, {300 + i * 30, 500},
                           i % 2 ? CAMP_TYPE::CAMP_A : CAMP_TYPE::CAMP_B);
    for (int tick = 0; tick < 24 * 5; ++tick)
        battle->tick();
    return battle;
}

/// Ten such battles move on by one tick. They have a 24th of a second for it: "cores" is the share that it
/// takes.
void tenBattles(benchmark::State& state) {
    const auto missing = readGameTables(PACKAGE);
    const auto* row = MapTempletData::getTemplet(MAP);
    MapContent map;
    if (!missing.empty() || !row ||
        !readMap(readFile(PACKAGE + std::string("/res/zh_CN/map/") + row->szFileName).value_or(""), map))
        return state.SkipWithError("build the targets \"tables\" and \"maps\" first");
    map.gameSecond = 1'000'000;
    map.killNum = 0;
    std::vector<std::unique_ptr<field::Battle>> battles;
    for (u32 seed = 0; seed < 10; ++seed)
        battles.push_back(crowdedBattle(*row, map, seed));
    std::size_t shots = 0;
    for (auto _ : state)
        for (const auto& battle : battles) {
            battle->tick();
            shots += battle->world().shots.size();
        }
    const f64 ticks = f64(state.iterations());
    state.counters["cores"] =
        benchmark::Counter(ticks / 24, benchmark::Counter::kIsRate | benchmark::Counter::kInvert);
    state.counters["shots"] = f64(shots) / ticks / 10;
}
BENCHMARK(tenBattles)->Unit(benchmark::kMicrosecond)->Iterations(24 * 20);

}  // namespace
}  // namespace kv

BENCHMARK_MAIN();
