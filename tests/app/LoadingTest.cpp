/*
 * Follows a player on the way into the game: the loading screen that comes before
 * WorldEnterMessage, and the downloads for a device that has nothing yet. The preloader tests swap
 * entries of resourceNeeds() and read from a FakeLink what the client sends. The DownloadTest
 * cases first choose a quality and install the basic packs, then ask for the extension, a single
 * map or another quality. They break single packs by serving other content from the run's own HTTP
 * server.
 */
#include <gmock/gmock.h>

#include "app/GameRun.h"
#include "core/CWindowManager.h"
#include "core/GameText.h"
#include "core/ResPath.h"
#include "protocol/LoginMessages.h"
#include "resources/ResourceNeeds.h"
#include "resources/start/ResourceTool.h"
#include "resources/update/ResLocalConfigTool.h"
#include "resources/update/ResourceCheckDefine.h"
#include "resources/update/SwitchResQualityProxy.h"
#include "shell/GameTool.h"
#include "shell/loading/LoadingParts.h"
#include "shell/loading/PreloaderView.h"
#include "shell/tables/TipsData.h"
#include "support/FakeLink.h"
#include "support/WatchedDevice.h"

namespace kv {
namespace {

// ---- before the world

/// What all battles share, as long as a test wants.
struct CommonList : PreloadBase {
    i32 getLoadFileCount() const override { return 17; }
    void loadResources() override {
        // The loader does nothing and reports nothing, so this list doesn't finish until the test
        // sends COMPLETE itself.
        addLoadFile("never", [] {});
    }
};

TEST(PreloaderTest, ShowsHowFarItIsAndEntersTheWorld) {
    GameRun run;
    run.start();
    ASSERT_TRUE(run.untilShown("GameView"));
    FakeLink link;
    // Set before the login, because loading begins there and makes its list through this factory.
    resourceNeeds().makeBattleLoadCommon = [] { return std::make_unique<CommonList>(); };
    GameTool::pickCharAndLogin("uuid");
    // The tips come from a table that is loaded on the way, so the screen has none to show before
    // this.
    ASSERT_TRUE(run.until([&] { return !TipsData::getAllTemplet().empty(); }));
    PreloadBase::loadMessage.UPDATE_PROGRESS.send(1);
    // With 17 files, one loaded file makes 100 / 17 = 5.88 percent, and the label cuts this to 5
    // instead of rounding it to 6.
    EXPECT_EQ(run.text("lblProgress"), "5%");
    PreloadBase::loadMessage.UPDATE_PROGRESS.send(9);
    run.step(13'000);
    EXPECT_THAT(run.text("lblTips"), testing::StartsWith("小贴士"));
    run.shoot("loading");

    // Entering the world too early would bring the player in before the shared battle resources
    // are there, so nothing may be sent until COMPLETE.
    EXPECT_FALSE(link.sent<WorldEnterMessage>());
    PreloadBase::loadMessage.COMPLETE.send();
    EXPECT_EQ(link.sent<WorldEnterMessage>()->m_char_uuid, "uuid");
}

TEST(PreloaderTest, ATableThatIsMissingCanBeAskedForAgain) {
    GameRun run;
    run.start();
    ASSERT_TRUE(run.untilShown("GameView"));
    FakeLink link;
    // Kept to be put back before btnConfirm is tapped: the second attempt reads the list anew and
    // succeeds only with the real tables.
    const GameTableList all = resourceNeeds().gameTables;
    const GameTableEntry missing[] = {{"none", ResFile{"xml/none.xml"}, [](pugi::xml_node) {}}};
    resourceNeeds().gameTables = missing;
    GameTool::pickCharAndLogin("uuid");
    ASSERT_TRUE(run.until(
        [&] { return run.shows("txtContent") && run.text("txtContent") == GameText::DOWNLOAD_FAILED; }));
    resourceNeeds().gameTables = all;
    run.tap("btnConfirm");
    EXPECT_TRUE(run.until([&] { return link.sent<WorldEnterMessage>().has_value(); }));
}

// ---- downloads

/// A player's game, with nothing on the device yet.
struct DownloadTest : testing::Test {
    DownloadTest() { run.start(); }

    // Both buttons are tapped on purpose: the later choice replaces the earlier one, and the mode
    // is "HD" afterwards.
    void chooseQuality() {
        ASSERT_TRUE(run.untilShown("btnResMode"));
        run.tap("rbtnStandard");
        run.tap("rbtnFHD");
        run.tap("btnResMode");
    }
    // Stops at btnEnterGame without tapping it. The basic packs are on the device then, but
    // neither the extension nor the single maps.
    void install() {
        chooseQuality();
        ASSERT_TRUE(run.untilShown("btnStart"));
        run.tap("btnStart");
        ASSERT_TRUE(run.untilShown("btnEnterGame"));
    }
    static void open(const auto& id, const auto&... data) {
        CWindowManager::getInstance().openWindow(id, data...);
    }

    // Declared before run, so the device is in place when GameRun is built and outlives it when
    // the members are destroyed in reverse order.
    std::shared_ptr<WatchedDevice> watched = WatchedDevice::install();
    GameRun run{{.isDevelopment = false}};
};

TEST_F(DownloadTest, LeadsFromAnEmptyFolderIntoTheGame) {
    ASSERT_TRUE(run.untilShown("btnResMode"));
    // No quality is chosen yet, so the button only answers with a tip, and the same window still
    // serves chooseQuality below.
    run.tap("btnResMode");
    EXPECT_EQ(run.text("txtContent"), GameText::TIP_422);
    run.step(2500);
    run.shoot("download-quality");
    chooseQuality();
    EXPECT_EQ(ResourceTool::getResourceMode(), "HD");

    ASSERT_TRUE(run.untilShown("cbInit"));
    run.shoot("download-choose");
    run.tap("btnStart");
    // Waits for the first progress text, so that btnCancel meets a download that is under way.
    ASSERT_TRUE(run.until([&] { return !run.find<Label>("lblDownloadTip")->text().empty(); }));
    run.picture("download-progress");
    run.tap("btnCancel");
    run.shoot("download-ask");
    // Cancelling asks first, and saying no lets the running download go on to its end.
    run.tap("btnNoCancel");
    ASSERT_TRUE(run.untilShown("btnEnterGame"));
    run.shoot("download-done");
    EXPECT_FALSE(ResLocalConfigTool::hasPackRecord(ResourceCheckDefine::EXTEND_PACK));
}

TEST_F(DownloadTest, IsNeverDoneWhenSomethingIsMissing) {
    bool isBroken = true;
    // The handler looks at isBroken on each request. Text replaces the pack, while nullopt leaves
    // the answer to the server, so flipping the flag is enough to mend the download.
    run.server.http().serve("/resources/HD/InstallPacker/mapPublic", [&](auto&) {
        return isBroken ? std::optional<std::string>("no pack") : std::nullopt;
    });
    chooseQuality();
    ASSERT_TRUE(run.untilShown("btnStart"));
    run.tap("btnStart");
    ASSERT_TRUE(run.untilShown("btnRetry"));
    run.shoot("download-failed");
    isBroken = false;
    // Retrying leads back to the choice of packs, so btnStart has to be tapped again.
    run.tap("btnRetry");
    ASSERT_TRUE(run.untilShown("btnStart"));
    run.tap("btnStart");
    EXPECT_TRUE(run.untilShown("btnEnterGame"));
}

TEST_F(DownloadTest, TheExtensionComesWhenItIsNeeded) {
    // One map has no pack: that keeps nobody out of the others.
    const std::string file = "/HD/InstallPacker/packSizeInfo.xml";
    std::string packs = readFile(KV_SOURCE_DIR "/build/server" + file).value_or("");
    const auto entry = packs.find("<pack><key>map2021<");
    // Cuts from the start of the entry to the end of its closing tag, which is 7 characters long.
    // With the entry at 100 and the tag at 160, 67 characters go. If the entry isn't found, erase
    // throws std::out_of_range, so the test can't pass on an unchanged list.
    packs.erase(entry, packs.find("</pack>", entry) + 7 - entry);
    run.server.http().serve("/resources" + file, [packs](auto&) { return packs; });
    install();
    EXPECT_THAT(ResourceCheckDefine::EXTEND_PACKAGES(), testing::Contains("map2021"));
    open(WindowId::UI_DOWN_MAPS);
    run.shoot("download-extension");
    run.tap("btnSureDown");
    ASSERT_TRUE(run.until([&] { return run.shows("btnConfirm"); }));
    // The extension counts as complete although map2021, which it still names, had no pack to
    // load.
    EXPECT_TRUE(ResLocalConfigTool::hasPackRecord(ResourceCheckDefine::EXTEND_PACK));
    run.tap("btnConfirm");
    EXPECT_FALSE(CWindowManager::getInstance().isWindowOpened(WindowId::UI_DOWN_MAPS));
    open(WindowId::UI_DOWN_MAPS);  // nothing is missing
    EXPECT_FALSE(CWindowManager::getInstance().isWindowOpened(WindowId::UI_DOWN_MAPS));
}

TEST_F(DownloadTest, AMapComesAlone) {
    constexpr u32 MAP = 60102, MAP_WITH_ITS_GROUND = 50101;
    install();
    EXPECT_FALSE(ResLocalConfigTool::checkIsDownLoad(MAP));
    bool isBroken = true;
    // The broken pack belongs to the other map, yet loading MAP must fail: its download includes
    // the pack of MAP_WITH_ITS_GROUND.
    run.server.http().serve(
        "/resources/HD/InstallPacker/map" + std::to_string(MAP_WITH_ITS_GROUND),
        [&](auto&) { return isBroken ? std::optional<std::string>("no pack") : std::nullopt; });
    open(WindowId::UI_INSTANCE_DOWN, MAP);
    run.shoot("download-map");
    run.tap("btnSureDown");
    ASSERT_TRUE(run.untilShown("btnConfirm"));
    EXPECT_EQ(run.text("txtAskTip"), GameText::DOWNLOAD_FAILED);
    run.tap("btnConfirm");

    // Stopped on the way, and again.
    isBroken = false;
    run.tap("btnSureDown");
    // Here cancelling closes the window at once, without the question that the first installation
    // asks. A download that was stopped must not spoil the next one.
    run.tap("btnCancel");
    EXPECT_FALSE(CWindowManager::getInstance().isWindowOpened(WindowId::UI_INSTANCE_DOWN));
    open(WindowId::UI_INSTANCE_DOWN, MAP);
    run.tap("btnSureDown");
    ASSERT_TRUE(run.until([&] { return run.text("cpPercent").ends_with("MB"); }));
    run.picture("download-map-running");
    ASSERT_TRUE(run.untilShown("btnConfirm"));
    EXPECT_EQ(run.text("txtAskTip"), GameText::DOWNLOAD_DONE);
    run.shoot("download-map-done");
    EXPECT_TRUE(ResLocalConfigTool::checkIsDownLoad(MAP));
    // Only the map that was asked for is recorded, not its neighbour 60103.
    EXPECT_FALSE(ResLocalConfigTool::checkIsDownLoad(MAP + 1));
    EXPECT_TRUE(fileLength(ResPath::MAP_PATH + "solo.map"));
}

TEST_F(DownloadTest, AnOwnerOfANewTankCantGoOnWithoutIt) {
    install();
    // The second argument makes the download compulsory: btnCancel is answered with SYS_8 and the
    // window stays.
    CWindowManager::getInstance().openWindow(WindowId::UI_DOWN_MAPS, true);
    run.tap("btnCancel");
    EXPECT_EQ(run.text("txtContent"), GameText::SYS_8);
    run.tap("btnCancel");
    EXPECT_TRUE(CWindowManager::getInstance().isWindowOpened(WindowId::UI_DOWN_MAPS));

    // One broken pack is enough to fail the whole extension. This differs from a map without an
    // entry in the size list, which is passed over.
    run.server.http().serve("/resources/HD/InstallPacker/" + ResourceCheckDefine::EXTEND_PACKAGES().front(),
                            [](auto&) { return "no pack"; });
    run.tap("btnSureDown");
    ASSERT_TRUE(run.untilShown("btnConfirm"));
    EXPECT_EQ(run.text("txtAskTip"), GameText::DOWNLOAD_FAILED);
    run.tap("btnConfirm");
    // After the failure the player is back at the offer and can try again.
    EXPECT_TRUE(run.shows("btnSureDown"));
}

TEST_F(DownloadTest, AnotherQualityIsDownloadedInTheGame) {
    install();
    // Goes to the main screen directly, without a login, because the switch of quality is offered
    // inside the game.
    Send::sendMessage(MsgType::CHANGE_GAME_STATE, GameState::MAIN);
    SwitchResQualityProxy quality;
    int switched = 0;
    const auto heard = quality.complete.listen([&] { ++switched; });
    quality.switchTo("LOW");
    run.shoot("download-other-quality");
    run.tap("btnSureDown");
    ASSERT_TRUE(run.until([&] { return !run.shows("WaittingFrame"); }));
    run.tap("btnCancel");
    // The mode may change only when the new packs are complete. Changed earlier, the game would
    // look for files that aren't there.
    EXPECT_EQ(ResourceTool::getResourceMode(), "HD");

    quality.switchTo("LOW");
    run.tap("btnSureDown");
    ASSERT_TRUE(run.untilShown("btnConfirm"));
    run.tap("btnConfirm");
    // The signal comes after the player has confirmed, so it is awaited before the mode is read.
    EXPECT_TRUE(run.until([&] { return switched > 0; })) << "what all battles share is loaded anew";
    EXPECT_EQ(ResourceTool::getResourceMode(), "LOW");
    quality.release();
}

}  // namespace
}  // namespace kv
