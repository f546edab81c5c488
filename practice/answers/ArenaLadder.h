#pragma once

#include "practice/PracticeServer.h"
#include "practice/answers/Day.h"
#include "practice/battle/BattleSetup.h"
#include "protocol/ArenaMessages.h"

namespace kv {

/// What the arena knows of one player.
struct ArenaRecord {
    struct Entries {
        u32 challenges = 5, bought = 0;
    };
    Today<Entries> today;
    Today<bool> isPaid;
    u32 coolEnd = 0;  ///< server second
    u32 bestRank = 0;
    u32 otherOpponents = 0;  ///< how often the player wanted others
    std::vector<std::string> defence, attack;
    std::vector<CHALLENGE_BATTLE_INFO> battles;  // the latest first
};

/// Who stands where in the arena: sixty computers, the strongest one first, and the players who have come.
/// Whoever beats somebody above takes that place, and gives the own one for it.
class ArenaLadder {
public:
    explicit ArenaLadder(PracticeServer& server);

    /// A new player begins at the end.
    u32 rankOf(const PracticePlayer& player);
    /// 0 when nobody there is called so.
    u32 rankOf(const std::string& uuid) const;
    u32 size() const { return u32(m_fighters.size()); }

    /// The tanks that defend a rank.
    BattleMember defenderOf(u32 rank) const;
    CHALLENGE_BRIEF briefOf(u32 rank) const;
    /// The player who stands there; null for a computer.
    PracticePlayer* playerAt(u32 rank) const;
    void swap(u32 rank, u32 other) { std::swap(m_fighters[rank - 1], m_fighters[other - 1]); }

private:
    struct Fighter {
        u32 accountId = 0, computer = 0;  ///< a player, or without an account the number of a computer
        friend bool operator==(const Fighter&, const Fighter&) = default;
    };
    std::string uuidOf(const Fighter& fighter) const;

    PracticeServer& m_server;
    std::vector<Fighter> m_fighters;  // by rank
};

/// A lineup of computers: tanks of different kinds, all of one level.
BattleMember computerLineup(u32 number, u32 level, std::size_t tanks);

/// The computer just below the player attacks his defence. The stronger lineup wins.
void attackDefence(PracticeServer& server, PracticePlayer& player);

}  // namespace kv
