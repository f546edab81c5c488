/*
 * Checks how readMap turns the bytes of a map file into a MapContent. The tests write a file as
 * plain numbers: mapWith puts a head before the chunks, bytesOf turns the numbers into bytes, and
 * fields of the filled map are compared with what was written. The last tests cut the bytes short,
 * state impossible counts or overwrite single bytes, to hold the reader to the length it was
 * given.
 */
#include <gmock/gmock.h>

#include "battle/map/MapFileReader.h"
#include "core/CLog.h"

namespace kv {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

using Numbers = std::vector<i32>;

// Writes each number as four bytes, lowest first: 960 is 0x3C0 and becomes C0 03 00 00. The cast
// to u32 keeps the sign out of the shift, and the cast to char keeps the low eight bits.
std::string bytesOf(const Numbers& numbers) {
    std::string bytes;
    for (const i32 number : numbers)
        for (int shift = 0; shift < 32; shift += 8)
            bytes += static_cast<char>(static_cast<u32>(number) >> shift);
    return bytes;
}

/// A map of 960 x 640 with these chunks, each a tag and its content.
std::string mapWith(const std::vector<std::pair<i32, Numbers>>& chunks) {
    // The sixth number tells how many chunks follow, so it has to agree with the list; the three
    // behind it come back as gameSecond, gameMode and killNum.
    std::string bytes =
        bytesOf({1, 7, 960, 640, 0, static_cast<i32>(chunks.size()), 300, MatchMode::KILL_AI, 12});
    // The length in front of a content counts bytes, not numbers, hence the factor of four.
    for (const auto& [tag, content] : chunks)
        bytes += bytesOf({tag, static_cast<i32>(content.size() * 4)}) + bytesOf(content);
    return bytes;
}

TEST(MapFile, ReadsTheHeadAndLeavesTheRestEmpty) {
    MapContent map;
    ASSERT_TRUE(readMap(mapWith({}) + "behind the last chunk", map));
    EXPECT_EQ((Numbers{map.mapId, map.mapWidth, map.mapHeight, map.gameSecond, map.gameMode, map.killNum}),
              (Numbers{7, 960, 640, 300, 3, 12}));
    EXPECT_THAT(map.blockInfo, IsEmpty());
    EXPECT_THAT(map.arrNpcCreateRule, IsEmpty());
    EXPECT_EQ(map.contextMode, 0);
}

TEST(MapFile, BlocksStandByTheirCentreAndOldKindsAreUnderstood) {
    MapContent map;
    // After the count of 3, each block takes five numbers: centre x, centre y, width, height,
    // kind. The first begins at 100 - 48 / 2 = 76 and 100 - 25 / 2 = 88, as halves are cut to
    // whole numbers. Kinds 0 and 1 become -1 and -2, while -7 stays as it is.
    ASSERT_TRUE(readMap(mapWith({{1, {3, 100, 100, 48, 25, 0, 0, 0, 25, 10, 1, 5, 5, 2, 2, -7}}}), map));
    const auto& blocks = map.blockInfo;
    EXPECT_EQ((Numbers{blocks[0].beginX, blocks[0].beginY, blocks[0].blockType}), (Numbers{76, 88, -1}));
    EXPECT_EQ((Numbers{blocks[1].beginX, blocks[1].beginY, blocks[1].blockType}), (Numbers{-12, -5, -2}));
    EXPECT_EQ(blocks[2].blockType, -7);
}

TEST(MapFile, ReadsNestedListsAndAllKindsOfChunksInAnyOrder) {
    MapContent map;
    // Lists inside an entry carry their own count. In chunk 2 the first opponent ends with 1, 6,
    // 9, one script of type 6 with the value 9, and the second ends with 0, no scripts. A wrong
    // step there would shift whatever follows.
    ASSERT_TRUE(readMap(mapWith({{12, {1, 1, 10, 20}},
                                 {2, {2, 1, 5, 10, 20, 2, 0, 1, 6, 9, 2, 6, 30, 40, 0, 0, 0}},
                                 {7, {4, 1, 0, 50, 60, 0, 0, 10}},
                                 {8, {1, 10001, 1, 2, 3, 4, 2, 6, 5, 1, 2}},
                                 {10, {1, -1, 0}},
                                 {11, {1, 1, 1000, 0, 70, 80}},
                                 {5, {1, 0, 1, 2}},
                                 {4, {1, 1, 2, 3, 4}},
                                 {3, {1, 1, 2, 3}}}),
                        map));
    EXPECT_EQ(map.scorePointInfo[0].iCenterY, 20);
    ASSERT_EQ(map.npcInfo.size(), 2u);
    EXPECT_EQ(map.npcInfo[0].arrDeathScript[0].iReuseA, 9);
    EXPECT_THAT(map.npcInfo[1].arrDeathScript, IsEmpty());
    EXPECT_EQ(map.contextMode, 4);
    EXPECT_EQ(map.flagPointInfo[0].iControlSecond, 10);
    EXPECT_EQ(map.scriptZoneList[0].arrScriptStruct[1].iScriptType, ScriptType::ADD_GLOW);
    EXPECT_EQ(map.arrWaveScript[0].waveIndex, -1);
    EXPECT_EQ(map.arrPropList[0].propId, 1000u);
    EXPECT_EQ(map.rebirthInfo[0].iIndex, 4);
}

TEST(MapFile, RulesForOpponentsAreGroupedByTheirPoint) {
    // Eleven numbers, the last two being a list of opponents with its count: 1, npc.
    const auto rule = [](i32 point, i32 npc) { return Numbers{point, 0, 0, 1, 2, 0, 0, 0, 0, 1, npc}; };
    Numbers content{1, 3, 4, 1, 8, 9, 1, 2, 1, 5, 2, 6, 7, 3};  // a path, and a logic with one relation
    for (const auto& one : {rule(5, 11), rule(2, 12), rule(5, 13)})
        content.insert(content.end(), one.begin(), one.end());
    MapContent map;
    ASSERT_TRUE(readMap(mapWith({{9, content}}), map));
    EXPECT_EQ(map.pathList[0].arrPoint[0], (CPoint{8, 9}));
    EXPECT_THAT(map.arrFindPathLogic[0].arrPointRelation[0].arrNextPointId, ElementsAre(6, 7));
    // Points 5, 2, 5 give two groups in the order in which the points first appear. Group 0 is
    // therefore point 5 with the opponents 11 and 13, not point 2.
    ASSERT_EQ(map.arrNpcCreateRule.size(), 2u);
    EXPECT_THAT(map.arrNpcCreateRule[0][1].arrNpcId, ElementsAre(13u));
}

TEST(MapFile, SkipsWhatItDoesNotKnow) {
    MapContent map;
    // Chunk 6 is passed over silently, and only 99 leaves a line in the log. The second chunk 3
    // has a count of 0 and replaces the entry of the first instead of adding to it.
    ASSERT_TRUE(readMap(mapWith({{6, {1, 2, 3}}, {99, {4, 5}}, {3, {1, 1, 2, 3}}, {3, {0}}}), map));
    EXPECT_THAT(map.startPointInfo, IsEmpty());
    EXPECT_THAT(CLog::infoList(), ElementsAre("未识别的块类型：99 @MapFileReader"));
}

TEST(MapFile, RefusesFilesThatEndTooEarlyOrPromiseTooMuch) {
    // The chunk at the end is one the reader skips, so a cut inside skipped content must be
    // noticed as well.
    const std::string whole = mapWith({{2, {1, 1, 5, 10, 20, 2, 0, 1, 6, 9}}, {6, {1, 2}}});
    MapContent map;
    ASSERT_TRUE(readMap(whole, map));
    for (std::size_t length = 0; length < whole.size(); ++length)
        EXPECT_FALSE(readMap(whole.substr(0, length), map)) << length;
    // The count promises far more entries than the three numbers behind it can hold.
    EXPECT_FALSE(readMap(mapWith({{3, {0x7fffffff, 1, 2, 3}}}), map));
    // A negative count is no failure: the file is still read to its end.
    EXPECT_TRUE(readMap(mapWith({{3, {-1}}}), map));
}

TEST(MapFile, DamageNeverReachesFurtherThanTheFile) {
    const std::string whole = mapWith({{1, {2, 100, 100, 48, 25, 0, 0, 0, 25, 10, 1}},
                                       {8, {1, 10001, 1, 2, 3, 4, 2, 6, 5, 1, 2}},
                                       {9, {1, 3, 4, 1, 8, 9, 0, 1, 5, 0, 0, 1, 2, 0, 0, 0, 0, 1, 7}},
                                       {11, {1, 1, 1000, 0, 70, 80}}});
    MapContent map;
    ASSERT_TRUE(readMap(whole, map));
    // The length is given because the third byte is zero, where a plain C string would end. In the
    // highest byte of a number, 7f makes a count huge and 80 or ff makes it negative.
    const std::string_view worst("\xff\x7f\x00\x80", 4);
    for (std::size_t at = 0; at < whole.size(); ++at)
        for (const char byte : worst) {
            std::string damaged = whole;
            damaged[at] = byte;
            // The result is left open, since damage to a mere coordinate still gives a readable
            // file.
            readMap(damaged, map);
            // An entry takes at least one number of four bytes, so the lists together can't hold
            // more entries than the file has numbers.
            EXPECT_LE(map.blockInfo.size() + map.scriptZoneList.size() + map.pathList.size() +
                          map.arrNpcCreateRule.size() + map.arrPropList.size(),
                      whole.size() / 4);
        }
}

}  // namespace
}  // namespace kv
