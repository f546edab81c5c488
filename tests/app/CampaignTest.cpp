#include <gtest/gtest.h>

#include "app/GameRun.h"
#include "campaign/MapTool.h"
#include "campaign/PveLockModel.h"
#include "core/CWindowManager.h"
#include "core/GameText.h"
#include "player/CharModel.h"
#include "player/tables/MapTables.h"
#include "practice/answers/StageAnswers.h"
#include "protocol/BattleCodes.h"

namespace kv {
namespace {

bool isOpen(AnyWindow id) {
    return CWindowManager::getInstance().isWindowOpened(id);
}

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
    run.step(2500);
    run.tap("imgStation1");
    EXPECT_FALSE(isOpen(WindowId::STATION_DETAIL_WINDOW));
    const u32 first = MapTool::getLastOpenedMapId(CITY_TYPE::CITY_TRUNK);
    run.tap("imgStation0");
    ASSERT_TRUE(isOpen(WindowId::STATION_DETAIL_WINDOW));
    EXPECT_EQ(run.text("lblMapName"), MapTempletData::getTemplet(first)->szMapName);
    EXPECT_FALSE(run.shows("btnAuto"));
    shoot("stage");

    // Won with all stars, it can be swept, and the next one is open.
    PracticePlayer& player = *run.server.findPlayer("rich");
    player.tell(UpdateCityInfo{.m_infoVec = {player.part<StageRecords>().pass(first, 3)}});
    ASSERT_TRUE(run.untilShown("btnAuto"));
    shoot("stage-won");
    const i32 stamina = CharModel::getInstance().curThew;
    run.tap("btnAutoTriple");
    ASSERT_TRUE(run.until([] { return isOpen(WindowId::PVE_SWEEP_RESULT); }));
    EXPECT_EQ(CharModel::getInstance().curThew, stamina - 10 * MapTempletData::getTemplet(first)->iNeedThew);
    run.step(6000);
    shoot("sweep");
    run.step(60'000);
    shoot("sweep-end");
    run.tap("btnClose");
    run.tap("btnBack");
    EXPECT_TRUE(MapTool::isMapOpend(MapTool::getMapsIdByChapter(1, CITY_TYPE::CITY_TRUNK)[1]));

    // Stamina
    CWindowManager::getInstance().openWindow(WindowId::UI_BUY_THEW);
    shoot("stamina");
    const i32 before = CharModel::getInstance().curThew;
    run.tap("btnBuy");
    EXPECT_TRUE(run.until([&] { return CharModel::getInstance().curThew == before + 100; }));

    // Another chapter, as far as the player can see it
    for (const u32 mapId : MapTool::getMapsIdByChapter(1, CITY_TYPE::CITY_TRUNK))
        player.tell(UpdateCityInfo{.m_infoVec = {player.part<StageRecords>().pass(mapId, 2)}});
    const u32 second = MapTool::getMapsIdByChapter(2, CITY_TYPE::CITY_TRUNK).front();
    ASSERT_TRUE(run.until([&] { return MapTool::isMapOpend(second); }));
    run.tap("btnNext");
    shoot("chapter-2");
}

TEST(CampaignTest, AVisitInChinese) {
    visit({});
}
TEST(CampaignTest, AVisitInVietnameseOnASmallWindow) {
    visit({.language = "vi_VN", .width = 960, .height = 540});
}

}  // namespace
}  // namespace kv
