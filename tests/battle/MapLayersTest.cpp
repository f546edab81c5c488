/*
 * Drives the views of a battle map through messages, model changes, touches and stepped time. The
 * fixture loads a few dialog rows, the tests build a view and send it what it listens for, and
 * then they look at its children, the log or the joystick. A view has to exist before the message
 * is sent, and time moves on only where a test steps it.
 */
#include <gmock/gmock.h>

#include "battle/BattleView.h"
#include "battle/control/Joystick.h"
#include "battle/model/BattleModel.h"
#include "battle/model/MapModel.h"
#include "battle/model/NpcModel.h"
#include "battle/scene/MapEffectLayer.h"
#include "battle/scene/MapSkyView.h"
#include "battle/scene/MapView.h"
#include "battle/tables/DialogData.h"
#include "core/CLog.h"
#include "core/GlobalData.h"
#include "core/LoadRows.h"
#include "core/Send.h"
#include "platform/motion/Clock.h"
#include "player/tables/MapTables.h"
#include "support/Drive.h"
#include "support/TurnUntil.h"

namespace kv {
namespace {

struct MapLayersTest : testing::Test {
    MapLayersTest() {
        // Row 1 waits 2 seconds and stays for 5. Row 2 has a time of -1 and stays until it is
        // removed, then lingers for the 3 seconds of iReuseD. Row 3 is of another type, which the
        // sky leaves alone.
        loadRows<DialogData>(
            "<r><nId>1</nId><iType>11</iType><nDelayTime>2</nDelayTime><iTime>5</iTime><iReuseA>30</"
            "iReuseA></r>"
            "<r><nId>2</nId><iType>11</iType><iTime>-1</iTime><iReuseD>3</iReuseD></r>"
            "<r><nId>3</nId><iType>3</iType></r>");
    }
    Drive drive;
};

TEST_F(MapLayersTest, WordsInTheSkyComeAndGoInTheirTime) {
    const auto sky = std::make_shared<MapSkyView>();
    drive.stage()->add(sky);
    // The steps add up, so each count below belongs to the sum of the times since the message.
    const auto after = [&](i64 milliseconds) {
        drive.step(milliseconds);
        return sky->children().size();
    };
    Send::sendMessage(MsgType::SHOW_DIALOG, 1);
    Send::sendMessage(MsgType::REMOVE_DIALOG, 1);  // not there yet
    Send::sendMessage(MsgType::SHOW_DIALOG, 3);    // belongs to the ground
    // The early removal did not cancel dialog 1: it appears between 1.9 and 2.1 seconds, and goes
    // between 6.9 and 7.1, which is 2 of delay and 5 of showing.
    EXPECT_EQ(after(1900), 0u);
    EXPECT_EQ(after(200), 1u);
    EXPECT_EQ(sky->children().front()->x(), 30);
    EXPECT_EQ(after(4800), 1u);
    EXPECT_EQ(after(200), 0u);

    Send::sendMessage(MsgType::SHOW_DIALOG, 2);
    EXPECT_EQ(after(60'000), 1u);
    Send::sendMessage(MsgType::REMOVE_DIALOG, 2);
    EXPECT_EQ(after(2900), 1u);
    EXPECT_EQ(after(200), 0u);

    Send::sendMessage(MsgType::SHOW_DIALOG, 1);
    sky->release();  // the battle is over
    // Without the release dialog 1 would be on show here, as 5 seconds lie between its start at 2
    // and its end at 7.
    EXPECT_EQ(after(5000), 0u);
}

TEST_F(MapLayersTest, WhatIsMissingLeavesALineInTheLog) {
    // The template has to be loaded before an opponent with m_tplId 1 is set up, and the files it
    // names are expected in the log below.
    loadRows<NpcTempletData>(
        "<r><nTemplateId>1</nTemplateId><szDestoryAnim>x.anim</szDestoryAnim><iDestoryPlayType>1</"
        "iDestoryPlayType>"
        "<szLeftImage>nothing_wreck.png</szLeftImage></r>");
    MapContent map;
    map.mapWidth = 2000;
    map.airPointInfo = {{}};
    MapModel::getInstance().initMap(map);
    const auto ground = std::make_shared<MapView>();
    EXPECT_EQ(ground->children().front()->width(), 2000) << "plain, but as large as the map";
    // Built before the opponent is removed and the dialogs are sent, so that it is there to hear
    // of them.
    const auto effects = std::make_shared<MapEffectLayer>();
    NpcModel::getInstance().initNpcList({{.m_objId = {.lowpart = 5}, .m_tplId = 1}});
    NpcModel::getInstance().removeNpc({.lowpart = 5});
    Send::sendMessage(MsgType::SHOW_DIALOG, 3);
    Send::sendMessage(MsgType::SHOW_DIALOG, 99);
    drive.step(100);
    // Files are loaded in the background of the steps, so the log is read only after this has
    // finished.
    ASSERT_TRUE(turnUntilAllIsLoaded());
    EXPECT_TRUE(effects->children().empty());
    for (const char* missing :
         {"地图模板为空", "x.anim", "找不到地图特效动画文件", "无效的对话模板ID:99", "nothing_wreck"})
        EXPECT_THAT(CLog::infoList(), testing::Contains(testing::HasSubstr(missing)));
}

TEST_F(MapLayersTest, AFingerOnTheMapSteersOrTaps) {
    GlobalData::scaleInBattle = 1.5;
    BattleModel::getInstance().roomType = ROOM_TYPE::ROOM_PVE;
    const auto battle = std::make_shared<BattleView>();
    drive.stage()->add(battle);
    std::vector<CPoint> taps;
    const auto heard = Send::getMessage(MsgType::MAP_MOUSE_DOWN, [&](const MapMouseDownStruct& tap) {
        taps.push_back({tap.mapX, tap.mapY});
    });
    // A finger that strays by 24 still taps. The place of the release counts, in units of the map:
    // 924 / 1.5 = 616 and 600 / 1.5 = 400.
    drive.press({900, 600});
    drive.release({924, 600});
    // A way of 200 steers instead, and its release must add no second tap to the list.
    drive.press({900, 600});
    drive.move({1100, 600});
    EXPECT_EQ(JoystickModel::instance().direction, JoystickDirection::RIGHT);
    drive.release({1100, 600});
    drive.step(500);
    EXPECT_EQ(JoystickModel::instance().direction, JoystickDirection::CENTER);
    EXPECT_EQ(taps, (std::vector<CPoint>{{616, 400}}));
    battle->release();
}

}  // namespace
}  // namespace kv
