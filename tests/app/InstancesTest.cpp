#include <gtest/gtest.h>

#include "app/Fighter.h"
#include "campaign/instances/ActInstanceModel.h"
#include "campaign/instances/ActInstanceTool.h"
#include "core/CWindowManager.h"
#include "core/GameText.h"
#include "platform/display/List.h"
#include "player/CharModel.h"
#include "player/ItemTool.h"
#include "practice/answers/Commander.h"
#include "protocol/BattleCodes.h"

namespace kv {
namespace {

constexpr u32 VAULT = 6'000'100;    // the chapter
constexpr u32 DOUBLE_CARD = 55001;  // for it

bool isOpen(AnyWindow id) {
    return CWindowManager::getInstance().isWindowOpened(id);
}

/// The activities in the whole game, from the home screen on.
struct InstancesTest : testing::Test {
    explicit InstancesTest(const GameRun::Options& options = {}) : run(options), language(options.language) {
        constexpr i64 A_TUESDAY_NOON = 1'700'568'000'000;
        clock().setDate(A_TUESDAY_NOON);  // from now on the date goes with the game's own time
        run.server.options().battleSeed = 3;
    }

    GameRun run;
    std::string language;

    PracticePlayer& player() { return *run.server.findPlayer("rich"); }
    const CHAPTER_SCENE& vault() { return *ActInstanceModel::getInstance().getInstanceInfo(VAULT); }
    void shoot(const std::string& name) { run.shoot("activity-" + language + "-" + name); }

    void goToMine() {
        ASSERT_TRUE(run.goHomeAs("rich"));
        run.tap("btnMine");
        ASSERT_TRUE(run.untilState(GameState::EARTH_MINE));
        run.step(1000);
    }
    void chooseTank(int place) {
        run.tap("frmDifficult1");
        ASSERT_TRUE(isOpen(WindowId::ACT_INSTANCE_SELECT_TANK));
        run.step(300);
        run.tap(*run.find<List>("lstTank")->row(place));
    }
};

struct InVietnameseOnASmallWindow : InstancesTest {
    InVietnameseOnASmallWindow() : InstancesTest({.language = "vi_VN", .width = 960, .height = 540}) {}
};

TEST_F(InstancesTest, ADayInTheMine) {
    goToMine();
    shoot("hall");

    // The second chapter is open on other days.
    run.tap("frmStage2");
    shoot("closed");
    run.tap("btnClose");
    run.step(300);
    EXPECT_FALSE(isOpen(WindowId::ACT_INSTANCE_DIFFICULT));
    run.tap("frmStage1");
    ASSERT_TRUE(isOpen(WindowId::ACT_INSTANCE_DIFFICULT));
    shoot("difficulties");

    // A card doubles the reward, once.
    const u32 cards = ItemTool::getItemNum(DOUBLE_CARD);
    run.tap("btnUse");
    shoot("cards");
    run.tap("itemFrame0");
    shoot("cards-chosen");
    run.tap("btnUse");
    ASSERT_TRUE(run.until([&] { return vault().m_nMultiple == 2; }));
    EXPECT_TRUE(run.until([&] { return ItemTool::getItemNum(DOUBLE_CARD) == cards - 1; }));
    EXPECT_FALSE(isOpen(WindowId::ACT_INSTANCE_USE_MULTIPLE));
    EXPECT_EQ(run.text("lblMultiTimes"), "X2");
    shoot("doubled");

    chooseTank(0);
    shoot("tanks");
    const i32 stamina = CharModel::getInstance().curThew;
    run.tap("btnSure");
    ASSERT_TRUE(run.untilState(GameState::BATTLE));
    EXPECT_EQ(CharModel::getInstance().curThew, stamina - 6);
    Fighter fighter(run, player().accountId);
    run.step(1500);
    shoot("battle");
    fighter.fightToTheEnd();
    ASSERT_TRUE(run.untilState(GameState::ACT_INSTANCE_RESULT));
    run.step(5000);
    shoot("result");
    run.tap("btnContinue");
    ASSERT_TRUE(run.untilState(GameState::MAIN));
}

}  // namespace
}  // namespace kv
