#include <gmock/gmock.h>
#include <zlib.h>

#include "game_tables/SampleTables.h"
#include "platform/base/Log.h"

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

}  // namespace
}  // namespace kv
