/*
 * Gives a player what a battle earned him and tells him how it ended. handOut changes his account
 * through the Quartermaster, while tellResult only sends messages and leaves the account as it is.
 * The kind of room decides the form: automatic rooms get a notice for arena or expedition, all
 * others a NotifyBattleEnd with a settlement for each tank. Both functions must be given the same
 * reward, or the player is shown something other than what he received.
 */
#include "practice/battle/Results.h"

#include "battle/map/RoomKinds.h"
#include "practice/answers/Quartermaster.h"
#include "protocol/BattleMessages.h"
#include "protocol/EconomyCodes.h"
#include "protocol/ExpeditionMessages.h"

namespace kv {
namespace {

using namespace ROOM_TYPE;

// Solo is checked first and has a type of its own. Rooms named neither here nor among those
// against players count as ordinary battles.
i32 settleTypeOf(i32 roomType) {
    if (roomType == ROOM_SOLO) return SETTLE_TYPE::ST_SOLO_ADD;
    const bool isAgainstPlayers = roomType == ROOM_PVP || roomType == ROOM_FREELY || roomType == ROOM_HAPPY;
    return isAgainstPlayers ? SETTLE_TYPE::ST_PVP_AWARD : SETTLE_TYPE::ST_BATTLE_AWARD;
}

// Experience and coins are written over whatever the battle's statistics hold at those two places,
// so the table shows what was given. The rest of the statistics passes through unchanged.
CharSettleInfo settlementOf(const TankOutcome& tank, const SettleAwardInfo& reward) {
    CharSettleInfo info{.m_charId = tank.accountId,
                        .m_nTankId = tank.templateId,
                        .m_iStatData = tank.stats,
                        .m_isWin = tank.hasWon,
                        .m_isAssist = tank.isAssistant,
                        .m_iCharExp = reward.m_exp};
    info.m_iStatData[DATA_STAT_TYPE::STAT_EXP] = reward.m_tankExp;
    info.m_iStatData[DATA_STAT_TYPE::STAT_COIN] = reward.m_golden;
    // Without gold the list stays empty, rather than showing a coin entry of 0.
    if (reward.m_golden > 0) info.m_coinVec = {{COIN_TYPE::COIN_GOLDEN, reward.m_golden}};
    return info;
}

/// The clients compare it with the player's camp, which in happy battles is the same for all.
i32 winCampFor(u32 accountId, const BattleSetup& setup, const BattleOutcome& outcome) {
    // In a happy battle the answer depends on who asks: CAMP_A for an account with a winning tank,
    // CAMP_NONE for the others. Elsewhere everybody is told the same camp.
    if (setup.roomType != ROOM_HAPPY) return outcome.winCamp;
    const bool hasWon = std::ranges::any_of(
        outcome.tanks, [=](const TankOutcome& tank) { return tank.accountId == accountId && tank.hasWon; });
    return hasWon ? CAMP_TYPE::CAMP_A : CAMP_TYPE::CAMP_NONE;
}

// The id joins the account with a running number, which keeps several tanks of one account apart.
TankStatInfo statOf(const TankOutcome& tank, u32 number) {
    return {.m_tankId = {tank.accountId, number}, .m_iStatData = tank.stats};
}

// Fills both notices in one pass, since they share the statistics, and sends the one that fits the
// room. The reward is the receiving player's own.
void tellChallengeResult(const PracticePlayer& player, u32 sceneId, const BattleSetup& setup,
                         const BattleOutcome& outcome, const SettleAwardInfo& reward) {
    NotifyChallengeBattleEnd arena{.m_nSceneId = sceneId,
                                   .m_roomType = static_cast<u32>(setup.roomType),
                                   .m_bwin = outcome.winCamp == CAMP_TYPE::CAMP_A,
                                   .m_nExp = static_cast<u32>(reward.m_exp),
                                   .m_nTankExp = static_cast<u32>(reward.m_tankExp)};
    NotifyExpeditionBattleEnd expedition{
        .m_nSceneId = sceneId, .m_roomType = arena.m_roomType, .m_bwin = arena.m_bwin};
    // Counts the tanks of each account. A new entry starts at 0, so three tanks of one account are
    // numbered 0, 1 and 2 in the order of the outcome.
    std::map<u32, u32> numbers;
    for (const TankOutcome& tank : outcome.tanks) {
        const TankStatInfo stat = statOf(tank, numbers[tank.accountId]++);
        arena.m_Stat.push_back(stat);
        expedition.m_vecTank.push_back({.m_tankStat = stat,
                                        .m_nOid = tank.accountId,
                                        .m_nTpltId = tank.templateId,
                                        .m_nHp = static_cast<u32>(tank.hp),
                                        .m_nSp1 = static_cast<u32>(tank.energy[0]),
                                        .m_nSp2 = static_cast<u32>(tank.energy[1])});
    }
    setup.roomType == ROOM_EXPEDITION ? player.tell(expedition) : player.tell(arena);
}

}  // namespace

void handOut(PracticePlayer& player, const BattleSetup& setup, const BattleOutcome& outcome,
             const SettleAwardInfo& reward) {
    Quartermaster stores(player);
    // The commander's experience is given once, with the VIP share on top, however many tanks he
    // brought.
    stores.addExperience(reward.m_exp + reward.m_expVip);
    for (const TankOutcome& fought : outcome.tanks) {
        // Each of his own tanks gets the full amount, not a part of it: two tanks and a reward of
        // 100 make 100 for each.
        if (fought.accountId != player.accountId || reward.m_tankExp <= 0) continue;
        // Found by its model. A tank that fought but isn't among the commander's own is passed
        // over.
        if (TankInstance* tank = player.part<Commander>().tankOfKind(fought.templateId))
            stores.train(*tank, reward.m_tankExp);
    }
    // Arena and expedition show no items, and have notices of their own for what they give.
    if (!isAutomatic(setup.roomType)) stores.award(settleTypeOf(setup.roomType), reward);
}

// Takes the rewards of all accounts, because the settlement lists the other tanks of the battle
// too, not just the player's.
void tellResult(const PracticePlayer& player, u32 sceneId, const BattleSetup& setup,
                const BattleOutcome& outcome, const std::map<u32, SettleAwardInfo>& rewards) {
    const auto rewardOf = [&](u32 accountId) {
        const auto reward = rewards.find(accountId);
        // Accounts without an entry get an empty reward, so their tanks still appear in the list,
        // with no experience or coins.
        return reward == rewards.end() ? SettleAwardInfo() : reward->second;
    };
    if (isAutomatic(setup.roomType))
        return tellChallengeResult(player, sceneId, setup, outcome, rewardOf(player.accountId));
    NotifyBattleEnd end{.m_nSceneId = sceneId,
                        .m_nMapId = outcome.mapId,
                        .m_battleTime = outcome.seconds,
                        .m_roomType = static_cast<u8>(setup.roomType),
                        .m_winCamp = static_cast<u8>(winCampFor(player.accountId, setup, outcome)),
                        .m_svrExpRate = 1};
    for (const TankOutcome& tank : outcome.tanks)
        end.m_tankVec.push_back(settlementOf(tank, rewardOf(tank.accountId)));
    player.tell(end);
}

}  // namespace kv
