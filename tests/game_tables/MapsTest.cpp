/*
 * Reads the built sample maps and checks that they can be played. A flood fill from the first
 * starting point, done by Reach, shows whether a tank can get to the places that matter; other
 * tests look at starting points under the controls, at chapters that would repeat a map, and at
 * ids that must have a row in the sample tables. sampleMaps() reads the files anew for each test
 * that calls it.
 */
#include <algorithm>
#include <cmath>
#include <filesystem>
#include <queue>
#include <set>

#include "battle/map/MapFileReader.h"
#include "game_tables/SampleTables.h"

namespace kv {
namespace {

std::map<std::string, MapContent> sampleMaps() {
    std::map<std::string, MapContent> maps;
    for (const auto& file : std::filesystem::directory_iterator(BUILT + "/app/res/zh_CN/map"))
        if (file.path().extension() == ".map") {
            // The lookup creates the entry that readMap() fills, under the file's name without its
            // suffix.
            EXPECT_TRUE(readMap(contentOf(file.path()), maps[file.path().stem()])) << file.path();
        }
    EXPECT_GE(maps.size(), 7u);
    return maps;
}

/// Where a tank can come to from a place, in steps of the battle grid.
class Reach {
public:
    // A flood fill over squares of 24. The start is rounded down to the grid, so 100 becomes
    // square 4, which is at 96. Inserting into the set also marks a square as visited, and
    // isFree() ends the search at the edges of the map. If the start itself is blocked, the set
    // stays empty and nothing can be reached.
    Reach(const MapContent& map, CPoint from) : m_map(map) {
        std::queue<std::pair<i32, i32>> next({{from.x / STEP, from.y / STEP}});
        while (!next.empty()) {
            const auto [x, y] = next.front();
            next.pop();
            if (!isFree(x * STEP, y * STEP) || !m_squares.emplace(x, y).second) continue;
            for (const auto& [dx, dy] : {std::pair{1, 0}, {-1, 0}, {0, 1}, {0, -1}})
                next.emplace(x + dx, y + dy);
        }
    }
    /// Whether a tank comes at least so near.
    bool comesTo(i32 x, i32 y, i32 distance = STEP) const {
        // The distance is measured on each axis by itself. One step is the least that makes sense,
        // since the squares seldom lie exactly on the place.
        return std::ranges::any_of(m_squares, [=](const auto& square) {
            return std::abs(square.first * STEP - x) <= distance &&
                   std::abs(square.second * STEP - y) <= distance;
        });
    }

private:
    static constexpr i32 STEP = 24, TANK = 72;

    // Treats x and y as the middle of a tank 72 wide and compares doubled distances to avoid
    // halves. A block from 100 to 150 has its middle at 125 and stops a tank when 2 * |125 - x| <
    // 122; at x = 64 the two only touch, and that is free. The tank must overlap on both axes to
    // be stopped.
    bool isFree(i32 x, i32 y) const {
        if (x < 0 || y < 0 || x > m_map.mapWidth || y > m_map.mapHeight) return false;
        return std::ranges::none_of(m_map.blockInfo, [=](const BlockStruct& block) {
            return 2 * std::abs(block.beginX + block.width / 2 - x) < TANK + block.width &&
                   2 * std::abs(block.beginY + block.height / 2 - y) < TANK + block.height;
        });
    }

    // A reference, so the map has to outlive this object.
    const MapContent& m_map;
    std::set<std::pair<i32, i32>> m_squares;
};

TEST(SampleMaps, EveryPlaceCanBeReached) {
    for (const auto& [name, map] : sampleMaps()) {
        ASSERT_FALSE(map.startPointInfo.empty()) << name;
        const auto& start = map.startPointInfo[0];
        const Reach reach(map, {start.iCenterX, start.iCenterY});
        // The parameter is generic because the lists hold different types that share iCenterX and
        // iCenterY.
        const auto expect = [&, &mapName = name](const auto& points, const char* what) {
            for (const auto& point : points)
                EXPECT_TRUE(reach.comesTo(point.iCenterX, point.iCenterY))
                    << mapName << ": " << what << " at " << point.iCenterX << ", " << point.iCenterY;
        };
        expect(map.startPointInfo, "start");
        expect(map.rebirthInfo, "rebirth");
        expect(map.flagPointInfo, "flag");
        expect(map.arrPropList, "item");
        expect(map.airPointInfo, "airdrop");
        // Only the first rule of each group is looked at for its position.
        for (const auto& rules : map.arrNpcCreateRule)
            EXPECT_TRUE(reach.comesTo(rules[0].posX, rules[0].posY)) << name << ": opponents";
        // Objects may be up to 400 away on each axis, much more than the single step allowed for
        // the other places.
        for (const auto& npc : map.npcInfo)
            EXPECT_TRUE(reach.comesTo(npc.iCenterX, npc.iCenterY, 400))
                << name << ": object " << npc.templetId;
        EXPECT_GE(map.mapWidth, 1280) << name;
        EXPECT_GE(map.mapHeight, 720) << name;
    }
}

/// The camera stops at the edges of a map: who begins near one stands beneath the stick or a button.
TEST(SampleMaps, NobodyBeginsBeneathTheControls) {
    constexpr i32 SIDE = 330, TOP = 120, BOTTOM = 160;
    for (const auto& [name, map] : sampleMaps())
        for (const auto& start : map.startPointInfo) {
            // On a map of 1280 by 720 this leaves x from 330 to 950 and y from 120 to 560.
            const bool isClear = start.iCenterX >= SIDE && start.iCenterX <= map.mapWidth - SIDE &&
                                 start.iCenterY >= TOP && start.iCenterY <= map.mapHeight - BOTTOM;
            EXPECT_TRUE(isClear) << name << ": camp " << start.iCamp << " at " << start.iCenterX << ", "
                                 << start.iCenterY;
        }
}

TEST(SampleMaps, TheNextStageOfAChapterIsFoughtSomewhereElse) {
    std::map<std::string, std::string> mapOf;
    for (const auto& row : sampleRows("MapTemplate_table"))
        mapOf[row.at("nMapId")] = row.at("szFileName");
    for (const auto& stage : sampleRows("CityTemplate_table")) {
        const std::string &id = stage.at("nMapId"), &before = stage.at("nPreId1");
        // A previous id of "0" marks a stage with none before it. An id without a row in the map
        // table makes at() throw, which fails the test too.
        if (before != "0") {
            EXPECT_NE(mapOf.at(id), mapOf.at(before)) << id;
        }
    }
}

TEST(SampleMaps, NameOnlyRowsThatExist) {
    const auto keys = [](const char* table, const char* key) {
        std::set<u32> ids;
        for (const auto& row : sampleRows(table))
            ids.insert(static_cast<u32>(std::stoul(row.at(key))));
        return ids;
    };
    const auto npcs = keys("NpcTemplate_table", "nTemplateId"),
               props = keys("PropsTemplate_table", "nTemplateId"),
               opponents = keys("AINpcTemplate_table", "nTemplateId"),
               dialogs = keys("DialogTemplate_table", "nId");
    for (const auto& [name, map] : sampleMaps()) {
        // Scripts hang on three things, the death of an object, a zone and a wave, and are
        // gathered here so that one loop can check them.
        std::vector<ScriptStruct> scripts;
        const auto add = [&](const auto& more) { scripts.insert(scripts.end(), more.begin(), more.end()); };
        for (const auto& npc : map.npcInfo) {
            EXPECT_TRUE(npcs.contains(npc.templetId)) << name;
            add(npc.arrDeathScript);
        }
        for (const auto& prop : map.arrPropList)
            EXPECT_TRUE(props.contains(prop.propId)) << name;
        for (const auto& rules : map.arrNpcCreateRule)
            for (const auto& rule : rules)
                for (const u32 id : rule.arrNpcId)
                    EXPECT_TRUE(opponents.contains(id)) << name;
        for (const auto& zone : map.scriptZoneList)
            add(zone.arrScriptStruct);
        for (const auto& wave : map.arrWaveScript)
            add(wave.arrScript);
        for (const auto& script : scripts) {
            const bool isDialog = script.iScriptType == ScriptType::SHOW_DIALOG;
            // iReuseA is compared with the dialogs only for SHOW_DIALOG; for other script types it
            // isn't checked.
            EXPECT_TRUE(!isDialog || dialogs.contains(static_cast<u32>(script.iReuseA))) << name;
        }
    }
}

}  // namespace
}  // namespace kv
