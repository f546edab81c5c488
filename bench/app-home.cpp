/*
 * Measures the home screen, a window, the bag and the chat on a bare stage, without a server. Each
 * benchmark makes a `Game`, which reads the tables, registers its windows with its own stage and
 * waits for the town's pictures, and then turns frames. Most results are the counter "longest ms",
 * the worst single frame, because the benchmark's own time covers a whole iteration. The window
 * manager and the models are shared by the process, so a `Game` must take its windows back when it
 * ends.
 */
#include <algorithm>
#include <benchmark/benchmark.h>
#include <fmt/format.h>
#include <fstream>

#include "Frames.h"
#include "app/features/Features.h"
#include "app/tables/GameTables.h"
#include "bag/BagView.h"
#include "core/CWindowManager.h"
#include "core/GUITools.h"
#include "core/GlobalData.h"
#include "platform/io/Device.h"
#include "player/CharModel.h"
#include "player/tables/ItemTables.h"
#include "protocol/ChatMessages.h"
#include "protocol/EconomyCodes.h"
#include "shell/home/MainView.h"
#include "shell/settings/SystemSetView.h"
#include "social/chat/ChatModel.h"
#include "theme/ReadyPictures.h"

namespace kv {
namespace {

using namespace CONTAINER_TYPE;

/// In a phone's memory there is room for 250 MB.
f64 megabytes() {
    // The file consists of words, so the number is the one after "RssAnon:". It is in kilobytes:
    // 204800 gives 200. Where there is no such entry the result is 0.
    std::ifstream status("/proc/self/status");
    for (std::string word; status >> word;)
        if (f64 kilobytes = 0; word == "RssAnon:" && status >> kilobytes) return kilobytes / 1024;
    return 0;
}

/// The game with its home screen, drawn without a graphics card.
class Game : public Frames {
public:
    /// Everything that the player has by the time when the home screen opens.
    Game() {
        // The path is needed by the two calls that follow it, for pictures and tables.
        device().facts.packageFolder = KV_SOURCE_DIR "/build/app";
        setPictureFolders({device().facts.packageFolder});
        // The same size as the stage that `Frames` makes.
        Define::setStageSize(1920, 1080);
        for (const std::string& path : readGameTables(device().facts.packageFolder))
            std::fprintf(stderr, "no game table %s\n", path.c_str());
        CharModel& commander = CharModel::getInstance();
        commander.charName = "铁甲先锋";
        commander.level = 22;
        commander.charAvatarId = 57002;
        CWindowManager& windows = CWindowManager::getInstance();
        // The manager lives longer than this game and is given this game's stage, hence the
        // destructor's `unRegisterWindow`.
        windows.registerWindow(WindowId::UI_SYSTEM_SET, windowType<SystemSetView>(WindowId::UI_SYSTEM_SET),
                               stage());
        windows.registerWindow(WindowId::UI_BAG, windowType<BagView>(WindowId::UI_BAG), stage());
        m_townPictures.load(MainView::largePictures());
        // Waits before anything is measured, so that loading these pictures isn't counted in the
        // first frames at home.
        while (!m_townPictures.isReady())
            frame();
    }
    // First the screens go, then the windows are closed, and only then are their types
    // unregistered. The stage belongs to the base class and is still there during all of this.
    ~Game() {
        leaveHome();
        CWindowManager& windows = CWindowManager::getInstance();
        windows.closeAllOpenedWindow();
        windows.unRegisterWindow(WindowId::UI_SYSTEM_SET);
        windows.unRegisterWindow(WindowId::UI_BAG);
    }

    // Call `leaveHome` before calling this again: it overwrites `m_home`, and the old view would
    // stay on the stage.
    void enterHome() {
        m_home = std::make_shared<MainView>();
        stage()->add(m_home);
    }
    // Only after `enterHome`, as `m_home` is null before. The tap goes straight to the button,
    // without a touch on the stage.
    void openChat() { m_home->find("btnToggle")->dispatch(EventType::TAP); }
    // Ends the turn itself, since no frame follows here that would do so. The destructor calls it
    // once more, with `m_home` already null.
    void leaveHome() {
        GUITools::releaseChild(std::exchange(m_home, nullptr));
        endTurn();
    }

private:
    // Declared first, so the features are plugged in before the constructor's body runs and go
    // only after the home view and the pictures.
    std::vector<Feature> m_features = plugInFeatures();
    ReadyPictures m_townPictures;
    std::shared_ptr<MainView> m_home;
};

void homeFrame(benchmark::State& state) {
    Game game;
    // The first second belongs to opening the screen and stays out of the timed loop.
    game.longestFrame([&] { game.enterHome(); });
    for (auto _ : state)
        game.frame();
    // Taken while the home screen is still open.
    state.counters["MB"] = megabytes();
}
BENCHMARK(homeFrame)->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond);

/// Without what the loading screen prepares. On the real way home, see app-start.cpp, no frame may take 50
/// ms.
void enteringHome(benchmark::State& state) {
    Game game;
    f64 longest = 0;
    for (auto _ : state) {
        // One iteration is 60 frames: the time in the table is for all of them, the counter for
        // the worst one.
        longest = std::max(longest, game.longestFrame([&] { game.enterHome(); }));
        // Leaving must happen between two entries but isn't what is measured.
        state.PauseTiming();
        game.leaveHome();
        state.ResumeTiming();
    }
    state.counters["longest ms"] = longest;
}
BENCHMARK(enteringHome)->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond)->Iterations(3);

void openingAWindow(benchmark::State& state) {
    Game game;
    game.longestFrame([&] { game.enterHome(); });
    f64 longest = 0;
    for (auto _ : state) {
        longest = std::max(longest, game.longestFrame([] {
            CWindowManager::getInstance().openWindow(WindowId::UI_SYSTEM_SET);
        }));
        // Closing comes after the 60 frames, so `longest` doesn't contain it, though the
        // benchmark's time does.
        CWindowManager::getInstance().closeWindow(WindowId::UI_SYSTEM_SET);
    }
    state.counters["longest ms"] = longest;
}
BENCHMARK(openingAWindow)->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond)->Iterations(3);

/// Two hundred items, and a finger that never stops: beside `homeFrame`, which moves less.
void scrollingTheBag(benchmark::State& state) {
    Game game;
    std::vector<ITEM_SLOT_UUID> slots;
    std::vector<ITEM_INSTANCE> items;
    const auto kinds = ItemTempletData::getAllTemplet();
    // Slot and item are tied by the same text, "17" for slot 17. The kinds repeat when the table
    // has fewer than 200, so it must not be empty.
    for (i32 slot = 0; slot < 200; ++slot) {
        slots.push_back({slot, std::to_string(slot)});
        items.push_back({.m_itemUuid = std::to_string(slot),
                         .m_templateId = kinds[std::size_t(slot) % kinds.size()]->nItemId,
                         .m_count = slot});
    }
    PackageItemModel::getInstance().initItems(CT_GROCERY, slots, items);
    const auto bag = CWindowManager::getInstance().openWindow(WindowId::UI_BAG);
    const auto list = bag->find<List>("lstItem");
    // Lets the bag open and settle before the timing starts.
    game.longestFrame([] {});
    f64 y = 0, way = 40;
    f64 longest = 0;
    for (auto _ : state) {
        const f64 start = workedMilliseconds();
        // Moves 40 a frame and turns round at either end. With a range of 100, `y` goes 40, 80,
        // 100, 60, 20, 0, 40. The clamp makes `y` meet the ends exactly, which the comparison
        // below relies on.
        y = std::clamp(y + way, 0.0, list->scrollRange().y);
        if (y == 0 || y == list->scrollRange().y) way = -way;
        list->setScrollPosition({0, y});
        game.frame();
        longest = std::max(longest, workedMilliseconds() - start);
    }
    state.counters["longest ms"] = longest;
}
BENCHMARK(scrollingTheBag)->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond);

/// A thousand lines in a minute: those of each second come at once.
void aBusyChat(benchmark::State& state) {
    // 17 in each of 60 seconds are 1020 lines.
    constexpr int LINES_A_SECOND = 17;
    Game game;
    game.longestFrame([&] { game.enterHome(); });
    game.longestFrame([&] { game.openChat(); });
    f64 longest = 0;
    int count = 0;
    for (auto _ : state)
        longest = std::max(longest, game.longestFrame([&] {
            // Runs in the first of the 60 frames only, so that frame carries the whole batch.
            // `count` goes on over the iterations: ten of them add 170 lines, no two with the same
            // text.
            for (int i = 0; i < LINES_A_SECOND; ++i)
                ChatModel::getInstance().appendChat(
                    {.channel = CHAT_CHANNEL::CHANNEL_NORMAL,
                     .roleName = "赤焰狂狮",
                     .content = fmt::format("第{}条：谁有沙狐设计图？", ++count)});
        }));
    state.counters["longest ms"] = longest;
}
BENCHMARK(aBusyChat)->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond)->Iterations(10);

}  // namespace
}  // namespace kv

BENCHMARK_MAIN();
