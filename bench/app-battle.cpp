// Measures battles from home to home again, in windows of several sizes: the longest frame of each part, and
// how long the player waits.
#include "DrawnGame.h"
#include "Limits.h"
#include "app/Fighter.h"
#include "battle/BattleTool.h"
#include "practice/answers/TrialBattles.h"
#include "resources/cache/PreloadBase.h"

// Without a graphics card its memory is cleared in the game's thread, 2 to 4 ms for a megabyte: that is what
// the longest frames consist of while the first battle loads. GLIBC_TUNABLES=glibc.malloc.hugetlb=1 makes it
// less.

namespace kv {
namespace {

constexpr u32 MAP = 2012;        // about kills
constexpr f64 NEW_SCREEN = 100;  // the old one stays until all of it is there
constexpr int FRAMES_OF_FIGHT = 900;

class Battles {
public:
    Battles(DrawnGame& game, Limits& limits) : m_game(game), m_limits(limits) {}

    /// To victory.
    void fight(const std::string& which) {
        load(which);
        Fighter fighter(m_game.run(), player().accountId);
        for (int frame = 0; frame < FRAMES_OF_FIGHT && fighter.battle(); ++frame)
            m_game.frame([&] { fighter.fight(); });
        fighter.steer(DirectionType::NONE);
        tellLongest(25, 25, which);

        if (field::Battle* battle = fighter.battle()) {
            field::World& field = battle->world();
            field.score[CAMP_TYPE::CAMP_A] = field.map.killNum;
        }
        m_game.playUntil(GameState::PVE_RESULT);
        m_game.playFor(300);
        tellLongest(50, NEW_SCREEN, which + "'s result");
        m_game.frame([] { Send::sendMessage(MsgType::CHANGE_GAME_STATE, GameState::MAIN); });
        m_game.playFor(120);
        tellLongest(50, NEW_SCREEN, "the way home from " + which);
    }

    /// Until all files are there, with nothing else to do.
    f64 loadFiles() {
        using namespace std::chrono;
        bool isThere = false;
        const auto complete = PreloadBase::loadMessage.COMPLETE.listen([&] { isThere = true; });
        const auto start = steady_clock::now();
        tryBattle(m_game.run().server, player(), MAP);
        m_game.waitUntil([&] { return isThere; });
        const f64 passed = duration<f64, std::milli>(steady_clock::now() - start).count();
        BattleTool::reqExitBattle();
        m_game.waitUntil([] { return GameViewData::getGameState() == GameState::MAIN; });
        return passed;
    }

private:
    PracticePlayer& player() { return *m_game.run().server.findPlayer("rich"); }
    void tellLongest(f64 frame, f64 standstill, const std::string& part) {
        m_limits.tell(m_game.takeLongestFrame(), frame, "longest frame in " + part);
        m_limits.tell(m_game.takeLongestStandstill(), standstill, "longest standstill in " + part);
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
        m_game.takeLongestStandstill();
        m_limits.tell(longest, 50, "longest frame while " + which + " loads");
        m_limits.tell(last, 25, which + "'s first frame");
        m_limits.tell(f64(clock().now() - *lastFile), 2000, "from the last file to " + which);
    }

    DrawnGame& m_game;
    Limits& m_limits;
};

}  // namespace
}  // namespace kv

int main() {
    using namespace kv;
    Limits limits;
    for (const auto& [width, height] : {std::pair(1920, 1080), {1680, 720}, {1280, 720}, {960, 540}}) {
        fmt::print("\nin {} x {}\n", width, height);
        DrawnGame game(width, height);
        if (!game.run().goHomeAs("rich")) return 1;
        game.playFor(60);
        game.playUntil([] { return !isBackgroundBusy(); });
        game.takeLongestFrame();
        game.takeLongestStandstill();

        Battles battles(game, limits);
        battles.fight("the first battle");
        battles.fight("the second battle");
        if (width < 1920) continue;  // files are the same for all
        ResourcesPools::instance().release();
        const f64 first = battles.loadFiles(), second = battles.loadFiles();
        limits.tell(second, first / 4, "for the files of a second battle on the same map");
    }
    return limits.end();
}
