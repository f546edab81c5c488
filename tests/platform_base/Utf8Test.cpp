#include <gtest/gtest.h>

#include "platform/base/Utf8.h"

namespace kv {
namespace {

TEST(Utf8, WhatIsNoCharacterIsReplacedByteByByte) {
    const std::string bad = "\xEF\xBF\xBD";
    const struct {
        std::string given, valid;
    } cases[] = {
        {"坦克 xe tăng 🚀", "坦克 xe tăng 🚀"},
        {"a\xFFz", "a" + bad + "z"},
        {"\xE5\x9D", bad + bad},                      // cut in the middle of a character
        {"\xC0\xAF", bad + bad},                      // "/" the long way round
        {"\xED\xA0\x80", bad + bad + bad},            // half of a pair
        {"\xF4\x90\x80\x80", bad + bad + bad + bad},  // beyond the last plane
        {bad, bad},
    };
    for (const auto& [given, valid] : cases) {
        EXPECT_EQ(validUtf8(given), valid);
        EXPECT_EQ(isValidUtf8(given), given == valid);
    }
}

TEST(Utf8, LengthsCountSixteenBitUnitsAndCutsKeepWholeCharacters) {
    EXPECT_EQ(utf16Length("坦克a🚀"), 5u);
    EXPECT_EQ(cutToUtf16Length("坦克a🚀b", 4), "坦克a");
    EXPECT_EQ(cutToUtf16Length("坦克a🚀b", 5), "坦克a🚀");
    EXPECT_EQ(cutToUtf16Length("坦克", 9), "坦克");
}

}  // namespace
}  // namespace kv
