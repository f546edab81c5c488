#pragma once

#include <optional>

#include "core/tables/GameTable.h"

namespace kv {

/// All that the game shows of a quest. The server sends only its id, its state and its progress.
struct QuestTemplet {
    u32 nQuestId{}, nType{};  ///< QUEST_TYPE
    std::string szName, szDesc, szIcon;
    u32 nLevelMin{}, nLevelMax{};
    std::string szCheckDesc;
    u32 nCheckType{}, nCheckId{}, nCheckCount{};  ///< CHECK_TYPE, its parameter, and how much of it
    u32 nRewardExp{}, nRewardGolden{}, nRewardGift{};
    u32 nCoinType{}, nCoin{};
    i32 iThew{};
    u32 iFizz{};
    u32 nItemId1{}, nItemId2{}, nItemId3{}, nItemId4{}, nItemId5{};
    u32 nItemCount1{}, nItemCount2{}, nItemCount3{}, nItemCount4{}, nItemCount5{};
    u32 nItemTime1{}, nItemTime2{}, nItemTime3{}, nItemTime4{}, nItemTime5{};
    u32 nLinkType{};  ///< where the go button leads
    std::string szNextQuestId;
    u32 nGoingDtID{}, nCompleteDtID{};  ///< guides while it is going on, and while its reward waits
    u32 nOpenAction{};
    std::string szAwardDesc, szErrDesc, szGuideDesc;
    u32 nHeft{};  ///< heavier quests stand first
    u32 nChoItemId1{}, nChoItemId2{}, nChoItemId3{}, nChoItemId4{}, nChoItemId5{};
    u32 nChoItemCount1{}, nChoItemCount2{}, nChoItemCount3{}, nChoItemCount4{}, nChoItemCount5{};
    u32 nChoItemTime1{}, nChoItemTime2{}, nChoItemTime3{}, nChoItemTime4{}, nChoItemTime5{};
    u32 nStarLevel{};
    bool isRecommend{};
    u32 nFilterLocale{};
    i32 iReuseA{};

    KV_COLUMNS(nQuestId, nType, translated(szName), translated(szDesc), szIcon, nLevelMin, nLevelMax,
               translated(szCheckDesc), nCheckType, nCheckId, nCheckCount, nRewardExp, nRewardGolden,
               nRewardGift, nCoinType, nCoin, iThew, iFizz, nItemId1, nItemId2, nItemId3, nItemId4, nItemId5,
               nItemCount1, nItemCount2, nItemCount3, nItemCount4, nItemCount5, nItemTime1, nItemTime2,
               nItemTime3, nItemTime4, nItemTime5, nLinkType, szNextQuestId, nGoingDtID, nCompleteDtID,
               nOpenAction, translated(szAwardDesc), translated(szErrDesc), translated(szGuideDesc), nHeft,
               nChoItemId1, nChoItemId2, nChoItemId3, nChoItemId4, nChoItemId5, nChoItemCount1,
               nChoItemCount2, nChoItemCount3, nChoItemCount4, nChoItemCount5, nChoItemTime1, nChoItemTime2,
               nChoItemTime3, nChoItemTime4, nChoItemTime5, as("nStartLevel", nStarLevel),
               as("iIsRecommend", isRecommend), nFilterLocale, iReuseA)
    u32 key() const { return nQuestId; }
    /// Quotes in the description come with backslashes.
    void loaded();
};

/// A currency and an amount.
struct CurrenyStruct {
    u32 currenyType{}, currenyCount{};  ///< COIN_TYPE
};

class QuestData : public KeyedTable<QuestTemplet> {
public:
    /// Rows with the id 0 are no quests.
    static void init(pugi::xml_node table);
    static std::vector<const QuestTemplet*> getTempletListByType(u32 questType);
    /// The diamonds, or else the gold, that a quest gives. Nothing for an unknown quest.
    static std::optional<CurrenyStruct> getCurrenyReward(u32 questId);
};

}  // namespace kv
