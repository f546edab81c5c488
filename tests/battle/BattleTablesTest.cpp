/*
 * Loads a few handwritten rows per test and checks the lists and lookups that the table classes
 * derive from them: the first map of a chain, maps by type and mode, items and buffs by tank, and
 * shortened names.
 */
#include "battle/tables/SkillTables.h"
#include "core/LoadRows.h"
#include "player/tables/MapTables.h"

namespace kv {
namespace {

// Writes one row as text, so rows can be joined with +. A next of 0 ends the chain.
std::string map(u32 id, u32 next, u32 type, u32 mode = 0) {
    return fmt::format(
        "<r><nMapId>{}</nMapId><nNextMapId>{}</nNextMapId><iMapType>{}</iMapType><nModeType>{}</nModeType></"
        "r>",
        id, next, type, mode);
}

// Keeps the order of the list, so the comparisons below check the order as well as the content.
std::vector<u32> ids(const MapTempletData::Maps& maps) {
    std::vector<u32> all;
    for (const auto* one : maps)
        all.push_back(one->nMapId);
    return all;
}

TEST(MapTempletData, FindsTheFirstBattleOfAChain) {
    loadRows<MapTempletData>(map(101, 102, 2) + map(102, 103, 2) + map(103, 0, 2) + map(200, 0, 2));
    // 102 and 103 are the next map of another one and drop out; 101 begins a chain and 200 is a
    // chain of its own.
    EXPECT_EQ(ids(MapTempletData::getPVETempletList()), (std::vector<u32>{101, 200}));
    for (const u32 one : {101, 102, 103})
        EXPECT_EQ(MapTempletData::getFirstMap(one)->nMapId, 101u);
    EXPECT_EQ(MapTempletData::getFirstMap(200)->nMapId, 200u);
    EXPECT_EQ(MapTempletData::getFirstMap(7), nullptr);
}

TEST(MapTempletData, ChainInACircleComesToAnEnd) {
    // 1, 2 and 3 follow each other in a ring and 4 follows itself, so none of them has a
    // beginning. Walking back must stop anyway; which map it stops at is left open.
    loadRows<MapTempletData>(map(1, 2, 2) + map(2, 3, 2) + map(3, 1, 2) + map(4, 4, 2));
    EXPECT_TRUE(MapTempletData::getFirstMap(2));
    EXPECT_TRUE(MapTempletData::getFirstMap(4));
}

TEST(MapTempletData, ListsPvpMapsByMode) {
    loadRows<MapTempletData>(map(1, 0, 1, 1) + map(2, 0, 1, 2) + map(3, 0, 2, 2) + map(9, 0, 7) +
                             map(8, 0, 5, 2));
    // Mode 0 takes the maps of both modes, while map 3 stays out because its type is 2.
    EXPECT_EQ(ids(MapTempletData::getPVPTempletList(0)), (std::vector<u32>{1, 2}));
    EXPECT_EQ(ids(MapTempletData::getPVPTempletList(2)), std::vector<u32>{2});
    EXPECT_EQ(ids(MapTempletData::getTutorialMapsByMode(2)), std::vector<u32>{8});
    EXPECT_TRUE(MapTempletData::getRobotMapsByMode(2).empty());
    EXPECT_EQ(MapTempletData::DEFAULT_MAP_ID(), 1u);
    EXPECT_EQ(MapTempletData::DEFAULT_HAPPY_MAP_ID(), 9u);
}

TEST(BattleTables, ItemsAndBuffsOfATank) {
    loadRows<SceneItemTempletData>(
        "<r><nItemId>9</nItemId><nTankId>5</nTankId></r><r><nItemId>3</nItemId><nTankId>5</nTankId></r>"
        "<r><nItemId>4</nItemId></r>");
    // The ids come in the order of the rows, not sorted. Item 4 names no tank and is not listed
    // under 0 either.
    EXPECT_EQ(*SceneItemTempletData::getTankItemIdList(5), (std::vector<u32>{9, 3}));
    EXPECT_EQ(SceneItemTempletData::getTankItemIdList(0), nullptr);
    loadRows<BuffTempletData>("<r><nBuffId>1</nBuffId></r><r><nBuffId>2</nBuffId><nTankId>5</nTankId></r>");
    // Here a tank without an entry yields an empty list, where the items yield null.
    EXPECT_TRUE(BuffTempletData::getTankBuffList(0).empty());
    EXPECT_EQ(BuffTempletData::getTankBuffList(5).size(), 1u);
}

TEST(BattleTables, NamesOfMapObjectsLoseTheirQualifier) {
    // The name is cut at the first bracket, so both qualifiers go.
    loadRows<NpcTempletData>("<r><nTemplateId>1</nTemplateId><szName>炮台（红）（旧）</szName></r>");
    EXPECT_EQ(NpcTempletData::getTemplet(1)->szName, "炮台");
}

}  // namespace
}  // namespace kv
