/*
 * Feeds small XML rows to loadRows, which fills the static store of a table class, and reads them
 * back through that class's static getters. Each test loads what it needs before its first lookup,
 * as the getters take only keys and work on that shared store.
 */
#include <set>

#include "core/LoadRows.h"
#include "player/tables/GuideTables.h"
#include "progress/tables/QuestData.h"
#include "protocol/EconomyCodes.h"
#include "shell/tables/TipsData.h"

namespace kv {
namespace {

TEST(QuestData, SkipsRowsWithoutIdAndTidiesDescriptions) {
    // This is a raw string, so the backslashes before the quotes really reach the table, which has
    // to drop them. The row without nQuestId must not turn up under id 0, nor as a second entry of
    // type 3.
    loadRows<QuestData>(
        R"(<r><nType>3</nType></r><r><nQuestId>5</nQuestId><nType>3</nType><szDesc>\"快\"</szDesc></r>)");
    EXPECT_EQ(QuestData::getTemplet(0), nullptr);
    EXPECT_EQ(QuestData::getTempletListByType(3).size(), 1u);
    EXPECT_EQ(QuestData::getTemplet(5)->szDesc, "\"快\"");
}

TEST(QuestData, DiamondsAreTheMainReward) {
    loadRows<QuestData>(
        "<r><nQuestId>1</nQuestId><nRewardGift>5</nRewardGift><nRewardGolden>9</nRewardGolden></r>"
        "<r><nQuestId>2</nQuestId><nRewardGolden>9</nRewardGolden></r>");
    // Quest 1 offers 5 gift and 9 golden: gift wins although it is the smaller number. Quest 2
    // falls back to golden, and quest 3 has no row, so the result is empty.
    EXPECT_EQ(QuestData::getCurrenyReward(1)->currenyType, u32(COIN_TYPE::COIN_GIFT));
    EXPECT_EQ(QuestData::getCurrenyReward(1)->currenyCount, 5U);
    EXPECT_EQ(QuestData::getCurrenyReward(2)->currenyType, u32(COIN_TYPE::COIN_GOLDEN));
    EXPECT_FALSE(QuestData::getCurrenyReward(3));
}

TEST(QuestGuideData, KeepsQuestsAndConditionsApart) {
    const auto step = [](int type, int state, int number, const char* tip) {
        return fmt::format(
            "<r><iGuideType>{}</iGuideType><nQuestId>7</nQuestId><iQuestState>{}</iQuestState>"
            "<nStep>{}</nStep><szTipContent>{}</szTipContent></r>",
            type, state, number, tip);
    };
    // Rows a and d share quest 7, state 2 and step 1, and the lookup answers with the earlier one.
    // Row c has guide type 3 and is found by the condition lookup, which takes no state.
    loadRows<QuestGuideData>(step(1, 2, 1, "a") + step(1, 3, 1, "b") + step(3, 0, 1, "c") +
                             step(1, 2, 1, "d"));
    EXPECT_EQ(QuestGuideData::getQuestTemplet(7, 2, 1)->szTipContent, "a");
    EXPECT_EQ(QuestGuideData::getQuestTemplet(7, 3, 1)->szTipContent, "b");
    EXPECT_EQ(QuestGuideData::getQuestTemplet(7, 3, 2), nullptr);
    EXPECT_EQ(QuestGuideData::getConditionTemplet(7, 1)->szTipContent, "c");
    EXPECT_EQ(QuestGuideData::getQuestTempletList(7)->size(), 3u);
    EXPECT_EQ(QuestGuideData::getQuestTempletList(8), nullptr);
}

TEST(DirectData, EmptyNameListMeansAnywhere) {
    loadRows<DirectData>("<r><nId>1</nId></r><r><nId>2</nId><szUI>Main,Quest</szUI></r>");
    EXPECT_TRUE(DirectData::getTemplet(1)->uiList.empty());
    EXPECT_EQ(DirectData::getTemplet(2)->uiList.size(), 2u);
}

TEST(TipsData, UpperBoundsAreLeftOut) {
    const auto tip = [](int from, int to, const char* text) {
        return fmt::format(
            "<r><nMinCharLevel>{}</nMinCharLevel><nMaxCharLevel>{}</nMaxCharLevel>"
            "<nMaxVipLevel>2</nMaxVipLevel><szTip>{}</szTip></r>",
            from, to, text);
    };
    loadRows<TipsData>(tip(1, 10, "a") + tip(5, 20, "b") + tip(5, 20, "c"));
    // Level 4 fits only 1 to 10. Level 20 is already outside 5 to 20, and VIP level 2 outside a
    // maximum of 2.
    EXPECT_EQ(TipsData::getRundomTipByCondation(4, 0), "a");
    EXPECT_EQ(TipsData::getRundomTipByCondation(20, 0), "");
    EXPECT_EQ(TipsData::getRundomTipByCondation(4, 2), "");
    std::set<std::string> seen;
    // All three tips fit level 9. With an even draw, one given tip stays unseen in 200 tries with
    // a chance of (2/3)^200, about 6e-36.
    for (int i = 0; i < 200; ++i)
        seen.insert(TipsData::getRundomTipByCondation(9, 1));
    EXPECT_EQ(seen, (std::set<std::string>{"a", "b", "c"}));
}

}  // namespace
}  // namespace kv
