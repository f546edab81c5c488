/*
 * Checks the helpers that place views, open game modes and pages, and format small texts, then the
 * network warning, push registration and the console. The fixture installs a watched device, which
 * records opened pages and extension calls, and collects tips, message boxes and the last wanted
 * game state from the message bus. Tests set the singletons and the replaceable needs first, call
 * a static helper and compare what was recorded. Where one test makes several calls, the records
 * add up, so a list with one entry also proves that the other calls added nothing.
 */
#include <gmock/gmock.h>

#include "core/CWindowManager.h"
#include "core/GameDefine.h"
#include "core/GameModel.h"
#include "core/GameText.h"
#include "core/GlobalData.h"
#include "core/LoadRows.h"
#include "core/Send.h"
#include "platform/display/Shapes.h"
#include "platform/motion/Clock.h"
#include "player/CharModel.h"
#include "player/tables/MapTables.h"
#include "protocol/LoginMessages.h"
#include "protocol/StoreMessages.h"
#include "resources/ResourceNeeds.h"
#include "shell/GameTool.h"
#include "shell/LoginModel.h"
#include "shell/ShellNeeds.h"
#include "shell/console/ConsoleModel.h"
#include "shell/console/LogFrame.h"
#include "shell/push/PushStart.h"
#include "shell/start/ApplicationManager.h"
#include "support/Drive.h"
#include "support/FakeLink.h"
#include "support/WatchedDevice.h"

namespace kv {
namespace {

using testing::ElementsAre;
using testing::MatchesRegex;

// The members are ready before the constructor body subscribes. heard is declared last and so goes
// first, before the lists its lambdas write to.
struct GameToolTest : testing::Test {
    GameToolTest() {
        heard += Send::getMessage(MsgType::SHOW_SYSTEM_TIP_ON_UI,
                                  [this](const std::string& text) { tips.push_back(text); });
        heard += Send::getMessage(MsgType::MESSAGE_BOX,
                                  [this](const std::string& text) { boxes.push_back(text); });
        heard += Send::getMessage(MsgType::CHANGE_GAME_STATE, [this](GameState next) { state = next; });
    }

    std::shared_ptr<WatchedDevice> watched = WatchedDevice::install();
    std::vector<std::string> tips, boxes;
    GameState state{};
    Subscriptions heard;
};

TEST_F(GameToolTest, PlacesViewsOnAnyStage) {
    Define::setStageSize(1280, 720);
    Box view;
    view.setSize(1400, 700);
    GameTool::windowCenter(view);
    // At 1280 x 720 the layout shrinks to 2/3: (1280 - 1400 * 2/3) / 2 = 173.3 and (720 - 700 *
    // 2/3) / 2 = 126.7, without the fractions.
    EXPECT_EQ(Point(view.x(), view.y()), Point(173, 126));

    Define::setStageSize(1920, 1440);  // the view follows
    // Nobody calls windowCenter() again. At full size the margins are (1920 - 1400) / 2 = 260 and
    // (1440 - 700) / 2 = 370.
    EXPECT_EQ(Point(view.x(), view.y()), Point(260, 370));
    Box background;
    background.setSize(1920, 1080);
    GameTool::bgScale(background);
    EXPECT_DOUBLE_EQ(background.scaleY(), 4. / 3);
    // The stage is 360 higher than the 1080 of the layout, half of it above, so its upper edge
    // lies at -180.
    EXPECT_DOUBLE_EQ(background.y(), -180);
    Box onIt;
    GameTool::bgPlace(onIt, {600, 1080});
    // The point moves with the stretched background: 1080 * 4/3 - 180 = 1260. The width fits
    // already, so x stays.
    EXPECT_EQ(Point(onIt.x(), onIt.y()), Point(600, 1260));

    Box round;
    GameTool::bgCover(round, {960, 430});
    EXPECT_DOUBLE_EQ(round.scaleX(), 4. / 3);
    EXPECT_DOUBLE_EQ(round.scaleY(), 4. / 3);
    // Scaling around the point gives 960 - 960 * 4/3 = -320. For y it would be 430 - 430 * 4/3 =
    // -143, below the upper edge at -180, so y is moved up to that edge.
    EXPECT_DOUBLE_EQ(round.x(), -320);
    EXPECT_DOUBLE_EQ(round.y(), -180);  // no edge is left bare
    Define::setStageSize(2880, 1080);
    EXPECT_DOUBLE_EQ(round.x(), -480);
    // The scale is now 2880 / 1920 = 1.5, and 430 - 430 * 1.5 = -215 covers the height without
    // being moved.
    EXPECT_DOUBLE_EQ(round.y(), -215);  // the point stays
    Define::setStageSize(1920, 1440);

    Box small;
    small.setSize(960, 720);
    GameTool::bgStandardScale(small);
    EXPECT_DOUBLE_EQ(small.scaleX(), 2);
}

TEST_F(GameToolTest, PvpAsksForTheLevelAndForAllItsMaps) {
    struct DownloadWindow : CModalWindow {
        explicit DownloadWindow(bool = false) {}
    };
    const auto layer = std::make_shared<Node>();
    auto& windows = CWindowManager::getInstance();
    windows.registerWindow(WindowId::UI_DOWN_MAPS, windowType<DownloadWindow>(WindowId::UI_DOWN_MAPS), layer);
    bool isThere = false;
    loadRows<MapTempletData>(
        "<r><nMapId>1</nMapId><iMapType>1</iMapType></r>"
        "<r><nMapId>2</nMapId><iMapType>1</iMapType></r>");
    watched->facts.isDevelopment = false;
    // As used here, the list names maps that still have to be fetched: with 2 in it the download
    // window opens, and once it is empty the way to the rooms is free.
    resourceNeeds().allMapIds = [&] { return isThere ? std::vector<u32>() : std::vector<u32>{2}; };

    CharModel::getInstance().level = 14;
    GameTool::openPvp();
    EXPECT_THAT(tips, ElementsAre("指挥官等级达到15级开放"));
    CharModel::getInstance().level = 15;
    GameTool::openPvp();
    EXPECT_TRUE(windows.isWindowOpened(WindowId::UI_DOWN_MAPS));
    EXPECT_EQ(state, GameState{});
    isThere = true;
    GameTool::openPvp();
    EXPECT_EQ(state, GameState::PVP_ROOM_LIST);
}

TEST_F(GameToolTest, TheCampaignOpensWhereThePlayerWas) {
    struct Stages : CModalWindow, IStageWindow {
        void locateMap(u32 mapId) override { located.push_back(mapId); }
        std::vector<u32> located;
    };
    const auto layer = std::make_shared<Node>();
    CWindowManager::getInstance().registerWindow(WindowId::INSTANCE, windowType<Stages>(WindowId::INSTANCE),
                                                 layer);
    // Asks the manager each time, because the window is replaced on the way and the new one starts
    // with an empty list.
    const auto located = [] {
        return std::dynamic_pointer_cast<Stages>(CWindowManager::getInstance().getWindow(WindowId::INSTANCE))
            ->located;
    };
    shellNeeds().getLastOpenedMapId = [](u32 cityType) { return cityType * 1000; };
    shellNeeds().isMapOpend = [](u32 mapId) { return mapId == 2011; };

    GameTool::openPve(3);
    GameTool::openIntanceByMapId(2012);
    EXPECT_THAT(tips, ElementsAre(GameText::INSTANCE_TEXT_6));
    EXPECT_THAT(located(), ElementsAre(3000));
    GameTool::openIntanceByMapId(2011);  // a new window
    // This time the map isn't 3000, the last one opened in city 3, but 2011, where the player has
    // just been.
    GameTool::openPve(3);
    EXPECT_THAT(located(), ElementsAre(2011, 2011));
    EXPECT_EQ(state, GameState::MAIN);
}

TEST_F(GameToolTest, ThePageToPayOnKnowsThePlayer) {
    GameTool::openChargePage();  // none configured
    GameDefine::chargeUrl = "https://pay.example/{cp}?t={token}&again={cp}";
    LoginModel::getInstance().cpNum = "7";
    LoginModel::getInstance().platToken = "{cp}";  // means nothing in there
    GameTool::openChargePage();
    // The first {cp} becomes 7, while the one that came in with the token and the second one in
    // the address stay as text. The dot after the 7 matches the question mark, and noCache differs
    // from call to call.
    EXPECT_THAT(
        watched->pages,
        ElementsAre(MatchesRegex("https://pay.example/7.t=\\{cp\\}&again=\\{cp\\}&noCache=0\\.[0-9]+.*")));
    GameTool::downloadApk("");
    EXPECT_EQ(watched->pages.size(), 1U);
}

TEST_F(GameToolTest, GiftsGoToOthers) {
    FakeLink link;
    CharModel::getInstance().charName = "我";
    // The receiver is compared with the player's own name, so this gift isn't sent.
    GameTool::presentGoodsTo(1, 2, 3, "我");
    EXPECT_FALSE(link.sent<PresentGoodsMessage>());
    GameTool::presentGoodsTo(1, 2, 3, "你");
    EXPECT_EQ(link.sent<PresentGoodsMessage>()->m_receiverName, "你");
    EXPECT_THAT(tips, ElementsAre(GameText::TIP_93));
}

TEST_F(GameToolTest, SmallTexts) {
    EXPECT_EQ(GameTool::formateRankDecForEN(1), "1st");
    EXPECT_EQ(GameTool::formateRankDecForEN(11), "11th");
    EXPECT_EQ(GameTool::formateRankDecForEN(22), "22th");
    // The sign is dropped and the digits come highest first; zero still gives one digit.
    EXPECT_THAT(GameTool::getNumberArray(-305), ElementsAre(3, 0, 5));
    EXPECT_THAT(GameTool::getNumberArray(0), ElementsAre(0));
    EXPECT_TRUE(GameTool::isFileNameAnim("effect/fire.1.ANIM"));
    // The ending counts in upper or lower case, but it has to be the last one and needs its dot.
    EXPECT_FALSE(GameTool::isFileNameAnim("fire.anim.png") || GameTool::isFileNameAnim("anim"));
    clock().setDate(1709629623'000);
    // The clock is set in milliseconds; the text is that moment in UTC, with each part padded by
    // zeros.
    EXPECT_EQ(GameTool::getLoginFormatTimestamp(), "20240305090703");
}

// ---- the device

TEST_F(GameToolTest, PlayersOnMobileDataAreWarned) {
    struct Case {
        std::optional<std::vector<NetworkInterface>> interfaces;
        bool isWarned;
    };
    // Without a list of interfaces nobody is warned. A wlan0 whose flag is false doesn't count as
    // a connection, so the player is warned as on mobile data.
    for (const Case& one :
         {Case{{}, false}, Case{{{{"en0", "", true}}}, false}, Case{{{{"wlan0", "WIFI", true}}}, false},
          Case{{{{"wlan0", "WIFI", false}}}, true}, Case{{{{"rmnet", "mobile", true}}}, true}}) {
        boxes.clear();
        watched->interfaces = one.interfaces;
        ApplicationManager::detectNet();
        EXPECT_EQ(!boxes.empty(), one.isWarned);
    }
    // The interfaces of the last case, which led to a warning, are still set; just the development
    // flag differs.
    watched->facts.isDevelopment = true;
    boxes.clear();
    ApplicationManager::detectNet();
    EXPECT_TRUE(boxes.empty());
}

TEST_F(GameToolTest, PhonesRegisterForPushMessages) {
    // The constructor does the registering, so the objects below needn't live on. The first makes
    // both ane_pushService calls; on an iPhone the application id decides between the two
    // accesses.
    PushStart::appStoreAccess = {1, "STORE"};
    PushStart::otherAccess = {2, "OTHER"};
    { PushStart android; }
    watched->facts.systemText = "iPhone";
    { PushStart other; }
    watched->facts.applicationId = GameDefine::APP_ID_IOS_APPSTORE;
    { PushStart fromStore; }
    EXPECT_THAT(watched->extensionCalls, ElementsAre("ane_pushService 1", "ane_pushService 6 false",
                                                     "ane_init 2 OTHER 0 d", "ane_init 1 STORE 0 d"));
}

// ---- the console

TEST_F(GameToolTest, GameMastersSendCommands) {
    setPictureFolders({watched->facts.packageFolder});
    FakeLink link;
    Drive drive;
    const auto console = std::make_shared<LogFrame>();
    drive.stage()->add(console);
    console->txtGm->setText(" level 9 ");
    drive.tap("btnGm");
    // Nothing is sent, and the text stays in the field: the tap further down sends it without new
    // typing, its blanks included.
    EXPECT_FALSE(link.sent<GmCommand>());

    CharModel::getInstance().isGM = true;
    CharModel::getInstance().charName = "GM";
    drive.tap("btnGm");
    EXPECT_EQ(link.sent<GmCommand>()->m_command, " level 9 ");
    EXPECT_EQ(console->txtGm->text(), "");
}

TEST_F(GameToolTest, TheConsoleKeepsTheLatestLines) {
    ConsoleModel& model = ConsoleModel::getInstance();
    for (std::size_t i = 0; i <= ConsoleModel::MAX_STORE_INFO; ++i)
        model.appendText(std::to_string(i));
    EXPECT_TRUE(model.consoleText().starts_with("1\n2\n"));
    model.clearText();
    EXPECT_EQ(model.consoleText(), "");
}

}  // namespace
}  // namespace kv
