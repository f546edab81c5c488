/*
 * Sells stamina and skill points for cash and hands out the rewards that come in stages. Both
 * purchases keep one order: the price follows from today's count, the money is taken, and only
 * then are the count and the goods booked, so a refused payment leaves both as they were. A claim
 * is answered with a result code first, then with the reward and the next stage of the same kind.
 * The commander's claimedStages is the shared record behind claims and notices.
 */
#include "player/CharTool.h"
#include "player/SkillTool.h"
#include "player/tables/LevelTables.h"
#include "player/tables/StageRewardData.h"
#include "practice/answers/Quartermaster.h"
#include "protocol/EconomyCodes.h"

namespace kv {

namespace {

using namespace LIMIT_ID_TYPE;

void buyStamina(PracticePlayer& player) {
    constexpr i32 PORTION = 100;
    Quartermaster stores(player);
    const u32 vipLevel = player.part<Commander>().vipLevel();
    const auto* vip = VipData::getTemplet(vipLevel);
    // The count is read before countToday() raises it, so this is the price of the purchase now
    // being made. A VIP level without a row goes in as level 0 with an nBuyThew of 0.
    const u32 price =
        CharTool::getThewPrice(stores.doneToday(CHAR_BUY_THEW), vip ? vipLevel : 0, vip ? vip->nBuyThew : 0);
    if (!stores.take(
            {.coinType = COIN_TYPE::COIN_CASH, .amount = price, .reason = COIN_OPERATE::CO_BUY_THEW}))
        return;
    stores.countToday(CHAR_BUY_THEW);
    stores.addStamina(PORTION);
}

void buySkillPoints(PracticePlayer& player) {
    constexpr i32 PORTION = 10;
    Quartermaster stores(player);
    const u32 price = SkillTool::getBuySkillPointCost(stores.doneToday(CHAR_BUY_SKILL_POINT));
    if (!stores.take({.coinType = COIN_TYPE::COIN_CASH,
                      .amount = price,
                      .reason = COIN_OPERATE::CO_TANK_SKILL_UPGRADE}))
        return;
    stores.countToday(CHAR_BUY_SKILL_POINT);
    stores.addSkillPoints(PORTION);
}

/// The gift for the first payment is for those who have paid.
bool isReady(const Commander& commander, u32 stageType) {
    return stageType != CSTAGE_TYPE::CSTAGE_FIRST_CHARGE || commander.hasCharged();
}

/// The next step of a kind of rewards that the commander hasn't had, or that nothing is left of it.
void tellStageReward(PracticePlayer& player, u32 stageType) {
    const Commander& commander = player.part<Commander>();
    const auto stages = StageRewardData::getAllTemplet(stageType);
    // Takes the first unclaimed stage in the order of the table, ready or not; m_bReward tells the
    // client which it is.
    const auto next = std::ranges::find_if(
        stages, [&](const auto* stage) { return !commander.claimedStages.contains(stage->nStage); });
    if (next != stages.end()) {
        player.tell(
            NotifyStageReward{.m_nStage = (*next)->nStage, .m_bReward = isReady(commander, stageType)});
    } else if (!stages.empty()) {
        // A kind without any stages gets no notice, and back() would have nothing to return for
        // it.
        player.tell(NotifyStageCleared{.m_nStage = stages.back()->nStage});
    }
}

void claimStage(PracticePlayer& player, const RequestReapStageReward& request) {
    using namespace STAGE_REAP_ERROR;
    Commander& commander = player.part<Commander>();
    const auto* stage = StageRewardData::getTemplet(request.m_nStage);
    // The order of the tests matters: insert() records the claim while testing it, so it comes
    // last, and a stage that isn't ready is not marked as claimed. On a second claim insert()
    // finds the number there, and the result is SRE_ALREADYREAPED.
    const i32 result = !stage                                                    ? SRE_NOSUCHSTAGE
                       : !isReady(commander, stage->nType)                       ? SRE_OTHERREASON
                       : commander.claimedStages.insert(request.m_nStage).second ? SRE_NOERROR
                                                                                 : SRE_ALREADYREAPED;
    player.tell(NotifyStageReapResult{.m_nResult = u32(result), .m_nStage = request.m_nStage});
    if (result != SRE_NOERROR) return;
    Quartermaster(player).award(SETTLE_TYPE::ST_STAGE_AWARD, contentsOfPack(stage->nReward));
    tellStageReward(player, stage->nType);
}

}  // namespace

/// What a commander runs short of: stamina and skill points. And the rewards that come step by step.
void answerSupplies(PracticeLink& link, PracticePlayer& player) {
    link.on<RequestBuyThew>([&](const RequestBuyThew&) { buyStamina(player); });
    link.on<RequestBuySkillPoints>([&](const RequestBuySkillPoints&) { buySkillPoints(player); });
    link.on<RequestReapStageReward>(
        [&](const RequestReapStageReward& request) { claimStage(player, request); });
    constexpr i64 SECOND = 1000;
    link.every(SECOND, [&] { Quartermaster(player).recover(); });
}

void tellStageRewards(PracticeLink&, PracticePlayer& player) {
    for (u32 type = 0; type < CSTAGE_TYPE::CSTAGE_MAX; ++type)
        tellStageReward(player, type);
}

}  // namespace kv
