/*
 * Keeps the outcome and the rewards of a battle for whoever shows them. Rewards come in by award
 * notices, and the questions about single tanks all filter the tank list of the battle result.
 * Without a result they find nothing, and the battle doesn't count as won.
 */
#include "battle/model/BattleResultModel.h"

#include "battle/model/BattleModel.h"
#include "protocol/EconomyCodes.h"

namespace kv {

BattleResultModel& BattleResultModel::getInstance() {
    static BattleResultModel model;
    return model;
}

void BattleResultModel::reset() {
    battleResult.reset();
    rewardItemList.clear();
    plusRewardItemList.clear();
    pvpReward.reset();
    vipExp = 0;
}

void BattleResultModel::setReward(const NotifySettleAward& award) {
    // Any kind of award replaces both item lists. A PVP award is also kept whole, and just a
    // battle award goes on to set the evaluation and VIP experience.
    rewardItemList = award.m_info.m_itemVec;
    plusRewardItemList = award.m_info.m_addItemVec;
    if (award.m_opType == SETTLE_TYPE::ST_PVP_AWARD) pvpReward = award;
    if (award.m_opType != SETTLE_TYPE::ST_BATTLE_AWARD) return;
    evaluation = award.m_Evaluation;
    vipExp = award.m_info.m_expVip;
}

bool BattleResultModel::hasWon() const {
    // The player's camp is read from BattleModel at the time of the call, so the answer depends on
    // the seats there still being those of this battle.
    return battleResult && battleResult->m_winCamp == BattleModel::getInstance().getSelfCampType();
}

BattleResultModel::Settlements BattleResultModel::settlements(auto isWanted) const {
    Settlements some;
    if (battleResult)
        for (const CharSettleInfo& one : battleResult->m_tankVec)
            if (isWanted(one)) some.push_back(&one);
    return some;
}

const CharSettleInfo* BattleResultModel::getCharSettleInfo(u32 accountId) const {
    // One account can have several tanks in the result; this gives the first in the list's order,
    // whether it assisted or not.
    const auto all = getCharSettleInfos(accountId);
    return all.empty() ? nullptr : all.front();
}

BattleResultModel::Settlements BattleResultModel::getCharSettleInfos(u32 accountId) const {
    return settlements([=](const CharSettleInfo& one) { return one.m_charId == accountId; });
}

BattleResultModel::Settlements BattleResultModel::getCharAssistTankSettleInfos(u32 accountId) const {
    return settlements(
        [=](const CharSettleInfo& one) { return one.m_charId == accountId && one.m_isAssist == 1; });
}

const CharSettleInfo* BattleResultModel::getCharOnBattleTankSettleInfo(u32 accountId) const {
    // Leaves out the assisting tanks, so null is possible even when the account has entries in the
    // result.
    const auto driven = settlements(
        [=](const CharSettleInfo& one) { return one.m_charId == accountId && one.m_isAssist == 0; });
    return driven.empty() ? nullptr : driven.front();
}

}  // namespace kv
