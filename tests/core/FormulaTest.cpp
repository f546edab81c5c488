/*
 * Checks the formula calculator, the scripts that feed it from a table, and the text helpers.
 * Formulas go in as text and come out as a double, with NaN standing for a formula that cannot be
 * worked out. The log is examined too, because some failures must leave a line there and others
 * must stay silent.
 */
#include <cmath>
#include <gtest/gtest.h>

#include "core/CCalculator.h"
#include "core/CLog.h"
#include "core/CStringUtility.h"
#include "core/ExpressionTool.h"
#include "core/LoadRows.h"
#include "core/tables/ExpressionData.h"

namespace kv {
namespace {

constexpr f64 INFINITE = INFINITY, NO_NUMBER = NAN;

// Operators of equal rank go from left to right, powers included: 2^3^2 is 8^2 = 64. A missing
// operand counts as 0, so 2*-3 becomes 2*0-3 = -3 and 3+ stays 3. A blank is 0 while an empty text
// is NaN. The two powers with 0/0 must stay NaN, although std::pow gives 1 for both.
TEST(FormulaTest, ExpressionsAreWorkedOutByTheirRules) {
    const struct {
        const char* expression;
        f64 result;
    } CASES[] = {
        {"1+2*3", 7},
        {"2*3^2", 18},
        {"7-2-1", 4},
        {"2^3^2", 64},
        {"8/2/2", 2},
        {"2*(1-3)", -4},
        {"5-(3-10)", 12},
        {"(1-3)*2", -4},
        {"(1+2)*(3+4)", 21},
        {"((2))", 2},
        {"-5+3", -2},
        {"2*-3", -3},
        {"3+", 3},
        {"*3", 0},
        {" ", 0},
        {" 4 * 5 ", 20},
        {"1.5+.5", 2},
        {"( 2 ) ^ 2", 4},
        {"1/0", INFINITE},
        {"(0-1)/0", -INFINITE},
        {"0/0", NO_NUMBER},
        {"(0/0)^0", NO_NUMBER},
        {"1^(0/0)", NO_NUMBER},
        {"", NO_NUMBER},
        {"()", NO_NUMBER},
        {"A:VIP*2", NO_NUMBER},
        {"1 2", NO_NUMBER},
        {"1+2)", NO_NUMBER},
        {"2(3)", NO_NUMBER},
        {"1e5", NO_NUMBER},
        {"inf", NO_NUMBER},
        {"1..2", NO_NUMBER},
        {"(0-8)^0.5", NO_NUMBER},
    };
    for (const auto& one : CASES) {
        const f64 result = CCalculator::getResult(one.expression);
        // NaN is unequal even to itself, so EXPECT_EQ could not confirm it.
        if (std::isnan(one.result))
            EXPECT_TRUE(std::isnan(result)) << one.expression << " gives " << result;
        else
            EXPECT_EQ(result, one.result) << one.expression;
    }
    EXPECT_TRUE(CLog::infoList().empty());
}

// The inner bracket is already replaced by its value when the open one is noticed, so the line
// shows 2*(3 and not the formula as written.
TEST(FormulaTest, AnOpenBracketIsReportedOnceAsItStandsThen) {
    EXPECT_TRUE(std::isnan(CCalculator::getResult("2*((1+2)")));
    EXPECT_EQ(CLog::infoList().size(), 1u);
    EXPECT_EQ(CLog::infoList()[0], "表达式有误: 2*(3 @CCalculator");
}

// A calculator that recursed once per bracket would exhaust the stack at this depth.
TEST(FormulaTest, NoNumberOfBracketsIsTooDeep) {
    constexpr int DEPTH = 1'000'000;
    EXPECT_EQ(CCalculator::getResult(std::string(DEPTH, '(') + "7" + std::string(DEPTH, ')')), 7);
    EXPECT_TRUE(std::isnan(CCalculator::getResult(std::string(DEPTH, '('))));
    EXPECT_TRUE(std::isnan(CCalculator::getResult(std::string(DEPTH, ')'))));
}

// With a skill level of 3, VAL1 is 3*10+3 = 33. The first of two equal names wins, and a space
// before the name does no harm, but one before the equals sign leaves VAL3 unfound, which gives 0.
// Without an equals sign the result is NaN, and VAL5 ends at its second one. An unknown id gives 0
// as well, but is logged.
TEST(FormulaTest, AScriptIsAskedByName) {
    loadRows<ExpressionData>(R"(
        <row><nId>1</nId><szScript>VAL1=A:SKILLLV*10+A:SKILLLV; VAL2=2;VAL2=3;VAL3 = 4;VAL4;VAL5=1=2</szScript></row>)");
    EXPECT_EQ(ExpressionTool::getResult(1, "VAL1", {{ExpressionDefine::SKILL_LEVEL, 3}}), 33);
    EXPECT_EQ(ExpressionTool::getResult(1, "VAL2"), 2);
    EXPECT_EQ(ExpressionTool::getResult(1, "VAL3"), 0);
    EXPECT_TRUE(std::isnan(ExpressionTool::getResult(1, "VAL4")));
    EXPECT_EQ(ExpressionTool::getResult(1, "VAL5"), 1);
    EXPECT_TRUE(CLog::infoList().empty());
    EXPECT_EQ(ExpressionTool::getResult(9, "VAL1"), 0);
    EXPECT_EQ(CLog::infoList().front(), "无效的数学公式表ID：9 @ExpressionTool");
}

TEST(FormulaTest, TextsAreCutFilledAndReplaced) {
    using S = CStringUtility;
    for (const auto& [digits, result] :
         {std::pair{"", ""}, {"123", "123"}, {"1000", "1,000"}, {"1000000", "1,000,000"}})
        EXPECT_EQ(S::getCommaString(digits), result);

    // Replacing goes on until nothing is found: aab becomes ab, which becomes b.
    EXPECT_EQ(S::replaceAll("aab", "ab", "b"), "b");
    EXPECT_EQ(S::replaceAll("a,b,c", ",", ""), "abc");
    EXPECT_EQ(S::replaceAll("aaa", "a", "aa"), "aaaaaa")
        << "one pass when the replacement holds what is searched";
    EXPECT_EQ(S::replaceAll("abc", "", "x"), "abc");

    EXPECT_EQ(S::getFixLengthString("7", 2, "0"), "07");
    EXPECT_EQ(S::getFixLengthString("123", 2, "0"), "123");
    // Length is counted in characters, not bytes: this one takes three bytes in UTF-8 and still
    // gets one space in front.
    EXPECT_EQ(S::getFixLengthString("中", 2), " 中");

    EXPECT_EQ(S::parseSeparatorText("a||b|"), (std::vector<std::string>{"a", "", "b", ""}));
    EXPECT_EQ(S::parseSeparatorText(""), (std::vector<std::string>{""}));
    // Digits before other characters count, so 22x is 22, and an empty piece is 0.
    EXPECT_EQ(S::parseSeparatorNumbers("1| 22x||-3"), (std::vector<i32>{1, 22, 0, -3}));

    EXPECT_EQ(S::deleteImageSuffix("a.jpg.png"), "a.jpg");
    EXPECT_EQ(S::basename("a\\b/c.png"), "c.png");
    EXPECT_EQ(S::basename("a/b\\c.png"), "c.png");
    EXPECT_EQ(S::basename("c.png"), "c.png");

    EXPECT_EQ(CHtml::generateColorText("x", "#FF0000"), "<font color=\"#FF0000\">x</font>");
    EXPECT_EQ(CHtml::replaceLessThan("<b> & >"), "&lt;b> & >");
}

}  // namespace
}  // namespace kv
