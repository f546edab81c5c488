/*
 * Turns the reward columns of a quest's template into one list of awards. The order of the calls
 * below is the order on display, so moving a line moves an icon.
 */
#include "progress/quests/QuestRewards.h"

#include "core/ExpressionTool.h"
#include "platform/base/Whole.h"
#include "player/tables/ItemTables.h"
#include "progress/tables/QuestData.h"
#include "protocol/EconomyCodes.h"

namespace kv {

std::vector<AwardItemStruct> rewardsOf(const QuestTemplet& quest, u32 vipLevel) {
    constexpr u32 SWEEP_QUESTID = 10014, SWEEP_ITEM = 40100, SWEEP_MATHID = 52;
    using Award = AwardItemStruct;
    std::vector<Award> rewards;
    const auto add = [&](i32 kind, i64 count, i32 money = 0) {
        // Columns left at 0 give no entry, so a quest that grants only experience yields a single
        // award.
        if (count > 0) rewards.push_back({.m_awardtype = kind, .m_moneytype = money, .m_count = i32(count)});
    };
    const auto addItem = [&](u32 itemId, i64 count) {
        // Items are tested by id and template, not by count. QuestRender relies on this when it
        // fetches their icons.
        if (itemId != 0 && ItemTempletData::getTemplet(itemId))
            rewards.push_back(
                {.m_awardtype = Award::AWARD_TYPE_ITEM, .m_count = i32(count), .m_itemId = i32(itemId)});
    };
    add(Award::AWARD_TYPE_THEW, quest.iThew);
    add(Award::AWARD_TYPE_MONEY, quest.nRewardGift, COIN_TYPE::COIN_CASH);
    add(Award::AWARD_TYPE_MONEY, quest.nCoin, i32(quest.nCoinType));
    add(Award::AWARD_TYPE_MONEY, quest.nRewardGolden, COIN_TYPE::COIN_GOLDEN);
    add(Award::AWARD_TYPE_EXP, quest.nRewardExp);
    addItem(quest.nItemId1, quest.nItemCount1);
    addItem(quest.nItemId2, quest.nItemCount2);
    addItem(quest.nItemId3, quest.nItemCount3);
    addItem(quest.nItemId4, quest.nItemCount4);
    addItem(quest.nItemId5, quest.nItemCount5);
    // This quest's ticket count isn't in its columns: a formula computes it from the VIP level, so
    // the caller must pass the current one.
    if (quest.nQuestId == SWEEP_QUESTID)
        addItem(SWEEP_ITEM,
                whole<i32>(ExpressionTool::getResult(SWEEP_MATHID, "VAL1", {{"A:VIP", vipLevel}})));
    return rewards;
}

}  // namespace kv
