/*
 * Checks the model that holds the loaded map, the tool that tells which part of it is on screen,
 * and the tool that runs the scripts of zones. The tests fill the model through begin, then ask it
 * for what was placed or let a tank touch zones, and read from heard what was sent out. The model
 * is a single shared instance, so a test that depends on the content of the map has to set its own
 * first.
 */
#include <gmock/gmock.h>

#include "battle/map/ScriptTool.h"
#include "battle/map/ScrollTool.h"
#include "battle/model/BattleModel.h"
#include "battle/model/MapModel.h"
#include "core/CLog.h"
#include "core/GlobalData.h"
#include "core/Send.h"
#include "player/Heard.h"

namespace kv {
namespace {

using testing::ElementsAre;

struct MapModelTest : testing::Test {
    MapModelTest() { heard.listenTo(model, MapEvent::BEGIN_POS_CHANGE); }
    // Takes the map by value, so the size and time set here don't reach the caller's copy.
    void begin(MapContent map) {
        map.mapWidth = 960;
        map.mapHeight = 640;
        map.gameSecond = 300;
        model.initMap(std::move(map));
    }

    MapModel& model = MapModel::getInstance();
    Heard heard;
};

TEST_F(MapModelTest, FindsWhatTheFileHasPlaced) {
    MapContent map;
    map.npcInfo = {{.nInstanceId = 5, .templetId = 1}, {.nInstanceId = 5, .templetId = 2}};
    map.arrWaveScript = {{.waveIndex = 1, .arrScript = {{6, 9}}}};
    map.flagPointInfo = {{.iIndex = 2, .iCenterX = 70}};
    map.arrPropList = {{.propId = 8}, {.propId = 7}};
    begin(map);
    // Two opponents share the number 5, and the lookup gives the one that stands later in the
    // file.
    EXPECT_EQ(model.getNpcInstance(5)->templetId, 2u) << "the later one";
    EXPECT_EQ(model.getNpcInstance(6), nullptr);
    EXPECT_EQ(model.getWaveStartScript(1)->arrScript[0].iReuseA, 9);
    EXPECT_EQ(model.getWaveStartScript(0), nullptr);
    EXPECT_EQ(model.getFlagPoint(2)->iCenterX, 70);
    EXPECT_EQ(model.getFlagPoint(0), nullptr);
    EXPECT_THAT(model.getPropIdList(), ElementsAre(8, 7));
    // Only the centre has to lie on the map, its far edge included; the box of 72 may hang over.
    EXPECT_TRUE(model.canMoveTo(960, 640, 72, 72));
    EXPECT_FALSE(model.canMoveTo(961, 10, 72, 72));

    // One event comes of these four calls. The same place twice is no change, and reset goes back
    // to 0, 0 without an event, so moving there afterwards is no change either.
    model.updateCurBattleFildePos(3, 4);
    model.updateCurBattleFildePos(3, 4);
    model.reset();
    model.updateCurBattleFildePos(0, 0);
    EXPECT_EQ(heard.take(), "beginPosChange");
    EXPECT_TRUE(model.getNpcInstanceList().empty());
    EXPECT_EQ(model.gameSecond(), 300) << "the result still tells how long it was";
}

TEST_F(MapModelTest, TheScreenShowsAPartOfTheMap) {
    GlobalData::scaleInBattle = 1.5;
    // The place is in pixels of the screen: 150 / 1.5 = 100 is the left edge on the map. The
    // screen shows 1280 by 720 units of the map from there.
    model.updateCurBattleFildePos(150, 0);
    const MapArea seen = ScrollTool::getVisibleArea();
    EXPECT_EQ(seen.left, 100);
    EXPECT_EQ(seen.right, 1380);
    EXPECT_EQ(seen.bottom, 720);
    EXPECT_FALSE(ScrollTool::isInScroll(100, 50)) << "on the edge";
    EXPECT_TRUE(ScrollTool::isInScroll(101, 50));
    // The size widens the reach: 65 + 36 = 101 lies beyond the left edge at 100, while 64 + 36 =
    // 100 merely meets it.
    EXPECT_TRUE(ScrollTool::isInScroll(65, 50, 36, 36));
    EXPECT_FALSE(ScrollTool::isInScroll(64, 50, 36, 36));
}

struct ScriptTest : MapModelTest {
    ScriptTest() {
        heard.listenTo(channel, MsgType::SHOW_DIALOG, MsgType::NPC_ADD_GLOW, MsgType::REMOVE_DECORATE_NPC);
    }
    // A square zone along the upper edge of the map.
    static ScriptZone zone(u32 id, i32 x, i32 size, std::vector<ScriptStruct> scripts) {
        return {
            .nId = id, .beginX = x, .beginY = 0, .width = size, .height = size, .arrScriptStruct = scripts};
    }
    // Wraps the static Send::getMessage in an object, so that heard can listen to it in the same
    // way as to the model.
    struct {
        template <class Payload, class Listener>
        Subscription getMessage(const Message<Payload>& message, Listener listener) {
            return Send::getMessage(message, listener);
        }
    } channel;
};

TEST_F(ScriptTest, AZoneRunsOnceWhenTheTankTouchesIt) {
    MapContent map;
    map.scriptZoneList = {zone(1, 0, 200, {{ScriptType::SHOW_DIALOG, 5}}),
                          zone(2, 0, 200, {{ScriptType::ADD_GLOW, 6}, {ScriptType::SVR_COMMON_SCRIPT, 1}})};
    begin(map);
    // The zone ends at 200 and half a tank is 36, so a centre at 236 just misses it and 235
    // touches it.
    ScriptTool::checkSelfHitScript(236, 100);
    EXPECT_EQ(heard.take(), "");
    ScriptTool::checkSelfHitScript(235, 100);
    // Heard gives the number of the message and its value. Both zones are touched, but a single
    // check runs only the first.
    EXPECT_EQ(heard.take(), "45 5") << "one at a time";
    // The first of these checks runs zone 2, the second finds nothing left to run.
    ScriptTool::checkSelfHitScript(235, 100);
    ScriptTool::checkSelfHitScript(235, 100);
    EXPECT_EQ(heard.take(), "65 6");
}

TEST_F(ScriptTest, AWaitingZoneHoldsBackOthersUntilItIsActive) {
    MapContent map;
    map.scriptZoneList = {zone(10000, 0, 100, {{ScriptType::SHOW_DIALOG, 5}}),
                          zone(2, 0, 100, {{ScriptType::SHOW_DIALOG, 6}, {ScriptType::REMOVE_SCRIPT, 3}}),
                          zone(3, 0, 100, {{ScriptType::SHOW_DIALOG, 7}})};
    begin(map);
    ScriptTool::checkSelfHitScript(50, 50);
    // Zone 2 is touched as well, yet it stays silent behind zone 10000, which has not been made
    // active.
    EXPECT_EQ(heard.take(), "");
    // Removing zone 0, which doesn't exist, does no harm, and the unknown type 99 only leaves a
    // line in the log.
    ScriptTool::runScript({{ScriptType::ACTIVE_SCRIPT_ZONE, 10000}, {ScriptType::REMOVE_SCRIPT, 0}, {99, 1}});
    EXPECT_THAT(CLog::infoList(), ElementsAre("未处理的脚本类型：99 @ScriptTool"));
    // One check more than there are zones, so zone 3 would have had its turn if zone 2 had not
    // removed it.
    for (int i = 0; i < 4; ++i)
        ScriptTool::checkSelfHitScript(50, 50);
    EXPECT_EQ(heard.take(), "45 5, 45 6") << "the second zone takes the third away";
}

}  // namespace
}  // namespace kv
