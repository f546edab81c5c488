/*
 * Checks what EquipTool works out from the static tables and the bag: whether an item can be made,
 * which piece of a part is best, what a piece is worth and how attributes are named. Each test
 * writes small XML rows into the tables with loadRows, puts items into the shared PackageItemModel
 * where the rule depends on what is owned, and then asks EquipTool. The rows have to be loaded
 * before the question is asked, and loading a table again replaces what the fixture put there.
 */
#include <gtest/gtest.h>

#include "core/CLog.h"
#include "core/LoadRows.h"
#include "core/tables/ExpressionData.h"
#include "player/EquipTool.h"
#include "player/tables/EquipTables.h"
#include "player/tables/ItemTables.h"
#include "protocol/EconomyCodes.h"

namespace kv {
namespace {

/// Items 1 to 20 are materials.
struct EquipRules : testing::Test {
    EquipRules() {
        std::string rows;
        for (int id = 1; id <= 20; ++id)
            rows += fmt::format("<r><nItemId>{}</nItemId><nContType>3</nContType></r>", id);
        loadRows<ItemTempletData>(rows);
    }
    // The uuid is the slot number as text, so items put into different slots never share one.
    static void own(i32 slot, u32 itemId, i32 count) {
        PackageItemModel::getInstance().setItem(
            CONTAINER_TYPE::CT_MATERIAL, slot,
            {.m_itemUuid = fmt::to_string(slot), .m_templateId = itemId, .m_count = count});
    }
    /// The result, and what it takes: {{item, count}, ...}.
    static std::string recipe(u32 result, const std::vector<std::pair<u32, i32>>& inputs) {
        std::string row = fmt::format("<r><nId>{0}</nId><nNewItemId>{0}</nNewItemId>", result);
        // The columns count from 1: {{2, 2}, {3, 1}} becomes nItemId1=2, iCount1=2, nItemId2=3,
        // iCount2=1. An empty list writes no input columns.
        for (std::size_t i = 0; i < inputs.size(); ++i)
            row += fmt::format("<nItemId{0}>{1}</nItemId{0}><iCount{0}>{2}</iCount{0}>", i + 1,
                               inputs[i].first, inputs[i].second);
        return row + "</r>";
    }
};

TEST_F(EquipRules, AnItemCanBeMadeWhenThereIsAWayToMakeAllOfIt) {
    loadRows<ConvertData>(recipe(1, {{2, 2}, {3, 1}}) + recipe(2, {{3, 5}}) + recipe(4, {}) +
                          recipe(5, {{6, 0}}) + recipe(7, {{8, 1}}) + recipe(9, {{10, 1}}) +
                          recipe(10, {{9, 1}}) + recipe(11, {{4, 1}, {4, 1}, {1, 1}}));
    own(0, 3, 5);
    // 8 is neither owned nor made by a recipe, which rules out 7. 9 and 10 need each other, so the
    // search has to end on a circle. 11 takes 4 in two inputs, and meeting 4 again there must not
    // count as a circle.
    const std::pair<u32, bool> CASES[] = {{1, true},               // one 2 lacks, and can be made
                                          {2, true},  {3, false},  // owned, but no recipe
                                          {4, true},               // takes nothing
                                          {5, true},               // none of something
                                          {7, false}, {9, false},  // would need itself
                                          {11, true}};
    for (const auto& [item, isPossible] : CASES)
        EXPECT_EQ(EquipTool::hasEquipToConvert(item), isPossible) << item;
    // With a 10 in the bag the input of 9 is met from stock, and the circle no longer matters.
    own(1, 10, 1);
    EXPECT_TRUE(EquipTool::hasEquipToConvert(9));
}

TEST_F(EquipRules, TheBestPieceOfAPartLiesInTheLowestSlot) {
    const auto row = [](u32 id, i32 part, i32 quality) {
        return fmt::format(
            "<r><nItemId>{}</nItemId><nType>30</nType><iReuseA>{}</iReuseA><iQuality>{}</iQuality></r>", id,
            part, quality);
    };
    loadRows<ItemTempletData>(row(1, 0, 2) + row(2, 0, 4) + row(3, 1, 5));
    // Slots 57 and 52 both hold item 2 with quality 4, and 52 wins as the lower one. Slot 0 holds
    // it too but is a worn slot, outside the bag that is searched.
    for (const auto& [slot, id] : {std::pair{57, 2u}, {52, 2u}, {50, 1u}, {51, 3u}, {0, 2u}})
        PackageItemModel::getInstance().setItem(CONTAINER_TYPE::CT_EQUIP, slot,
                                                {.m_itemUuid = fmt::to_string(slot), .m_templateId = id});
    EXPECT_EQ(EquipTool::getMaxQualityCharEquipInPackage(0)->m_itemUuid, "52");
    EXPECT_EQ(EquipTool::getMaxQualityCharEquipInPackage(1)->m_itemUuid, "51");
    EXPECT_EQ(EquipTool::getMaxQualityCharEquipInPackage(2), nullptr);
}

TEST_F(EquipRules, EnhancedPiecesAreWorthMore) {
    loadRows<ItemTempletData>("<r><nItemId>1</nItemId><iQuality>3</iQuality></r>");
    loadRows<CharEquipData>("<r><nId>1</nId><nPower>100</nPower></r><r><nId>2</nId><nPower>100</nPower></r>");
    loadRows<ExpressionData>(
        "<r><nId>1000</nId><szScript>VAL6=1.5</szScript></r><r><nId>1001</nId><szScript>VAL3=2.9</szScript></"
        "r>");
    EXPECT_EQ(EquipTool::getCharEquipPower(1, 6), 103u);
    // The scripts have no VAL7, so level 7 adds nothing to the 100.
    EXPECT_EQ(EquipTool::getCharEquipPower(1, 7), 100u);
    // Item 2 has a power row, but the item table loaded above has only item 1.
    EXPECT_EQ(EquipTool::getCharEquipPower(2, 6), 0u) << "no such item";
    // VAL6 is a percentage: 1.5 percent of 50 is 0.75.
    EXPECT_DOUBLE_EQ(EquipTool::getCharEquipEnhanceValue(6, 50), 0.75);
}

TEST_F(EquipRules, AttributesHaveNames) {
    EXPECT_EQ(EquipTool::getAttrDesc(1), "生命");
    EXPECT_EQ(EquipTool::getAttrDesc(14), "生命");
    EXPECT_EQ(EquipTool::getAttrDesc(18), "攻击速度");
    // 0 and 19 lie just outside the known numbers 1 to 18 and give an empty text.
    EXPECT_EQ(EquipTool::getAttrDesc(0), "");
    EXPECT_EQ(EquipTool::getAttrDesc(19), "");
    EXPECT_EQ(CLog::infoList().front(), "未处理的装备属性描述：19 @EquipTool");

    // The negative iHp and the fields left at zero are dropped, which leaves armour before speed.
    const auto bonuses = EquipTool::getBonuses({.iHp = -3, .iArmor = 5, .iSpeed = 2});
    ASSERT_EQ(bonuses.size(), 2u);
    EXPECT_EQ(bonuses[0].name, "物理护甲");
    EXPECT_EQ(bonuses[1].value, 2);
}

}  // namespace
}  // namespace kv
