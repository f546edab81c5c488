/*
 * Checks the download of resource groups from a local server, the listing and copying of folders,
 * and the cutting of a picture into cells. For a group, the manager first fetches the tables and
 * reports the size, and only then does a test call startLoad() to get the packs. Waiting goes
 * through playUntil(), which turns the loop and moves the game clock along with real time. The
 * results are then read from the disk, from the server's list of requests or from the signals
 * told.
 */
#include <gmock/gmock.h>

#include "core/LoadProgressStruct.h"
#include "core/Send.h"
#include "platform/display/Pixels.h"
#include "resources/files/CopyFileManager.h"
#include "resources/files/FileTool.h"
#include "resources/groups/ResourceItemDownloadManager.h"
#include "resources/load/MergeImagesURLLoader.h"
#include "resources/support/SmallWorld.h"
#include "support/TurnUntil.h"

namespace kv {
namespace {

using testing::ElementsAre;
using testing::SizeIs;

/// Packs are unpacked as frames pass. These come no faster than on a screen: the server is a thread of its
/// own.
bool playUntil(const std::function<bool()>& condition) {
    using namespace std::chrono;
    auto last = steady_clock::now();
    return turnUntil([&] {
        const auto passed = duration_cast<milliseconds>(steady_clock::now() - last);
        // Adds the whole milliseconds instead of setting the time anew, so that fractions aren't
        // lost from turn to turn.
        last += passed;
        // A turn moves the clock by 48 at most: after a pause of 200 ms the other 152 are dropped
        // rather than made up for.
        clock().advance(std::min<i64>(passed.count(), 48));
        return condition();
    });
}

struct ResourceGroup : testing::Test, SmallWorld {
    ResourceDownloadTemplateStruct group{.id = 7, .fileList = {"301", "302"}};

    ResourceGroup() {
        // The first pack has its files below build/, which must not appear in the unpacked path.
        // The second also holds an entry that leads out of the folder.
        server.serve("HD/first", packOf({{"build/res/zh_CN/a.txt", "1"}}));
        server.serve("HD/second", packOf({{"res/zh_CN/b.txt", "2"}, {"../../out.txt", "3"}}));
        // Table 301 also lists a path outside the folder, and both tables list "first". The
        // expected size is 100 + 50 = 150, so the outside entry's 9 isn't counted and the shared
        // pack counts once.
        const std::string first = "<f><path>first</path><size>100</size></f>";
        const std::string outside = "<f><path>../../../first</path><size>9</size></f>";
        server.serve("HD/InstallPacker/PackerTable/301", "<a><b><c>" + outside + first + "</c></b></a>");
        server.serve("HD/InstallPacker/PackerTable/302",
                     "<a><b><c>" + first + "<f><path>second</path><size>50</size></f></c></b></a>");
    }
    /// Downloads the group, and returns its size.
    u32 download() {
        ResourceItemDownloadManager manager(group);
        bool isSized = false, isComplete = false;
        Subscriptions subscriptions;
        // This message goes to everyone, so the listener checks the group's id. Subscribing after
        // the manager was built is early enough, because the size depends on tables that the
        // server has yet to send.
        subscriptions += Send::getMessage(
            MsgType::RESOURCE_DOWNLOAD_SIZE,
            [&](const ResourceItemDownloadManager& one) { isSized = one.templateId() == 7; });
        subscriptions += manager.complete.listen([&] { isComplete = true; });
        EXPECT_TRUE(playUntil([&] { return isSized; }));
        manager.startLoad();
        EXPECT_TRUE(playUntil([&] { return isComplete; }));
        EXPECT_EQ(manager.percent(), 100);
        return manager.size();
    }
};

TEST_F(ResourceGroup, DownloadsItsPacksOnce) {
    EXPECT_EQ(download(), 150u);
    const std::string folder = GlobalData::localResourceFolderName;
    EXPECT_EQ(readFile(folder + "res/zh_CN/a.txt"), "1");
    EXPECT_EQ(readFile(folder + "res/zh_CN/b.txt"), "2");
    // The pack itself must not stay behind once it's unpacked.
    EXPECT_FALSE(fileLength(folder + "first"));
    EXPECT_TRUE(ResourceDownloadModel::haveFile("301") && ResourceDownloadModel::haveFile("302"));
    // Empties the server's list, so that only requests of the second download are counted. With
    // both files recorded as present, no pack is fetched again.
    server.takeRequests();
    download();
    EXPECT_THAT(server.takeRequests(), SizeIs(2));  // the tables
}

TEST_F(ResourceGroup, IsNotInstalledWhenTheDiskRefusesAFile) {
    const std::string file = GlobalData::localResourceFolderName + "res/zh_CN/a.txt";
    // Creates a folder with the very name of the file to be unpacked, so writing that file must
    // fail.
    EXPECT_TRUE(writeFile(file + "/in the way", ""));
    ResourceItemDownloadManager manager(group);
    bool isSized = false, hasFailed = false, isComplete = false;
    Subscriptions subscriptions;
    subscriptions += Send::getMessage(MsgType::RESOURCE_DOWNLOAD_SIZE, [&] { isSized = true; });
    subscriptions += Send::getMessage(MsgType::LOAD_PACK_FAIL, [&] { hasFailed = true; });
    subscriptions += manager.complete.listen([&] { isComplete = true; });
    EXPECT_TRUE(playUntil([&] { return isSized; }));
    manager.startLoad();
    // Also ends on a completion, so a wrong success fails the next check instead of running into
    // the time limit.
    EXPECT_TRUE(playUntil([&] { return hasFailed || isComplete; }));
    EXPECT_TRUE(hasFailed);
    EXPECT_FALSE(ResourceDownloadModel::haveFile("301"));

    EXPECT_TRUE(removePath(file));
    // The same manager can start again after a failure. Had 301 been recorded as present, the file
    // would still be missing now.
    manager.startLoad();
    EXPECT_TRUE(playUntil([&] { return isComplete; }));
    EXPECT_EQ(readFile(file), "1");
}

struct FolderTools : testing::Test {
    const std::string folder = device().facts.dataFolder + "/";
    FolderTools() {
        // Each file contains its own relative name, so a copy can be told from the others by its
        // content.
        for (const char* file :
             {"from/a.xml", "from/in/b.dat", "from/in/c.da", "from/.svn/d.dat", "from/plain"})
            EXPECT_TRUE(writeFile(folder + file, file));
    }
};

TEST_F(FolderTools, FilesAreListedByTheirExtensions) {
    // c.da also counts as a match for ".dat", whereas plain, without an extension, does not. With
    // the last argument true the selection is reversed, and files below .svn stay out of both
    // lists.
    EXPECT_THAT(FileTool::getFilesInFolder(folder + "from", ".dat"),
                ElementsAre(folder + "from/in/b.dat", folder + "from/in/c.da"));
    EXPECT_THAT(FileTool::getFilesInFolder(folder + "from", ".dat", true),
                ElementsAre(folder + "from/a.xml", folder + "from/plain"));
    EXPECT_THAT(ErgodicFolderManager().ergodicFolder(folder + "from", true),
                ElementsAre(folder + "from/a.xml"));
}

TEST_F(FolderTools, FoldersAreCopied) {
    CopyFileManager copier(folder + "from");
    int files = 0;
    bool isComplete = false;
    Subscriptions subscriptions;
    subscriptions += copier.progress.listen([&] { ++files; });
    subscriptions += copier.complete.listen([&] { isComplete = true; });
    copier.copyTo(folder + "to");
    EXPECT_TRUE(playUntil([&] { return isComplete; }));
    // Five files were written, but the one below .svn isn't copied.
    EXPECT_EQ(files, 4);
    EXPECT_EQ(readFile(folder + "to/in/b.dat"), "from/in/b.dat");
}

TEST_F(FolderTools, PicturesAreCutIntoCells) {
    savePicture({10, 5, std::vector<u8>(10 * 5 * 4, 9)}, folder + "digits.png");
    MergeImagesURLLoader loader;
    // Successes add 1 and failures 10, so one number tells both: two successes and then a failure
    // make 12.
    int told = 0;
    Subscriptions subscriptions;
    subscriptions += loader.loadComplete.listen([&] { ++told; });
    subscriptions += loader.loadFail.listen([&] { told += 10; });
    loader.load(folder + "digits.png", 3, 2);
    EXPECT_TRUE(playUntil([&] { return told == 1; }));
    EXPECT_THAT(loader.bitmapDataList(), SizeIs(6));
    loader.loadUnknowSizeImage(folder + "digits.png", 4, 1);
    EXPECT_TRUE(playUntil([&] { return told == 2; }));
    // The second cut replaces the first list of 6 cells instead of adding to it.
    EXPECT_THAT(loader.bitmapDataList(), SizeIs(5));
    // An XML file is no picture, so this load has to end in loadFail.
    loader.load(folder + "from/a.xml", 3, 2);
    EXPECT_TRUE(playUntil([&] { return told == 12; }));
}

}  // namespace
}  // namespace kv
