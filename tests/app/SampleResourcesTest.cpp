/*
 * Runs the client's resource download against the practice server in both qualities and checks
 * what ends up on the disk. One test goes the whole way in a fixed order: start-up files, first
 * installation, update, extension, and then a return to the first quality. Each step builds on the
 * files that the one before has left, so the steps can't be reordered. The helpers turn the
 * client's events into plain calls by stepping the run until the closing event arrives.
 */
#include <filesystem>
#include <gtest/gtest.h>
#include <pugixml.hpp>

#include "app/GameRun.h"
#include "app/features/Features.h"
#include "core/GameDefine.h"
#include "core/GlobalData.h"
#include "player/tables/MapTables.h"
#include "resources/start/ResourceTool.h"
#include "resources/start/StartUpFiles.h"
#include "resources/update/ResLocalConfigTool.h"
#include "resources/update/ResourceCheckProxy.h"

namespace kv {
namespace {

/// A player's device on its first days, with the resources that the practice server hands out.
struct SampleResources : testing::Test {
    GameRun run{{.isDevelopment = false}};
    std::vector<Feature> features = plugInFeatures();

    // The members are built before this body, so the run already exists when the device is asked
    // for its folder.
    SampleResources() { GlobalData::localResourceRootFolder = device().facts.dataFolder; }

    void readStartUpFiles() {
        bool isRead = false;
        StartUpFiles files;
        // Listening starts before loading, so a completion that comes during the call itself isn't
        // missed.
        const auto end = files.complete.listen([&] { isRead = true; });
        files.loadLocalConfig();
        EXPECT_TRUE(run.until([&] { return isRead; }));
    }
    /// Returns the kind of download; "" when there was none.
    std::string update(bool withExtend = false) {
        std::string type;
        bool isOver = false;
        ResourceCheckProxy check;
        check.isLoadExtend = withExtend;
        Subscriptions subscriptions;
        // The kind is noted before the download begins. It stays "" if this event doesn't come
        // before COMPLETE.
        subscriptions += check.INIT_COMPLETE.listen([&] {
            type = check.downloadType();
            check.beginLoad();
        });
        subscriptions += check.COMPLETE.listen([&](bool) { isOver = true; });
        check.initLoad();
        EXPECT_TRUE(run.until([&] { return isOver; }));
        EXPECT_FALSE(check.hasFailed());
        return type;
    }
    static void choose(const std::string& quality) {
        ResourceTool::setResourceMode(quality);
        ResourceTool::resetResourceUrlPath();
    }

    /// Puts a file there that the newest update takes away.
    std::string addOldFile() {
        const std::string file = "zh_CN/packs/old",
                          updates = "/" + GlobalData::localResourceMode + "/UpdatePacker/";
        std::string newest;
        for (const auto& version :
             std::filesystem::directory_iterator(KV_SOURCE_DIR "/build/server" + updates))
            newest = std::max(newest, version.path().filename().string());
        // The handler holds its own copy of the file name, since it is called after this function
        // has returned.
        run.server.http().serve("/resources" + updates + newest + "/deleteConfig.xml", [=](const auto&) {
            return "<root><files><file value='" + file + "'/></files></root>";
        });
        const std::string path = ResLocalConfigTool::records().folder() + file;
        EXPECT_TRUE(writeFile(path, "old"));
        return path;
    }
    /// How wide the first picture of a sheet is drawn.
    static double widthIn(const std::string& sheet) {
        // The width is divided by the density of the sheet, so that qualities can be compared: 200
        // at density 2 and 100 at density 1 both give 100.
        pugi::xml_document description;
        EXPECT_TRUE(description.load_file((sheet + ".xml").c_str()));
        const auto root = description.child("sheet");
        return root.child("picture").attribute("width").as_double() / root.attribute("density").as_double();
    }
    /// Files of the application package that were not installed, or are others in this quality.
    static std::vector<std::string> differences() {
        std::vector<std::string> paths;
        const std::string package = KV_SOURCE_DIR "/build/app/res/zh_CN/";
        for (const auto& file : std::filesystem::recursive_directory_iterator(package)) {
            const std::string path = file.path().string().substr(package.size());
            // Directories have no content to compare, and the xml folder is left out on purpose.
            if (file.is_directory() || path.starts_with("xml/")) continue;
            if (readFile(ResPath::RES_PATH + path) != readFile(file.path())) paths.push_back(path);
        }
        return paths;
    }
};

TEST_F(SampleResources, AreInstalledUpdatedAndExtended) {
    readStartUpFiles();
    EXPECT_FALSE(MapTempletData::getAllTemplet().empty());

    // HD comes first and NOR second, so the return to HD after the loop meets files already
    // installed and has nothing to load.
    for (const char* quality : {GameDefine::RES_MODE_HD, GameDefine::RES_MODE_NOR}) {
        choose(quality);
        // With the last update hidden the device installs an older state, which leaves something
        // for the second visit to fetch.
        run.server.options().hidesLastUpdate = true;
        EXPECT_EQ(update(), DownloadType::INIT);
        const std::string first = ResLocalConfigTool::resourceVersionNum();

        run.server.options().hidesLastUpdate = false;
        // The file is planted after the installation and before the update whose delete list names
        // it.
        const std::string oldFile = addOldFile();
        EXPECT_EQ(update(), DownloadType::UPDATE);
        EXPECT_GT(ResLocalConfigTool::resourceVersionNum(), first);
        EXPECT_FALSE(fileLength(oldFile));
        // The extension counts as a first load of its own, so INIT comes back once more; the
        // repeated call finds nothing.
        EXPECT_EQ(update(true), DownloadType::INIT);
        EXPECT_EQ(update(true), "");
        EXPECT_EQ(widthIn(ResPath::RES_PATH + "tank/body/popgun"),
                  widthIn(KV_SOURCE_DIR "/build/app/res/zh_CN/tank/body/popgun"));
    }
    choose(GameDefine::RES_MODE_HD);
    EXPECT_EQ(update(true), "");
    EXPECT_EQ(differences(), std::vector<std::string>());
}

}  // namespace
}  // namespace kv
