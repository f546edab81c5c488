#pragma once

#include "core/CStringUtility.h"
#include "core/GameText.h"
#include "core/tables/GameTable.h"

namespace kv {

/// What the n-th sign-in of a month brings.
struct SigninTemplate {
    u32 nMonth{}, nMDay{};
    u32 nType{}, nParam{}, nCount{};  ///< SIGN_IN_AWARD_TYPE; an item, a COIN_TYPE, or a tank's item + 90000
    u32 nVipLevel{};                  ///< VIP level that gets it twice; 0: nobody

    KV_COLUMNS(nMonth, nMDay, nType, nParam, nCount, nVipLevel)
    auto key() const { return std::pair(nMonth, nMDay); }
};
class SigninTemplateData : public KeyedTable<SigninTemplate> {
public:
    static const SigninTemplate* getTemplet(u32 month, u32 day) {
        return KeyedTable::getTemplet({month, day});
    }
};

/// An award of the weeks after a server has opened: a step of the level awards, or a place in a ranking.
struct OpenServiceActivityTemplet {
    u32 nId{}, nIdIndex{};  ///< the activity, and this row of it
    std::string szName, szContent;
    u32 nStartDay{}, nEndDay{}, nShowDay{};
    std::string szSettle;
    u32 nType{};       ///< OPEN_SERVICE_ACTIVITY_TYPE
    u32 nJoin{};       ///< what a ranking counts; for stages a map
    u32 nAwardCond{};  ///< level awards: the commander's level
    u32 nItem1{}, nItemCount1{}, nItem2{}, nItemCount2{}, nItem3{}, nItemCount3{}, nItem4{}, nItemCount4{},
        nItem5{}, nItemCount5{};
    u32 nGolden{}, nCash{};

    KV_COLUMNS(nId, nIdIndex, translated(szName), translated(szContent), nStartDay, nEndDay, nShowDay,
               szSettle, nType, nJoin, nAwardCond, nItem1, nItemCount1, nItem2, nItemCount2, nItem3,
               nItemCount3, nItem4, nItemCount4, nItem5, nItemCount5, nGolden, nCash)
    u32 key() const { return nIdIndex; }
    void loaded() {
        szContent =
            CStringUtility::replaceAll(szContent, GameText::SYMBOL_ENTER, GameText::SYMBOL_ENTER_REPLACE);
    }

    struct Item {
        u32 id, count;
    };
    /// The items that it gives, without the gaps.
    std::vector<Item> items() const {
        std::vector<Item> given{{nItem1, nItemCount1},
                                {nItem2, nItemCount2},
                                {nItem3, nItemCount3},
                                {nItem4, nItemCount4},
                                {nItem5, nItemCount5}};
        std::erase_if(given, [](const Item& item) { return item.id == 0; });
        return given;
    }
};
class OpenServiceActivityData : public KeyedTable<OpenServiceActivityTemplet> {
public:
    static const OpenServiceActivityTemplet* getTempletByIdx(u32 index) { return getTemplet(index); }
    /// The first row of an activity.
    static const OpenServiceActivityTemplet* getTempletById(u32 activityId) {
        const auto rows =
            select([=](const OpenServiceActivityTemplet& row) { return row.nId == activityId; });
        return rows.empty() ? nullptr : rows.front();
    }
    /// The rows of a type: steps or places in their order.
    static std::vector<const OpenServiceActivityTemplet*> getTypeActs(i32 type) {
        return select(
            [=](const OpenServiceActivityTemplet& row) { return static_cast<i32>(row.nType) == type; });
    }
};

/// A pay-back of the investment card.
struct InvestmentTemplet {
    u32 nId{}, nLevel{};  ///< nId, 0 to 31: also the bit that remembers the claim
    std::string nCash;

    KV_COLUMNS(nId, nLevel, nCash)
    u32 key() const { return nId; }
};
using InvestmentData = KeyedTable<InvestmentTemplet>;

}  // namespace kv
