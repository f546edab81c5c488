#include <fmt/format.h>
#include <fstream>
#include <malloc.h>

#include "DrawnGame.h"
#include "app/AllWindows.h"

// Opens every window and screen and fights a battle, again and again, and tells how much memory is in use
// after each round: an hour of play may take no more than ten minutes do. What grows is named. The number of
// rounds can stand on the command line.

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
        fmt::print("round {:2}: {:6.1f} MB in use, {:6.1f} MB resident\n", m_count, f64(bytesInUse()) / 1e6,
                   residentMegabytes());
        std::fflush(stdout);
    }
    /// What has grown since everything was seen several times.
    void tellGrowth() const {
        for (const auto& [name, bytes] : m_growth)
            if (const f64 each = f64(bytes) / (m_count - SETTLED); each > 1000)
                fmt::print("{:8.1f} KB each time  {}\n", each / 1e3, name);
    }

private:
    static constexpr int SETTLED = 5;

    void visit(const Opening& opening) {
        constexpr int FRAMES = 20;
        const std::size_t before = bytesInUse();
        m_game.frame(opening.open);
        m_game.playFor(FRAMES);
        m_game.playUntil([] { return !isBackgroundBusy(); });
        m_game.frame([] { CWindowManager::getInstance().closeAllOpenedWindow(); });
        m_game.playFor(FRAMES);
        if (m_count > SETTLED) m_growth[opening.name] += i64(bytesInUse()) - i64(before);
    }

    DrawnGame& m_game;
    int m_count = 0;
    std::map<std::string, i64> m_growth;
};

}  // namespace
}  // namespace kv

int main(int count, char** words) {
    using namespace kv;
    DrawnGame game;
    if (!game.run().goHomeAs("rich")) return 1;
    Rounds rounds(game);
    for (int left = count > 1 ? std::atoi(words[1]) : 20; left > 0; --left)
        rounds.play();
    rounds.tellGrowth();
    return 0;
}
