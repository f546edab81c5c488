/*
 * Checks the pools that load and cache textures, sheets, animations and sounds, then the preload
 * lists built on them, and finally the switch between resource qualities. The fixtures build on
 * one another: Cache writes files and notes reports, PreloadList adds lists with progress units,
 * and QualitySwitch adds a stage and a download window. A first load reports only in a later turn,
 * so tests turn the loop until enough reports are in, while an object already cached reports
 * inside the call. Much of what is checked here depends on that difference.
 */
#include <gmock/gmock.h>

#include "core/CLog.h"
#include "core/CWindowManager.h"
#include "core/GlobalData.h"
#include "core/Send.h"
#include "platform/display/Stage.h"
#include "platform/io/Device.h"
#include "platform/io/Files.h"
#include "resources/ResourceNeeds.h"
#include "resources/cache/PreloadBase.h"
#include "resources/start/ResourceTool.h"
#include "resources/update/ResLocalConfigTool.h"
#include "resources/update/SwitchResQualityProxy.h"
#include "support/TurnUntil.h"

namespace kv {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

/// A folder with two textures, a sheet, an animation, a sound, and damaged ones of each kind.
struct Cache : testing::Test {
    // Ends with a slash and is initialised before the constructor's body, which writes its files
    // there.
    const std::string folder = device().facts.dataFolder + "/";
    ResourcesPools& pools = ResourcesPools::instance();
    // Paths in the order of their reports, without the folder.
    std::vector<std::string> arrived;
    Subscriptions requests;

    // The pictures are 8 by 4 pixels at four bytes each, and these sizes return in the checks
    // below. good.anim is copied from the app's build, so that file must exist. The sound can be
    // plain text because the pool hands its bytes on undecoded.
    Cache() {
        for (const char* texture : {"one.atf", "two.atf", "sheet.atf"})
            savePicture({8, 4, std::vector<u8>(8 * 4 * 4, 200)}, folder + texture);
        write("sheet.xml", R"(<sheet><picture name="a" x="0" y="0" width="2" height="3"/></sheet>)");
        write("good.anim", *readFile(KV_SOURCE_DIR "/build/app/res/zh_CN/tank/aim.anim"));
        write("blow.mp3", "a sound");
        write("bad.atf", "no picture");
        write("bad.anim", "no animation");
        write("torn.xml", "<sheet");
        write("torn.atf", "never read");
    }
    void write(const std::string& name, const std::string& content) {
        EXPECT_TRUE(writeFile(folder + name, content));
    }
    // Cuts off as many characters as the folder has, so it suits only paths that start with the
    // folder. Failures are noted in the same way as successes.
    ResourcesPools::Callback note() {
        return [this](const std::string& path) { arrived.push_back(path.substr(folder.size())); };
    }
    // Counts all reports since the test began, not just new ones.
    void waitFor(std::size_t count) {
        EXPECT_TRUE(turnUntil([&] { return arrived.size() >= count; }));
    }
};

TEST_F(Cache, TellsAllRequestersWhenAnObjectIsThere) {
    requests += pools.loadTexture(folder + "one.atf", note());
    // Asks again while the first load is still under way. Both requesters must be told, hence
    // "one.atf" twice among the five reports.
    requests += pools.loadTexture(folder + "one.atf", note());
    requests += pools.loadSpriteSheet(folder + "sheet", note());
    requests += pools.loadSkeletonFactory(folder + "good.anim", note());
    requests += pools.loadEffectSound(folder + "blow.mp3", note());
    EXPECT_THAT(arrived, IsEmpty());
    EXPECT_EQ(pools.getTexture(folder + "one.atf"), nullptr);
    waitFor(5);
    EXPECT_THAT(arrived,
                testing::UnorderedElementsAre("one.atf", "one.atf", "sheet", "good.anim", "blow.mp3"));
    EXPECT_EQ(pools.getTexture(folder + "one.atf")->width(), 8);
    EXPECT_EQ(pools.getTextureAtlas(folder + "sheet")->picture("a").region.height, 3);
    EXPECT_FALSE(pools.getSkeletonFactory(folder + "good.anim")->movements.empty());
    // Unlike the other getters, this one takes the bare file name.
    EXPECT_EQ(*pools.getSkillSound("blow.mp3"), "a sound");
    // 32 is 8 x 4 pixels, so one.atf counts once despite two requests. The sheet counts by its
    // cut-out picture, 2 x 3 = 6, and not by the whole image.
    EXPECT_EQ(pools.textureSize(), 32u);
    EXPECT_EQ(pools.textureAtlasSize(), 6u);

    requests += pools.loadTexture(folder + "one.atf", note());
    EXPECT_EQ(arrived.size(), 6u);  // inside the call
}

// A failed load must report too, or whoever waits for it would wait for ever. The report doesn't
// tell success from failure; for that the pool has to be asked.
TEST_F(Cache, TellsRequestersOfWhatCannotBeHad) {
    requests += pools.loadTexture(folder + "none.atf", note());
    requests += pools.loadTexture(folder + "bad.atf", note());
    requests += pools.loadSkeletonFactory(folder + "bad.anim", note());
    requests += pools.loadSpriteSheet(folder + "torn", note());
    waitFor(4);
    EXPECT_EQ(pools.getTexture(folder + "bad.atf"), nullptr);
    EXPECT_FALSE(pools.hasTextureAtlas(folder + "torn"));
    EXPECT_THAT(CLog::infoList(), Contains(HasSubstr("解析XML失败：")));
}

TEST_F(Cache, KeepsOnlyWhatIsForEverAfterABattle) {
    // The third argument marks an object to be kept through release(); two.atf lacks it and goes.
    requests += pools.loadTexture(folder + "one.atf", note(), true);
    requests += pools.loadTexture(folder + "two.atf", note());
    waitFor(2);
    // Still loading when release() comes, so its requester must not hear of it any more.
    requests += pools.loadSpriteSheet(folder + "sheet", note());
    pools.release();
    EXPECT_NE(pools.getTexture(folder + "one.atf"), nullptr);
    EXPECT_EQ(pools.getTexture(folder + "two.atf"), nullptr);
    requests += pools.loadTexture(folder + "two.atf", note());
    waitFor(3);
    EXPECT_THAT(arrived, ElementsAre("one.atf", "two.atf", "two.atf"));  // the sheet came too late
    // Asking for a cached object with the mark keeps it from now on, although it was loaded
    // without.
    requests += pools.loadTexture(folder + "two.atf", note(), true);     // is there already
    pools.release();
    EXPECT_NE(pools.getTexture(folder + "two.atf"), nullptr);
    // Unlike release(), this also drops what was marked to be kept.
    pools.reset();
    EXPECT_EQ(pools.getTexture(folder + "one.atf"), nullptr);
}

// releaseLater() only starts a delay, and keep() calls it off. The texture survives 60,000 before
// keep() and 180,000 after it, but not 180,000 without it, so the delay ends somewhere between the
// two.
TEST_F(Cache, LetsGoWhenNoOtherBattleFollowsSoon) {
    constexpr i64 SOON = 60'000, LONG = 180'000;
    requests += pools.loadTexture(folder + "one.atf", note());
    waitFor(1);
    pools.releaseLater();
    clock().play(SOON);
    pools.keep();
    clock().play(LONG);
    EXPECT_NE(pools.getTexture(folder + "one.atf"), nullptr);
    pools.releaseLater();
    clock().play(LONG);
    EXPECT_EQ(pools.getTexture(folder + "one.atf"), nullptr);
}

// ---- lists

struct PreloadList : Cache {
    // Loads whatever files a test puts in and promises a settable number of units. The using line
    // makes the completion step public so that a test can call it a second time.
    struct List : PreloadBase {
        std::vector<std::pair<std::string, FileType>> files;
        i32 units = 10;
        i32 getLoadFileCount() const override { return units; }
        void loadResources() override {
            for (const auto& [path, type] : files)
                addLoadFile(path, type);
        }
        using PreloadBase::onLoadAllResourcesCompleted;
    };
    /// Like that of a map: its first file names the others.
    struct Growing : PreloadBase {
        std::string folder;
        int starts = 0;
        i32 getLoadFileCount() const override { return 5; }
        void loadResources() override {
            addLoadFile("map", [this] {
                // The first start fails inside the call. A retry starts the same function again,
                // and from then on it succeeds and adds two files.
                if (++starts == 1) return onLoadSingleFailed("map");
                // The additions are wrapped because files may report at once: "map" is done and a
                // cached sheet arrives before "late" has been added, and the list must not take
                // that moment for its end.
                listMore([this] {
                    loadFileSuccess("map");
                    addLoadFile(folder + "sheet", SPRITE_SHEET);
                    addLoadFile(folder + "late", SPRITE_SHEET);
                });
            });
        }
    };
    List list;
    std::vector<i32> units;
    int completed = 0;

    // loadMessage belongs to the class and not to a single list, so units and completed count for
    // list and for a Growing alike.
    PreloadList() {
        requests +=
            PreloadBase::loadMessage.UPDATE_PROGRESS.listen([this](i32 count) { units.push_back(count); });
        requests += PreloadBase::loadMessage.COMPLETE.listen([this] { ++completed; });
    }
    // Waits for a completion count above zero, so completed must be set back to 0 before loading
    // again.
    void load() {
        list.load();
        EXPECT_TRUE(turnUntil([&] { return completed > 0; }));
    }
};

TEST_F(PreloadList, TellsAsManyUnitsAsItPromises) {
    // No files at all: the 10 promised units are told in one go.
    load();
    EXPECT_THAT(units, ElementsAre(10));

    units.clear();
    completed = 0;
    list.reset();
    list.files = {{folder + "one.atf", PreloadBase::IMAGE},
                  {folder + "sheet", PreloadBase::SPRITE_SHEET},
                  {folder + "sheet.atf", PreloadBase::IMAGE},  // the same sheet
                  {folder + "good.anim", PreloadBase::SKELETON}};
    load();
    // The steps always add up to the promise: three steps of 1, then the rest, 10 - 3 = 7.
    EXPECT_THAT(units, ElementsAre(1, 1, 1, 7));

    units.clear();
    completed = 0;
    list.reset();
    // reset() leaves the files of this test list in place, so the same ones load again. Two steps
    // of 1 use up the 2 units and no rest follows.
    list.units = 2;
    load();  // all of it is in the cache
    EXPECT_THAT(units, ElementsAre(1, 1));
    // Completing a finished list again must tell nobody.
    list.onLoadAllResourcesCompleted();
    EXPECT_EQ(completed, 1);
}

TEST_F(PreloadList, IsNotHeldUpByMissingFiles) {
    list.files = {{folder + "none.atf", PreloadBase::IMAGE},
                  {folder + "bad.anim", PreloadBase::SKELETON},
                  {folder + "two.atf", PreloadBase::IMAGE}};
    load();
    // Two of the three files fail, yet the sum is still 10: one step of 1 and a rest of 9. The
    // missing ones are logged by path.
    EXPECT_THAT(units, ElementsAre(1, 9));
    EXPECT_THAT(CLog::infoList(), Contains("【未加载成功】" + folder + "none.atf"));
    EXPECT_THAT(CLog::infoList(), Contains("【未加载成功】" + folder + "bad.anim"));
}

TEST_F(PreloadList, GrowsAndAsksAgainForWhatIsMissing) {
    requests += pools.loadSpriteSheet(folder + "sheet", note());
    waitFor(1);  // reports inside the call from now on
    Growing growing;
    growing.folder = folder;
    growing.load();
    // No turn is needed, since "map" fails inside load(). The list completes all the same, tells
    // its 5 units and remembers what is missing.
    EXPECT_EQ(completed, 1);
    EXPECT_THAT(growing.missing(), ElementsAre("map"));
    EXPECT_THAT(units, ElementsAre(5));

    growing.retry();
    EXPECT_TRUE(turnUntil([&] { return completed == 2; }));
    EXPECT_THAT(growing.missing(), ElementsAre(folder + "late"));

    write("late.xml", *readFile(folder + "sheet.xml"));
    write("late.atf", *readFile(folder + "sheet.atf"));
    // Only "late" is started again, so starts stays at 2. The units were all told at the first
    // completion, and retries add none.
    growing.retry();
    EXPECT_TRUE(turnUntil([&] { return completed == 3; }));
    EXPECT_THAT(growing.missing(), IsEmpty());
    EXPECT_EQ(growing.starts, 2);
    EXPECT_THAT(units, ElementsAre(5));
}

TEST_F(PreloadList, HearsNothingAfterItsRelease) {
    list.files = {{folder + "one.atf", PreloadBase::IMAGE}};
    list.load();
    list.release();
    // Waiting for the same texture proves that its load has ended, so the silence of the released
    // list isn't just a matter of time.
    requests += pools.loadTexture(folder + "one.atf", note());
    waitFor(1);
    EXPECT_EQ(completed, 0);
    EXPECT_THAT(units, IsEmpty());
}

// ---- another quality

struct QualitySwitch : PreloadList {
    // Downloads nothing: the test sends its signals by hand. The constructor's argument is kept in
    // a static, so it can be read without the window.
    struct Window : CModalWindow, QualityDownload {
        explicit Window(bool extend = false) { withExtend = extend; }
        static inline bool withExtend = false;
    };
    std::shared_ptr<Stage> stage = Stage::make(100, 100);
    int switched = 0;

    QualitySwitch() {
        GlobalData::localResourceRootFolder = device().facts.dataFolder;
        ResourceTool::setResourceMode("HD");
        ResourceTool::resetResourceUrlPath();
        CWindowManager::getInstance().registerWindow(WindowId::UI_INGAME_DOWNLOAD,
                                                     windowType<Window>(WindowId::UI_INGAME_DOWNLOAD), stage);
        // A list without files completes without loading anything, so the switch needs no battle
        // resources.
        resourceNeeds().makeBattleLoadCommon = [] {
            auto common = std::make_unique<List>();
            common->units = 4;
            return common;
        };
    }
    // Gives null when no such window exists, which is how the tests see that it was closed.
    std::shared_ptr<Window> window() const {
        return std::dynamic_pointer_cast<Window>(
            CWindowManager::getInstance().getWindow(WindowId::UI_INGAME_DOWNLOAD));
    }
};

TEST_F(QualitySwitch, DownloadsWhatIsMissingOrStaysAsItWas) {
    SwitchResQualityProxy proxy;
    const auto complete = proxy.complete.listen([&] { ++switched; });
    std::string shown;
    requests += Send::getMessage(MsgType::COMMON_BEGIN_WAITTING,
                                 [&](const std::optional<std::string>& text) { shown = text.value_or(""); });
    // The mode is already HD, so completion is told inside the call.
    proxy.switchTo("HD");
    EXPECT_EQ(switched, 1);

    // Records are kept per mode: the mark set under HD is absent while LOW is being tried and back
    // after the return.
    ResLocalConfigTool::putPackNameToRecord("extendMark");
    proxy.switchTo("LOW");
    ASSERT_NE(window(), nullptr);
    EXPECT_TRUE(Window::withExtend);
    EXPECT_EQ(ResourceTool::getResourceMode(), "LOW");
    EXPECT_FALSE(ResLocalConfigTool::hasPackRecord("extendMark"));
    // Closing the window early restores the old mode and tells no completion.
    window()->windowClose.send();  // the player has had enough
    EXPECT_EQ(window(), nullptr);
    EXPECT_EQ(ResourceTool::getResourceMode(), "HD");
    EXPECT_TRUE(ResLocalConfigTool::hasPackRecord("extendMark"));
    EXPECT_EQ(switched, 1);

    proxy.switchTo("LOW");
    // Written as a finished download would leave them. They must be there before complete is sent,
    // since the switch goes on from that signal.
    ResLocalConfigTool::putPackNameToRecord("resPublic");
    ResLocalConfigTool::putPackNameToRecord("extendMark");
    window()->complete.send();
    EXPECT_EQ(window(), nullptr);
    EXPECT_EQ(switched, 2);
    EXPECT_THAT(shown, HasSubstr("100.00%"));
    EXPECT_EQ(ResourceTool::getResourceMode(), "LOW");
    EXPECT_TRUE(GlobalData::isLowRAMMode);

    proxy.switchTo("HD");
    EXPECT_EQ(switched, 3);
    EXPECT_EQ(ResourceTool::getResourceMode(), "HD");
}

}  // namespace
}  // namespace kv
