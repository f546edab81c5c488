#include <fmt/format.h>

#include "DrawnGame.h"
#include "practice/answers/TrialBattles.h"
#include "protocol/LoginMessages.h"
#include "protocol/TankCodes.h"
#include "resources/cache/PreloadBase.h"

// Plays two battles on the same map, from home to home again, and tells how long the longest frame of each part
// took, and how long the player waited.

namespace kv {
namespace {

constexpr u32 MAP = 2012;  // about kills

struct Waiting {
    i64 forFiles, forBattle;  // milliseconds: from the battle's order to its last file, and from there on
};

class Battles {
public:
    explicit Battles(DrawnGame& game) : m_game(game) {}

    Waiting fight(const char* number) {
        std::optional<i64> lastFile;
        const auto loaded = PreloadBase::loadMessage.COMPLETE.listen([&] { lastFile = now(); });
        const i64 ordered = now();
        m_game.frame([&] { tryBattle(server(), player(), MAP); });
        m_game.playUntil(GameState::PRELOAD_MAP_RES);
        m_game.playUntil([&] { return lastFile.has_value(); });
        tell(number, "battle loads, until its last file", 50);
        // The frame that makes the battle's screen belongs to the battle.
        f64 longest = 0, last = 0;
        while (GameViewData::getGameState() != GameState::BATTLE) {
            longest = std::max(longest, last);
            m_game.frame();
            last = m_game.takeLongestFrame();
        }
        const i64 begun = now();
        fmt::print("{:7.1f} after files, {:7.1f} first battle frame\n", longest, last);
        m_game.playFor(180);
        tell(number, "battle's first seconds", 25);

        field::World& field = server().part<BattleHall>().find(player().accountId)->world();
        field.score[CAMP_TYPE::CAMP_A] = field.map.killNum;
        m_game.playUntil(GameState::PVE_RESULT);
        m_game.playFor(300);
        tell(number, "battle's result", 50);
        m_game.frame([&] { Send::sendMessage(MsgType::CHANGE_GAME_STATE, GameState::MAIN); });
        m_game.playFor(120);
        tell(number, "battle's way home", 50);
        return {*lastFile - ordered, begun - *lastFile};
    }

private:
    static i64 now() {
        using namespace std::chrono;
        return duration_cast<milliseconds>(steady_clock::now().time_since_epoch()).count();
    }
    PracticeServer& server() { return m_game.run().server; }
    PracticePlayer& player() { return *server().findPlayer("rich"); }
    void tell(const char* number, const char* part, f64 limit) {
        fmt::print("{:7.1f} ms of {}  longest frame while the {} {}\n", m_game.takeLongestFrame(), limit, number,
                   part);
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
    const Waiting first = battles.fight("first"), second = battles.fight("second");
    fmt::print("files: {} ms, {} ms; then {} ms, {} ms\n", first.forFiles, second.forFiles, first.forBattle,
               second.forBattle);
    return 0;
}
