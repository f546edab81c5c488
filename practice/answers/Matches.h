#pragma once

#include <random>

#include "practice/battle/BattleHall.h"

namespace kv {

/// Those who fight on one side, real players and computers.
using Team = std::vector<BattleMember>;

/// All real players among them hear it.
template <IsNetMessage M>
void tellAll(const PracticeServer& server, const Team& team, const M& message) {
    for (const BattleMember& member : team)
        if (const PracticePlayer* player = server.findPlayer(member.accountId)) player->tell(message);
}
/// Players may choose other tanks at any time: all in the team hear of it.
void takeChosenTanks(const PracticeServer& server, Team& team);
void tellTank(const PracticeServer& server, const Team& team, const BattleMember& changed);
/// A PvP map with room for so many on each side, or 0.
u32 anyMap(std::minstd_rand& random, std::size_t red, std::size_t blue);

/// What the server refuses, as the client's table of tips numbers it.
enum class Refusal : u8 {
    TROUBLE = 1,
    ROOM_GONE = 9,
    ROOM_FULL,
    WRONG_PASSWORD,
    ROOM_FIGHTS,
    ROOM_SEARCHES,
    SENT_AWAY,
    NOT_MASTER,
    NO_OPPONENT,
    MAP_TOO_SMALL,
    MATCH_CANCELLED,
    MATE_FIGHTS,
};
void refuse(const PracticePlayer& player, Refusal refusal);

/// Finds opponents for those who search, alone or as a team: others who search too, else computers. Then
/// everybody has some seconds to choose a tank, and the battle begins.
class Matches {
public:
    explicit Matches(PracticeServer& server);

    void search(Team team);
    /// Ends the search of the player's whole team. The player gets an answer in any case: the window waits
    /// for it.
    void cancel(const PracticePlayer& player);

    bool isSearching(u32 accountId) const;
    /// Opponents are found, and the battle hasn't begun.
    bool isChoosing(u32 accountId) const;

private:
    struct Group {
        Team team;
        i64 due;  ///< when opponents are found, or the battle begins
        u32 mapId = 0;
    };

    void work();
    void meet(const Group& first);
    void begin(const Group& match);
    static bool has(const Group& group, u32 accountId);

    PracticeServer& m_server;
    std::minstd_rand m_random;
    std::vector<Group> m_searches, m_matches;
    u32 m_nextComputer = 100;  // rooms have the first ones
    Subscription m_work;
};

}  // namespace kv
