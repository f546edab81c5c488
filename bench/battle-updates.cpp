// Measures how long battles load, and what an update with sixty movers costs.
#include <chrono>
#include <thread>

#include "Benchmarks.h"
#include "app/tables/GameTables.h"
#include "battle/BattleTool.h"
#include "battle/map/Passage.h"
#include "battle/model/AINpcModel.h"
#include "battle/model/BattleModel.h"
#include "battle/model/BattleObjectTool.h"
#include "battle/model/MapModel.h"
#include "battle/notices/BattleNotices.h"
#include "battle/preload/BattleLoadManager.h"
#include "battle/scene/BattleScene.h"
#include "battle/tables/SkillTables.h"
#include "net/NetMsg.h"
#include "platform/base/Turn.h"
#include "platform/display/Stage.h"
#include "platform/io/Device.h"
#include "platform/motion/Clock.h"
#include "player/tables/MapTables.h"
#include "protocol/MatchMessages.h"

namespace kv {
namespace {

void readTables() {
    device().facts.packageFolder = KV_SOURCE_DIR "/build/app";
    // Being static, the tables are read once for the whole program, though several benchmarks come
    // through here. Missing ones are only named on stderr, and the run goes on.
    static const auto missing = readGameTables(device().facts.packageFolder);
    for (const std::string& path : missing)
        std::fprintf(stderr, "no game table %s\n", path.c_str());
}

/// From the battle's start on the server until all its files are there.
void load() {
    BattleLoadManager loader;
    bool isDone = false;
    // Listening begins before `load()`, so that an end which comes during that call isn't missed.
    // The listener writes to the local `isDone`, which is why it is declared after it and goes
    // away first.
    const auto complete = loader.LOAD_COMPLETE.listen([&] { isDone = true; });
    loader.load();
    while (!isDone) {
        // No game time passes while loading; the turns are run only so that finished work can be
        // handed over.
        clock().advance(0);
        endTurn();
        // Sleeping leaves the processor to the threads that load. It takes hardly any CPU time, so
        // both load benchmarks measure real time instead.
        std::this_thread::sleep_for(std::chrono::microseconds(50));
    }
}

void beginBattle() {
    readTables();
    BattleModel::getInstance().initBattleModel(
        {.m_nMapId = MapTempletData::DEFAULT_MAP_ID(), .m_type = ROOM_TYPE::ROOM_PVP});
}

void loadFirstBattle(benchmark::State& state) {
    beginBattle();
    for (auto _ : state) {
        state.PauseTiming();
        // Emptied before every round, outside the measured time, so that each load starts without
        // the pictures of the one before.
        ResourcesPools::instance().release();
        state.ResumeTiming();
        load();
    }
}
BENCHMARK(loadFirstBattle)->UseRealTime()->Unit(benchmark::kMillisecond)->Iterations(5);

/// Has to take less than a quarter of the first one's time.
void loadNextBattleOnTheSameMap(benchmark::State& state) {
    beginBattle();
    // This load isn't measured. It fills the pools, and nothing empties them afterwards, so the
    // loop measures loads that find their files already there.
    load();
    for (auto _ : state)
        load();
}
BENCHMARK(loadNextBattleOnTheSameMap)->UseRealTime()->Unit(benchmark::kMillisecond)->Iterations(5);

constexpr u32 MOVERS = 60;

// The packets and the opponents in the model both take their ids from here; otherwise the steps
// would name nobody.
UINT64 moverId(u32 number) {
    return BattleObjectTool::getObjectId(BattleObjectType::TYPE_AI_NPC, number);
}

/// What an update with that many steps says: each opponent goes one step to the right, or back again.
SyncSceneData steps(bool isBack) {
    SyncSceneData scene;
    // A step is told by the place where it begins. Going out, a mover starts at x = 200 and heads
    // right; going back, it starts at 200 + GRID_EDGE and heads left. The rows are 10 apart, so
    // mover 59 is at y = 790.
    for (u32 i = 0; i < MOVERS; ++i)
        scene.m_moveVec.push_back(
            {.m_objId = moverId(i),
             .m_x = static_cast<i16>(200 + isBack * GRID_EDGE),
             .m_y = static_cast<i16>(200 + 10 * i),
             .m_direction = static_cast<u8>(isBack ? DirectionType::LEFT : DirectionType::RIGHT),
             .m_speed = 120});
    return scene;
}

struct Link : CNetConnection {
    Link() : CNetConnection(GATE_SERVER) {}
    // Hands over a finished packet as if it had come from the server, so no socket is needed.
    void hear(const Packet& packet) { dispatch(packet); }
};

/// Only what is read from the line: the least that an update can cost.
void readSceneUpdate(benchmark::State& state) {
    const Packet packet = buildPacket(steps(false));
    for (auto _ : state) {
        // A new scene each time, so that the memory for its sixty moves is part of the cost.
        SyncSceneData scene;
        WireReader reader(packetBody(packet));
        if (!readFromStream(reader, scene) || scene.m_moveVec.size() != MOVERS)
            state.SkipWithError("unreadable");
        benchmark::DoNotOptimize(scene.m_moveVec.data());
        benchmark::ClobberMemory();
    }
}
BENCHMARK(readSceneUpdate)->Unit(benchmark::kMicrosecond);

/// Has to stay below 100 microseconds.
void applySceneUpdate(benchmark::State& state) {
    beginBattle();
    load();
    const auto link = std::make_shared<Link>();
    NetMsg::connect = link;
    const auto stage = Stage::make(1920, 1080);
    const auto scene = std::make_shared<BattleScene>();
    stage->add(scene);
    {
        // The inner block ends the notices before the scene is released, for they hold its field.
        const BattleNotices notices(scene->field());
        const u32 opponent = AINpcData::getAllTemplet().front()->nTemplateId;
        // No place is given here: the first packet brings x and y for each of them.
        for (u32 i = 0; i < MOVERS; ++i)
            AINpcModel::getInstance().addNpc(
                {.m_objId = moverId(i), .m_tplId = opponent, .m_hp = 9, .m_maxHp = 9});
        // Both packets are built before the loop, so building costs nothing there. Taking them in
        // turn keeps everybody within one step of the start, however many rounds there are.
        const Packet there = buildPacket(steps(false)), back = buildPacket(steps(true));
        bool isBack = false;
        for (auto _ : state) {
            link->hear(isBack ? back : there);
            isBack = !isBack;
            state.PauseTiming();
            clock().play(250);  // the steps are made before the next update
            state.ResumeTiming();
        }
        // `isBack` has already been turned for the next round. After one update it is true, and
        // mover 0 has to stand at 200 + GRID_EDGE; after two it is false, and it has to be back at
        // 200.
        const i32 expected = isBack ? 200 + GRID_EDGE : 200;
        if (scene->actors().getAINpc(moverId(0))->place().x != expected) state.SkipWithError("nobody moves");
    }
    scene->release();
    scene->removeFromParent();
    NetMsg::connect.reset();
    BattleTool::releaseBattleModel();
}
BENCHMARK(applySceneUpdate)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace kv

int main(int count, char** words) {
    // The first limit is a share of another benchmark's time: if `loadFirstBattle` takes 400 ms,
    // the next load has 100. The other is in the benchmark's own unit, microseconds.
    return kv::runBenchmarks(
        count, words,
        {{"loadNextBattleOnTheSameMap", 0.25, "", "loadFirstBattle"}, {"applySceneUpdate", 100}});
}
