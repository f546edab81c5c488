/*
 * Runs the arena: a ladder of ranks in which a won battle against somebody higher swaps the two
 * places. A challenge is checked against the player's record and the ladder, fought in the battle
 * hall, and settled when the battle ends, with an entry in the history of both sides. Ranks live
 * in the ladder shared by the whole server; lineups, attempts, the pause and the best rank live in
 * the record of each player. Refused requests are mostly answered with the present standing, so
 * that the client catches up. A timer lets the neighbour below attack now and then, and a daily
 * letter pays for the rank.
 */
#include <algorithm>
#include <fmt/format.h>
#include <nlohmann/json.hpp>

#include "arena/ChallengeTool.h"
#include "arena/tables/AwardTables.h"
#include "core/Language.h"
#include "player/ItemTool.h"
#include "player/tables/LevelTables.h"
#include "practice/answers/ArenaLadder.h"
#include "practice/answers/Post.h"
#include "practice/answers/Quartermaster.h"
#include "practice/answers/Quests.h"
#include "practice/battle/BattleHall.h"
#include "protocol/EconomyCodes.h"

namespace kv {

namespace {

using namespace BOOSTER_BATTLE_RESULT;

constexpr u32 ARENA_MAP = 25;

/// Who has never chosen a lineup fights with the first tanks.
void chooseLineups(PracticePlayer& player) {
    // Fills each empty lineup with tanks in the order the commander has them, up to LINEUP. A
    // lineup once chosen stays as it is, and one without any tanks to take stays empty.
    auto& record = player.part<ArenaRecord>();
    for (auto* lineup : {&record.defence, &record.attack})
        if (lineup->empty())
            for (const TankInstance& tank : player.part<Commander>().tanks)
                if (lineup->size() < LINEUP) lineup->push_back(tank.m_tankUuid);
}

void tellStanding(PracticeServer& server, PracticePlayer& player) {
    // Has to come first, as the message below carries both lineups.
    chooseLineups(player);
    auto& record = player.part<ArenaRecord>();
    const u32 rank = server.part<ArenaLadder>().rankOf(player);
    // 0 means that the standing was never told. The first rank counts as the best so far, without
    // payment, and from then on the daily award and the attacks by neighbours apply.
    if (record.bestRank == 0) record.bestRank = rank;
    player.tell(NotifySelfChallengeInfo{.m_nChallengeCount = record.today->challenges,
                                        .m_nBuyCount = record.today->bought,
                                        .m_nCoolTime = record.coolEnd,
                                        .m_nRank = rank,
                                        .m_nRankBest = record.bestRank,
                                        .m_vecDefnece = record.defence,
                                        .m_vecAttack = record.attack});
}

/// Three who stand above the player, further away the longer the way to the top is. Who is there already
/// meets those just below.
void tellOpponents(PracticeServer& server, PracticePlayer& player) {
    auto& ladder = server.part<ArenaLadder>();
    const u32 own = ladder.rankOf(player), others = player.part<ArenaRecord>().otherOpponents;
    // At rank 100 the step is 5, and the opponents stand at 95, 90 and 80. With otherOpponents at
    // 7 each moves up by 7 % 5 = 2, to 93, 88 and 78. Below 40 the step is 1 and the shift always
    // 0.
    const u32 step = std::max(1U, own / 20);
    NotifyChallengeEnemyList list;
    for (const u32 steps : {1U, 2U, 4U}) {
        const u32 above = steps * step + others % step;
        // The comparison keeps the unsigned subtraction from wrapping and rank 0 from appearing.
        // At rank 2 the three are 1, 4 and 6; at rank 1 they are 2, 3 and 5.
        const u32 rank = above < own ? own - above : own + steps;
        // A short ladder gives fewer than three.
        if (rank <= ladder.size()) list.m_vecEnemy.push_back(ladder.briefOf(rank));
    }
    player.tell(list);
}

// The newest battle stands first and the 21st drops out. The list is kept even when the player has
// no gate link, and is then seen at the next request.
void remember(PracticePlayer& player, const CHALLENGE_BATTLE_INFO& battle) {
    constexpr std::size_t MOST = 20;
    auto& battles = player.part<ArenaRecord>().battles;
    battles.insert(battles.begin(), battle);
    if (battles.size() > MOST) battles.pop_back();
    player.tell(NotifyChallengeHistory{.m_vecBattleInfo = battles});
}

/// Who has never stood so high is paid for each place.
void praise(PracticePlayer& player, u32 rank) {
    constexpr u32 DIAMONDS = 5;
    auto& record = player.part<ArenaRecord>();
    // Also returns while the best rank is still 0, as no rank is below that.
    if (rank >= record.bestRank) return;
    // From a best rank of 50 up to 47 makes 3 places, so 15. The old best rank is needed here and
    // in the message, and is replaced last.
    const u32 cash = DIAMONDS * (record.bestRank - rank);
    player.tell(
        NotifyGetChallengeBestRank{.m_nOldRank = record.bestRank, .m_nNewRank = rank, .m_nCash = cash});
    Quartermaster(player).addMoney(COIN_TYPE::COIN_CASH, cash, COIN_OPERATE::CO_NONE);
    record.bestRank = rank;
}

/// The player has attacked the one who stood at that rank when it began.
void settle(PracticeServer& server, PracticePlayer& player, const CHALLENGE_BRIEF& enemy, bool isWon) {
    auto& ladder = server.part<ArenaLadder>();
    // Looked up anew, as both may have moved while the battle went on. Whoever won against
    // somebody who now stands lower keeps the present rank.
    const u32 own = ladder.rankOf(player), others = ladder.rankOf(enemy.m_szUuid);
    const bool rises = isWon && others < own;
    // Must be asked before the swap, after which the attacker stands at this rank.
    PracticePlayer* defender = ladder.playerAt(others);
    if (rises) ladder.swap(own, others);
    // If rank 8 beats rank 5, this entry says 5, before 8, and the defender's says 8, before 5. A
    // win that doesn't rise has a result of its own and leaves both ranks alone.
    remember(player, {.m_strEnemy = enemy.m_szName,
                      .m_nBattleResult = u32(rises   ? BBR_CHALLENGE_WIN
                                             : isWon ? BBR_CHALLENGE_LOW_WIN
                                                     : BBR_CHALLENGE_LOSE),
                      .m_nRank = rises ? others : own,
                      .m_nRankOld = own,
                      .m_nBattleTime = serverSecond()});
    if (rises) praise(player, others);
    // No player at that rank means there is no history to write and nobody to tell.
    if (!defender) return;
    remember(*defender, {.m_strEnemy = player.part<Commander>().character.name,
                         .m_nBattleResult = u32(rises   ? BBR_GUARD_LOSE
                                                : isWon ? BBR_GUARD_HIGH_LOSE
                                                        : BBR_GUARD_WIN),
                         .m_nRank = rises ? own : others,
                         .m_nRankOld = others,
                         .m_nBattleTime = serverSecond()});
    tellStanding(server, *defender);
}

/// The player's own tanks, each once.
std::vector<TankInstance> tanksOf(PracticePlayer& player, const std::vector<std::string>& uuids) {
    // Goes through the tanks the player has and not through the request, so unknown ids drop out
    // and repeated ones count once. The result has the commander's order and at most LINEUP tanks.
    std::vector<TankInstance> tanks;
    for (const TankInstance& tank : player.part<Commander>().tanks)
        if (tanks.size() < LINEUP && std::ranges::count(uuids, tank.m_tankUuid) > 0) tanks.push_back(tank);
    return tanks;
}

// Checks the request, starts the battle, and books the costs after that. The callbacks hold
// references to the server and the player, and run when the battle is over, long after the request
// is gone.
void challenge(PracticeServer& server, PracticePlayer& player, const RequestChallengeBattle& request) {
    constexpr u32 PAUSE = 600;
    auto& ladder = server.part<ArenaLadder>();
    auto& record = player.part<ArenaRecord>();
    const u32 rank = ladder.rankOf(request.m_strEnemyUuid);
    const auto tanks = tanksOf(player, request.m_vecTank);
    // Needs an attempt left, a pause that is over and at least one tank of the player's own.
    const bool mayFight = record.today->challenges > 0 && record.coolEnd <= serverSecond() && !tanks.empty();
    // Somebody may have taken the place since it was shown.
    if (!mayFight || rank != request.m_nBattleRank || rank == ladder.rankOf(player)) {
        // Sends the standing and new opponents, so the client can choose again from true ranks.
        tellStanding(server, player);
        return tellOpponents(server, player);
    }
    // Copied now, because settle has to find this same opponent by id after the battle, wherever
    // the ladder has put them by then.
    const CHALLENGE_BRIEF enemy = ladder.briefOf(rank);
    BattleMember self = memberOf(player, CAMP_TYPE::CAMP_A);
    // memberOf fills in the player; the tanks chosen for this battle replace those it brought.
    self.tanks = tanks;
    const bool hasBegun = server.part<BattleHall>().start(
        {.setup = {.mapId = ARENA_MAP,
                   .roomType = ROOM_TYPE::ROOM_CHALLENGE_MATCH,
                   .members = {self, ladder.defenderOf(rank)}},
         .reward =
             [](PracticePlayer&, const BattleOutcome& outcome) {
                 const bool isWon = outcome.winCamp == CAMP_TYPE::CAMP_A;
                 return SettleAwardInfo{.m_exp = isWon ? 40 : 10, .m_tankExp = isWon ? 420 : 100};
             },
         .ended =
             [&server, &player, enemy](const BattleOutcome& outcome) {
                 settle(server, player, enemy, outcome.winCamp == CAMP_TYPE::CAMP_A);
                 Quests(player).count(CHECK_TYPE::CKT_CHAR_BOOSTER_ATTACK);
             },
         .enemy = enemy});
    // A battle that didn't begin costs neither an attempt nor the pause.
    if (!hasBegun) return;
    record.attack = request.m_vecTank;
    --record.today->challenges;
    // In seconds: the next challenge is possible 600 seconds after this start, and not after the
    // end of the battle.
    record.coolEnd = serverSecond() + PAUSE;
}

// The price grows with every fifth purchase: the first five cost 50 each, the sixth to tenth 100.
// The level of the VIP table sets how many may be bought, and without an entry there none can be.
void buyChallenge(PracticeServer& server, PracticePlayer& player) {
    auto& record = player.part<ArenaRecord>();
    const auto* vip = VipData::getTemplet(player.part<Commander>().vipLevel());
    const u32 bought = record.today->bought;
    if (vip && bought < vip->nBuyChallenge &&
        Quartermaster(player).take({.coinType = COIN_TYPE::COIN_CASH, .amount = 50 * (bought / 5 + 1)})) {
        ++record.today->bought;
        ++record.today->challenges;
    }
    tellStanding(server, player);
}

// Pays for the rank at the moment of the call. A rank without an entry in the table gets no
// letter.
void sendAward(PracticeServer& server, PracticePlayer& player) {
    const u32 rank = server.part<ArenaLadder>().rankOf(player);
    const auto* award = ChallengeAwardData::getTempletByRank(rank);
    if (!award) return;
    // The text comes from the translation at run time, so the format can't be checked while
    // compiling; a translation has to keep its one placeholder.
    const std::string text = _("您现在排名第{}，这是今天的奖励。");
    Letter letter{.sender = _("竞技场"),
                  .title = _("每日排名奖励"),
                  .text = fmt::format(fmt::runtime(text), rank),
                  .coins = std::vector<u32>(COIN_TYPE::COIN_MAX)};
    if (award->nExpItem > 0) letter.items = {{ItemTool::TANK_EXP_ITEM_3_ID, i32(award->nExpItem)}};
    // The coins are a list with a place for each type, all 0 at first, so the type serves as
    // index.
    letter.coins[COIN_TYPE::COIN_CASH] = award->nCash;
    letter.coins[COIN_TYPE::COIN_GOLDEN] = award->nGold;
    letter.coins[COIN_TYPE::COIN_CHALLENGE] = award->nChgToken;
    post(player, letter);
}

u32 scoreOf(const std::vector<TankInstance>& tanks) {
    u32 score = 0;
    for (const TankInstance& tank : tanks)
        score += tank.m_power;
    return score;
}

}  // namespace

// Whoever stands directly below attacks, without a battle being played: the sums of power decide.
// Nothing happens when the player is last, or when another player stands there.
void attackDefence(PracticeServer& server, PracticePlayer& player) {
    auto& ladder = server.part<ArenaLadder>();
    const u32 own = ladder.rankOf(player), attackers = own + 1;
    if (attackers > ladder.size() || ladder.playerAt(attackers)) return;
    const BattleMember attacker = ladder.defenderOf(attackers);
    // The attacker has to be stronger; with equal sums the defence holds. Both lineups are read
    // before the swap changes who stands where.
    const bool isLost = scoreOf(attacker.tanks) > scoreOf(ladder.defenderOf(own).tanks);
    if (isLost) ladder.swap(own, attackers);
    remember(player, {.m_strEnemy = attacker.name,
                      .m_nBattleResult = u32(isLost ? BBR_GUARD_LOSE : BBR_GUARD_WIN),
                      .m_nRank = isLost ? attackers : own,
                      .m_nRankOld = own,
                      .m_nBattleTime = serverSecond()});
    tellStanding(server, player);
}

// The handlers and the timer keep references to the server and the player, and end with the link.
void answerArena(PracticeLink& link, PracticePlayer& player) {
    constexpr i64 BETWEEN_ATTACKS = 10 * 60'000;
    PracticeServer& server = link.server();
    link.on<RequestChallengeInfo>([&](const RequestChallengeInfo& request) {
        tellStanding(server, player);
        player.tell(NotifyChallengeHistory{.m_vecBattleInfo = player.part<ArenaRecord>().battles});
        if (request.m_nNeedEnemyList) tellOpponents(server, player);
    });
    link.on<RequestChallengeBattle>(
        [&](const RequestChallengeBattle& request) { challenge(server, player, request); });
    link.on<RequestSetChallengeDefence>([&](const RequestSetChallengeDefence& request) {
        // A lineup without a single tank of the player's own leaves the old defence standing. The
        // answer then shows the client what really counts.
        if (!tanksOf(player, request.m_vecTank).empty())
            player.part<ArenaRecord>().defence = request.m_vecTank;
        tellStanding(server, player);
    });
    link.on<RequestClearChallengeCD>([&] {
        u32& coolEnd = player.part<ArenaRecord>().coolEnd;
        // The time is checked before the money is taken, so a pause that is already over costs
        // nothing.
        if (coolEnd > serverSecond() &&
            Quartermaster(player).take(
                {.coinType = COIN_TYPE::COIN_CASH, .amount = ChallengeTool::CLEAR_COOL_COST}))
            coolEnd = 0;
        tellStanding(server, player);
    });
    link.on<RequestBuyChallengeEnter>([&] { buyChallenge(server, player); });
    link.on<RequestChangeEnemyList>([&] {
        // Moves the choice by one place within the step, which tellOpponents reads from this
        // counter.
        ++player.part<ArenaRecord>().otherOpponents;
        tellOpponents(server, player);
    });
    // Runs while the gate link stands, so a player who is away isn't attacked this way. It waits
    // out battles, and passes over those who have never been told a standing.
    link.every(BETWEEN_ATTACKS, [&] {
        if (player.part<ArenaRecord>().bestRank > 0 &&
            !server.part<BattleHall>().isFighting(player.accountId))
            attackDefence(server, player);
    });
}

/// Each morning, or when the player comes after it, for the rank of that moment.
void tellArenaAward(PracticeLink& link, PracticePlayer& player) {
    const auto pay = [&server = link.server(), &player] {
        auto& record = player.part<ArenaRecord>();
        // The mark is set before the award is sent, and also when there is no rank to pay for, so
        // two calls under the same mark never send two letters.
        const bool isPaid = std::exchange(*record.isPaid, true);
        if (!isPaid && record.bestRank > 0) sendAward(server, player);
    };
    pay();
    // Gets a copy of pay, which holds the server and the player but not the link.
    everyMorning(link, pay);
}

/// The ranking.
void answerArenaRanking(PracticeServer& server) {
    server.http().serve("/cPVPRankQuery.php", [&server](const auto&) -> std::optional<std::string> {
        constexpr u32 SHOWN = 50;
        const auto& ladder = server.part<ArenaLadder>();
        auto rows = nlohmann::json::array();
        // Ranks begin at 1. An empty ladder gives an empty list.
        for (u32 rank = 1; rank <= std::min(SHOWN, ladder.size()); ++rank) {
            const CHALLENGE_BRIEF fighter = ladder.briefOf(rank);
            nlohmann::json row{{"rank", rank},
                               {"charLevel", fighter.m_nLevel},
                               {"charName", fighter.m_szName},
                               {"charAvatar", fighter.m_nAvatar},
                               {"winCount", 3 * (ladder.size() - rank)}};
            for (std::size_t i = 0; i < fighter.m_vecTank.size(); ++i) {
                const TankInstance& tank = fighter.m_vecTank[i];
                // Tanks are numbered from 1 within flat names, as in "tankD1Id" and "tankD2Power".
                // A shorter lineup leaves the later names out.
                const std::string key = "tankD" + std::to_string(i + 1);
                row[key + "Id"] = tank.m_tpltId;
                row[key + "Level"] = tank.m_level;
                row[key + "Star"] = tank.m_star;
                row[key + "Grade"] = tank.m_grade;
                row[key + "Power"] = tank.m_power;
            }
            rows.push_back(std::move(row));
        }
        return nlohmann::json{{"datas", rows}}.dump();
    });
}

}  // namespace kv
