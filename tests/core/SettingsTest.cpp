/*
 * Checks the settings that the rest of the game reads: stage size, resource paths, device kind,
 * the stored account record and the log. Much of this lives in static members, so the tests set
 * values first and then read what follows from them. The account is the exception: it is read
 * again through a second object to show that the value was stored.
 */
#include <gtest/gtest.h>

#include "core/AccountLsoManager.h"
#include "core/CLog.h"
#include "core/GameDefine.h"
#include "core/GlobalData.h"
#include "core/ResPath.h"
#include "platform/io/Device.h"

namespace kv {
namespace {

// The smaller ratio decides the scale. For 1280 x 720 both are 2/3; for 2560 x 1080 the height
// gives 1, and the spare width widens the design to 2560 instead of stretching it.
TEST(SettingsTest, TheDesignAlwaysFitsIntoTheStage) {
    Define::setStageSize(1280, 720);
    EXPECT_EQ(Define::gameWidth, 1920);
    EXPECT_EQ(Define::gameHeight, 1080);
    EXPECT_DOUBLE_EQ(Define::scale, 2.0 / 3);
    Define::setStageSize(2560, 1080);
    EXPECT_EQ(Define::gameWidth, 2560);
    EXPECT_EQ(Define::scale, 1);
}

// The same constants give other paths once root folder and quality are set, so they must be
// resolved at use and not at start-up. The pack file is the one path here without the quality in
// it.
TEST(SettingsTest, AllPathsFollowTheQuality) {
    EXPECT_EQ(std::string(ResPath::ANIM_SWEEP_END), "res/zh_CN//anim/ui/sweepEndEffect.anim");

    GlobalData::localResourceRootFolder = "/data";
    ResPath::dataName = "tables.dat";
    GlobalData::useResourceServer("http://server/", "");
    GlobalData::useResourceMode("LOW");
    EXPECT_TRUE(GlobalData::isLowRAMMode);
    EXPECT_EQ(std::string(ResPath::XML_ITEM_TEMPLET),
              "/data/LOW/KorvenhaleRes/res/zh_CN/xml/ItemTemplate_table.xml");
    EXPECT_EQ(ResPath::IMG_AVATAR_PATH + "7.png", "/data/LOW/KorvenhaleRes/res/zh_CN/avatar/7.png");
    EXPECT_EQ(ResPath::XML_PACK_FILE(), "/data/res/xml/tables.dat");
    EXPECT_EQ(GlobalData::serverUpdatePackerPath, "http://server/LOW/UpdatePacker/");
}

// An index outside a list gives an empty path instead of failing. Ranks begin at 1, whereas
// military level 0 already maps to picture 01.
TEST(SettingsTest, PicturesByNumberKnowTheirBounds) {
    EXPECT_EQ(ResPath::IMG_LEVEL_LIST[30], "res/zh_CN/gui_summer/level/level030.png");
    EXPECT_EQ(ResPath::IMG_LEVEL_LIST[31], "");
    EXPECT_EQ(ResPath::IMG_RANK_ICON[0], "");
    EXPECT_EQ(ResPath::IMG_RANK_ICON[1], "res/zh_CN/UI/ui_1920x1080/pvp/1st.png");
    EXPECT_EQ(ResPath::IMG_MIL_LEVEL_LIST[0], "res/zh_CN/gui_summer/military/mil_01.png");
    EXPECT_EQ(ResPath::GOODS_STATE_SOURCE_UP_OFFSET_LIST[4], "");
}

TEST(SettingsTest, ADesktopIsNeitherPhone) {
    EXPECT_FALSE(CCapabilities::isAndroid());
    EXPECT_FALSE(CCapabilities::isIos());
    // The name falls back to android even on a desktop, so it cannot stand in for isAndroid().
    EXPECT_STREQ(CCapabilities::getOsString(), "android");
    device().facts.systemText = "iPhone OS 12";
    EXPECT_STREQ(CCapabilities::getOsString(), "ios");
}

TEST(SettingsTest, TheDeviceRemembersItsPlayer) {
    AccountLsoManager account(AccountLsoManager::ACCOUNT);
    EXPECT_EQ(account.getLocalName(), "");
    EXPECT_FALSE(account.muteMusic());
    EXPECT_EQ(account.loginServer(), "");

    account.setMuteMusic(true);
    EXPECT_TRUE(AccountLsoManager(AccountLsoManager::ACCOUNT).muteMusic());
    EXPECT_FALSE(account.muteSoundEffect());
    account.writeLocalName("Ada", true);
    EXPECT_EQ(AccountLsoManager(AccountLsoManager::ACCOUNT).getLocalName(), "Ada");
    EXPECT_FALSE(account.muteMusic()) << "the name replaces all that the record held";
    // Passing false does not just skip the saving: the name stored before is gone as well.
    account.writeLocalName("Ada", false);
    EXPECT_EQ(account.getLocalName(), "");
}

// The newest line comes first. Of 32 info lines the numbers 0 and 1 have dropped out, leaving 2 at
// the back. Net lines have a list of their own but raise the same update, hence 32 + 1 = 33.
TEST(SettingsTest, TheLogKeepsTheLatestLines) {
    int updates = 0;
    auto update = CLog::UPDATE.listen([&] { ++updates; });
    for (int i = 0; i < 31; ++i)
        CLog::log(std::to_string(i));
    CLog::log("no such window", "GameTool");
    CLog::net("收1003");
    EXPECT_EQ(CLog::infoList().size(), CLog::MAX_ITEM_COUNT);
    EXPECT_EQ(CLog::infoList().front(), "no such window @GameTool");
    EXPECT_EQ(CLog::infoList().back(), "2");
    EXPECT_EQ(CLog::netList().size(), 1u);
    EXPECT_EQ(updates, 33);
}

}  // namespace
}  // namespace kv
