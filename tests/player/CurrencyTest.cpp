/*
 * Checks names and pictures of currencies, and that a type without one gives an empty string and a
 * log entry.
 */
#include <gtest/gtest.h>

#include "core/CLog.h"
#include "player/CurrencyTool.h"
#include "protocol/EconomyCodes.h"

namespace kv {
namespace {

TEST(CurrencyTest, EveryCurrencyHasANameAndMostHaveAPicture) {
    EXPECT_EQ(CurrencyTool::getCoinName(COIN_TYPE::COIN_GOLDEN), "金币");
    EXPECT_EQ(CurrencyTool::getCoinTypeImagePath(COIN_TYPE::COIN_GIFT),
              CurrencyTool::getCoinTypeImagePath(COIN_TYPE::COIN_CASH));
    // Must come before the failing lookups, which fill the log. front() is the newest entry.
    EXPECT_TRUE(CLog::infoList().empty());

    EXPECT_EQ(CurrencyTool::getCoinTypeImagePath(COIN_TYPE::COIN_HONOR), "");
    EXPECT_EQ(CLog::infoList().front(), "未处理的获取货币图标类型：4");
    EXPECT_EQ(CurrencyTool::getCoinName(99), "");
    EXPECT_EQ(CLog::infoList().front(), "未处理的货币类型：99 @CurrencyTool");
}

}  // namespace
}  // namespace kv
