#include "app/GameRun.h"
#include "player/CharModel.h"
#include "practice/answers/Quests.h"
#include "progress/quests/QuestModel.h"

namespace kv {
namespace {

TEST(QuestsTest, RewardsAreClaimedInTheWindow) {
    GameRun run;
    ASSERT_TRUE(run.goHomeAs("rich"));
    run.tap("btnExpand");
    run.tap("btnQuest");
    run.shoot("quests");
    const i32 gold = CharModel::getInstance().gold;
    run.tap("btnGetReward");
    EXPECT_TRUE(run.until([&] { return CharModel::getInstance().gold > gold; }));
    run.shoot("quests-claimed");
}

}  // namespace
}  // namespace kv
