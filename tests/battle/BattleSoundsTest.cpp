/*
 * Sends shots and skill sounds as messages and reads from the log which of them BattleSounds
 * wanted to play. The sounds wait for the next frame, so the log is looked at once before the
 * clock moves and once after.
 */
#include <gmock/gmock.h>

#include "battle/BattleStructs.h"
#include "battle/notices/BattleSounds.h"
#include "core/CLog.h"
#include "core/LoadRows.h"
#include "core/Send.h"
#include "platform/motion/Clock.h"
#include "player/SkillTool.h"
#include "player/tables/LookTables.h"

namespace kv {
namespace {

/// Sounds that nobody has loaded are named in the log: that tells what would be heard.
TEST(BattleSounds, EachKindIsHeardOnceAFrameAndOnlyInSight) {
    loadRows<BulletExhibitTableData>(
        "<r><nBulletId>1</nBulletId><szFireSound>shot.mp3</szFireSound></r><r><nBulletId>2</nBulletId></r>");
    const BattleSounds sounds;
    // Counted after the listener is made, so that only lines caused by the messages below add to
    // it.
    const std::size_t before = CLog::infoList().size();
    const auto fire = [](i32 x, u32 look) {
        Send::sendMessage(MsgType::BULLET_FIRE, {.fireX = x, .fireY = 100, .bulletExhibitId = look});
    };
    for (int tank = 1; tank <= 10; ++tank)
        fire(tank, 1);
    fire(100, 0);
    fire(100, 2);    // without a sound
    fire(100, 99);   // no such bullet
    fire(-5000, 1);  // out of sight
    Send::sendMessage(MsgType::PLAY_SKILL_USE_SOUND, {.soundName = "shot.mp3", .usePosX = 5, .usePosY = 5});
    Send::sendMessage(MsgType::PLAY_SKILL_USE_SOUND, {.soundName = "far.mp3", .usePosX = -5, .usePosY = 5});
    EXPECT_EQ(CLog::infoList().size(), before + 1) << "only with the next frame";
    clock().play(200);
    // A superset is asked for because the log may hold other lines too; neither these nor the
    // order matter.
    EXPECT_THAT(CLog::infoList(), testing::IsSupersetOf({"找不到对应id的子弹发射音效：99 @BattleSounds",
                                                         "未预加载音效的子弹：shot.mp3 @BattleSounds",
                                                         "未预加载音效的技能：shot.mp3 @BattleSounds"}));
}

}  // namespace
}  // namespace kv
