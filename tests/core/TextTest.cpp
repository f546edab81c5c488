/*
 * Checks the translated texts: that the catalogues are complete, that damaged ones are refused,
 * and that wildcards are filled in correctly. Catalogues are read into one shared dictionary keyed
 * by the Chinese text, and both the GameText constants and _() answer from it. The list of texts
 * is compiled in from the shared include file, while the languages are found by looking into the
 * source folder.
 */
#include <filesystem>
#include <gmock/gmock.h>
#include <set>

#include "core/GameText.h"
#include "core/Language.h"
#include "platform/io/Device.h"
#include "platform/io/Files.h"

namespace kv {
namespace {

struct Text {
    std::string_view name, chinese;
};
// The include file is a list of TEXT(name, chinese) entries. Defining TEXT just before it turns
// each entry into one array element, with #name giving the name as a string.
constexpr Text TEXTS[] = {
#define TEXT(name, chinese) {#name, chinese},
#include "../../assets/texts/texts.inc"
#undef TEXT
};

/// Everything between two "@", as often as it occurs, and the marks that the code looks for.
std::multiset<std::string> placeholders(std::string_view text) {
    // A multiset also notices when a translation repeats or drops one of several equal
    // placeholders.
    std::multiset<std::string> all;
    for (auto at = text.find('@'); at != std::string::npos; at = text.find('@', at)) {
        const auto end = text.find('@', at + 1);
        all.emplace(text.substr(at, end - at + 1));
        // Without a closing mark the rest of the text is taken as one piece. The loop must stop
        // here, since npos + 1 is 0 and the search would start over for ever.
        if (end == std::string::npos) break;
        at = end + 1;
    }
    for (const std::string mark : {"#ENTER#", "<br>"})
        for (auto at = text.find(mark); at != std::string::npos; at = text.find(mark, at + 1))
            all.insert(mark);
    return all;
}

std::vector<std::string> languages() {
    std::vector<std::string> names;
    for (const auto& entry : std::filesystem::directory_iterator(KV_SOURCE_DIR "/assets/texts"))
        if (entry.is_directory()) names.push_back(entry.path().filename());
    return names;
}

struct Translation : testing::TestWithParam<std::string> {};
// The folder name becomes part of the test name, where GoogleTest allows only letters, digits and
// underscores.
INSTANTIATE_TEST_SUITE_P(To, Translation, testing::ValuesIn(languages()),
                         [](const auto& language) { return language.param; });

TEST_P(Translation, HasEveryTextWithItsPlaceholders) {
    const std::set<std::string> known = {
        "@killer@",   "@item@",     "@decedent@", "@money@", "@name@",  "@people@", "@relation@", "@day@",
        "@hour@",     "@time@",     "@win@",      "@lose@",  "@num1@",  "@num2@",   "@num3@",     "@num4@",
        "@coinType@", "@killType@", "@clanName@", "@map@",   "#ENTER#", "<br>"};
    EXPECT_THAT(Language::readCatalogues(device().facts.packageFolder + "/res/" + GetParam()),
                testing::IsEmpty());
    for (const Text& text : TEXTS) {
        const auto wanted = placeholders(text.chinese);
        // Checking the Chinese side as well catches a misspelt placeholder that all translations
        // have copied faithfully.
        for (const auto& placeholder : wanted)
            EXPECT_TRUE(known.contains(placeholder)) << text.name << ": " << placeholder;
        const auto translation = Language::g_dictionary().find(std::string(text.chinese));
        if (translation == Language::g_dictionary().end())
            ADD_FAILURE() << text.name << " is missing";
        else
            EXPECT_EQ(wanted, placeholders(translation->second)) << text.name;
    }
}

TEST(TextTest, AVietnameseRunShowsVietnamese) {
    EXPECT_EQ(GameText::SYS_8, "确定退出游戏？");
    // The reference is taken before the catalogue is read, and must show the new language
    // afterwards without being fetched again.
    const std::string& kept = GameText::SYS_8;
    EXPECT_THAT(Language::readCatalogues(device().facts.packageFolder + "/res/vi_VN"), testing::IsEmpty());
    EXPECT_EQ(kept, "Bạn muốn thoát trò chơi?");
    EXPECT_EQ(GameText::UI_TEXT_84, "Xác nhận");
    EXPECT_EQ(GameText::CONTROL_TEXT189, "∞");
    EXPECT_EQ(_("装备"), "Trang bị");
    EXPECT_EQ(_("Something else"), "Something else");
    EXPECT_EQ(_(""), "");
}

TEST(TextTest, ADamagedCatalogueAddsNothing) {
    const auto whole = readFile(device().facts.packageFolder + "/res/vi_VN/ui.mo");
    ASSERT_TRUE(whole);
    for (std::size_t length = 0; length < whole->size(); length += 997)
        EXPECT_FALSE(Language::readCatalogue(whole->substr(0, length))) << length;
    std::string wild = *whole;
    // These 20 bytes are the five header numbers after magic and revision: row count, table
    // positions and hash table. At 0xffffffff, sums of them overflow 32 bits.
    for (std::size_t i = 8; i < 28; ++i)
        wild[i] = '\xff';
    EXPECT_FALSE(Language::readCatalogue(wild));
    // A refused catalogue must not leave some of its rows behind. The check also needs the
    // dictionary to be empty when the test begins.
    EXPECT_TRUE(Language::g_dictionary().empty());
}

// All 2000 table entries point at the same 10,000 bytes at offset 28 + 16,000. The file has just
// 26,028 bytes, but copying each entry would take 20 million.
TEST(TextTest, ACatalogueWhoseRowsShareOneLongTextIsDamaged) {
    constexpr u32 ROWS = 1000, HEAD = 28, LENGTH = 10'000;
    std::vector<u32> numbers = {0x950412de, 0, ROWS, HEAD, HEAD + 8 * ROWS, 0, 0};
    for (u32 row = 0; row < 2 * ROWS; ++row)
        numbers.insert(numbers.end(), {LENGTH, HEAD + 16 * ROWS});
    const std::string head(reinterpret_cast<const char*>(numbers.data()), 4 * numbers.size());
    EXPECT_FALSE(Language::readCatalogue(head + std::string(LENGTH, 'x')));
}

TEST(TextTest, OnlyABackslashBeforeALineFeedIsDropped) {
    EXPECT_EQ(_("a\\\nb"), "a\nb");
    EXPECT_EQ(_("a\\nb"), "a\\nb");
    // Of two backslashes before a line feed one remains, so the result is not processed a second
    // time.
    EXPECT_EQ(_("a\\\\\nb"), "a\\\nb");
}

// Each filling is used once, for the first place still open, so the third @time@ stays. Inserted
// text is not searched again: a name that reads @num1@ is kept, and the 7 goes to the real
// wildcard.
TEST(TextTest, WildcardsAreFilledOnceEachFromLeftToRight) {
    using G = GameText;
    EXPECT_EQ(fill(G::UI_TEXT_13, {{G::WILDCARD_NUM_1, 12}}), "拥有 12 件");
    EXPECT_EQ(fill("@num2@/@num1@", {{G::WILDCARD_NUM_1, 1}, {G::WILDCARD_NUM_2, 2}}), "2/1");
    EXPECT_EQ(fill("@time@ @time@ @time@", {{G::WILDCARD_TIME, "a"}, {G::WILDCARD_TIME, "b"}}), "a b @time@");
    EXPECT_EQ(fill("@name@: @num1@", {{G::WILDCARD_NAME, "@num1@"}, {G::WILDCARD_NUM_1, 7}}), "@num1@: 7");
    EXPECT_EQ(fill("plain", {{G::WILDCARD_NAME, "x"}}), "plain");
}

}  // namespace
}  // namespace kv
