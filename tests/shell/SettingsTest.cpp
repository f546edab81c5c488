/*
 * Checks what the settings keep and whom they tell: switches stored on the device, sound switches
 * stored by the SoundManager, and flags that live on the server in one word. All tests share the
 * one SystemSetModel.
 */
#include <gmock/gmock.h>

#include "core/AccountLsoManager.h"
#include "protocol/CharMessages.h"
#include "shell/SoundManager.h"
#include "shell/SystemSetModel.h"
#include "support/FakeLink.h"

namespace kv {
namespace {

TEST(Settings, OutlastTheRunAndTellOnlyChanges) {
    SystemSetModel& settings = SystemSetModel::getInstance();
    int changes = 0;
    const auto listening = settings.getMessage(SystemSetEvent::SHOW_SKILL_EFFECT_CHANGE, [&] { ++changes; });
    settings.isShowSkillEffect.set(false);
    // Set to the same value again, so nobody is told. The icon below is another setting with its
    // own event, hence 1.
    settings.isShowSkillEffect.set(false);
    settings.isShowSkillIcon.set(false);
    EXPECT_EQ(changes, 1);
    const LocalStore store("tankSysLsoKey");
    EXPECT_EQ(store.flag("isShowSkillEffect"), false);
    EXPECT_EQ(store.flag("isShowSkillIcon"), false);
    // Never set, so nothing is stored; that is not the same as a stored false.
    EXPECT_EQ(store.flag("isShowJoystick"), std::nullopt);
}

TEST(Settings, SoundSwitchesAreRememberedByTheSoundManager) {
    SystemSetModel& settings = SystemSetModel::getInstance();
    {
        const SoundManager first;
        EXPECT_TRUE(settings.isMusicOn());
        settings.setIsMusicOn(false);
        settings.setIsSoundEffectOn(false);
    }
    // No SoundManager is alive here, so these changes aren't remembered. The next one brings back
    // what the first saw last.
    settings.setIsMusicOn(true);
    settings.setIsSoundEffectOn(true);
    const SoundManager next;
    EXPECT_FALSE(settings.isMusicOn());
    EXPECT_FALSE(settings.isSoundEffectOn());
}

TEST(Settings, ChangingOneBitOfTheServersWordSendsItWhole) {
    FakeLink link;
    SystemSetModel& settings = SystemSetModel::getInstance();
    // 0x28 has bits 3 and 5 set and bit 0 clear. Switching on bit 0 gives 0x29, and the other two
    // must go along unchanged.
    settings.initSettingFlag(0x28);
    EXPECT_FALSE(settings.isAskBuyLife());
    settings.setIsAskBuyLife(true);
    EXPECT_TRUE(settings.isAskBuyLife());
    EXPECT_EQ(link.sent<RequestChangeSetting>()->m_setting, 0x29);
}

}  // namespace
}  // namespace kv
