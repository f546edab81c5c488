// Measures what ten crowded battles cost the practice server.

#include "Benchmarks.h"
#include "app/tables/GameTables.h"
#include "battle/map/Flight.h"
#include "platform/io/Files.h"
#include "practice/battle/Battle.h"
#include "practice/battle/Harm.h"
#include "practice/battle/Reinforcements.h"

namespace kv {
namespace {

constexpr const char* PACKAGE = KV_SOURCE_DIR "/build/app";
constexpr u32 MAP = 700;  // wide and open

/// Nobody falls, and the air is as full as it gets: shots from anybody to any place take the place of those
/// that hit.
void keepCrowded(field::World& world) {
    constexpr std::size_t SHOTS = 150;
    for (const auto& vehicle : world.vehicles)
        vehicle->hp = vehicle->values.hp;
    while (world.shots.size() < SHOTS) {
        const auto& shooter =
            world.vehicles[std::size_t(world.dice.between(0, i32(world.vehicles.size()) - 1))];
        const SkillTemplet& gun = *shooter->skills.front().row;
        const CPoint end{world.dice.between(0, world.map.mapWidth),
                         world.dice.between(0, world.map.mapHeight)};
        const i32 speed = flightSpeed(&gun);
        world.shots.push_back(
            {.id = world.newId(BattleObjectType::TYPE_BULLET),
             .attack = field::attackOf(*shooter, gun, 1),
             .start = shooter->place,
             .end = end,
             .place = shooter->place,
             .startedAt = world.now,
             .endsAt = world.now + i64(field::distanceBetween(shooter->place, end)) * 1000 / speed,
             .speed = speed});
    }
}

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
    for (int tick = 0; tick < 24 * 5; ++tick) {
        keepCrowded(battle->world());
        battle->tick();
    }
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
    std::size_t shots = 0, fighters = 0;
    for (auto _ : state)
        for (const auto& battle : battles) {
            state.PauseTiming();
            keepCrowded(battle->world());
            shots += battle->world().shots.size();
            fighters += battle->world().vehicles.size();
            state.ResumeTiming();
            battle->tick();
        }
    const f64 ticks = f64(state.iterations());
    state.counters["cores"] =
        benchmark::Counter(ticks / 24, benchmark::Counter::kIsRate | benchmark::Counter::kInvert);
    state.counters["shots"] = f64(shots) / ticks / 10;
    state.counters["fighters"] = f64(fighters) / ticks / 10;
}
BENCHMARK(tenBattles)->Unit(benchmark::kMicrosecond)->Iterations(24 * 20);

}  // namespace
}  // namespace kv

int main(int count, char** words) {
    return kv::runBenchmarks(count, words, {{"tenBattles", 1, "cores"}});
}
