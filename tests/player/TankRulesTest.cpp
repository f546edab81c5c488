/*
 * Checks the rules that derive a tank's values, prices and permissions from table rows. Pure
 * formulas are tested with bare numbers; the rest use the fixture, whose rows describe tank 1, and
 * change its tank member from case to case. Rules that ask what the player owns read
 * PackageItemModel and TankInstanceModel, so tests must fill these first. The last tests cover
 * skills: prices, limits and the marks in their descriptions.
 */
#include <algorithm>
#include <gtest/gtest.h>

#include "core/LoadRows.h"
#include "core/tables/ExpressionData.h"
#include "platform/display/Label.h"
#include "player/PackageItemModel.h"
#include "player/SkillTool.h"
#include "player/TankInstanceTool.h"
#include "player/tables/ItemTables.h"
#include "player/tables/LookTables.h"
#include "player/tables/SkillData.h"
#include "player/tables/TankTables.h"
#include "protocol/EconomyCodes.h"

namespace kv {
namespace {

using Rules = TankInstanceTool;

TEST(TankRules, AttributesGrowAndRoundInOrder) {
    // Growth times level is raised by the star's percentage and rounded, and only then are grade
    // and equipment added. In the first case 12.5 * 3 = 37.5, with 10 percent more 41.25, rounded
    // 41, and 41 + 5 + 7 = 53. A half rounds up, a negative grade value may push the result below
    // 0, and the last case stops at the largest i32.
    const struct {
        f64 growth;
        i32 starPercent, gradeValue, equipSum;
        u32 level;
        i32 value;
    } CASES[] = {{12.5, 10, 5, 7, 3, 53}, {0, 0, 15, 3, 40, 18}, {0.5, 0, 0, 0, 1, 1},
                 {0.4, 0, 0, 0, 1, 0},    {1, 50, -3, 0, 1, -1}, {1e9, 100, 0, 0, 100, 2147483647}};
    for (const auto& [growth, starPercent, gradeValue, equipSum, level, value] : CASES)
        EXPECT_EQ(Rules::getPropertyValue(growth, starPercent, gradeValue, equipSum, level), value) << growth;
    EXPECT_EQ(Rules::getTankScore(10, 1, 50, 4, 30), 3960u);
    EXPECT_EQ(Rules::getTankScore(1, 0, 0, 4, 0), 1260u);
}

TEST(TankRules, GradesHaveAColourAndAStep) {
    // The step counts from the first grade of a colour: 3 and 5 share one and are steps 0 and 2.
    // Grades outside 0 to 9 give 0 for both.
    const struct {
        i32 grade;
        u32 step, colour;
    } CASES[] = {{0, 0, 0xFFFFFF}, {2, 1, 0x00FF00}, {3, 0, 0x00C5FE}, {5, 2, 0x00C5FE},
                 {9, 3, 0xFF00F6}, {10, 0, 0},       {-1, 0, 0}};
    for (const auto& [grade, step, colour] : CASES) {
        EXPECT_EQ(Rules::getGradeNum(grade), step) << grade;
        EXPECT_EQ(Rules::getGradeColor(grade), colour) << grade;
    }
    Label label;
    Rules::setTankNameLabelByProperty(label, "虎式", 5);
    EXPECT_EQ(label.text(), "虎式 +2");
    Rules::setTankNameLabelByProperty(label, "虎式", 3);
    // Step 0 is not written, so the name stands without a suffix.
    EXPECT_EQ(label.text(), "虎式");
}

/// A tank of template 1 with six pieces of equipment, 101 to 106, in its only grade.
struct TankRulesWithTables : testing::Test {
    TankRulesWithTables() {
        loadRows<TankBaseData>(
            "<r><nTankId>1</nTankId><nItemId>500</nItemId><nSkill1>11</nSkill1><nSkill2>12</"
            "nSkill2><nSkill3>13</nSkill3>"
            "<nSkill4>14</nSkill4></r>");
        loadRows<TankUpData>("<r><nTankId>1</nTankId><fHp>12.5</fHp></r>");
        // The gaps are deliberate: there is no row for star 2, and the look 73 of star 3 has no
        // row among the looks below.
        loadRows<TankStarData>(
            "<r><nTankId>1</nTankId><nStar>1</nStar><nExternal>71</nExternal><iHp>10</iHp></r>"
            "<r><nTankId>1</nTankId><nStar>3</nStar><nExternal>73</nExternal></r>");
        loadRows<TankStrengthData>(
            "<r><nTankId>1</nTankId><nLevel>0</nLevel><nPower>50</nPower><iHp>5</iHp><nItemId1>101</nItemId1>"
            "<nItemId2>102</nItemId2><nItemId3>103</nItemId3><nItemId4>104</nItemId4><nItemId5>105</nItemId5>"
            "<nItemId6>106</nItemId6></r>");
        // Just 101 and 102 get equipment rows, so 103 to 106 are named by the grade but count as
        // no equipment.
        loadRows<EquipData>(
            "<r><nItemId>101</nItemId><nPower>30</nPower><iHp>7</iHp></r>"
            "<r><nItemId>102</nItemId><nPower>9</nPower><nLimit>10</nLimit></r>");
        loadRows<TankExhibitData>(
            "<r><nId>71</nId><nBodyId>9</nBodyId></r><r><nId>80</nId><nBodyId>9</nBodyId></r>");
        loadRows<TankComponentExhibitData>(
            "<r><nTemplateId>9</nTemplateId><szAvatarImage1>tiger.png</szAvatarImage1></r>");
    }

    TankInstance tank{
        .m_tankUuid = "a", .m_tpltId = 1, .m_level = 3, .m_star = 1, .m_equipVec = {1, 0, 0, 0, 0, 0}};
    TankInstanceModel& model = TankInstanceModel::getInstance();
};

TEST_F(TankRulesWithTables, WornEquipmentCounts) {
    // The fixture's rows lead to the first case of the formula test: growth 12.5 at level 3, 10
    // percent from star 1, 5 from the grade and 7 from piece 101.
    EXPECT_EQ(Rules::getMaxHp(tank), 53);
    // The same 3960 as getTankScore(10, 1, 50, 4, 30): 50 comes from the grade row and 30 from
    // piece 101. The seventh and eighth entries add nothing.
    EXPECT_EQ(Rules::getTankPower(1, 0, 10, 1, {1, 0, 0, 0, 0, 0, 1, 1}, 4), 3960u)
        << "more entries than slots";
    EXPECT_EQ(Rules::getTankPower(1, 5, 10, 1, {}, 4), 0u) << "a grade that the table lacks";
    tank.m_equipVec = {1, 2, 1};
    EXPECT_EQ(Rules::getEffectEquipTempletList(tank).size(), 1u)
        << "only 1 is filled, and 103 is no equipment";
    // This rule reads the entries in another way than the one above: it accepts the 2 and doesn't
    // mind that there are three entries for six slots.
    EXPECT_TRUE(Rules::hasAllEquip(tank));
    tank.m_star = 2;
    // Without a row for star 2 there is no maximum at all, not one without the star's percentage.
    EXPECT_EQ(Rules::getMaxHp(tank), 0);
}

TEST_F(TankRulesWithTables, EmptySlotsCanBeFilledFromTheLevelOfThePiece) {
    loadRows<ItemTempletData>("<r><nItemId>102</nItemId><nContType>1</nContType></r>");
    constexpr i32 BAG = 50;  // the first slot that isn't worn
    PackageItemModel::getInstance().setItem(CONTAINER_TYPE::CT_EQUIP, BAG,
                                            {.m_itemUuid = "e", .m_templateId = 102, .m_count = 1});
    // Only the second slot is open, and its piece 102 asks for level 10 while the tank has 3. The
    // last entry lies beyond the six slots.
    tank.m_equipVec = {1, 0, 1, 1, 1, 1, 0};
    model.initTankList({tank});
    EXPECT_FALSE(Rules::hasTankCanEquip());
    EXPECT_TRUE(Rules::canTankEquip(102)) << "the level is not asked for";
    EXPECT_FALSE(Rules::canTankEquip(101)) << "worn already";
    EXPECT_FALSE(Rules::canTankEquip(103)) << "no equipment";
    tank.m_level = 10;
    // The model was given a copy, so the new level counts only after the list is set again.
    model.initTankList({tank});
    EXPECT_TRUE(Rules::hasTankCanEquip());
}

TEST_F(TankRulesWithTables, ATankWaitsToBeBuiltWhenItsDrawingsAreComplete) {
    loadRows<TankBaseData>("<r><nTankId>2</nTankId><nItemId>300</nItemId><iItemCount>2</iItemCount></r>");
    loadRows<ItemTempletData>("<r><nItemId>300</nItemId><nContType>3</nContType></r>");
    const auto own = [](i32 count) {
        PackageItemModel::getInstance().setItem(CONTAINER_TYPE::CT_MATERIAL, 0,
                                                {.m_itemUuid = "d", .m_templateId = 300, .m_count = count});
    };
    own(1);
    EXPECT_FALSE(Rules::hasTankToBuild());
    own(2);
    EXPECT_TRUE(Rules::hasTankToBuild());
    // Two drawings are still in the bag, but a tank that is already owned is no longer waiting.
    model.initTankList({{.m_tankUuid = "b", .m_tpltId = 2}});
    EXPECT_FALSE(Rules::hasTankToBuild());
}

TEST_F(TankRulesWithTables, StarsCostMaterialAndGold) {
    const u32 MATERIAL[] = {10, 20, 50, 100, 150, 0}, GOLD[] = {5000, 20000, 45000, 80000, 125000, 180000};
    for (u32 star = 0; star < 6; ++star) {
        EXPECT_EQ(Rules::getAddStarNeedItemNum(star), MATERIAL[star]);
        EXPECT_EQ(Rules::getAddStarNeedGold(star), GOLD[star]);
    }
    const auto own = [](i32 count) {
        PackageItemModel::getInstance().setItem(CONTAINER_TYPE::CT_MATERIAL, 0,
                                                {.m_itemUuid = "m", .m_templateId = 500, .m_count = count});
    };
    // Copies the tank on each call, so that a later change of m_star is seen.
    const auto canAdd = [&] { return Rules::checkTankCanAddStar(std::make_shared<TankInstance>(tank)); };
    // From star 1 the next star costs 20 pieces, so 19 and 20 lie on either side of the limit.
    own(19);
    EXPECT_FALSE(canAdd());
    own(20);
    EXPECT_TRUE(canAdd());
    // Star 5 is the last one. Its material price of 0 doesn't mean free: the answer stays no,
    // whatever the bag holds.
    tank.m_star = 5;
    own(100000);
    EXPECT_FALSE(canAdd());
    EXPECT_FALSE(Rules::checkTankCanAddStar(nullptr));
}

TEST_F(TankRulesWithTables, ASkinGoesBeforeTheLookOfTheStar) {
    EXPECT_EQ(Rules::getExternalId(std::make_shared<TankInstance>(tank)), 71u);
    // The picture is found over three tables: star 1 names look 71, the look names body 9, and the
    // row of that part names the file.
    EXPECT_TRUE(Rules::getTankAvatarByInstance(tank).ends_with("avatar/tiger.png"));
    EXPECT_EQ(Rules::getTankAvatar(1, 3), "") << "the look has no row";
    EXPECT_EQ(Rules::getTankAvatar(2), "");
    tank.m_star = 3;
    // Star 3 alone gave no picture above, so the one found now can only come from look 80.
    tank.m_externalId = 80;
    EXPECT_TRUE(Rules::getTankAvatarByInstance(tank).ends_with("avatar/tiger.png"));
    EXPECT_EQ(Rules::getExternalId(nullptr), 0u);
}

TEST(TankRules, TheBestTankComesFirst) {
    // Level decides first, then experience, then power, then the higher template id. Tank 2 leads
    // by level; 4, 5 and 3 share their experience, 4 has more power, and 5 beats 3 by its id; tank
    // 1 has the least experience.
    const auto tank = [](u32 level, i32 exp, u32 power, u32 templateId) {
        return TankInstance{.m_tpltId = templateId, .m_iExp = exp, .m_level = level, .m_power = power};
    };
    std::vector<TankInstance> tanks{tank(12, 100, 0, 1), tank(15, 0, 0, 2), tank(12, 300, 0, 3),
                                    tank(12, 300, 9, 4), tank(12, 300, 0, 5)};
    std::ranges::sort(tanks,
                      [](const auto& a, const auto& b) { return Rules::sortAlreadyHaveTankRule(a, b) < 0; });
    std::string order;
    for (const TankInstance& one : tanks)
        order += std::to_string(one.m_tpltId);
    EXPECT_EQ(order, "24531");
    // A tank compared with itself must give 0, since std::sort needs an order in which nothing
    // comes before itself.
    EXPECT_EQ(Rules::sortAlreadyHaveTankRule(tanks[0], tanks[0]), 0);
}

TEST_F(TankRulesWithTables, SkillsOpenWithTheGradeAndFollowTheLevel) {
    tank.m_skill_Lv3 = 4;
    EXPECT_EQ(SkillTool::getSkillIndex(1, 13), 2);
    EXPECT_EQ(SkillTool::getSkillIndex(1, 99), -1);
    // -1 means that the tank's row lacks the skill; without a row the answer is 0, the same as for
    // a first skill.
    EXPECT_EQ(SkillTool::getSkillIndex(2, 99), 0) << "a tank without a row";
    EXPECT_EQ(SkillTool::getSkillLevel(tank, 13), 4u);
    EXPECT_EQ(SkillTool::getSkillLevel(tank, 99), 1u);
    EXPECT_EQ(SkillTool::getUpgradeNeedGold(tank, 99), 0u);
    // The four skills open at grades 0, 1, 3 and 6; the cases try the grade just below each later
    // limit and the limit itself. A skill that the tank lacks stays shut at any grade.
    const struct {
        u8 grade;
        u32 skill;
        bool isOpen;
    } CASES[] = {{0, 11, true}, {0, 12, false}, {1, 12, true}, {2, 13, false},
                 {3, 13, true}, {5, 14, false}, {6, 14, true}, {9, 99, false}};
    for (const auto& [grade, skill, isOpen] : CASES) {
        tank.m_grade = grade;
        EXPECT_EQ(SkillTool::isSkillUnlock(tank, skill), isOpen) << int(grade) << " " << skill;
    }
    // With 2 and 40 as the last arguments the limit is 20: level 19 may still rise, level 20 may
    // not.
    EXPECT_TRUE(SkillTool::canSkillUpgrade(19, 2, 40));
    EXPECT_FALSE(SkillTool::canSkillUpgrade(20, 2, 40));
    EXPECT_FALSE(SkillTool::canSkillUpgrade(5, 3, 30));
    EXPECT_FALSE(SkillTool::canSkillUpgrade(1, 0, 1));
}

TEST(SkillRules, PricesRiseAndNeverWrapRound) {
    // The pairs 40 and 41, 80 and 81 stand on both sides of a bend in the price: 39000 goes to
    // 43000, 121000 to 203000. An invalid slot costs 0, and a price too large for u32 stops at its
    // maximum.
    const struct {
        i32 slot;
        u32 level, gold;
    } GOLD[] = {{0, 1, 100},     {1, 2, 1000},    {0, 40, 39000}, {0, 41, 43000},
                {0, 80, 121000}, {0, 81, 203000}, {2, 1, 20000},  {2, 20, 39000},
                {2, 21, 41000},  {3, 1, 40000},   {-1, 5, 0},     {0, 4000000000, 4294967295}};
    for (const auto& [slot, level, gold] : GOLD)
        EXPECT_EQ(SkillTool::getUpgradeGold(slot, level), gold) << slot << " " << level;

    // The price starts at 10 and doubles after every third purchase: 20 from 3, 40 from 6, 80 from
    // 9. A hundred purchases would pass the range of u32, so the maximum is given; a negative
    // count is priced like none.
    const std::pair<i32, u32> DIAMONDS[] = {{0, 10}, {2, 10},           {3, 20}, {6, 40},
                                            {9, 80}, {100, 4294967295}, {-1, 10}};
    for (const auto& [bought, diamonds] : DIAMONDS)
        EXPECT_EQ(SkillTool::getBuySkillPointCost(bought), diamonds) << bought;
}

TEST(SkillRules, DescriptionsFillInTheirMarks) {
    // A mark is replaced by its content, which for a colour ends at the next underscore, so 绿_叶
    // shows just 绿. If a closing mark stands before the first opening one, the text is left as it
    // is. A missing or unreadable number gives 0.
    const std::pair<std::string, std::string> CASES[] = {
        {"伤害+#MA_7_TH#", "伤害+11"},
        {"一#ENTER#二", "一\n二"},
        {"#COLOR_ff0000_红_END#，#COLOR_00ff00_绿_叶_END#", "红，绿"},
        {"_END# #COLOR_ff0000_红_END#", "_END# #COLOR_ff0000_红_END#"},
        {"_TH# #MA_7_TH#", "_TH# #MA_7_TH#"},
        {"#COLOR_END#", ""},
        {"#MA_TH#", "0"},
        {"#MA_x_TH#", "0"},
    };
    // At skill level 4 the script gives 4 * 2 + 3 = 11, the number expected in the first case.
    loadRows<ExpressionData>("<r><nId>7</nId><szScript>VAL1=A:SKILLLV*2+3</szScript></r>");
    for (const auto& [written, shown] : CASES) {
        loadRows<SkillData>("<r><nId>1</nId><szDesc>" + written + "</szDesc></r>");
        EXPECT_EQ(SkillTool::getSkillDesc(1, 4), shown) << written;
    }
    EXPECT_EQ(SkillTool::getSkillDesc(2, 4), "");
}

}  // namespace
}  // namespace kv
