/*
 * Runs an expedition of 30 steps that alternate between a battle on even steps and a chest on odd
 * ones. The record holds the step and its enemy, while the wounds of the player's tanks are kept
 * in the tanks themselves and last from battle to battle. The client has to ask for the enemy
 * before it can fight, as `fight` uses the one that `tellEnemy` has stored. A win or an opened
 * chest moves the step on, and a reset starts over with repaired tanks. Requests that don't suit
 * the present step are answered with the step itself.
 */
#include <algorithm>
#include <set>

#include "arena/tables/AwardTables.h"
#include "player/TankInstanceTool.h"
#include "player/tables/LevelTables.h"
#include "practice/answers/ArenaLadder.h"
#include "practice/answers/Quartermaster.h"
#include "practice/answers/Quests.h"
#include "practice/battle/BattleHall.h"
#include "protocol/EconomyCodes.h"
#include "protocol/ExpeditionMessages.h"
#include "protocol/TankCodes.h"

namespace kv {

namespace {

constexpr u32 EXPEDITION_MAP = 30, STEPS = 30;

// An empty record is a fresh start: step 0, no enemy drawn, and no tank counted as repaired, so
// that `repairTheNew` fills them all.
struct ExpeditionRecord {
    u32 step = 0;
    BattleMember enemy;              ///< of the present step, once the player has asked for him
    std::set<std::string> repaired;  ///< tanks that have their hit points, or what is left of them
};
using ExpeditionResets = Today<u32>;

// The VIP level sets how many resets a day allows, and no VIP row means none. `min` keeps the
// unsigned difference from wrapping: with 2 allowed and 3 used the result is 0.
u32 resetsLeft(PracticePlayer& player) {
    const auto* vip = VipData::getTemplet(player.part<Commander>().vipLevel());
    const u32 all = vip ? vip->nResetAnabasis : 0;
    return all - std::min(all, *player.part<ExpeditionResets>());
}

void tellStep(PracticePlayer& player) {
    player.tell(NotifyExpeditionInfo{.m_nCurStage = player.part<ExpeditionRecord>().step,
                                     .m_nReset = resetsLeft(player)});
}

/// Tanks that have joined since get all their hit points.
void repairTheNew(PracticePlayer& player) {
    Quartermaster stores(player);
    for (TankInstance& tank : player.part<Commander>().tanks) {
        // `insert` reports false for a tank already in the set, which is then left as it is. A
        // damaged or destroyed tank therefore isn't healed by asking for the expedition again.
        if (!player.part<ExpeditionRecord>().repaired.insert(tank.m_tankUuid).second) continue;
        tank.m_expHp = TankInstanceTool::getMaxHp(tank);
        tank.m_expSp1 = tank.m_expSp2 = 0;
        stores.tellTank(tank, TANK_INST_OP_TYPE::TIOT_EXPEDITION_INFO);
    }
}

/// From three weak tanks up to five strong ones.
BattleMember enemyOf(u32 step) {
    // Battles are on even steps, so the arguments run from 0, 10 and 3 at step 0 to 14, 38 and 5
    // at step 28. The last one grows at steps 12 and 24.
    BattleMember enemy = computerLineup(step / 2, 10 + step, 3 + step / 12);
    // Without hit points here `fight` would take these tanks for destroyed and leave them out.
    for (TankInstance& tank : enemy.tanks)
        tank.m_expHp = TankInstanceTool::getMaxHp(tank);
    return enemy;
}

void tellEnemy(PracticeServer& server, PracticePlayer& player) {
    auto& record = player.part<ExpeditionRecord>();
    // Odd steps have a chest instead of an enemy, and from step 30 on there is neither.
    if (record.step >= STEPS || record.step % 2 == 1) return tellStep(player);
    // The enemy is drawn once per step and kept, so asking again shows the same one with the
    // wounds it has taken.
    if (record.enemy.tanks.empty()) record.enemy = enemyOf(record.step);
    const CHAR_BRIEF known = briefOf(server, record.enemy);
    player.tell(NotifyExpeditionEnemyInfo{.m_expeditionBrief = {.m_nOid = record.enemy.accountId,
                                                                .m_szUuid = "expedition",
                                                                .m_szName = record.enemy.name,
                                                                .m_nLevel = known.charData.bLevel,
                                                                .m_nAvatar = known.charData.nAvatar,
                                                                .m_vecTank = record.enemy.tanks}});
}

/// What the battle has left of a tank stays so.
void keepWounds(TankInstance& tank, const TankOutcome& outcome) {
    const i64 most = TankInstanceTool::getMaxHp(tank), left = std::max(outcome.hp, 0);
    // The hit points are scaled from the battle's maximum to the tank's own and rounded up, so a
    // survivor never ends at 0. With 1 of 3000 left and an own maximum of 1000, (1000 + 2999) /
    // 3000 gives 1, while 0 left gives 0. The product is 64 bits wide to avoid an overflow, and
    // the last `max` prevents a division by zero.
    tank.m_expHp = i32((left * most + outcome.maxHp - 1) / std::max(outcome.maxHp, 1));
    tank.m_expSp1 = outcome.energy[0];
    tank.m_expSp2 = outcome.energy[1];
}

// Wounds are stored whoever won, so a lost battle can still wear the enemy down for the next try.
void settle(PracticePlayer& player, const BattleOutcome& outcome) {
    auto& record = player.part<ExpeditionRecord>();
    Quartermaster stores(player);
    for (const TankOutcome& fought : outcome.tanks) {
        const bool isOwn = fought.accountId == player.accountId;
        auto& tanks = isOwn ? player.part<Commander>().tanks : record.enemy.tanks;
        // The outcome names tanks by template, which is enough for the player's side because a
        // commander has one of a kind at most.
        const auto tank = std::ranges::find(tanks, fought.templateId, &TankInstance::m_tpltId);
        if (tank == tanks.end()) continue;
        keepWounds(*tank, fought);
        if (isOwn) stores.tellTank(*tank, TANK_INST_OP_TYPE::TIOT_EXPEDITION_INFO);
    }
    // The player always fights as camp A. Any other result keeps the step and the wounded enemy.
    if (outcome.winCamp != CAMP_TYPE::CAMP_A) return;
    ++record.step;
    // Clearing the enemy comes after the loop, which still writes to its tanks, and makes
    // `tellEnemy` draw a new one at the next battle.
    record.enemy = {};
}

void fight(PracticeServer& server, PracticePlayer& player, const ReqExpeditionBattle& request) {
    constexpr u32 LOWEST_LEVEL = 20;
    const auto isDestroyed = [](const TankInstance& tank) { return tank.m_expHp <= 0; };
    BattleMember self = memberOf(player, CAMP_TYPE::CAMP_A);
    // Goes through the commander's tanks rather than the requested ids, so unknown ids are ignored
    // and one sent twice brings its tank once. Tanks below level 20, destroyed ones and those
    // beyond `LINEUP` stay out.
    for (const TankInstance& tank : player.part<Commander>().tanks)
        if (self.tanks.size() < LINEUP && tank.m_level >= LOWEST_LEVEL && !isDestroyed(tank) &&
            std::ranges::count(request.m_vecTank, tank.m_tankUuid) > 0)
            self.tanks.push_back(tank);
    // Destroyed tanks are removed from a copy, so the record still has the whole enemy to show.
    BattleMember enemy = player.part<ExpeditionRecord>().enemy;
    std::erase_if(enemy.tanks, isDestroyed);
    // The enemy is also empty if the client hasn't asked for it yet or the step has a chest.
    if (self.tanks.empty() || enemy.tanks.empty()) return tellStep(player);
    // The callback runs when the battle is over and holds the player by reference, so the player
    // must outlive it. The quest counts a lost battle as well.
    server.part<BattleHall>().start(
        {.setup = {.mapId = EXPEDITION_MAP, .roomType = ROOM_TYPE::ROOM_EXPEDITION, .members = {self, enemy}},
         .ended = [&player](const BattleOutcome& outcome) {
             settle(player, outcome);
             Quests(player).count(CHECK_TYPE::CKT_EXPEDITION_BATTLE);
         }});
}

void openChest(PracticePlayer& player) {
    auto& record = player.part<ExpeditionRecord>();
    // Chests are numbered by halving the step: step 1 has chest 0, step 29 has chest 14.
    const auto* chest = ExpeditionData::getTemplet(record.step / 2, player.part<Commander>().character.level);
    if (record.step >= STEPS || record.step % 2 == 0 || !chest) return tellStep(player);
    constexpr i32 COINS = 20;
    constexpr u32 TREASURE = 40001;
    const auto* vip = VipData::getTemplet(player.part<Commander>().vipLevel());
    // The extra half is rounded down: 1001 gold become 1501.
    const u32 gold = vip && vip->isExpeditionExtra ? chest->nGold * 3 / 2 : chest->nGold;
    Quartermaster(player).award(SETTLE_TYPE::ST_EXPEDITION_AWARD, {.m_golden = i32(gold),
                                                                   .m_tokenType = COIN_TYPE::COIN_EXPEDITION,
                                                                   .m_tokenNum = COINS + i32(record.step),
                                                                   .m_itemVec = {{TREASURE, 1}}});
    // The step turns even again, so a second request finds no chest and the award is given once.
    ++record.step;
    tellStep(player);
}

void reset(PracticePlayer& player) {
    auto& record = player.part<ExpeditionRecord>();
    if (resetsLeft(player) > 0) {
        ++*player.part<ExpeditionResets>();
        // The record has to be emptied before the repair, which would otherwise skip the tanks
        // already in `repaired`.
        record = {};
        repairTheNew(player);
    }
    // The step is told even if no reset was left, so the request gets an answer either way.
    tellStep(player);
}

}  // namespace

void answerExpedition(PracticeLink& link, PracticePlayer& player) {
    PracticeServer& server = link.server();
    link.on<ReqExpeditionInfo>([&] {
        // New tanks are filled up and told first, so the client knows their hit points by the time
        // it learns the step.
        repairTheNew(player);
        tellStep(player);
    });
    link.on<ReqExpeditionEnemyInfo>([&] { tellEnemy(server, player); });
    link.on<ReqExpeditionBattle>([&](const ReqExpeditionBattle& request) { fight(server, player, request); });
    link.on<ReqExpeditionAward>([&] { openChest(player); });
    link.on<RequestResetExpedition>([&] { reset(player); });
}

}  // namespace kv
