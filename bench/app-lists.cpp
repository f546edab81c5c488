// Measures long lists that a finger throws, and a busy chat, in the whole game: milliseconds of each frame.
#include <algorithm>
#include <fmt/format.h>

#include "Benchmarks.h"
#include "DrawnGame.h"
#include "core/CWindowManager.h"
#include "platform/display/Scroller.h"
#include "player/tables/ItemTables.h"
#include "player/tables/TankTables.h"
#include "protocol/ChatMessages.h"
#include "protocol/EconomyCodes.h"
#include "social/chat/ChatModel.h"

namespace kv {
namespace {

/// The work of the game's own thread in each frame, drawing included, in milliseconds.
class Work {
public:
    // In milliseconds of this thread, as `Game::frame` returns them.
    void add(f64 frame) { m_frames.push_back(frame); }
    // Needs at least one frame: with none there is no element to read. The same holds for
    // `median`.
    f64 longest() const { return *std::ranges::max_element(m_frames); }
    // Brings only the middle element to its place, which is cheaper than sorting. This mixes up
    // the order of the frames, so it isn't const. Of an even number it takes the upper middle: 3,
    // 9, 5, 7 give 7.
    f64 median() {
        std::ranges::nth_element(m_frames, middle());
        return *middle();
    }

private:
    std::vector<f64>::iterator middle() { return m_frames.begin() + std::ptrdiff_t(m_frames.size() / 2); }
    std::vector<f64> m_frames;
};

// True while a list is pulled or thrown past either end on either axis; exactly at an end is not
// beyond it.
bool isBeyondItsEnd(const Scroller& list) {
    const Point at = list.scrollPosition(), range = list.scrollRange();
    return at.x < 0 || at.y < 0 || at.x > range.x || at.y > range.y;
}

/// The whole game for a player who owns forty tanks and hundreds of items.
class Game {
public:
    // The server's player exists only once the game is home. The 60 frames then let the game take
    // in what `equip` has sent.
    Game() {
        if (!m_run.goHomeAs("rich")) throw std::runtime_error("The game doesn't get home");
        equip();
        m_game.playFor(60);
    }

    GameRun& run() { return m_run; }
    /// One turn of the main loop, and what happens in it.
    f64 frame(const std::function<void()>& first = [] {}) {
        // Counts the thread's processor time, so the sleep at the end of `DrawnGame::frame` adds
        // nothing. Unlike `takeLongestFrame`, it includes `Screen::finish`.
        const f64 start = workedMilliseconds();
        m_game.frame(first);
        return workedMilliseconds() - start;
    }
    // Twenty frames pass before the first look, so that what a tap has set off has begun by then.
    // There is no deadline here.
    void waitForPictures() {
        do
            m_game.playFor(20);
        while (isBackgroundBusy() || m_run.shows("WaittingFrame"));
    }
    // The frames after it keep the closing out of what the next benchmark measures.
    void close() {
        CWindowManager::getInstance().closeAllOpenedWindow();
        m_game.playFor(60);
    }
    /// Throws the list with a finger, again and again, until it rests at its other end.
    Work fling(Scroller& list) {
        // Goes from the start to the end, or from anywhere else back to the start, so that calls
        // in a row lead to and fro. A list that has nothing to scroll is already there and gives
        // an empty `Work`.
        Work work;
        const Point range = list.scrollRange(), middle = Drive::middleOf(list);
        // The finger moves against the list: -1 pushes the content up or to the left, towards the
        // end.
        const f64 way = list.scrollPosition() == Point{} ? -1 : 1;
        // Asks for the range each time instead of using `range`, since the end moves away while a
        // list grows.
        const auto isThere = [&] {  // some lists still grow
            return list.scrollPosition() == (way < 0 ? list.scrollRange() : Point{});
        };
        // The direction is chosen once, by the longer range. The finger passes the list's middle
        // at step 3: from 180 before it at step 0 to 180 after it at step 6, 60 in each frame.
        const auto at = [&, isSideways = range.x > range.y](int step) {
            const f64 moved = way * (step - 3) * 60;
            return isSideways ? Point{middle.x + moved, middle.y} : Point{middle.x, middle.y + moved};
        };
        // The limit on throws ends the loop even if the list never comes to rest at its end.
        constexpr int STEPS = 6, MOST_THROWS = 60;
        for (int i = 0; i < MOST_THROWS && !isThere(); ++i) {
            // Press, each move and release have a frame of their own, as with a real finger: eight
            // frames, and then those of the glide.
            work.add(frame([&] { m_run.press(at(0)); }));
            for (int step = 1; step <= STEPS; ++step)
                work.add(frame([&] { m_run.move(at(step)); }));
            work.add(frame([&] { m_run.release(at(STEPS)); }));
            glide(list, work);
        }
        return work;
    }

private:
    /// Until it is slow, and not beyond its end.
    void glide(const Scroller& list, Work& work) {
        // In the stage's units for each frame. `moved` starts at this value, so at least one frame
        // is turned. A list that still creeps is caught by the next throw; one that is beyond its
        // end gets the time to come back.
        constexpr f64 SLOW = 8;
        for (f64 moved = SLOW; moved >= SLOW || isBeyondItsEnd(list);) {
            const Point before = list.scrollPosition();
            work.add(frame());
            moved = std::hypot(list.scrollPosition().x - before.x, list.scrollPosition().y - before.y);
        }
    }
    /// The server sends all of it, as after a login.
    void equip() {
        constexpr std::size_t TANKS = 40;
        constexpr int ITEMS = 500;
        PracticePlayer& player = *m_run.server.findPlayer("rich");
        auto& commander = player.part<Commander>();
        const auto tanks = TankBaseData::getAllTemplet();
        // Fills up from what the player already has: with 5 tanks, 35 are added. The numbers 1 to
        // 30 repeat, and the count in the uuid keeps the new tanks apart.
        for (std::size_t count = commander.tanks.size(); count < TANKS; ++count)
            commander.addTank(tanks[count % tanks.size()]->nTankId, u32(count % 30 + 1), 2).m_tankUuid =
                fmt::format("tank-{}", count);
        const auto items = ItemTempletData::getAllTemplet();
        for (int i = 0; i < ITEMS; ++i) {
            const ItemTemplet& item = *items[std::size_t(i) % items.size()];
            // Kinds that are tanks are left out, so fewer than 500 may be added.
            if (item.nType != ITEM_TYPE::ITEM_T_TANK)
                commander.addItem(i32(item.nContType), item.nItemId, i + 1);
        }
        // After the last tank and item, and before the game is told of them.
        commander.updatePower();
        player.tell(
            NotifyTankList{.m_tankVec = commander.tanks, .m_notifyType = NotifyTankList::PLAYER_LOGIN_TANK});
        // One message for each container, as `listItems` answers for one at a time.
        for (const auto& [container, slots] : commander.items)
            player.tell(commander.listItems(container, NotifyItemList::REFRESH_ITEM));
    }

    // Must stay before `m_run`, which is bound to the run inside it.
    DrawnGame m_game;
    GameRun& m_run = m_game.run();
};

// One game for all benchmarks, made when the first of them asks for it, because getting home and
// being equipped takes long. Each benchmark must therefore leave it as it found it.
Game& game() {
    static Game game;
    return game;
}

/// Opens something, waits until it is there, and then throws a list in it. The machine does other things,
/// too: of several throws the quietest one counts.
void scroll(benchmark::State& state, const char* name, const std::vector<std::function<void()>>& way) {
    Game& play = game();
    for (auto _ : state) {
        f64 opening = 0;
        // `opening` starts anew with each step, so it tells of the last one only: with two taps,
        // the worst of the 61 frames from the second tap on.
        for (const auto& step : way) {
            opening = play.frame(step);
            for (int i = 0; i < 60; ++i)
                opening = std::max(opening, play.frame());
            play.waitForPictures();
        }
        const auto list = play.run().find<Scroller>(name);
        const Point range = list->scrollRange();
        // How far the list scrolls, in its own widths or heights: a range of 3000 at a height of
        // 750 gives 4.
        state.counters["screens"] = std::max(range.x / list->width(), range.y / list->height());
        state.counters["opening"] = opening;
        // Kept apart, as the list is passed for the first time here. The throws below go over the
        // same way again, back, forth and back.
        state.counters["first throw"] = play.fling(*list).longest();
        constexpr int THROWS = 3;
        // Larger than any real frame, so the first throw replaces it. Longest frames of 21, 14 and
        // 16 give 14. The two minima may come from different throws.
        f64 longest = 1e9, median = 1e9;
        for (int i = 0; i < THROWS; ++i) {
            Work work = play.fling(*list);
            longest = std::min(longest, work.longest());
            median = std::min(median, work.median());
        }
        state.counters["longest"] = longest;
        state.counters["median"] = median;
    }
    play.close();
}

// Keeps a reference to the id, as the benchmark runs long after it was registered. Pass only ids
// that live as long as the program, never a temporary.
std::function<void()> open(const auto& id) {
    return [&id] { CWindowManager::getInstance().openWindow(id); };
}
// Calls `game()` only when the step runs. These steps are built before `main`, and no game may
// start there.
std::function<void()> tap(const char* button) {
    return [=] { game().run().tap(button); };
}

// Registers `scroll` under the name "scroll/" and `what`, which `main` repeats for its limits. The
// steps come after the list's name and run in their order. One iteration is enough, as `scroll`
// repeats the throws itself.
#define LIST(what, list, ...)                                                              \
    BENCHMARK_CAPTURE(scroll, what, list, std::vector<std::function<void()>>{__VA_ARGS__}) \
        ->MeasureProcessCPUTime()                                                          \
        ->Unit(benchmark::kMillisecond)                                                    \
        ->Iterations(1)
LIST(bag, "lstItem", open(WindowId::UI_BAG));
LIST(garage, "lstTank", open(WindowId::UI_TANK));
LIST(choiceOfTanks, "lstTank", open(WindowId::UI_ROOM_SELECT_TANK));
LIST(arenaLineup, "lstTank", tap("btnChallenge"), tap("btnSetDefence"));
LIST(arenaRanks, "lstRank", tap("btnChallenge"), tap("btnRank"));
LIST(expedition, "map", tap("btnExpedition"));
LIST(ranks, "lstRank", open(WindowId::UI_PVP_RANK));

/// A thousand lines in a minute, over the home screen: those of each second come at once.
void busyChat(benchmark::State& state) {
    constexpr int LINES_A_SECOND = 17, FRAMES_A_SECOND = 60;
    Game& play = game();
    // The same button opens the chat here and closes it at the end, so that the shared game is
    // left without it.
    play.run().tap("btnToggle");
    play.waitForPictures();
    Work work;
    int count = 0;
    for (auto _ : state)
        for (int i = 0; i < FRAMES_A_SECOND; ++i)
            work.add(play.frame([&] {
                // `i == 0` lets the lines come in the first of the 60 frames only; the other 59
                // show what the chat costs afterwards. Ten iterations make 600 frames and 170
                // lines.
                for (int line = 0; i == 0 && line < LINES_A_SECOND; ++line)
                    ChatModel::getInstance().appendChat(
                        {.channel = CHAT_CHANNEL::CHANNEL_NORMAL,
                         .roleName = "赤焰狂狮",
                         .content = fmt::format("第{}条：谁有沙狐设计图？", ++count)});
            }));
    state.counters["longest"] = work.longest();
    state.counters["median"] = work.median();
    play.run().tap("btnToggle");
}
BENCHMARK(busyChat)->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond)->Iterations(10);

}  // namespace
}  // namespace kv

int main(int count, char** words) {
    // These names must match the registered ones: `ResultTable::check` passes over a name that it
    // doesn't find, as when the command line has chosen others. The counters must match, too,
    // since `at` throws for an unknown one.
    std::vector<kv::Limit> limits;
    for (const char* list : {"scroll/bag", "scroll/garage", "scroll/choiceOfTanks", "scroll/arenaLineup",
                             "scroll/arenaRanks", "scroll/expedition", "scroll/ranks", "busyChat"}) {
        // In milliseconds. "opening" and "first throw" are shown in the table but have no limit.
        limits.push_back({list, 25, "longest"});
        limits.push_back({list, 8, "median"});
    }
    return kv::runBenchmarks(count, words, limits);
}
