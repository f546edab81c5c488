#include <fmt/format.h>

#include "DrawnGame.h"
#include "battle/BattleTool.h"
#include "practice/answers/TrialBattles.h"
#include "protocol/TankCodes.h"
#include "resources/cache/PreloadBase.h"

// Plays battles from home to home again, and tells how long the longest frame of each part took, and how long
// the player waited.
//
// Without a graphics card its memory is cleared in the game's thread, 2 to 4 ms for a megabyte: that is what
// the longest frames consist of while the first battle loads. GLIBC_TUNABLES=glibc.malloc.hugetlb=1 makes it
// less.

namespace kv {
namespace {

constexpr u32 MAP = 2012;  // about kills

void tell(f64 milliseconds, f64 limit, const std::string& what) {
    fmt::print("{:7.1f} ms of {:6.0f}  {}\n", milliseconds, limit, what);
}

class Battles {
public:
    explicit Battles(DrawnGame& game) : m_game(game) {}

    /// To victory.
    void fight(const std::string& which) {
        load(which);
        m_game.playFor(180);
        tellLongest(25, which + "'s first seconds");

        field::World& field = hall().find(player().accountId)->world();
        field.score[CAMP_TYPE::CAMP_A] = field.map.killNum;
        m_game.playUntil(GameState::PVE_RESULT);
        m_game.playFor(300);
        tellLongest(50, which + "'s result");
        m_game.frame([] { Send::sendMessage(MsgType::CHANGE_GAME_STATE, GameState::MAIN); });
        m_game.playFor(120);
        tellLongest(50, "the way home from " + which);
    }

    /// Until all files are there, with nothing else to do.
    f64 loadFiles() {
        using namespace std::chrono;
        bool isThere = false;
        const auto complete = PreloadBase::loadMessage.COMPLETE.listen([&] { isThere = true; });
        const auto start = steady_clock::now();
        tryBattle(m_game.run().server, player(), MAP);
        m_game.run().until([&] { return isThere; });
        const f64 passed = duration<f64, std::milli>(steady_clock::now() - start).count();
        BattleTool::reqExitBattle();
        m_game.run().untilState(GameState::MAIN);
        return passed;
    }

private:
    BattleHall& hall() { return m_game.run().server.part<BattleHall>(); }
    PracticePlayer& player() { return *m_game.run().server.findPlayer("rich"); }
    void tellLongest(f64 limit, const std::string& part) {
        tell(m_game.takeLongestFrame(), limit, "longest frame in " + part);
    }

    void load(const std::string& which) {
        std::optional<i64> lastFile;
        const auto complete = PreloadBase::loadMessage.COMPLETE.listen([&] { lastFile = clock().now(); });
        tryBattle(m_game.run().server, player(), MAP);
        f64 longest = 0, last = 0;  // the last frame is the battle's first one
        while (GameViewData::getGameState() != GameState::BATTLE) {
            longest = std::max(longest, last);
            m_game.frame();
            last = m_game.takeLongestFrame();
        }
        tell(longest, 50, "longest frame while " + which + " loads");
        tell(last, 25, which + "'s first frame");
        tell(f64(clock().now() - *lastFile), 2000, "from the last file to " + which);
    }

    DrawnGame& m_game;
};

}  // namespace
}  // namespace kv

int main() {
    using namespace kv;
    DrawnGame game;
    if (!game.run().goHomeAs("rich")) return 1;
    game.playFor(60);
    game.playUntil([] { return !isBackgroundBusy(); });
    game.takeLongestFrame();

    Battles battles(game);
    battles.fight("the first battle");
    battles.fight("the second battle");
    ResourcesPools::instance().release();
    const f64 first = battles.loadFiles(), second = battles.loadFiles();
    tell(second, first / 4, "for the files of a second battle on the same map");
    return 0;
}
