/*
 * Walks over the campaign's map and checks which stages are open, what a passed stage offers and
 * how the map follows a finger. No battle is fought: StageRecords enters a stage as passed on the
 * server, and the UpdateCityInfo made from it tells the client, which opens what comes next. One
 * walk looks at a single stage with its sweeps and at stamina, another goes through the chapters
 * of three difficulties, and a test of its own tells dragging from tapping.
 */
#include <gtest/gtest.h>

#include "app/GameRun.h"
#include "campaign/MapTool.h"
#include "campaign/PveLockModel.h"
#include "core/CWindowManager.h"
#include "core/GameText.h"
#include "player/CharModel.h"
#include "player/tables/MapTables.h"
#include "player/tables/StageTables.h"
#include "practice/answers/StageAnswers.h"
#include "protocol/BattleCodes.h"

namespace kv {
namespace {

/// From the home screen into a stage, and all that can be done there but the battle itself.
void visit(const GameRun::Options& options) {
    GameRun run(options);
    const auto shoot = [&](const std::string& name) {
        run.shoot("campaign-" + options.language + "-" + name);
    };
    ASSERT_TRUE(run.goHomeAs("rich"));
    run.tap("btnPve");
    ASSERT_TRUE(run.until([] { return isOpen(WindowId::INSTANCE); }));
    shoot("chapter");

    // Only the first stage is open, and nothing but Normal.
    run.tap("btnHard");
    EXPECT_EQ(run.text("txtContent"), GameText::UI_TEXT_86);
    // Both refusals are read from the same txtContent. The wait keeps the first from being taken
    // for the second.
    run.step(2500);
    run.tap("btnNext");
    EXPECT_EQ(run.text("txtContent"), GameText::UI_TEXT_58);
    run.step(2500);
    run.tap("imgStation1");
    EXPECT_FALSE(isOpen(WindowId::STATION_DETAIL_WINDOW));
    // While nothing has been passed, the last opened stage is the first one. It has to be asked
    // before the stage is passed below, which opens another.
    const u32 first = MapTool::getLastOpenedMapId(CITY_TYPE::CITY_TRUNK);
    run.tap("imgStation0");
    ASSERT_TRUE(isOpen(WindowId::STATION_DETAIL_WINDOW));
    EXPECT_EQ(run.text("lblMapName"), MapTempletData::getTemplet(first)->szMapName);
    EXPECT_FALSE(run.shows("btnAuto"));
    shoot("stage");

    // Won with all stars, it can be swept, and the next one is open.
    PracticePlayer& player = *run.server.findPlayer("rich");
    // pass() changes the server's record and returns what the client is told of it. Without the
    // message the client wouldn't learn of the victory.
    player.tell(UpdateCityInfo{.m_infoVec = {player.part<StageRecords>().pass(first, 3)}});
    ASSERT_TRUE(run.untilShown("btnAuto"));
    shoot("stage-won");
    const i32 stamina = CharModel::getInstance().curThew;
    run.tap("btnAutoTriple");
    ASSERT_TRUE(run.until([] { return isOpen(WindowId::PVE_SWEEP_RESULT); }));
    // The button sweeps ten times, whatever its name says. At 6 stamina for a run, 100 would go
    // down to 40.
    EXPECT_EQ(CharModel::getInstance().curThew, stamina - 10 * MapTempletData::getTemplet(first)->iNeedThew);
    run.step(6000);
    shoot("sweep");
    // The runs are shown one after another, so the first picture catches them on the way and the
    // second when they are through.
    run.step(60'000);
    shoot("sweep-end");
    run.tap("btnClose");
    run.tap("btnBack");
    EXPECT_TRUE(MapTool::isMapOpend(MapTool::getMapsIdByChapter(1, CITY_TYPE::CITY_TRUNK)[1]));

    // Back on the map, the cloud over the next one blows away.
    const auto isCovered = [&] { return run.find("imgStation1")->find("imgCloud")->isVisible(); };
    run.tap("btnBack");
    run.tap("btnPve");
    EXPECT_TRUE(isCovered());
    run.step(3000);
    EXPECT_FALSE(isCovered());

    // Of the three runs that a hard stage has on a day, those that are left are offered.
    constexpr u32 HARD_STAGE = 52011;
    // The stage is entered as passed without the way to it, and its window is opened by id.
    // Passing it uses one of the three runs, so the button has to offer 3 - 1 = 2.
    player.tell(UpdateCityInfo{.m_infoVec = {player.part<StageRecords>().pass(HARD_STAGE, 3)}});
    CWindowManager::getInstance().openWindow(WindowId::STATION_DETAIL_WINDOW, HARD_STAGE);
    const std::string twoRuns = fill(GameText::INSTANCE_TEXT_15, {{GameText::WILDCARD_NUM_1, 2}});
    EXPECT_TRUE(
        run.until([&] { return run.shows("btnAutoTriple") && run.text("btnAutoTriple") == twoRuns; }));
    run.tap("btnAutoTriple");
    ASSERT_TRUE(run.until([] { return isOpen(WindowId::PVE_SWEEP_RESULT); }));
    CWindowManager::getInstance().closeWindow(WindowId::PVE_SWEEP_RESULT);

    // Stamina
    CWindowManager::getInstance().openWindow(WindowId::UI_BUY_THEW);
    shoot("stamina");
    const i32 before = CharModel::getInstance().curThew;
    run.tap("btnBuy");
    // A purchase adds 100 to whatever was left after the sweeps.
    EXPECT_TRUE(run.until([&] { return CharModel::getInstance().curThew == before + 100; }));
}

TEST(CampaignTest, TheMapGoesWithTheFinger) {
    GameRun run;
    ASSERT_TRUE(run.goHomeAs("rich"));
    run.tap("btnPve");
    run.step(1500);
    const auto map = run.find("frmSceneLayer");
    const Point sea{1000, 850};
    run.press(sea);
    // Ten units are still within a tap, so the map stays at 0. After 300 it has moved by the whole
    // way, those ten included.
    run.move({sea.x + 10, sea.y});
    EXPECT_EQ(map->x(), 0) << "a tap may shake";
    run.move({sea.x - 300, sea.y});
    EXPECT_EQ(map->x(), -300) << "at once, not with the next frame of the game";
    // The finger rests before it is lifted. Released in full swing, the same distance could turn
    // the page.
    run.step(600);
    run.release({sea.x - 300, sea.y});
    run.step(600);
    EXPECT_EQ(map->x(), 0) << "too slow to turn the page";

    // Dragged by a station, it isn't a tap on it.
    const Point station = Drive::middleOf(*run.find("imgStation0"));
    run.drag(station, {station.x + 60, station.y});
    EXPECT_FALSE(isOpen(WindowId::STATION_DETAIL_WINDOW));
    run.step(600);
    run.tap(station);
    EXPECT_TRUE(isOpen(WindowId::STATION_DETAIL_WINDOW));
}

/// Every chapter of the three difficulties as who has come so far sees it.
void travel(const GameRun::Options& options) {
    GameRun run(options);
    ASSERT_TRUE(run.goHomeAs("rich"));
    PracticePlayer& player = *run.server.findPlayer("rich");
    run.tap("btnPve");
    const auto shoot = [&](const char* difficulty, u32 chapter) {
        run.shoot(fmt::format("campaign-{}-{}-{}", options.language, difficulty, chapter));
    };
    // Normal comes first: the harder ones are refused as long as little has been passed, and each
    // round passes all stages it meets.
    const std::tuple<u32, const char*, const char*> difficulties[] = {
        {CITY_TYPE::CITY_TRUNK, "btnNormal", "chapter"},
        {CITY_TYPE::CITY_TRUNK_DIFFICULT, "btnHard", "hard"},
        {CITY_TYPE::CITY_TRUNK_HERO, "btnHero", "hero"}};
    for (const auto& [cityType, tab, name] : difficulties) {
        run.tap(tab);
        for (const u32 chapter : CityTempleteData::arrChapters()) {
            // The first chapter without stages ends the difficulty, as not all of them reach
            // equally far.
            const auto stages = MapTool::getMapsIdByChapter(chapter, cityType);
            if (stages.empty()) break;
            if (chapter > 1) {  // a finger turns the page, and the map goes with it
                // The drag is given in parts of the stage's size, so it suits both windows. At a
                // width of 1920 it goes from 1152 to 576.
                const f64 width = run.stage()->width(), height = run.stage()->height();
                run.drag({width * 0.6, height * 0.8}, {width * 0.3, height * 0.8}, false);
            }
            run.step(1500);
            const i32 needed = 2;  // the third one is next
            // The first stage gets 3 stars and the second 3 - 1 = 2, so the picture shows both.
            // Every chapter must have at least three stages, because stages[2] is read next.
            for (i32 stage = 0; stage < needed; ++stage)
                player.tell(UpdateCityInfo{
                    .m_infoVec = {player.part<StageRecords>().pass(stages[std::size_t(stage)], 3 - stage)}});
            ASSERT_TRUE(run.until([&] { return MapTool::isMapOpend(stages[2]); })) << chapter;
            // The map is left and entered anew to show what has been opened, and the difficulty
            // has to be chosen again.
            run.tap("btnBack");
            run.tap("btnPve");
            run.tap(tab);
            shoot(name, chapter);
            // The rest is passed with all stars, which opens the next chapter before the next
            // round turns the page to it.
            for (const u32 mapId : stages)
                player.tell(UpdateCityInfo{.m_infoVec = {player.part<StageRecords>().pass(mapId, 3)}});
            ASSERT_TRUE(run.until([&] { return MapTool::isMapPassed(stages.back()); }));
        }
    }
}

TEST(CampaignTest, AVisitInChinese) {
    visit({});
}
TEST(CampaignTest, AVisitInVietnameseOnASmallWindow) {
    visit({.language = "vi_VN", .width = 960, .height = 540});
}

TEST(CampaignTest, EveryChapterInChinese) {
    travel({});
}
TEST(CampaignTest, EveryChapterInVietnameseOnASmallWindow) {
    travel({.language = "vi_VN", .width = 960, .height = 540});
}

}  // namespace
}  // namespace kv
