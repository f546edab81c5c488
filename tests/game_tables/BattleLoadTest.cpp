/*
 * Runs the loading of battles against the real package: the tables are read, a battle is set up in
 * BattleModel, and a BattleLoadManager or MapFileReader loads while the test turns the loop until
 * an event comes. The files that a battle asks for must exist, progress must rise to 100, and
 * sheets must stay in or leave ResourcesPools between battles. The models and the pool are shared,
 * so beginBattle() has to come before the load that uses it.
 */
#include <filesystem>
#include <gmock/gmock.h>
#include <pugixml.hpp>

#include "app/tables/GameTables.h"
#include "battle/model/BattleModel.h"
#include "battle/model/MapModel.h"
#include "battle/preload/BattleFiles.h"
#include "battle/preload/BattleLoadManager.h"
#include "core/CLog.h"
#include "core/ResPath.h"
#include "platform/io/Device.h"
#include "player/tables/MapTables.h"
#include "player/tables/TankTables.h"
#include "protocol/MatchMessages.h"
#include "protocol/TankCodes.h"
#include "support/Players.h"
#include "support/TurnUntil.h"

namespace kv {
namespace {

struct BattleLoadTest : testing::Test {
    // This runs before each test, so every one of them begins with tables that were just read from
    // the package.
    BattleLoadTest() { EXPECT_THAT(readGameTables(device().facts.packageFolder), testing::IsEmpty()); }

    /// A battle on this map with every tank that there is.
    static void beginBattle(u32 mapId) {
        // Putting every tank into one battle makes the list of files cover the pictures of them
        // all, where a usual battle would ask for a few.
        NotifyStartGame start{.m_nMapId = mapId, .m_type = ROOM_TYPE::ROOM_PVP};
        for (const TankBaseTemplet* tank : TankBaseData::getAllTemplet()) {
            CHAR_BRIEF one = player(tank->nTankId, CAMP_TYPE::CAMP_A);
            // A tank may have no row for its star, and then its look is 0.
            const auto* star = TankStarData::getTemplet(tank->nTankId, tank->nStar);
            one.otherData = {.tankId = tank->nTankId,
                             .tankGrade = TANK_GRADE_TYPE::TANK_PURPLE,
                             .tankExternal = star ? star->nExternal : 0};
            start.m_charData.push_back(one);
        }
        BattleModel::getInstance().initBattleModel(start);
    }

    /// How a load ends: "complete" or "fail", with what it told of its progress before.
    static std::pair<std::string, std::vector<i32>> load() {
        BattleLoadManager loader;
        // Events are appended, not assigned, so a load that reports twice ends as "completefail"
        // or the like and fails the comparison in the test.
        std::string end;
        std::vector<i32> progress;
        // The three listeners are in place before load() starts and are held until it has ended,
        // so an early report isn't lost.
        const auto news = loader.UPDATE_PROGRESS.listen([&](i32 percent) { progress.push_back(percent); });
        const auto complete = loader.LOAD_COMPLETE.listen([&] { end += "complete"; });
        const auto fail = loader.LOAD_FAIL.listen([&] { end += "fail"; });
        loader.load();
        EXPECT_TRUE(turnUntil([&] { return !end.empty(); }));
        return {end, progress};
    }
};

bool isThere(const BattleFile& file) {
    const auto exists = [&](const std::string& suffix) {
        return std::filesystem::exists(device().facts.packageFolder + "/" + file.path + suffix);
    };
    // A sprite sheet is named without a suffix and consists of two files, its description and its
    // texture; other paths are complete as they are.
    return file.type == PreloadBase::SPRITE_SHEET ? exists(".xml") && exists(".atf") : exists("");
}

TEST_F(BattleLoadTest, AllThatABattleShowsIsInThePackage) {
    for (const BattleFile& file : filesOfAllBattles())
        EXPECT_TRUE(isThere(file)) << file.path;
    for (const MapTemplet* map : MapTempletData::getAllTemplet()) {
        // Adds the map's id to each failure in this round of the loop.
        SCOPED_TRACE(map->nMapId);
        beginBattle(map->nMapId);
        MapFileReader reader;
        bool isRead = false;
        const auto read = reader.LOAD_COMPLETE.listen([&] { isRead = true; });
        reader.load(ResPath::MAP_PATH + map->szFileName);
        ASSERT_TRUE(turnUntil([&] { return isRead; }));
        // filesOfBattle() takes no argument and goes by shared state, so the battle and the map
        // must both be set up before it is asked.
        MapModel::getInstance().initMap(reader.map());
        const auto files = filesOfBattle();
        // Without a lower limit an empty list would pass the loop below.
        EXPECT_GT(files.size(), 20u);
        for (const BattleFile& file : files)
            EXPECT_TRUE(isThere(file)) << file.path;
    }
    EXPECT_THAT(CLog::infoList(), testing::IsEmpty());
}

TEST_F(BattleLoadTest, ProgressOnlyGrowsAndEndsAtAHundred) {
    beginBattle(MapTempletData::DEFAULT_MAP_ID());
    const auto [end, progress] = load();
    EXPECT_EQ(end, "complete");
    // Equal neighbours count as sorted, so the same percentage may be reported twice, but it may
    // never fall.
    EXPECT_TRUE(std::ranges::is_sorted(progress));
    EXPECT_EQ(progress.back(), 100);
    EXPECT_GT(MapModel::getInstance().mapWidth(), 0);
    for (const BattleFile& file : filesOfBattle()) {
        if (file.type == PreloadBase::SPRITE_SHEET) {
            // The loader was local to load() and is gone by now, so the sheets must be held by the
            // pool itself.
            EXPECT_TRUE(ResourcesPools::instance().hasTextureAtlas(file.path)) << file.path;
        }
    }
}

TEST_F(BattleLoadTest, TheNextBattleFindsWhatItSharesWithTheLastOne) {
    const auto hasGround = [](const std::string& name) {
        return ResourcesPools::instance().hasTextureAtlas(ResPath::MAP_PATH + name);
    };
    const auto loadMap = [](const std::string& file) {
        // The file name is turned back into a map id. If several rows share the file, the last of
        // them is the battle that gets loaded.
        for (const MapTemplet* map : MapTempletData::getAllTemplet())
            if (map->szFileName == file) beginBattle(map->nMapId);
        load();
    };
    loadMap("duel.map");
    const auto ground = ResourcesPools::instance().getTextureAtlas(ResPath::MAP_PATH + "duel");
    ASSERT_TRUE(ground);
    loadMap("duel.map");
    // The same atlas and not merely an equal one, which shows that the second load kept what was
    // there.
    EXPECT_EQ(ResourcesPools::instance().getTextureAtlas(ResPath::MAP_PATH + "duel"), ground);
    loadMap("boss.map");
    EXPECT_TRUE(hasGround("boss"));
    // The sheet of the earlier map leaves the pool once a battle on another map is loaded, even
    // while this test still holds it.
    EXPECT_FALSE(hasGround("duel"));
}

TEST_F(BattleLoadTest, OnlyAMissingMapStopsABattle) {
    // Replaces the table of maps with a single row of id 1, so each case decides which map file
    // and which ground picture the load will find.
    const auto row = [](const char* file, const char* ground) {
        pugi::xml_document document;
        document.load_string(
            fmt::format("<r><m><nMapId>1</nMapId><szFileName>{}</szFileName><szBackgroundImgFile>"
                        "{}</szBackgroundImgFile></m></r>",
                        file, ground)
                .c_str());
        MapTempletData::init(document.first_child());
    };
    beginBattle(1);
    row("duel.map", "nothing.png");
    EXPECT_EQ(load().first, "complete");
    // A missing ground picture is only logged, by its path without the suffix, and the battle
    // still begins.
    EXPECT_THAT(CLog::infoList(), testing::Contains(testing::HasSubstr("map/nothing")));
    row("nothing.map", "duel.png");
    EXPECT_EQ(load().first, "fail");
    row("duel.xml", "duel.png");  // no map at all
    EXPECT_EQ(load().first, "fail");
    // The table has just the row with id 1, so the load finds nothing to read for this battle.
    beginBattle(2);  // a map that isn't in the table
    EXPECT_EQ(load().first, "fail");
}

}  // namespace
}  // namespace kv
