/*
 * Keeps the arena's ranking as one vector of computers and players, in which a fighter's index
 * plus one is the rank. A player is appended on the first rankOf(player), so the ladder grows only
 * at its end. Lineups are built anew on each request: a computer's from its number, a player's
 * from the tanks chosen as defence. Functions that take a rank expect 1 to size() and don't check
 * it.
 */
#include "practice/answers/ArenaLadder.h"

#include <algorithm>
#include <fmt/format.h>

#include "player/TankInstanceTool.h"
#include "practice/answers/Commander.h"
#include "practice/battle/BattleHall.h"

namespace kv {

namespace {

constexpr u32 COMPUTERS = 60;

/// Few are much stronger than all others.
u32 levelOfComputer(u32 number) {
    // In whole numbers: computer 0 gets 8 + 416 / 8 = 60, computer 8 gets 34, and the last one,
    // 59, gets 14.
    return 8 + 52 * 8 / (8 + number);
}

}  // namespace

BattleMember computerLineup(u32 number, u32 level, std::size_t tanks) {
    const TankInstance equal{.m_level = level,
                             .m_star = u8(std::min(1 + level / 15, 5U)),
                             .m_equipVec = std::vector<u32>(6),
                             .m_skill_Lv1 = 1,
                             .m_skill_Lv2 = 1,
                             .m_skill_Lv3 = 1,
                             .m_skill_Lv4 = 1};
    BattleMember lineup = computerMember(number, CAMP_TYPE::CAMP_B, equal);
    // The lineup already holds the first tank, so a count of 0 adds none either. Each further one
    // is the front tank of the next number's member.
    for (u32 next = 1; next < tanks; ++next)
        lineup.tanks.push_back(computerMember(number + next, CAMP_TYPE::CAMP_B, equal).tanks.front());
    for (TankInstance& tank : lineup.tanks)
        tank.m_power = TankInstanceTool::getTankPower(tank.m_tpltId, tank.m_grade, tank.m_level, tank.m_star,
                                                      tank.m_equipVec, 4);
    return lineup;
}

ArenaLadder::ArenaLadder(PracticeServer& server) : m_server(server) {
    for (u32 number = 0; number < COMPUTERS; ++number)
        m_fighters.push_back({.computer = number});
}

u32 ArenaLadder::rankOf(const PracticePlayer& player) {
    // Computers have account 0, so a real account id never equals one of them, although computer
    // stays 0 here.
    const Fighter self{.accountId = player.accountId};
    const auto place = std::ranges::find(m_fighters, self);
    if (place != m_fighters.end()) return u32(place - m_fighters.begin()) + 1;
    m_fighters.push_back(self);
    return size();
}

u32 ArenaLadder::rankOf(const std::string& uuid) const {
    const auto place =
        std::ranges::find(m_fighters, uuid, [this](const Fighter& fighter) { return uuidOf(fighter); });
    return place == m_fighters.end() ? 0 : u32(place - m_fighters.begin()) + 1;
}

std::string ArenaLadder::uuidOf(const Fighter& fighter) const {
    return fighter.accountId != 0 ? fmt::format("char-{}", fighter.accountId)
                                  : fmt::format("arena-{}", fighter.computer);
}

PracticePlayer* ArenaLadder::playerAt(u32 rank) const {
    return m_server.findPlayer(m_fighters[rank - 1].accountId);
}

BattleMember ArenaLadder::defenderOf(u32 rank) const {
    PracticePlayer* player = playerAt(rank);
    if (!player) {
        const u32 number = m_fighters[rank - 1].computer;
        // Numbers 0 to 19 bring the full LINEUP, 20 to 39 one tank less, 40 to 59 two less.
        return computerLineup(number, levelOfComputer(number), LINEUP - number / 20);
    }
    BattleMember lineup = memberOf(*player, CAMP_TYPE::CAMP_B);
    lineup.isComputer = true;
    for (const TankInstance& tank : player->part<Commander>().tanks)
        if (std::ranges::count(player->part<ArenaRecord>().defence, tank.m_tankUuid) > 0)
            lineup.tanks.push_back(tank);
    return lineup;
}

CHALLENGE_BRIEF ArenaLadder::briefOf(u32 rank) const {
    const Fighter& fighter = m_fighters[rank - 1];
    const BattleMember defender = defenderOf(rank);
    // The kv:: is needed: the member function briefOf hides the free one.
    const CHAR_BRIEF known = kv::briefOf(m_server, defender);
    return {.m_nOid = defender.accountId,
            .m_szUuid = uuidOf(fighter),
            .m_szName = defender.name,
            .m_nLevel = known.charData.bLevel,
            .m_nAvatar = fighter.accountId != 0 ? known.charData.nAvatar : 57001 + fighter.computer / 3 % 3,
            .m_nRank = rank,
            .m_vecTank = defender.tanks};
}

}  // namespace kv
