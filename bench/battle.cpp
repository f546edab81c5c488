// Measures a battle in which everybody shoots, beside a loop that only draws the same pictures.
#include <dlfcn.h>
#include <random>

#include "Benchmarks.h"
#include "Screen.h"
#include "app/tables/GameTables.h"
#include "battle/BattleTool.h"
#include "battle/map/ScrollDefine.h"
#include "battle/model/AINpcModel.h"
#include "battle/model/BattleModel.h"
#include "battle/model/BattleObjectTool.h"
#include "battle/model/MapModel.h"
#include "battle/model/TankModel.h"
#include "battle/preload/BattleFiles.h"
#include "battle/scene/BattleScene.h"
#include "core/GlobalData.h"
#include "core/ResPath.h"
#include "core/Send.h"
#include "platform/base/Turn.h"
#include "platform/display/Canvas.h"
#include "platform/display/Stage.h"
#include "platform/io/Device.h"
#include "platform/io/Files.h"
#include "player/CharModel.h"
#include "player/tables/MapTables.h"

namespace {

/// One picture as the scene had it drawn.
struct Drawn {
    SDL_Texture* texture;
    // Copied, because the caller may use its array again as soon as the call is over. The texture
    // is only pointed to, so a list must be drawn while its textures still exist.
    SDL_Vertex corners[4];
};
std::vector<Drawn> drawn;

}  // namespace

/// The scene's pictures go through here on their way to the graphics card, so that a plain loop can draw the
/// same.
extern "C" int SDL_RenderGeometry(SDL_Renderer* renderer, SDL_Texture* texture, const SDL_Vertex* vertices,
                                  int count, const int* indices, int indexCount) {
    // A function of the program comes before one of the same name in a shared library, so every
    // call from here lands in this one. `RTLD_NEXT` finds the library's own, and being static it
    // is looked up only once.
    static const auto draw =
        reinterpret_cast<decltype(&SDL_RenderGeometry)>(dlsym(RTLD_NEXT, "SDL_RenderGeometry"));
    // Four vertices in a row are taken as one picture; the indices aren't kept. One call with 12
    // vertices gives three entries, at 0, 4 and 8. With 10 vertices there are two, and the last
    // two vertices are left out.
    for (int i = 0; i + 3 < count; i += 4)
        drawn.push_back({texture, {vertices[i], vertices[i + 1], vertices[i + 2], vertices[i + 3]}});
    return draw(renderer, texture, vertices, count, indices, indexCount);
}

namespace kv {
namespace {

// SELF is the player's `charOid` and also the low part of the first tank's id, by which `tick()`
// leaves that tank alone.
constexpr u32 MAP = 116, SELF = 1;
constexpr u32 TANKS = 12, OPPONENTS = 40, SHOTS = 150;

/// Without a graphics card some of the threads draw.
f64 workedByAll() {
    // This clock adds up the CPU time of all threads of the process.
    return workedMilliseconds(CLOCK_PROCESS_CPUTIME_ID);
}

/// Twelve tanks and forty opponents in the middle of a map, all of them on the screen. They drive about, 150
/// shots are always in the air, and every shot that ends hits somebody.
class Crowd {
public:
    Crowd() {
        device().facts.packageFolder = KV_SOURCE_DIR "/build/app";
        Define::setStageSize(1920, 1080);
        GlobalData::scaleInBattle = 1.5;
        if (!readGameTables(device().facts.packageFolder).empty()) return;
        const auto* row = MapTempletData::getTemplet(MAP);
        MapContent map;
        const std::string file =
            device().facts.packageFolder + "/" + (ResPath::MAP_FILE_PATH + row->szFileName);
        if (!readMap(readFile(file).value_or(""), map)) return;
        // The map's block entries are taken out before the model gets it, so the crowd moves on a
        // field without them.
        map.blockInfo.clear();
        MapModel::getInstance().initMap(std::move(map));
        CharModel::getInstance().charOid = SELF;
        BattleModel::getInstance().mapId = MAP;
        BattleModel::getInstance().roomType = ROOM_TYPE::ROOM_PVP;
        isReady = loadPictures();
        // The scene has to be there before `placeAll()` fills the models, and it is kept in
        // `m_scene` because the actors are looked up through it later.
        m_stage->add(m_scene = std::make_shared<BattleScene>());
        placeAll();
    }
    ~Crowd() {
        m_scene->release();
        m_scene->removeFromParent();
        endTurn();
    }

    /// What the server would say.
    void tick() {
        SyncSceneData scene;
        for (const UINT64& id : m_all) {
            const TankActor* actor = m_scene->actors().getTankActor(id);
            // Who is still on the way keeps the step it has; only those who stand get a new one.
            if (!actor || actor->isMoving() || id.lowpart == SELF) continue;  // the own one is steered
            const CPoint at = actor->place();
            const i32 homewards = nearestDirection(MIDDLE.x - at.x, MIDDLE.y - at.y);
            // At x = 1530 an actor is 570 from the middle and is sent home; at 1500 it is 540 away
            // and may go in any of the eight directions. The starting places are all inside these
            // bounds, so nobody is sent home at first.
            const bool isFar = std::abs(at.x - MIDDLE.x) > 560 || std::abs(at.y - MIDDLE.y) > 300;
            m_scene->field().addToMoveList(
                {.m_objId = id,
                 .m_x = static_cast<i16>(at.x),
                 .m_y = static_cast<i16>(at.y),
                 .m_direction = static_cast<u8>(isFar ? homewards : i32(m_random() % 8)),
                 .m_speed = 120});
        }
        while (m_shots.size() >= SHOTS) {
            hit(m_shots.front());
            m_shots.erase(m_shots.begin());
            if (m_shots.size() < SHOTS - 6) break;
        }
        // The list starts empty, so the first tick fires all 150 shots. Later ones only replace
        // what has ended.
        while (m_shots.size() < SHOTS)
            fire();
    }
    /// One turn of the game's loop, without the drawing.
    void turn() {
        // Clock and stage go on by the same 16 ms, about one frame at 60 a second.
        clock().advance(16);
        m_stage->advance(16);
        m_stage->settle();
        endTurn();
    }
    // As a side effect, this fills `drawn` through `SDL_RenderGeometry` above.
    void draw() {
        m_canvas.begin(0x000000);
        m_stage->draw(m_canvas);
        m_canvas.end();
        m_screen.finish();
    }
    /// The same pictures, one after the other.
    void drawPlainly(const std::vector<Drawn>& pictures) {
        // Two triangles make one picture: corners 0, 1, 2 and corners 0, 2, 3, with the diagonal
        // from 0 to 2 in common.
        constexpr int INDICES[] = {0, 1, 2, 0, 2, 3};
        SDL_SetRenderDrawColor(m_screen.renderer, 0, 0, 0, 255);
        SDL_RenderClear(m_screen.renderer);
        // These calls go through the function above too and are added to `drawn`. So `pictures`
        // must never be `drawn` itself, which would grow while it is walked through. It also means
        // that both sides pay for the recording.
        for (const Drawn& picture : pictures)
            SDL_RenderGeometry(m_screen.renderer, picture.texture, picture.corners, 4, INDICES, 6);
        m_screen.finish();
    }

    bool isReady = false;

private:
    static constexpr CPoint MIDDLE{960, 620};

    bool loadPictures() {
        auto& pools = ResourcesPools::instance();
        std::size_t wanted = 0, there = 0;
        // Holds the requests until this method ends. It is declared after the counters because
        // `note` writes to `there`, so the requests go away before what they count in.
        Subscriptions requests;
        const auto note = [&](const std::string&) { ++there; };
        auto files = filesOfBattle();
        for (const BattleFile& file : filesOfAllBattles())
            files.push_back(file);
        for (const char* body : {"hammer", "northwind", "fox", "redfox", "redwolf"})
            files.push_back({ResPath::IMG_TANK_BODY_PATH + body, PreloadBase::SPRITE_SHEET});
        for (const BattleFile& file : files) {
            // Counted for every file and taken back below for a type that nobody loads here;
            // otherwise the wait would be for an answer that can't come.
            ++wanted;
            if (file.type == PreloadBase::SPRITE_SHEET)
                requests += pools.loadSpriteSheet(file.path, note, true);
            else if (file.type == PreloadBase::SKELETON)
                requests += pools.loadSkeletonFactory(file.path, note, true);
            else if (file.type == PreloadBase::IMAGE)
                requests += pools.loadTexture(file.path, note, true);
            else
                --wanted;
        }
        // Waits for all answers, but for no more than 10000 turns of at least 1 ms, some ten
        // seconds. After that it goes on with what is there.
        for (int i = 0; there < wanted && i < 10000; ++i) {
            clock().advance(0);
            endTurn();
            SDL_Delay(1);
        }
        // Whether the crowd is ready hangs on this one atlas, not on the count of files.
        return pools.hasTextureAtlas(ResPath::GAME_UI);
    }

    void placeAll() {
        for (u32 i = 0; i < TANKS + OPPONENTS; ++i) {
            // The first tank stands in the middle, the others in rows of ten, 120 apart, from x =
            // 420 to 1500 and from y = 350 to 900. Number 13 is in column 3 of row 1: x = 420 +
            // 360 = 780, y = 350 + 110 = 460.
            const i16 x = static_cast<i16>(i == 0 ? MIDDLE.x : MIDDLE.x - 540 + i % 10 * 120);
            const i16 y = static_cast<i16>(i == 0 ? MIDDLE.y : MIDDLE.y - 270 + i32(i / 10) * 110);
            // Odd numbers are in one camp and even ones in the other, so both are spread over the
            // whole field.
            const u8 camp = i % 2 ? CAMP_TYPE::CAMP_A : CAMP_TYPE::CAMP_B;
            if (i < TANKS) {
                const TankInfo tank{.m_acctOid = i + 1,
                                    .m_tankObjId = {i + 1, 0},
                                    .m_tpltId = std::array{100010u, 100003u, 100004u}[i % 3],
                                    .m_x = x,
                                    .m_y = y,
                                    .m_hp = 1'000'000,
                                    .m_maxHp = 1'000'000,
                                    .m_iStar = 1,
                                    .m_iCamp = camp,
                                    .m_iSpeed = 120,
                                    .m_name = "player " + std::to_string(i)};
                m_all.push_back(tank.m_tankObjId);
                // The player's own tank goes into the model by another way than the rest.
                if (i == 0)
                    TankModel::getInstance().initSelfTankInfo({.m_selfData = tank});
                else
                    TankModel::getInstance().addOtherTank(tank);
            } else {
                // The numbers go on from the tanks', so opponents have 12 to 51.
                m_all.push_back(BattleObjectTool::getObjectId(BattleObjectType::TYPE_AI_NPC, i));
                AINpcModel::getInstance().addNpc({.m_objId = m_all.back(),
                                                  .m_tplId = 1 + i % 2,
                                                  .m_x = x,
                                                  .m_y = y,
                                                  .m_hp = 1'000'000,
                                                  .m_bCamp = camp,
                                                  .m_maxHp = 1'000'000});
            }
        }
    }

    void fire() {
        // Shooter and target are drawn independently and can be the same one. Both need an actor
        // in the scene, since their places are read without asking.
        const UINT64& id = m_all[m_random() % m_all.size()];
        const UINT64& other = m_all[m_random() % m_all.size()];
        const CPoint from = m_scene->actors().getTankActor(id)->place();
        const CPoint to = m_scene->actors().getTankActor(other)->place();
        // The running number gives every shot an id of its own, and the id is kept so that `hit()`
        // can name the shot later.
        m_shots.push_back(BattleObjectTool::getObjectId(BattleObjectType::TYPE_BULLET, ++m_lastShot));
        m_scene->field().getShooter(id)->fire({.bulletId = m_shots.back(),
                                               .fireX = from.x,
                                               .fireY = from.y,
                                               .destX = to.x,
                                               .destY = to.y,
                                               .bulletSpeed = 400,
                                               .bulletExhibitId = 1,
                                               .isRemoveWhenFlyEnd = false});
    }
    void hit(const UINT64& shot) {
        Send::sendMessage(MsgType::NOTIFY_BULLET_BLOW, shot);
        // Whoever is hit is drawn anew and needn't be the shot's target. The health is set and not
        // lowered: it stays between 900,000 and 900,999, so nobody dies and the crowd keeps its
        // size. The kind of the id decides which model has to hear of it.
        const UINT64& id = m_all[m_random() % m_all.size()];
        if (BattleObjectTool::getObjectType(id) == BattleObjectType::TYPE_AI_NPC)
            AINpcModel::getInstance().updateNpcHp(id, 900'000 + i32(m_random() % 1000), false, 0, 0);
        else
            TankModel::getInstance().updateTankHp(id, 900'000 + i32(m_random() % 1000), false);
    }

    Screen m_screen;
    // The canvas is made from the screen's renderer, so `m_screen` has to be declared before it.
    Canvas m_canvas{m_screen.renderer};
    std::shared_ptr<Stage> m_stage = Stage::make(1920, 1080);
    std::shared_ptr<BattleScene> m_scene;
    std::vector<UINT64> m_all, m_shots;
    u32 m_lastShot = 0;
    // Without a seed of its own it gives the same numbers in each run, so the runs can be
    // compared.
    std::minstd_rand m_random;
};

/// "times plain SDL" is what the battle costs with all its logic, against a loop that only draws the same
/// pictures; "logic" are the milliseconds between two ticks of the game without any drawing.
void fullBattle(benchmark::State& state) {
    Crowd crowd;
    if (!crowd.isReady)
        return state.SkipWithError("build the targets \"art\", \"maps\" and \"tables\" first");
    f64 scene = 0, plain = 0, logic = 0, pictures = 0;
    int frames = 0;
    for (auto _ : state) {
        // Frames 0 and 1 of every five have a tick, frames 2 to 4 have none. It runs before the
        // clocks are read, so playing the server isn't counted.
        if (frames++ % 5 < 2) crowd.tick();  // 24 of 60
        // The plain loop of the last frame has left its own pictures here.
        drawn.clear();
        const f64 begin = workedByAll(), beginOfLogic = workedMilliseconds();
        crowd.turn();
        logic += workedMilliseconds() - beginOfLogic;
        crowd.draw();
        const f64 end = workedByAll();
        // Moved out after the scene's time is taken and before the plain loop's begins, so neither
        // pays for it. `drawn` is left empty for what the plain loop adds.
        const auto same = std::exchange(drawn, {});
        const f64 beginOfPlain = workedByAll();
        crowd.drawPlainly(same);
        plain += workedByAll() - beginOfPlain;
        scene += end - begin;
        pictures += f64(same.size());
        // The benchmark wants seconds, and only the scene's part is given to it, without the tick
        // and the plain loop.
        state.SetIterationTime((end - begin) / 1e3);
    }
    // The sums are divided, not the single frames, so one odd frame weighs little. With 30 ms a
    // frame against 20 ms this gives 1.5, which is the limit below.
    state.counters["times plain SDL"] = scene / plain;
    // From one frame to one tick: at 60 frames and 24 ticks a second there are 2.5 frames to a
    // tick. Logic of 2 ms a frame makes 5, and the limit of 8 is reached at 3.2 ms a frame.
    state.counters["logic"] = logic / frames * 60 / 24;
    state.counters["pictures"] = pictures / frames;
}
BENCHMARK(fullBattle)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(300);

}  // namespace
}  // namespace kv

int main(int count, char** words) {
    // The names in the third place have to be those of the counters that `fullBattle` sets.
    return kv::runBenchmarks(count, words,
                             {{"fullBattle", 1.5, "times plain SDL"}, {"fullBattle", 8, "logic"}});
}
