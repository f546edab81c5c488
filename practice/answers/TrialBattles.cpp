/*
 * Puts together battles that start at once on a given map and works out what a match gives
 * afterwards. tryBattle() picks the way by the type of the map: stages go to startStage(), while
 * the arena and matches get a BattleOrder that is filled here and handed to BattleHall. A match
 * order carries rewardOfMatch() along as its reward function. Both reward functions share one
 * calculation, in which the points decide about rating and crystals.
 */
#include "practice/answers/TrialBattles.h"

#include "practice/answers/Quartermaster.h"
#include "practice/answers/Quests.h"
#include "practice/answers/StageAnswers.h"
#include "protocol/EconomyCodes.h"
#include "protocol/ProgressCodes.h"
#include "protocol/TankCodes.h"

namespace kv {
namespace {

using namespace BATTLE_MAP_TYPE;
using namespace CAMP_TYPE;
using namespace ROOM_TYPE;

/// One line of computers against another, as the arena has them.
BattleOrder tryArena(PracticePlayer& player, const BattleMember& self) {
    // The enemies start with one computer tank modelled on the player's first, so the loop goes on
    // from 1. Each further computer member is made only for its tank, which joins the same side:
    // both sides are one member with several tanks.
    BattleMember lineup = self, enemies = computerMember(0, CAMP_B, self.tanks.front());
    lineup.tanks = player.part<Commander>().tanks;
    for (u32 number = 1; number < std::min(lineup.tanks.size(), LINEUP); ++number)
        enemies.tanks.push_back(computerMember(number, CAMP_B, lineup.tanks[number]).tanks.front());
    return {.setup = {.roomType = ROOM_CHALLENGE_MATCH, .members = {lineup, enemies}},
            .enemy = {.m_nOid = enemies.accountId,
                      .m_szName = enemies.name,
                      .m_nLevel = self.tanks.front().m_level,
                      .m_nAvatar = 57001,
                      .m_nRank = 1,
                      .m_vecTank = enemies.tanks}};
}

/// Who else could fight now.
std::vector<PracticePlayer*> othersAtHome(PracticeServer& server, const PracticePlayer& player) {
    std::vector<PracticePlayer*> others;
    // Left out are the player, those whose link is gone, those without a commander and those
    // already in a battle.
    for (const auto& other : server.players())
        if (other.get() != &player && !other->gate.expired() && other->part<Commander>().exists() &&
            !server.part<BattleHall>().isFighting(other->accountId))
            others.push_back(other.get());
    return others;
}

/// Everybody who is there, the first one on the other side, and computers in the places that are left.
BattleOrder tryMatch(PracticeServer& server, PracticePlayer& player, const BattleMember& self,
                     const MapTemplet& map) {
    const bool isHappy = map.iMapType == MAPT_HAPPY;
    BattleOrder order{.setup = {.roomType = isHappy ? ROOM_HAPPY : ROOM_PVP, .members = {self}},
                      .reward = rewardOfMatch};
    const auto others = othersAtHome(server, player);
    auto next = others.begin();
    u32 number = 0;
    // Both calls share next and number, so nobody is placed twice and each computer gets its own
    // number. With one other player and three places a side, the blue side gets that player and
    // computers 0 and 1, the red side computers 2 and 3 beside the player.
    const auto fill = [&](i32 camp, u32 places) {
        for (u32 i = 0; i < places; ++i)
            order.setup.members.push_back(next != others.end()
                                              ? memberOf(**next++, TANK_EXT_FLAG_BIT::TEF_PVP, camp)
                                              : computerMember(number++, camp, self.tanks.front()));
    };
    fill(CAMP_B, map.nBlueNum);
    // The player already holds one red place. The minimum keeps the unsigned difference from
    // wrapping when the map has none: 5 leaves 4, and 0 leaves 0.
    fill(CAMP_A, map.nRedNum - std::min(map.nRedNum, 1U));
    return order;
}

/// The rating of the tank that fought, and the player's battles. The client takes the change from this
/// notice, also when there is none.
void rate(PracticePlayer& player, u32 tankId, bool isWon, i32 points) {
    using namespace GAME_COUNT_TYPE;
    constexpr i32 LOWEST_RATING = 1000;
    Commander& commander = player.part<Commander>();
    TankInstance* tank = commander.tankOfKind(tankId);
    if (!tank) return;
    // The rating is reckoned with signs, so a loss can't wrap around, and it stops at the lowest
    // value: 1008 less 16 gives 1000, not 992.
    if (points > 0) tank->m_elo = u32(std::max(LOWEST_RATING, i32(tank->m_elo) + (isWon ? points : -points)));
    // A commander's list may be shorter than the counters used below; resizing fills it up with
    // zeros and keeps those it has.
    commander.battles.resize(GCOUNT_MAX);
    ++commander.battles[isWon ? GCOUNT_WIN : GCOUNT_LOST];
    commander.battles[GCOUNT_ELO] = i32(tank->m_elo);
    player.tell(UpdateBattleTechno{
        .m_szUuid = commander.character.charUuid, .m_technoVec = commander.battles, .m_battleResult = isWon});
}

/// Crystals are for those who fight for points.
SettleAwardInfo rewardOf(PracticePlayer& player, const BattleOutcome& outcome, i32 points) {
    const auto fought = std::ranges::find_if(outcome.tanks, [&](const TankOutcome& one) {
        return one.accountId == player.accountId && !one.isAssistant;
    });
    const bool isWon = fought != outcome.tanks.end() && fought->hasWon;
    // A battle that no camp has won changes neither the rating nor the counts, but the reward for
    // not winning is still paid.
    if (fought != outcome.tanks.end() && outcome.winCamp != CAMP_NONE)
        rate(player, fought->templateId, isWon, points);
    SettleAwardInfo reward{.m_golden = 100, .m_itemVec = {{40004, 1}}, .m_exp = 10, .m_tankExp = 20};
    if (isWon) reward = {.m_golden = 300, .m_itemVec = {{40001, 1}}, .m_exp = 30, .m_tankExp = 60};
    // The crystals are set after the line above, which replaces the whole reward. With points they
    // are 30 for a win and 10 otherwise; with 0 points there are none.
    reward.m_tokenType = COIN_TYPE::COIN_CRYSTAL;
    reward.m_tokenNum = points == 0 ? 0 : isWon ? 30 : 10;
    return reward;
}

}  // namespace

SettleAwardInfo rewardOfMatch(PracticePlayer& player, const BattleOutcome& outcome) {
    constexpr i32 POINTS = 16;
    // Joining is what counts for the quest, whatever the outcome.
    Quests(player).count(CHECK_TYPE::CKT_JOIN_BATTLE);
    return rewardOf(player, outcome, POINTS);
}

// Zero points leave the rating alone and give no crystals; the win or loss is still counted and
// told.
SettleAwardInfo rewardOfFreeBattle(PracticePlayer& player, const BattleOutcome& outcome) {
    return rewardOf(player, outcome, 0);
}

bool tryBattle(PracticeServer& server, PracticePlayer& player, u32 mapId) {
    const MapTemplet* map = MapTempletData::getTemplet(mapId);
    if (!map) return false;
    if (map->iMapType == MAPT_PVE || map->iMapType == MAPT_PVE_SOLO || map->iMapType == MAPT_TYRO_PVE)
        return startStage(server, player, mapId);
    const BattleMember self = memberOf(player, TANK_EXT_FLAG_BIT::TEF_PVP, CAMP_A);
    // Both ways below call front() on these tanks, so there has to be one.
    if (self.tanks.empty()) return false;
    BattleOrder order =
        map->iMapType == MAPT_CHALLENGE ? tryArena(player, self) : tryMatch(server, player, self, *map);
    order.setup.mapId = mapId;
    return server.part<BattleHall>().start(std::move(order));
}

}  // namespace kv
