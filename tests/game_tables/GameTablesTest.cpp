/*
 * Checks the sample tables as they were built: each XML file must go through its table's reader
 * without a line in the log, the packed server file must hold the same documents in the order of
 * gameTables(), and each Chinese text must have a translation in the Vietnamese catalogue.
 */
#include <algorithm>
#include <gmock/gmock.h>

#include "core/Language.h"
#include "game_tables/SampleTables.h"
#include "platform/base/Log.h"
#include "platform/base/Types.h"
#include "resources/load/Inflate.h"

namespace kv {
namespace {

TEST(GameTables, ReadEveryColumnOfTheSampleFiles) {
    std::vector<std::string> log;
    setLogSink([&](std::string_view line) { log.emplace_back(line); });
    for (const auto& table : gameTables()) {
        pugi::xml_document document;
        ASSERT_TRUE(document.load_string(contentOf(BUILT + "/app/" + std::string(table.file)).c_str()));
        const auto element = CXmlTool::cutRoot(document.document_element());
        EXPECT_TRUE(element.first_child()) << table.name << " has no rows";
        table.init(element);
    }
    EXPECT_THAT(log, testing::IsEmpty());
}

TEST(GameTables, PackedFileHasThemInTheirOrder) {
    const auto records = inflateWhole(contentOf(BUILT + "/server/res/xml/tables.dat"));
    ASSERT_TRUE(records);
    std::size_t at = 0;
    for (const auto& table : gameTables()) {
        const std::string document = contentOf(BUILT + "/app/" + std::string(table.file));
        // Six bytes stand before each document and are skipped, not compared. The final check of
        // the position shows that nothing follows the last one.
        EXPECT_EQ(records->substr(at + 6, document.size()), document) << table.name;
        at += 6 + document.size();
    }
    EXPECT_EQ(at, records->size());
}

// In UTF-8 the lead bytes 0xe4 to 0xe9 cover U+4000 to U+9FFF, where the common Chinese characters
// lie. Vietnamese letters begin with other bytes.
bool isChinese(const std::string& text) {
    return std::ranges::any_of(
        text, [](char c) { return static_cast<u8>(c) >= 0xe4 && static_cast<u8>(c) <= 0xe9; });
}

TEST(SampleTables, EveryTextIsInTheVietnameseCatalogues) {
    EXPECT_TRUE(Language::readCatalogues(BUILT + "/app/res/vi_VN").empty());
    for (const auto& table : gameTables()) {
        const auto file = std::string(table.file);
        // Takes the folder and the four characters of the suffix away: "a/b.xml" becomes "b".
        for (const auto& row :
             sampleRows(file.substr(file.rfind('/') + 1, file.size() - file.rfind('/') - 5)))
            for (const auto& [column, text] : row)
                EXPECT_TRUE(!isChinese(text) || _(text) != text) << file << " " << column << ": " << text;
    }
}

}  // namespace
}  // namespace kv
