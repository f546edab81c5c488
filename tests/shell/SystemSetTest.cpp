/*
 * Opens the settings window through the CWindowManager on a watched device and works it by
 * tapping. Switches act on the SystemSetModel at once, whereas the picture quality is only settled
 * when the window is closed: if the chosen one hasn't been downloaded, a box asks whether it may
 * come at the next start. playWith() has to come before open(), since it decides which quality the
 * window finds.
 */
#include <gmock/gmock.h>

#include "core/CWindowManager.h"
#include "core/CommonBoxes.h"
#include "core/GameDefine.h"
#include "core/GameText.h"
#include "core/GlobalData.h"
#include "core/Language.h"
#include "resources/start/ResourceTool.h"
#include "shell/SystemSetModel.h"
#include "shell/settings/SystemSetView.h"
#include "support/Drive.h"
#include "support/WatchedDevice.h"
#include "theme/MessageBoxFrame.h"

namespace kv {
namespace {

struct SystemSet : testing::Test {
    // Declared first, so the device is in place before the stage and the window manager are used.
    std::shared_ptr<WatchedDevice> watched = WatchedDevice::install();
    Drive drive;
    CWindowManager& windows = CWindowManager::getInstance();
    SystemSetModel& settings = SystemSetModel::getInstance();

    void playWith(const std::string& storedQuality) {
        // An empty quality stands for a development run, in which no mode is stored.
        watched->facts.isDevelopment = storedQuality.empty();
        GlobalData::localResourceRootFolder = device().facts.dataFolder;
        if (!storedQuality.empty()) ResourceTool::setResourceMode(storedQuality);
    }
    // Can be called again in the same test, once the window has been closed. The window is
    // registered before it is opened, with this Drive's stage as its parent.
    void open() {
        setPictureFolders({watched->facts.packageFolder});
        dressMessageBoxes();
        windows.registerWindow(WindowId::UI_SYSTEM_SET, windowType<SystemSetView>(WindowId::UI_SYSTEM_SET),
                               drive.stage());
        windows.openWindow(WindowId::UI_SYSTEM_SET);
        drive.step(500);
    }
    bool isOpen() const { return windows.isWindowOpened(WindowId::UI_SYSTEM_SET); }
    /// A switch that is selected is off.
    bool isSelected(std::string_view name) { return drive.find<Toggle>(name)->isSelected(); }
};

TEST_F(SystemSet, SwitchesShowTheSettingsAndChangeThemAtOnce) {
    settings.setIsMusicOn(false);
    settings.isShowJoystick.set(false);
    open();
    EXPECT_TRUE(isSelected("chkMusic"));
    EXPECT_FALSE(isSelected("chkSoundEffect"));
    EXPECT_TRUE(isSelected("chkShowJoystick"));
    int changes = 0;
    // The switches' own CHANGE events must not travel up as far as the stage.
    const auto listening = drive.stage()->on(EventType::CHANGE, [&](Event&) { ++changes; });
    for (const char* name :
         {"chkMusic", "chkSoundEffect", "chkSkillEffect", "chkShowJoystick", "chkShowEnmeySkillTip"})
        drive.tap(name);
    // Each tap turns its switch over: music and joystick were off and are on now, the other three
    // were on and are off.
    EXPECT_TRUE(settings.isMusicOn());
    EXPECT_FALSE(settings.isSoundEffectOn());
    EXPECT_FALSE(settings.isShowSkillEffect());
    EXPECT_TRUE(settings.isShowJoystick());
    EXPECT_FALSE(settings.isShowEnemySkillTip());
    EXPECT_EQ(changes, 0) << "nobody else hears of them";
    drive.tap("btnClose");
    EXPECT_FALSE(isOpen());
}

TEST_F(SystemSet, WhileDevelopingThereIsNoQualityToAskAbout) {
    playWith("");
    open();
    EXPECT_TRUE(isSelected("rbtnFHD")) << "what the game came with";
    EXPECT_FALSE(isSelected("rbtnStandard"));
    drive.tap("rbtnStandard");
    // Another quality is selected, yet the window closes without a question.
    drive.tap("btnClose");
    EXPECT_FALSE(isOpen());
}

TEST_F(SystemSet, AnAbandonedQualityMayComeAtTheNextStart) {
    // Puts the question on the stage; it has to live as long as the taps on its buttons.
    CommonBoxes boxes(*drive.stage());
    // The order matters: the accepted round comes last and leaves RES_MODE_NOR stored for the
    // check after the loop.
    for (const bool isAccepted : {false, true}) {
        playWith(GameDefine::RES_MODE_HD);
        open();
        EXPECT_TRUE(isSelected("rbtnFHD"));
        drive.tap("rbtnStandard");  // nobody downloads it
        drive.tap("btnClose");
        drive.step(500);
        EXPECT_TRUE(isOpen());
        EXPECT_EQ(drive.text("txtContent"), GameText::TIP_423);
        // Both answers close the settings too. Only the confirmed one stores the new mode;
        // cancelling keeps RES_MODE_HD.
        drive.tap(isAccepted ? "btnConfirm" : "btnCancel");
        EXPECT_FALSE(isOpen());
        EXPECT_EQ(ResourceTool::getResourceMode(),
                  isAccepted ? GameDefine::RES_MODE_NOR : GameDefine::RES_MODE_HD);
    }
    // What is stored already changes nothing.
    open();
    // RES_MODE_NOR is stored since the last round, so this choice is no change and closing asks
    // nothing.
    drive.tap("rbtnStandard");
    drive.tap("btnClose");
    EXPECT_FALSE(isOpen());
}

TEST_F(SystemSet, IsAPictureInBothLanguages) {
    playWith(GameDefine::RES_MODE_HD);
    settings.setIsMusicOn(false);
    open();
    drive.picture("settings-zh_CN");
    windows.closeWindow(WindowId::UI_SYSTEM_SET);
    // Read while the window is closed, so that the next open() builds it with the new texts. An
    // empty result means nothing went wrong.
    ASSERT_TRUE(Language::readCatalogues(device().facts.packageFolder + "/res/vi_VN").empty());
    open();
    drive.picture("settings-vi_VN");
}

}  // namespace
}  // namespace kv
