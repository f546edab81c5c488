/*
 * Opens the battle display on a driven stage and works it as a player would, by fingers, keys and
 * the passing of time. A test calls begin to fill the models and open to build the view, then
 * sends messages or changes models, and reads the texts, positions and requests that result. Time
 * moves through the drive, so countdowns can be checked to the second. The last part builds
 * typical situations and takes pictures of them in two languages.
 */
#include <gmock/gmock.h>

#include "BattleScreens.h"
#include "battle/BattleStructs.h"
#include "battle/BattleView.h"
#include "battle/control/Joystick.h"
#include "battle/hud/BattleUiMode.h"
#include "battle/hud/BattleUiView.h"
#include "battle/hud/DynamicJoystickManager.h"
#include "battle/hud/SkyDialogBubble.h"
#include "battle/model/BattleObjectTool.h"
#include "battle/model/BattleSkillModel.h"
#include "battle/model/NpcModel.h"
#include "battle/model/SkillCoolManager.h"
#include "battle/model/TankModel.h"
#include "battle/tables/DialogData.h"
#include "core/Send.h"
#include "player/tables/MapTables.h"
#include "player/tables/SkillData.h"
#include "player/tables/TankTables.h"

namespace kv {
namespace {

using namespace CAMP_TYPE;
using namespace ROOM_TYPE;
using testing::ElementsAre;

constexpr u32 TRAIT = 107, STUNT = 105;

struct Hud : BattleScreens {
    void SetUp() override {
        BattleScreens::SetUp();
        // Each battle loads what its map's scripts show.
        int left = 6;
        // Counts down the four pictures and two animations asked for below; left has to match the
        // two lists. It lies on the stack of SetUp, so the wait must come before the end of the
        // function.
        const auto isThere = [&left](const std::string&) { --left; };
        auto& pools = ResourcesPools::instance();
        for (const char* still : {"oak", "redbeard", "guide_move", "guide_fire"})
            loading +=
                pools.loadTexture(ResPath::BATTLE_DIALOG_PATH + still + ResourcesPools::IMAGE_TYPE, isThere);
        for (const char* animated : {"arrow_up.anim", "warning.anim"})
            loading += pools.loadSkeletonFactory(ResPath::BATTLE_DIALOG_PATH + animated, isThere);
        ASSERT_TRUE(turnUntil([&] { return left == 0; }));
    }
    Subscriptions loading;

    // Made in open and not in SetUp, because the tests want stages of different size. Opening
    // again replaces it.
    std::optional<Drive> drive;
    std::shared_ptr<BattleUiView> hud;
    std::vector<u32> clicked;  ///< skills
    std::vector<std::string> tips;
    Subscriptions heard;

    // The stage size is set before the view is built, and one turn follows so that the view has
    // taken its place when the test looks for parts. Each call also adds two subscriptions: a test
    // that opens twice and reads clicks or tips has to end heard in between.
    void open(int width = 1920, int height = 1080) {
        drive.emplace(width, height);
        setStage(*drive);
        // The ground has to be the first child of the stage, as the joystick test takes that one
        // as its field.
        const auto ground = std::make_shared<Box>(Colour(0x7d9a5a));
        ground->setSize(width, height);
        drive->stage()->add(ground);
        hud = std::make_shared<BattleUiView>();
        drive->stage()->add(hud);
        drive->turn();
        heard += Send::getMessage(MsgType::SKILL_CLICK, [&](const SkillClickStruct& click) {
            clicked.push_back(click.templet->nId);
        });
        heard +=
            Send::getMessage(MsgType::SHOW_BATTLE_TIP, [&](const std::string& tip) { tips.push_back(tip); });
    }
    // The high part stays 0 for tanks, while the buildings below carry their type there, as in {1,
    // 2 << 24}.
    static UINT64 idOf(u32 player) { return {player, 0}; }
    // SELF leads whatever tank is made here. The player's own one therefore leads itself, and
    // those with other numbers count as led by the player.
    static TankInfo tank(u32 player, u32 templet = 100010, i32 hp = 80) {
        return {.m_acctOid = player,
                .m_tankObjId = idOf(player),
                .m_leadTankId = idOf(SELF),
                .m_tpltId = templet,
                .m_hp = hp,
                .m_maxHp = 100,
                .m_iCamp = u8(CAMP_A),
                .m_iSpeed = 120,
                .m_iFire = 1000,
                .m_lifeCount = 3};
    }
    // Also serves as the return of a lost tank, since a new init is what brings it back.
    static void selfArrives() {
        TankModel::getInstance().initSelfTankInfo({.m_selfData = tank(SELF),
                                                   .m_skillVec = {{1, SKILL_SLOT::SSLOT_COMMON},
                                                                  {TRAIT, SKILL_SLOT::SSLOT_TRAIT},
                                                                  {STUNT, SKILL_SLOT::SSLOT_STUNT}}});
    }
    void TearDown() override {
        // Empty after shoot, and in tests that build a BattleView of their own and release it
        // themselves.
        if (hud) GUITools::releaseChild(hud);
    }
};

TEST_F(Hud, SkillsAreUsedByAnyFingerAndByKeys) {
    begin(ROOM_PVE, MAP_STAGE, MatchMode::KILL_AI);
    open();
    EXPECT_FALSE(drive->shows("skill0"));
    selfArrives();
    // The middle is kept because the button is touched again later, while it is cooling.
    const Point stunt = Drive::middleOf(*drive->find("skill1"));
    drive->press({300, 800}, 0);  // one thumb steers
    drive->press(stunt, 1);
    // A press alone does nothing; the skill is used when the finger is lifted.
    EXPECT_THAT(clicked, ElementsAre());
    drive->release(stunt, 1);
    EXPECT_THAT(clicked, ElementsAre(STUNT));
    drive->press(Key::CHARACTER, "1");
    drive->press(Key::CHARACTER, "4");  // nobody has that one
    EXPECT_THAT(clicked, ElementsAre(STUNT, TRAIT));

    SkillCoolManager::getInstance().updateSkillCoolTime(idOf(SELF), STUNT, 10'000);
    EXPECT_EQ(drive->text("skill1"), "10\n2");
    drive->step(3000);
    // The first line counts the seconds left: 10 less the 3 that have passed.
    EXPECT_EQ(drive->text("skill1"), "7\n2");
    drive->tap(stunt);
    // A tap while the skill cools gives a tip in place of a click, so the count stays at two.
    EXPECT_EQ(clicked.size(), 2U);
    EXPECT_THAT(tips, ElementsAre(GameText::TIP_324));
    // 3000 and 7000 ms make up the full 10 seconds, and the next tap works again.
    drive->step(7000);
    drive->tap(stunt);
    EXPECT_EQ(clicked.size(), 3U);
}

TEST_F(Hud, LeavingTakesTwoPressesWithinThreeSeconds) {
    begin(ROOM_PVP, MAP_VERSUS);
    open();
    drive->tap("btnExit");
    EXPECT_EQ(drive->text("txtBattleTip"), GameText::TIP_404);
    // Just over three seconds, so the first press is forgotten along with its tip.
    drive->step(3100);
    EXPECT_EQ(drive->text("txtBattleTip"), "");
    // The back key counts as a first press again, and the button 2.9 seconds later completes it:
    // both ways of leaving share one count.
    Send::sendMessage(MsgType::COMMOM_KEYDOWN_BACK);
    EXPECT_FALSE(link.sent<RequestExitBattle>());
    drive->step(2900);
    drive->tap("btnExit");
    ASSERT_TRUE(link.sent<RequestExitBattle>());
}

TEST_F(Hud, ATipLeavesTheOwnTankFree) {
    begin(ROOM_PVP, MAP_VERSUS);
    open(1280, 720);
    Send::sendMessage(MsgType::SHOW_BATTLE_TIP, GameText::TIP_324);
    // The tank moves down the middle of the stage, and with y = 580 it reaches the lower edge at
    // 720. The tip has to clear it each time and still lie wholly on the stage.
    for (const f64 y : {80, 290, 430, 580}) {
        const Rect tank{590, y, 100, 140};
        hud->makeWayFor(tank, 0);
        const Node& tip = *drive->find("txtBattleTip");
        EXPECT_FALSE(covers(tip, tank)) << y;
        EXPECT_TRUE(covers(tip, {0, 0, 1280, 720}));
    }
}

TEST_F(Hud, NothingMakesWayForATankThatIsLost) {
    begin(ROOM_PVE, MAP_STAGE, MatchMode::KILL_AI);
    GlobalData::scaleInBattle = 1.5;
    drive.emplace(1920, 1080);
    setStage(*drive);
    // The whole BattleView is needed here, as making way depends on where the tank's map position
    // falls on the stage.
    const auto battle = std::make_shared<BattleView>();
    drive->stage()->add(battle);
    // Looked up at each call, so the test sees the node that is there at that moment.
    const auto board = [&] { return drive->find("lblMapName")->parent(); };
    const f64 home = drive->find("txtBattleTip")->y();
    for (const i16 y : {40, 1290}) {  // beneath the board, and where tips stand
        TankInfo self = tank(SELF);
        self.m_x = 1020;
        self.m_y = y;
        TankModel::getInstance().initSelfTankInfo({.m_selfData = self});
        // Ten turns of 100 ms leave a second for parts to fade or move.
        for (int i = 0; i < 10; ++i)
            drive->turn(100);
        // Depending on where the tank stands, either the board fades or the tip moves, so one of
        // the two is enough.
        EXPECT_TRUE(board()->alpha() < 0.5 || drive->find("txtBattleTip")->y() != home) << y;
        TankModel::getInstance().updateTankHp(idOf(SELF), 0, false);
        for (int i = 0; i < 10; ++i)
            drive->turn(100);
        // With no hit points left the tank claims no room: both parts must be fully back, though
        // its record still has a position.
        EXPECT_EQ(board()->alpha(), 1) << y;
        EXPECT_EQ(drive->find("txtBattleTip")->y(), home) << y;
    }
    battle->release();
}

TEST_F(Hud, ALostTankCanBeBoughtBack) {
    begin(ROOM_PVE, MAP_STAGE, MatchMode::KILL_AI);
    CharModel::getInstance().cash = 20;
    // One less than 500 and exactly 20 diamonds, so the rows below fall on both sides of what the
    // player can pay.
    CharModel::getInstance().gold = 499;
    open();
    selfArrives();
    // The wait of another tank must not open the panel.
    Send::sendMessage(MsgType::NOTIFY_TANK_RELIVE, {.m_tankId = idOf(OTHER), .m_iReliveTime = 5000});
    EXPECT_FALSE(drive->shows("relive"));
    Send::sendMessage(MsgType::NOTIFY_TANK_RELIVE, {.m_tankId = idOf(SELF), .m_iReliveTime = 4500});
    // Whole seconds again: 4500 ms are shown as 4, and the 3500 after one second as 3.
    EXPECT_EQ(drive->text("relive"), "还剩4秒复活");
    drive->step(1000);
    EXPECT_EQ(drive->text("relive"), "还剩3秒复活");
    drive->press(Key::ENTER);
    // Until the server has told the prices, the key buys nothing.
    EXPECT_FALSE(link.sent<RequestBuyLife>());

    struct Case {
        i32 free, gold, diamonds;
        std::string tip;
        std::optional<u8> paidIn;
    };
    // Free lives come first, then gold, then diamonds. Gold of 499 is just enough; at 500 the
    // offer turns to diamonds, where 20 can be paid and 21 cannot. A diamond price of 0 means
    // nothing is for sale, with a tip of its own.
    for (const Case& one : {Case{2, 100, 10, "剩余免费复活次数：2", COIN_TYPE::COIN_NONE},
                            Case{0, 499, 10, "(需499金币)", COIN_TYPE::COIN_GOLDEN},
                            Case{0, 500, 20, "(需20钻石)", COIN_TYPE::COIN_CASH},
                            Case{0, 500, 21, GameText::CONTROL_TEXT289, std::nullopt},
                            Case{0, 500, 0, GameText::CONTROL_TEXT285, std::nullopt}}) {
        link.tell(NotifyBuyLifeInfo{.m_iFreeCount = one.free, .m_iCoin = one.gold, .m_iCash = one.diamonds});
        EXPECT_EQ(drive->text("relive"), "还剩3秒复活\n" + one.tip);
        drive->press(Key::ENTER);
        // A sent message is handed out once, so the last two rows find nothing although earlier
        // rows did send requests.
        const auto request = link.sent<RequestBuyLife>();
        EXPECT_EQ(request ? std::optional(request->m_type) : std::nullopt, one.paidIn) << one.tip;
    }
    // Times that are over, and no more lives.
    link.tell(NotifyEndOnHand{.m_endTime = 990});
    EXPECT_FALSE(drive->shows("relive"));
    // The end is an absolute server second. 990 was past already; of the five seconds from 1000 to
    // 1005 one has gone by in the step above.
    link.tell(NotifyEndOnHand{.m_endTime = 1005});
    EXPECT_THAT(drive->text("relive"), testing::StartsWith("生命已用完 (4)"))
        << "nobody comes back by waiting";
    // One turn of 3.2 seconds has to count for three: the number falls from 4 to 1 without the
    // steps between.
    drive->turn(3200);  // a standstill
    EXPECT_THAT(drive->text("relive"), testing::StartsWith("生命已用完 (1)"));
    selfArrives();
    EXPECT_FALSE(drive->shows("relive"));
}

TEST_F(Hud, TheFirstFingerSteersAndTheNextOneTakesOver) {
    using J = JoystickDirection;
    begin(ROOM_PVP, MAP_VERSUS);
    open();
    // The field for steering is the ground that open put on the stage first.
    DynamicJoystickManager steering(*drive->stage()->children().front());
    const auto& direction = JoystickModel::instance().direction;
    std::vector<CPoint> centres;
    heard +=
        Send::getMessage(MsgType::SHOW_JOYSTICK, [&](const CPoint& centre) { centres.push_back(centre); });

    drive->press({500, 500}, 1);
    // 25 to the right and 30 up is about 39 away from the centre and steers; 24 and 24, about 34
    // away, is still the middle.
    drive->move({525, 470}, 1);
    EXPECT_EQ(direction, J::RIGHT_UP);
    drive->move({524, 476}, 1);
    EXPECT_EQ(direction, J::CENTER);
    drive->move({700, 500}, 1);
    drive->step(DynamicJoystickManager::DELAY_TIME + 40);
    // The centre follows a finger that goes too far and stays 120 behind it: 700 - 120 = 580. This
    // shows after the delay, hence the step.
    EXPECT_THAT(centres, ElementsAre(CPoint{500, 500}, CPoint{580, 500}));

    // The second finger lands while the first still steers. When the first lifts, the direction is
    // measured from where the second one landed, so 100 upwards means up.
    drive->press({300, 900}, 2);
    drive->release({700, 500}, 1);
    drive->move({300, 800}, 2);
    EXPECT_EQ(direction, J::UP);
    // Steering has to end wherever the finger is lifted; otherwise the tank would drive on.
    drive->release(Drive::middleOf(*drive->find("btnExit")), 2);  // it ended on a button
    drive->step(1000);
    EXPECT_EQ(direction, J::CENTER);
    const auto stick = drive->find("joystick");
    EXPECT_EQ(stick->x(), 120 * 1.92);  // back home
}

TEST_F(Hud, TheMapDecidesWhatStandsAbove) {
    begin(ROOM_PVP, MAP_VERSUS, MatchMode::ALIVE);
    EXPECT_TRUE(std::dynamic_pointer_cast<BattleAliveUiModel>(BattleUiModeManager::make()));
    begin(ROOM_EXPEDITION, MAP_VERSUS, MatchMode::ALIVE);
    // Compares the exact type, as a cast would also accept a class derived from BattleUiMode.
    EXPECT_EQ(typeid(*BattleUiModeManager::make()), typeid(BattleUiMode));
    begin(ROOM_PVP, MAP_VERSUS, MatchMode::VS);
    EXPECT_EQ(BattleUiModeManager::make(), nullptr);  // neither flags nor bases
}

TEST_F(Hud, TheClockCountsDownAndGoes) {
    begin(ROOM_PVE, MAP_STAGE, MatchMode::KILL_AI);
    open();
    ServerTimeManager& server = ServerTimeManager::getInstance();
    // Sets the server's clock so that left seconds remain of the 180, then lets 1.1 seconds pass
    // so that the display takes the new time. That second is why 66 reads as 1:05 and 10 as 0:09.
    const auto at = [&](u32 left) {
        server.setServerUtcSecond(1000 + 180 - left);
        drive->step(1100);
        return drive->text("lblGameTime");
    };
    // 182 puts the server two seconds before the beginning; the display stops at the full three
    // minutes.
    EXPECT_EQ(at(182), "3:00") << "a client that hears late has no more time than the battle";
    EXPECT_EQ(at(66), "1:05");
    EXPECT_EQ(at(10), "0:09");
    BattleModel::getInstance().extraTimeSecond = 60;
    // The 60 extra seconds are added to the same 9.
    EXPECT_EQ(at(10), "1:09");
    server.setServerUtcSecond(5000);
    drive->step(1100);
    EXPECT_FALSE(drive->shows("lblGameTime"));
}

TEST_F(Hud, FriendsAreBlueAndOnTheLeftWhicheverCampTheyAreIn) {
    constexpr u32 BLUE_BASE = 2, RED_BASE = 10;
    BattleModel& battle = BattleModel::getInstance();
    begin(ROOM_PVP, MAP_VERSUS);
    // begin puts the player into camp A, where a base keeps its look.
    EXPECT_EQ(BattleObjectTool::getLook(RED_BASE, CAMP_B)->nId, RED_BASE);
    // The same battle with the player in camp B: friends must now be shown with the colours of A,
    // and each base takes the look of its counterpart. An object without a camp is not turned
    // round.
    battle.initBattleModel({.m_nMapId = MAP_VERSUS,
                            .m_type = ROOM_PVP,
                            .m_charData = {player(OTHER, CAMP_A), player(SELF, CAMP_B)}});
    EXPECT_EQ(battle.colourCamp(CAMP_B), CAMP_A);
    EXPECT_EQ(battle.colourCamp(CAMP_NONE), CAMP_NONE);
    EXPECT_EQ(BattleObjectTool::getLook(RED_BASE, CAMP_B)->nId, BLUE_BASE);
    EXPECT_EQ(BattleObjectTool::getLook(BLUE_BASE, CAMP_A)->nId, RED_BASE);

    MapContent map;
    map.npcInfo = {{.nInstanceId = 1, .templetId = BLUE_BASE, .iCamp = CAMP_A},
                   {.nInstanceId = 2, .templetId = RED_BASE, .iCamp = CAMP_B}};
    MapModel::getInstance().initMap(map);
    // The low part of each id matches an nInstanceId above, and the high part marks a building.
    NpcModel::getInstance().initNpcList(
        {{.m_objId = {1, 2 << 24}, .m_tplId = BLUE_BASE, .m_hp = 68, .m_bCamp = CAMP_A, .m_maxHp = 100},
         {.m_objId = {2, 2 << 24}, .m_tplId = RED_BASE, .m_hp = 100, .m_bCamp = CAMP_B, .m_maxHp = 100}});
    open();
    // The own base is at 100 and the other at 68, so a mix-up of the sides would show in the text.
    EXPECT_EQ(drive->text("lblBaseB"), "100%");
    EXPECT_LT(drive->find("lblBaseB")->x(), drive->find("lblBaseA")->x());
}

TEST_F(Hud, DialogsTakeTheirTime) {
    begin(ROOM_PVE, MAP_STAGE, MatchMode::KILL_AI);
    open();
    const auto show = [](u32 id) { Send::sendMessage(MsgType::SHOW_DIALOG, id); };
    // Counts the children anew each time, including those still on their way out.
    const auto count = [&] { return drive->find("dialogs")->children().size(); };
    show(5);  // a speaker, for 5 seconds
    show(8);  // an alarm, for 3 seconds
    EXPECT_EQ(count(), 2U);
    drive->step(2000);
    // At 2 seconds the speaker 5 gives way to 6 while the alarm stays, so there are still two. At
    // 6 seconds the alarm, due at 3, is gone and 6 runs until 8; at 9 both are over.
    show(6);  // another speaker takes the place, for 6 seconds
    EXPECT_EQ(count(), 2U);
    drive->step(4000);
    EXPECT_EQ(count(), 1U);
    drive->step(3000);
    EXPECT_EQ(count(), 0U);
    show(3);   // something to point at, until it is removed
    show(10);  // the same, which takes a second
    drive->step(60'000);
    EXPECT_EQ(count(), 2U);
    for (const u32 id : {3, 10})
        Send::sendMessage(MsgType::REMOVE_DIALOG, id);
    // The first of the two leaves at once; the other is still there after 900 ms and gone after
    // 1100.
    drive->step(900);
    EXPECT_EQ(count(), 1U);
    drive->step(200);
    EXPECT_EQ(count(), 0U);
    // An unknown id has to pass without harm; nothing else is expected of it.
    show(999'999);
}

TEST_F(Hud, AnAlarmLiesBesideWhoSpeaks) {
    constexpr u32 SPEAKER = 5, ALARM = 8;
    begin(ROOM_PVE, MAP_STAGE, MatchMode::KILL_AI);
    // Tried in both orders, since the place of the second must not depend on which one came first.
    for (const auto& [first, second] : {std::pair(SPEAKER, ALARM), std::pair(ALARM, SPEAKER)}) {
        open();
        Send::sendMessage(MsgType::SHOW_DIALOG, first);
        Send::sendMessage(MsgType::SHOW_DIALOG, second);
        drive->step(1000);
        const auto& shown = drive->find("dialogs")->children();
        ASSERT_EQ(shown.size(), 2U);
        // The bounds are taken through the stage matrix, so that both dialogs are compared in
        // stage coordinates.
        EXPECT_FALSE(covers(*shown[0], shown[1]->stageMatrix().bounds(shown[1]->extent())));
    }
}

TEST_F(Hud, BubblesLieBesideTheirPlace) {
    DialogTemplet dialog{.szContent = "这块地方#n#我罩着。", .iReuseC = SkyDialogArrowType::DOWN};
    // Leaves room for rounding where an edge should lie exactly on 0, the point the arrow shows.
    constexpr f64 ALMOST = 0.001;
    // An arrow pointing down means that the bubble lies wholly above its point; the other three
    // directions follow the same rule.
    EXPECT_LE(SkyDialogBubble(dialog).extent().bottom(), ALMOST);
    dialog.iReuseC = SkyDialogArrowType::UP;
    EXPECT_GE(SkyDialogBubble(dialog).extent().y, -ALMOST);
    dialog.iReuseC = SkyDialogArrowType::RIGHT;
    EXPECT_LE(SkyDialogBubble(dialog).extent().right(), ALMOST);
    dialog.iReuseC = SkyDialogArrowType::LEFT;
    EXPECT_GE(SkyDialogBubble(dialog).extent().x, -ALMOST);
    // No such direction: one child is left.
    dialog.iReuseC = 7;
    EXPECT_EQ(SkyDialogBubble(dialog).children().size(), 1U);
}

// ---- pictures of all that the display can show

struct HudPictures : Hud {
    // Lets movements come to rest, takes the picture, and then clears the view and the
    // subscriptions so that the next situation can open on the same fixture. The exchange leaves
    // hud empty, which keeps TearDown from releasing it twice. The suffix follows from the stage
    // width: 960 gets it, 1920 does not.
    void shoot(const std::string& name) {
        drive->step(1200);
        drive->picture("battle-" + name + (drive->stage()->width() < 1000 ? "-vi" : ""));
        GUITools::releaseChild(std::exchange(hud, nullptr));
        heard.endAll();
    }
    void openFor(const std::string& language) { language == "vi" ? open(960, 540) : open(); }
    void versus(const std::string& language) {
        begin(ROOM_PVP, MAP_VERSUS, MatchMode::ALIVE);
        openFor(language);
        selfArrives();
        // One skill is shown cooling and the other ready, so the picture holds both states.
        SkillCoolManager::getInstance().updateSkillCoolTime(idOf(SELF), TRAIT, 8000);
        SkillCoolManager::getInstance().updateSkillCoolTime(idOf(SELF), STUNT, 0);
        BattleModel::getInstance().setAliveKillCount(18, 15);
        shoot("hud-versus");
    }
    void defence(const std::string& language) {
        begin(ROOM_PVE, MAP_VERSUS);
        MapContent map{{.mapWidth = 2040, .mapHeight = 1512, .gameSecond = 204}};
        map.npcInfo = {{.nInstanceId = 1, .templetId = 2, .iCamp = CAMP_A},
                       {.nInstanceId = 2, .templetId = 2, .iCamp = CAMP_B}};
        // begin has set a map without buildings; this one replaces it, so the call has to come
        // after begin and before the view opens.
        MapModel::getInstance().initMap(map);
        NpcModel::getInstance().initNpcList(
            {{.m_objId = {1, 2 << 24}, .m_tplId = 2, .m_hp = 68, .m_bCamp = CAMP_A, .m_maxHp = 100},
             {.m_objId = {2, 2 << 24}, .m_tplId = 2, .m_hp = 100, .m_bCamp = CAMP_B, .m_maxHp = 100}});
        openFor(language);
        selfArrives();
        Send::sendMessage(MsgType::SHOW_DIALOG, 5);
        drive->step(400);
        // A single tap brings up the question about leaving, and the battle goes on.
        drive->tap("btnExit");
        shoot("hud-defence");
    }
    void revive(const std::string& language) {
        begin(ROOM_PVE, 52011, MatchMode::KILL_AI);
        openFor(language);
        selfArrives();
        TankModel::getInstance().updateTankHp(idOf(SELF), 0, false);
        Send::sendMessage(MsgType::NOTIFY_TANK_RELIVE, {.m_tankId = idOf(SELF), .m_iReliveTime = 12000});
        // 100 diamonds against a price of 20: the offer can be paid here, while lastLife shows one
        // that can't, with 5 against 10.
        CharModel::getInstance().cash = 100;
        link.tell(NotifyBuyLifeInfo{.m_iCash = 20});
        shoot("hud-revive");
    }
    void lastLife(const std::string& language) {
        begin(ROOM_PVE, 52011, MatchMode::KILL_AI);
        openFor(language);
        selfArrives();
        TankModel::getInstance().updateTankHp(idOf(SELF), 0, false);
        CharModel::getInstance().cash = 5;
        link.tell(NotifyBuyLifeInfo{.m_iCash = 10});
        link.tell(NotifyEndOnHand{.m_endTime = 1010});
        shoot("hud-last-life");
    }
    void automatic(const std::string& language) {
        begin(ROOM_EXPEDITION, MAP_VERSUS);
        openFor(language);
        std::vector<TankInstance> owned;
        for (const u32 templet : {100010, 100001, 100003, 100004, 100005})
            owned.push_back(ownTank(templet, 20, 0));
        TankInstanceModel::getInstance().initTankList(owned);
        u32 i = 0;
        for (const TankInstance& one : owned) {
            // The five fighters have 30, 45, 0, 75 and 90 hit points, and 0 to 100 skill points in
            // steps of 25, so one picture shows a lost tank, partial charges and a full one.
            TankInfo fighter = tank(10 + i, one.m_tpltId, i == 2 ? 0 : i32(30 + 15 * i));
            // The helper makes the account equal to the tank's number; here the tanks have to
            // belong to the player.
            fighter.m_acctOid = SELF;
            TankModel::getInstance().addOtherTank(fighter);
            const u32 skill = TankBaseData::getTemplet(one.m_tpltId)->nSkill1;
            SkillCoolManager::getInstance().updateSkillSp(fighter.m_tankObjId, skill, i32(25 * i));
            ++i;
        }
        shoot("hud-automatic");
    }
};

// Each situation begins the battle anew and shoot clears the last view, so the five can run in one
// test.
TEST_F(HudPictures, InChinese) {
    versus("zh");
    defence("zh");
    revive("zh");
    lastLife("zh");
    automatic("zh");
}

TEST_F(HudPictures, InVietnameseOnASmallStage) {
    // The language is set before the first view is built, so that its texts are made in it.
    speak("vi_VN");
    versus("vi");
    defence("vi");
    revive("vi");
    lastLife("vi");
    automatic("vi");
}

}  // namespace
}  // namespace kv
