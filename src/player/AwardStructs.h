#pragma once

#include <string>
#include <vector>

#include "platform/base/Types.h"

// What screens pass around to show the player what there is to get.

namespace kv {

/// One award of a list.
struct AwardItemStruct {
    static constexpr i32 AWARD_TYPE_EXP = 1;
    static constexpr i32 AWARD_TYPE_THEW = 2;  // stamina
    static constexpr i32 AWARD_TYPE_MONEY = 3;
    static constexpr i32 AWARD_TYPE_ITEM = 4;

    i32 m_awardtype = 0;
    i32 m_moneytype = 0;  // COIN_TYPE
    i32 m_count = 0;
    i32 m_itemId = 0;
};

/// What the award window shows. Without a description it keeps its own.
struct GetAwardStruct {
    std::vector<AwardItemStruct> awardList;
    std::string awardDesc;
};

/// What is in a gift pack. The lists of items, counts and times belong together.
struct RewardListStruct {
    i32 m_exp = 0, m_gold = 0;
    i32 m_cash = 0;  // gift vouchers, shown with the picture of diamonds
    std::vector<u32> m_arrItemId;
    std::vector<i32> m_arrItemCount, m_arrItemTime;
    std::vector<u32> m_arrTankId;
};

}  // namespace kv
