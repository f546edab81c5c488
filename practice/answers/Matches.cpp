/*
 * Brings searching teams together for battles between players. search puts a team into m_searches;
 * work, run by a timer, passes due searches to meet, which fills both sides and puts the match
 * into m_matches. There the players have time to choose tanks, until begin hands the match to
 * BattleHall. isSearching and isChoosing look through these two lists, which is how search keeps a
 * player out of a second match.
 */
#include "practice/answers/Matches.h"

#include <algorithm>

#include "player/tables/MapTables.h"
#include "practice/answers/Commander.h"
#include "practice/answers/TrialBattles.h"

namespace kv {

namespace {

using namespace CAMP_TYPE;

// Milliseconds, unlike the constant below. Due groups are noticed at the next beat, so up to about
// 250 later.
constexpr i64 PACE_OF_MATCHES = 250, SEARCH = 4000;
constexpr u32 SECONDS_TO_CHOOSE = 15;

bool isSameTank(const TankInstance& one, const TankInstance& other) {
    // The level, star, grade and look count too, so a tank that is upgraded during the choice is
    // announced again.
    return one.m_tankUuid == other.m_tankUuid && one.m_level == other.m_level && one.m_star == other.m_star &&
           one.m_grade == other.m_grade && one.m_externalId == other.m_externalId;
}

/// Each player sees the own team with him- or herself in the first place.
std::vector<CHAR_BRIEF> briefsFor(const PracticeServer& server, const Team& team, u32 accountId) {
    std::vector<CHAR_BRIEF> briefs;
    for (const BattleMember& member : team)
        briefs.push_back(briefOf(server, member));
    // The order of the others stays: for account 5, the accounts 3, 5, 8 become 5, 3, 8.
    std::ranges::stable_partition(
        briefs, [accountId](const CHAR_BRIEF& brief) { return brief.charData.nAcctId == accountId; });
    return briefs;
}

}  // namespace

void tellTank(const PracticeServer& server, const Team& team, const BattleMember& changed) {
    const CHAR_BRIEF brief = briefOf(server, changed);
    tellAll(server, team, NotifyRoomCharChange{.m_charData = brief.charData, .m_otherData = brief.otherData});
}

void takeChosenTanks(const PracticeServer& server, Team& team) {
    for (BattleMember& member : team) {
        PracticePlayer* player = server.findPlayer(member.accountId);
        // Members without a player on the server, such as those run by the computer, keep the tank
        // they have.
        if (!player) continue;
        BattleMember now = memberOf(*player, TANK_EXT_FLAG_BIT::TEF_PVP, member.camp);
        // A player with no chosen tank keeps the earlier one, and an unchanged tank isn't
        // announced, as this runs at each beat.
        if (now.tanks.empty() ||
            (!member.tanks.empty() && isSameTank(now.tanks.front(), member.tanks.front())))
            continue;
        member = std::move(now);
        tellTank(server, team, member);
    }
}

u32 anyMap(std::minstd_rand& random, std::size_t red, std::size_t blue) {
    auto maps = MapTempletData::getPVPTempletList(BATTLE_MODE::MODE_RANDOM);
    // Maps too small for either team are dropped. If none is left the result is 0, which also
    // avoids a division by zero.
    std::erase_if(maps, [&](const MapTemplet* map) { return map->nRedNum < red || map->nBlueNum < blue; });
    return maps.empty() ? 0 : maps[random() % maps.size()]->nMapId;
}

void refuse(const PracticePlayer& player, Refusal refusal) {
    player.tell(SystemErrorMessage{.m_ErrNo = i32(refusal)});
}

// With battleSeed set, the same course of searches draws the same maps. The timer's callback holds
// this, so the object must stay where it is while the timer runs.
Matches::Matches(PracticeServer& server)
    : m_server(server),
      m_random(server.options().battleSeed.value_or(std::random_device()())),
      m_work(clock().every(PACE_OF_MATCHES, [this] { work(); })) {}

void Matches::search(Team team) {
    // One busy member is enough to drop the request of the whole team, without an answer.
    for (const BattleMember& member : team)
        if (isSearching(member.accountId) || isChoosing(member.accountId) ||
            m_server.part<BattleHall>().isFighting(member.accountId))
            return;
    tellAll(m_server, team, NotifyStartMatch{.m_nPairTime = SEARCH / 1000});
    m_searches.push_back({.team = std::move(team), .due = clock().now() + SEARCH});
}

void Matches::cancel(const PracticePlayer& player) {
    const auto search =
        std::ranges::find_if(m_searches, [&](const Group& group) { return has(group, player.accountId); });
    // One member calls off the search for the whole team. A player who isn't searching gets the
    // same message, so the client can leave its waiting screen.
    if (search == m_searches.end()) return player.tell(NotifyStopMatch());
    tellAll(m_server, search->team, NotifyStopMatch());
    m_searches.erase(search);
}

bool Matches::has(const Group& group, u32 accountId) {
    return std::ranges::find(group.team, accountId, &BattleMember::accountId) != group.team.end();
}

bool Matches::isSearching(u32 accountId) const {
    return std::ranges::any_of(m_searches, [=](const Group& group) { return has(group, accountId); });
}

bool Matches::isChoosing(u32 accountId) const {
    return std::ranges::any_of(m_matches, [=](const Group& group) { return has(group, accountId); });
}

void Matches::work() {
    const auto takeDue = [](std::vector<Group>& groups) -> std::optional<Group> {
        const auto due =
            std::ranges::find_if(groups, [](const Group& group) { return group.due <= clock().now(); });
        if (due == groups.end()) return {};
        // The group leaves the list before it is handled, since meet changes m_searches itself.
        // Each round searches afresh, so no iterator outlives a change.
        Group taken = std::move(*due);
        groups.erase(due);
        return taken;
    };
    while (const auto search = takeDue(m_searches))
        meet(*search);
    // Tanks are taken over before due matches begin, so a choice made at the last moment still
    // counts.
    for (Group& match : m_matches)
        takeChosenTanks(m_server, match.team);
    while (const auto match = takeDue(m_matches))
        begin(*match);
}

void Matches::meet(const Group& first) {
    Group match = first;
    Team others;
    // The opponent is the team at the front of the list, even if its own time isn't up: one that
    // began a second later waits only three. With nobody there, the computer plays the whole other
    // side.
    if (!m_searches.empty()) {
        others = std::move(m_searches.front().team);
        m_searches.erase(m_searches.begin());
    }
    match.mapId = anyMap(m_random, first.team.size(), others.size());
    const auto* map = MapTempletData::getTemplet(match.mapId);
    if (!map) {
        tellAll(m_server, first.team, NotifyStopMatch());
        return tellAll(m_server, others, NotifyStopMatch());
    }
    // The first team needs a member with a tank, whose copy sets the measure for the computer's
    // tanks on both sides.
    const TankInstance equal = first.team.front().tanks.front();
    const auto fill = [&](Team& team, i32 camp, u32 places) {
        // Camps are set anew, because a team can't know on which side it will end up. Then the
        // computer takes the free places: 2 players on a side of 5 get 3 companions.
        for (BattleMember& member : team)
            member.camp = camp;
        while (team.size() < places)
            team.push_back(computerMember(m_nextComputer++, camp, equal));
    };
    fill(match.team, CAMP_A, map->nRedNum);
    fill(others, CAMP_B, map->nBlueNum);
    match.team.insert(match.team.end(), others.begin(), others.end());
    match.due = clock().now() + SECONDS_TO_CHOOSE * 1000;
    for (const BattleMember& member : match.team)
        if (const PracticePlayer* player = m_server.findPlayer(member.accountId))
            player->tell(NotifyPairSceneStart{.m_nMapId = match.mapId,
                                              .m_type = ROOM_TYPE::ROOM_PVP,
                                              .m_charData = briefsFor(m_server, match.team, member.accountId),
                                              .m_nTime = SECONDS_TO_CHOOSE});
    // Last, because the move leaves match empty for the messages above.
    m_matches.push_back(std::move(match));
}

// The match has already left m_matches, so if the hall refuses it, its players are free to search
// again.
void Matches::begin(const Group& match) {
    if (m_server.part<BattleHall>().start(
            {.setup = {.mapId = match.mapId, .roomType = ROOM_TYPE::ROOM_PVP, .members = match.team},
             .reward = rewardOfMatch}))
        return;
    // The choice of a tank has no way back of its own.
    tellAll(m_server, match.team, NotifyBackToMain());
    tellAll(m_server, match.team, SystemErrorMessage{.m_ErrNo = i32(Refusal::MATCH_CANCELLED)});
}

}  // namespace kv
