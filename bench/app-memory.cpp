// Measures the memory that the game takes while every window and screen is opened, again and again, and
// battles are fought. What grows is named. The number of rounds can stand on the command line; after six or
// more it says whether the memory goes on growing.
#include <fmt/format.h>
#include <fstream>
#include <malloc.h>

#include "DrawnGame.h"
#include "Limits.h"
#include "app/AllWindows.h"
#include "battle/BattleTool.h"
#include "core/GameModel.h"
#include "platform/io/DesktopDevice.h"
#include "rooms/RoomTool.h"

namespace kv {
namespace {

/// All that the program has asked for and not given back.
std::size_t bytesInUse() {
    const struct mallinfo2 info = mallinfo2();
    return info.uordblks + info.hblkhd;
}

f64 residentMegabytes() {
    std::ifstream status("/proc/self/status");
    for (std::string word; status >> word;)
        if (f64 kilobytes = 0; word == "RssAnon:" && status >> kilobytes) return kilobytes / 1024;
    return 0;
}

class Rounds {
public:
    explicit Rounds(DrawnGame& game) : m_game(game) {}

    void play() {
        ++m_count;
        for (const auto& openings : {allWindows(m_game.run()), allScreens(m_game.run())})
            for (const Opening& opening : openings)
                visit(opening);
        m_game.playFor(130);
        tell(fmt::format("round {:2}", m_count));
        m_latest = residentMegabytes();
        if (m_count == SETTLED) m_settled = m_latest;
    }
    /// Two minutes later, when the last battle's pictures are gone.
    void rest() {
        m_game.run().step(150'000);
        m_game.playFor(130);  // what was drawn into is kept for a while
        tell("later   ");
    }
    static void tell(const std::string& when) {
        fmt::print("{}: {:6.1f} MB in use, {:6.1f} MB resident\n", when, f64(bytesInUse()) / 1e6,
                   residentMegabytes());
        std::fflush(stdout);
    }
    /// What has grown since everything was seen several times.
    void tellGrowth(Limits& limits) const {
        if (m_count > SETTLED) limits.tell(m_latest - m_settled, 20, "more than after the fifth round", "MB");
        for (const auto& [name, bytes] : m_growth)
            if (const f64 each = f64(bytes) / (m_count - SETTLED); each > 1000)
                fmt::print("{:8.1f} KB each time  {}\n", each / 1e3, name);
    }

private:
    static constexpr int SETTLED = 5;

    /// Most frames aren't drawn, which takes the longest here.
    void visit(const Opening& opening) {
        constexpr i64 UNTIL_ALL_HAS_COME = 300;
        const std::size_t before = bytesInUse();
        const auto look = [&](const std::function<void()>& first) {
            m_game.frame(first);
            m_game.run().step(UNTIL_ALL_HAS_COME);
            m_game.waitUntil([] { return !isBackgroundBusy(); });
            m_game.playFor(2);
        };
        look(opening.open);
        if (opening.name == "battle") fight();
        look([] {
            if (GameModel::getInstance().isPairing()) RoomTool::reqStopMatch();  // or its battle comes later
            CWindowManager::getInstance().closeAllOpenedWindow();
        });
        if (m_count > SETTLED) m_growth[opening.name] += i64(bytesInUse()) - i64(before);
    }

    void fight() {
        m_game.playUntil(GameState::BATTLE);
        m_game.playFor(60);
        tell("  battle");
        BattleTool::reqExitBattle();  // who is still in one can't begin another
    }

    DrawnGame& m_game;
    int m_count = 0;
    f64 m_settled = 0, m_latest = 0;
    std::map<std::string, i64> m_growth;
};

}  // namespace
}  // namespace kv

int main(int count, char** words) {
    using namespace kv;
    // A plain device of the tests gives no memory back.
    const auto desktop = std::make_shared<DesktopDevice>();
    desktop->facts = device().facts;
    setDevice(desktop);
    DrawnGame game;
    if (!game.run().goHomeAs("rich")) return 1;
    game.playFor(60);
    game.playUntil([] { return !isBackgroundBusy(); });
    game.playFor(60);
    Rounds rounds(game);
    Rounds::tell("    home");
    Limits limits;
    limits.tell(residentMegabytes(), 250, "at home", "MB");
    for (int left = count > 1 ? std::atoi(words[1]) : 20; left > 0; --left)
        rounds.play();
    rounds.rest();
    rounds.tellGrowth(limits);
    return limits.end();
}
