/*
 * Checks how XML rows become typed rows and how three kinds of table look them up. A row type
 * names its columns with KV_COLUMNS and its key with key(); loadRows parses the text and hands it
 * to the table's static init. The tables are reached through static functions, so a load replaces
 * what an earlier one left in the same table type.
 */
#include "core/LoadRows.h"
#include "core/tables/GameTable.h"

namespace kv {
namespace {

struct Sample {
    u32 nId{};
    i32 iCount{};
    f64 fRate{};
    bool isOn{}, isFree{};
    std::string szName;
    std::vector<std::string> list;

    // A bare member is read from the column of its own name. With as() the column is named
    // separately, so fRate comes from fSpeed, and onWhenZero turns the flag round: nNotFree 0
    // makes isFree true.
    KV_COLUMNS(nId, iCount, as("fSpeed", fRate), isOn, as("nNotFree", onWhenZero(isFree)), translated(szName),
               as("szList", list))
    u32 key() const { return nId; }
};

using Keyed = KeyedTable<Sample>;

TEST(GameTable, ConvertsByTheTypeOfTheMember) {
    loadRows<Keyed>(
        "<row><nId>7</nId><iCount>-3.9</iCount><fSpeed> 12.5 </fSpeed><isOn>1</isOn><nNotFree>0</nNotFree>"
        "<szName>铁牛</szName><szList>a,,b</szList></row>");
    const Sample* row = Keyed::getTemplet(7);
    ASSERT_TRUE(row);
    // Fractions are cut towards zero, so -3.9 becomes -3 and not -4.
    EXPECT_EQ(row->iCount, -3);
    EXPECT_EQ(row->fRate, 12.5);
    EXPECT_TRUE(row->isOn);
    EXPECT_TRUE(row->isFree);
    EXPECT_EQ(row->szName, "铁牛");
    EXPECT_EQ(row->list, (std::vector<std::string>{"a", "", "b"}));
}

// Whole numbers wrap at 2^32: 4294967301 is 2^32 + 5 and gives 5, while -4294967297 gives the same
// as -1. Text with trailing letters is 0 as a whole, so 12abc is not 12.
TEST(GameTable, WrapsWholeNumbersAndTakesNonsenseAsZero) {
    const struct {
        const char* text;
        u32 value;
    } CASES[] = {{"4294967295", 4294967295u},
                 {"4294967301", 5},
                 {"-1", 4294967295u},
                 {"12abc", 0},
                 {"", 0},
                 {"7.99", 7},
                 {"1e3", 1000},
                 {"nan", 0},
                 {"1e300", 0},
                 {" 42\n", 42},
                 {"-4294967297", 4294967295u}};
    for (const auto& [text, value] : CASES) {
        // Starting from 99 shows that a result of 0 was really written and not left over.
        u32 read = 99;
        readColumn(text, read);
        EXPECT_EQ(read, value) << text;
    }
}

TEST(GameTable, FindsColumnsInAnyOrderAndLogsTheMissing) {
    std::string log;
    const auto before = setLogSink([&](std::string_view line) { log += line; });
    loadRows<Keyed>(
        "<row><szName>b</szName><nId>1</nId></row><other><nId>2</nId><iCount>2</iCount></other><!-- no row "
        "-->");
    // The sink writes to a local string, so the former one is put back before the test can end.
    setLogSink(before);
    EXPECT_EQ(Keyed::getTemplet(1)->szName, "b");
    EXPECT_EQ(Keyed::getTemplet(2)->iCount, 2);
    EXPECT_EQ(Keyed::getAllTemplet().size(), 2u);
    // Missing columns are judged by the first row: iCount is reported although the second row has
    // it, and the second row's lack of szName is not.
    EXPECT_EQ(log, "game table Sample: no column iCount fSpeed isOn nNotFree szList");
}

// A pointer to a row stays valid across a reload and keeps its old text. Within one load the last
// row of a repeated key wins.
TEST(GameTable, SecondLoadReplacesTheFirstAndItsRowsOutliveIt) {
    loadRows<Keyed>("<r><nId>1</nId><szName>old</szName></r><r><nId>2</nId></r>");
    const Sample* old = Keyed::getTemplet(1);
    loadRows<Keyed>("<r><nId>1</nId><szName>new</szName></r><r><nId>1</nId><szName>newer</szName></r>");
    EXPECT_EQ(Keyed::getTemplet(1)->szName, "newer");
    EXPECT_EQ(Keyed::getTemplet(2), nullptr);
    EXPECT_EQ(old->szName, "old");
}

struct Pair {
    u32 nA{}, nB{}, nValue{};
    KV_COLUMNS(nA, nB, nValue)
    auto key() const { return std::pair(nA, nB); }
};

TEST(GameTable, ListsFindTheFirstRowOfAKeyAndKeepFileOrder) {
    using Listed = ListedTable<Pair>;
    loadRows<Listed>(
        "<r><nA>2</nA><nB>1</nB><nValue>10</nValue></r><r><nA>1</nA><nB>1</nB></r>"
        "<r><nA>2</nA><nB>1</nB><nValue>20</nValue></r>");
    // The first of the two rows with key (2, 1) is found, the opposite of the keyed table.
    EXPECT_EQ(Listed::getTemplet(2, 1)->nValue, 10u);
    EXPECT_EQ(Listed::getTemplet(2, 2), nullptr);
    EXPECT_EQ(Listed::getAllTemplet().back().nValue, 20u);
}

struct Content {
    u32 nPack{}, nValue{};
    KV_COLUMNS(nPack, nValue)
    u32 key() const { return nPack; }
};

// The rows of pack 2 are apart in the file but end up in one list, in file order. An unknown key
// gives null, not an empty list.
TEST(GameTable, GroupsKeepTheRowsOfAKeyTogether) {
    using Grouped = GroupedTable<Content>;
    loadRows<Grouped>(
        "<r><nPack>2</nPack><nValue>1</nValue></r><r><nPack>1</nPack></r><r><nPack>2</nPack><nValue>2</"
        "nValue></r>");
    ASSERT_TRUE(Grouped::getTempletList(2));
    EXPECT_EQ(Grouped::getTempletList(2)->size(), 2u);
    EXPECT_EQ(Grouped::getTempletList(2)->back().nValue, 2u);
    EXPECT_EQ(Grouped::getTempletList(3), nullptr);
}

}  // namespace
}  // namespace kv
