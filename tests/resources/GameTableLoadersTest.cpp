#include <gmock/gmock.h>
#include <pugixml.hpp>

#include "core/CLog.h"
#include "core/GlobalData.h"
#include "platform/io/Device.h"
#include "platform/io/Files.h"
#include "platform/motion/Clock.h"
#include "resources/ResourceNeeds.h"
#include "resources/load/Inflate.h"
#include "resources/support/Deflated.h"
#include "resources/tables/PreloadTempletManager.h"

namespace kv {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

/// Three tables that only remember what they were given, and files on the test's own device.
struct GameTableLoaders : testing::Test {
    // Static because the init functions in TABLES have no fixture to write to; the constructor
    // therefore empties it.
    static inline std::vector<std::string> filled;
    template <int NUMBER>
    static void init(pugi::xml_node table) {
        // Table number, node name and number of rows: two rows for the third table give "3T2".
        filled.push_back(std::to_string(NUMBER) + table.name() +
                         std::to_string(std::distance(table.begin(), table.end())));
    }
    // The packed file carries no table names, so its records are matched to the tables by this
    // order.
    static constexpr GameTableEntry TABLES[] = {{"One", {"xml/one.xml"}, init<1>},
                                                {"Two", {"xml/two.xml"}, init<2>},
                                                {"Three", {"xml/three.xml"}, init<3>}};

    GameTableLoaders() {
        filled.clear();
        resourceNeeds().gameTables = TABLES;
        ResPath::RES_PATH = device().facts.dataFolder + "/";
        GlobalData::localResourceRootFolder = device().facts.dataFolder;
        ResPath::dataName = "tables.dat";
        GlobalData::isUseDAT = true;
    }

    // Rows sit below the third level, and it is that T node the init functions receive.
    static std::string table(const std::string& rows) { return "<a><b><T>" + rows + "</T></b></a>"; }
    // A record is a two-byte mark, a four-byte length with the highest byte first, and the body.
    // With the defaults "ab" becomes 1F 83 00 00 00 02 and then the two letters. Any length below
    // zero is replaced by the size of the body, and other values serve to build damaged records.
    static std::string record(const std::string& body, i32 length = -1, u16 mark = 8067) {
        std::string bytes{static_cast<char>(mark >> 8), static_cast<char>(mark)};
        const u32 size = length < 0 ? static_cast<u32>(body.size()) : static_cast<u32>(length);
        for (int shift = 24; shift >= 0; shift -= 8)
            bytes += static_cast<char>(size >> shift);
        return bytes + body;
    }

    /// Loads until the loader has an answer. Returns what it told: progress "+", complete "!", failure "?".
    std::string load() {
        std::string told;
        PreloadTempletManager manager;
        Subscriptions subscriptions;
        subscriptions += manager.loadProgress.listen([&](u32) { told += '+'; });
        subscriptions += manager.loadComplete.listen([&] { told += '!'; });
        subscriptions += manager.loadFail.listen([&] { told += '?'; });
        manager.loadAll();
        // The answer must come in a later turn, never inside loadAll().
        EXPECT_EQ(told, "");
        // Plays 200 x 50 = 10,000 in any case, so a second answer after the first would show up in
        // the string as well.
        for (int turn = 0; turn < 200; ++turn)
            clock().play(50);
        return told;
    }
    std::string loadPacked(const std::string& records) {
        EXPECT_TRUE(writeFile(ResPath::XML_PACK_FILE(), deflated(records)));
        return load();
    }
};

TEST_F(GameTableLoaders, PackedFileFillsTheTablesInOrder) {
    // Bytes after the last table's record are ignored without a log line, and a table without rows
    // is still handed over. The packed file tells no progress, just its end.
    EXPECT_EQ(loadPacked(record(table("<r/>")) + record(table("")) + record(table("<r/><s/>")) + "more"),
              "!");
    EXPECT_THAT(filled, ElementsAre("1T1", "2T0", "3T2"));
    EXPECT_THAT(CLog::infoList(), IsEmpty());
}

TEST_F(GameTableLoaders, BadRecordsCostOnlyWhatTheyMust) {
    const std::string good = record(table(""));
    // Unreadable XML costs one table, because the length still leads to the next record. After a
    // bad mark, or a length beyond the end, reading stops and each table left over is logged: a
    // bad second record gives two lines. XML with too few levels is skipped without a line.
    const struct {
        const char* what;
        std::string records;
        std::vector<std::string> filled;
        std::size_t logged;
    } CASES[] = {
        {"no XML", good + record("<a><b>") + good, {"1T0", "3T0"}, 1},
        {"too few levels", good + record("<a/>") + good, {"1T0", "3T0"}, 0},
        {"bad mark", good + record("", 0, 8066) + good, {"1T0"}, 2},
        {"length beyond the end", good + good + record("", 100), {"1T0", "2T0"}, 1},
        {"negative length", good + good + record("", -5) + "x", {"1T0", "2T0"}, 1},
        {"cut short", good + good + good.substr(0, 3), {"1T0", "2T0"}, 1},
        {"cut short early", good, {"1T0"}, 2},
    };
    for (const auto& [what, records, expected, logged] : CASES) {
        filled.clear();
        // The log keeps growing from case to case, so only the difference counts.
        const auto before = CLog::infoList().size();
        EXPECT_EQ(loadPacked(records), "!") << what;
        EXPECT_EQ(filled, expected) << what;
        EXPECT_EQ(CLog::infoList().size() - before, logged) << what;
    }
}

TEST_F(GameTableLoaders, DamagedOrMissingPackedFileTouchesNoTable) {
    EXPECT_EQ(load(), "?");
    std::string packed = deflated(record(table("")));
    // One missing byte makes the whole stream unusable, even though the record in it was good.
    packed.pop_back();
    EXPECT_TRUE(writeFile(ResPath::XML_PACK_FILE(), packed));
    EXPECT_EQ(load(), "?");
    EXPECT_THAT(filled, IsEmpty());
}

TEST_F(GameTableLoaders, SeparateFilesAreReadWithoutAPackedOne) {
    // Without a name for the packed file the loader turns to the separate ones. They may arrive in
    // any order, and each tells its progress.
    ResPath::dataName.clear();
    for (const auto* name : {"one", "two", "three"})
        EXPECT_TRUE(writeFile(ResPath::RES_PATH + "xml/" + name + ".xml", table("<r/>")));
    EXPECT_EQ(load(), "+++!");
    EXPECT_THAT(filled, testing::UnorderedElementsAre("1T1", "2T1", "3T1"));
}

TEST_F(GameTableLoaders, SeparateFilesThatCannotBeReadAreLoggedAndTold) {
    GlobalData::isUseDAT = false;
    EXPECT_TRUE(writeFile(ResPath::RES_PATH + "xml/one.xml", table("")));
    EXPECT_TRUE(writeFile(ResPath::RES_PATH + "xml/two.xml", "<a>"));
    // Three files but two signals; the test leaves open which ones.
    EXPECT_EQ(load().size(), 2u);
    EXPECT_THAT(filled, ElementsAre("1T0"));
    // once for the broken file, three times for the missing one, and once by its loader
    EXPECT_EQ(CLog::infoList().size(), 5u);
}

// The limit applies to the inflated size and is inclusive: 100,000 bytes pass at 100,000 and fail
// at 99,999. A broken or empty stream gives no result instead of an empty one.
TEST(Inflate, StopsAtItsLimit) {
    const std::string packed = deflated(std::string(100'000, 'x'));
    EXPECT_EQ(inflateWhole(packed, 100'000)->size(), 100'000u);
    EXPECT_FALSE(inflateWhole(packed, 99'999));
    EXPECT_FALSE(inflateWhole("no stream"));
    EXPECT_FALSE(inflateWhole(""));
}

}  // namespace
}  // namespace kv
