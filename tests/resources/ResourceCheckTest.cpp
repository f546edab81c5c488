/*
 * Plays whole starts of the game against a small server and compares the installed files, the
 * recorded version and the requests with what should be there. A start runs ResourceCheckProxy
 * from initLoad() to COMPLETE, in this process or, for the tests of interrupted starts, in a
 * forked one. The fixture offers two packs and version 1.0.0, and `all` holds the files expected
 * on the device, so a test that changes the offer changes `all` as well. What one start leaves on
 * the disk is what the next one finds, so the order of starts within a test matters.
 */
#include <gmock/gmock.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include "core/CLog.h"
#include "core/Send.h"
#include "resources/ResourceNeeds.h"
#include "resources/support/SmallWorld.h"
#include "resources/update/ResLocalConfigTool.h"
#include "resources/update/ResourceCheckProxy.h"
#include "support/TurnUntil.h"

namespace kv {
namespace {

using testing::Contains;
using testing::Each;
using testing::HasSubstr;
using testing::Not;
using testing::SizeIs;

/// Plays a start of the game up to the end of the resource check.
struct ResourceCheck : testing::Test, SmallWorld {
    struct Start {
        std::string type;  ///< of the download; "" when there was none
        bool isOver = false, hasFailed = false;
        f64 progress = 0;
    };
    // The listeners are attached before initLoad(), and INIT_COMPLETE leads on to beginLoad() even
    // when there is nothing to download. The proxy lives only as long as this call, so a second
    // call has to rely on what was written to the disk.
    static Start start(bool withExtend = false) {
        Start told;
        ResourceCheckProxy check;
        check.isLoadExtend = withExtend;
        Subscriptions subscriptions;
        subscriptions += check.INIT_COMPLETE.listen([&] {
            told.type = check.downloadType();
            check.beginLoad();
        });
        subscriptions += check.PROGRESS.listen([&](f64 percent) { told.progress = percent; });
        subscriptions += check.COMPLETE.listen([&](bool hadNothingToDo) {
            // COMPLETE has to agree with the type told earlier: no type means that there was
            // nothing to do.
            EXPECT_EQ(hadNothingToDo, told.type.empty());
            told.isOver = true;
            told.hasFailed = check.hasFailed();
        });
        check.initLoad();
        EXPECT_TRUE(turnUntil([&] { return told.isOver; }));
        return told;
    }
    // The log is printed only for a failed test.
    ~ResourceCheck() override {
        if (HasFailure())
            for (const auto& line : CLog::infoList())
                std::cerr << line << '\n';
    }
    static std::string version() { return ResLocalConfigTool::resourceVersionNum(); }

    // The sizes matter to the tests below: 2,170,000 bytes of content in the first pack and
    // 905,000 in the second decide the progress texts, the places where a line is cut and the file
    // size limits.
    const Files common{{"zh_CN/a.txt", content(70'000, 1)}, {"zh_CN/ui/b.png", content(2'100'000, 2)}};
    const Files tanks{{"zh_CN/tank/c.atf", content(900'000, 3)}, {"zh_CN/tank/old.atf", content(5'000, 4)}};
    Files all{common};

    ResourceCheck() {
        all.insert(tanks.begin(), tanks.end());
        addPack("resPublic", common);
        addPack("tankPublic", tanks);
        addVersion("1.0.0");
    }
};

TEST_F(ResourceCheck, InstallsOnceAndStartsAtOnceAfterwards) {
    const Start first = start();
    EXPECT_EQ(first.type, DownloadType::INIT);
    EXPECT_FALSE(first.hasFailed);
    EXPECT_DOUBLE_EQ(first.progress, 100);
    EXPECT_EQ(installed(), summary(all));
    EXPECT_EQ(version(), "1.0.0");

    // Empties the list, so that only the requests of the second start are counted.
    server.takeRequests();
    EXPECT_EQ(start().type, "");
    EXPECT_THAT(server.takeRequests(), SizeIs(2));  // the two lists
}

TEST_F(ResourceCheck, TellsOfEachStepInALineOfText) {
    std::vector<std::string> tips;
    Subscriptions bus;
    for (const auto& message : {MsgType::UPDATE_DOWN_LOAD_PROGRESS_TIP, MsgType::UPDATE_EXPEND_PROGRESS_TIP})
        bus += Send::getMessage(message, [&](const std::string& text) { tips.push_back(text); });
    start();
    EXPECT_THAT(tips, Contains("下载资源包1  [2.07M/2.07M]"));
    EXPECT_THAT(tips, Contains("下载资源包2  [883K/883K]"));
    EXPECT_EQ(tips.back(), "解压资源包2  100.00%");
    // Up to 1,048,576 bytes the text gives whole K, cut off and not rounded: 5000 / 1024 = 4.88
    // becomes 4K. Above that it gives M with two decimals, where a tie goes up: 1,179,648 /
    // 1,048,576 = 1.125 becomes 1.13M.
    for (const auto& [bytes, text] :
         {std::pair(0, "0K"), {5000, "4K"}, {1'048'576, "1024K"}, {1'048'577, "1.00M"}, {1'179'648, "1.13M"}})
        EXPECT_EQ(ResPackLoadAndExpProxy::sizeText(bytes), text);
}

TEST_F(ResourceCheck, ADeadLineIsFoundOutTwiceOnly) {
    // Nothing is expected to listen on this port, so each attempt fails at once.
    GlobalData::serverInstallPackerPath = "http://127.0.0.1:1/";
    ResPackLoadAndExpProxy install;
    bool isOver = false;
    const auto end = install.COMPLETE.listen([&] { isOver = true; });
    install.downloadPacks({"map1", "map2", "map3", "map4"});
    EXPECT_TRUE(turnUntil([&] { return isOver; }));
    // All four packs are reported as failed, but the log names map2 and not map3: after two
    // failures the others are given up, and COMPLETE still comes.
    EXPECT_THAT(install.failedPacks(), testing::ElementsAre("map1", "map2", "map3", "map4"));
    EXPECT_THAT(CLog::infoList(), Contains(HasSubstr("map2")));
    EXPECT_THAT(CLog::infoList(), Not(Contains(HasSubstr("map3"))));
}

TEST_F(ResourceCheck, UpdatesReplaceAddAndDelete) {
    start();
    addVersion("1.0.1", {{"zh_CN/a.txt", "older"}, {"zh_CN/new.txt", "1"}}, "zh_CN/tank/old.atf");
    // Both updates hold a.txt, so they must be applied in the order of their versions for "newer"
    // to win. The path to delete leads three folders up from the resources to the file written
    // below, which has to survive.
    addVersion("1.0.2", {{"zh_CN/a.txt", "newer"}}, "../../../ResMode.cub");
    EXPECT_TRUE(writeFile(device().facts.dataFolder + "/ResMode.cub", "HD"));

    EXPECT_EQ(start().type, DownloadType::UPDATE);
    all["zh_CN/a.txt"] = "newer";
    all["zh_CN/new.txt"] = "1";
    all.erase("zh_CN/tank/old.atf");
    EXPECT_EQ(installed(), summary(all));
    EXPECT_EQ(version(), "1.0.2");
    EXPECT_EQ(readFile(device().facts.dataFolder + "/ResMode.cub"), "HD");
    EXPECT_EQ(start().type, "");
}

TEST_F(ResourceCheck, ExtensionComesWhenItIsWanted) {
    // Only map 30 gets a pack. Map 2011 has none, which must not keep the extension from counting
    // as loaded.
    resourceNeeds().allMapIds = [] { return std::vector<u32>{2011, 30}; };
    const Files map{{"zh_CN/map/30.map", content(3000, 5)}};
    addPack("map30", map);
    start();
    EXPECT_EQ(installed(), summary(all));
    EXPECT_FALSE(ResLocalConfigTool::isLoadedByQuality("HD", true));

    // The type is INIT although the basic packs are installed, since the extension's pack is here
    // for the first time.
    EXPECT_EQ(start(true).type, DownloadType::INIT);
    all.insert(map.begin(), map.end());
    EXPECT_EQ(installed(), summary(all));
    EXPECT_TRUE(ResLocalConfigTool::isLoadedByQuality("HD", true));
    EXPECT_EQ(start(true).type, "");
}

TEST_F(ResourceCheck, WithoutTheServersListsNothingIsRecorded) {
    // Kept as a copy, because serveOnly() replaces what the server offers.
    const Files served = server.files();
    server.serveOnly({});
    EXPECT_TRUE(start().hasFailed);
    EXPECT_EQ(version(), "0.0.0");
    server.serveOnly(served);
    // One missing list is enough to fail, and the version must stay 0.0.0, or a later start could
    // take the installation for finished.
    server.withdraw("HD/InstallPacker/packSizeInfo.xml");
    EXPECT_TRUE(start().hasFailed);
    EXPECT_EQ(version(), "0.0.0");

    server.serveOnly(served);
    start();
    // Once everything is installed, an unreachable list is no reason to download or to lose the
    // recorded version.
    server.serveOnly({});
    EXPECT_EQ(start().type, "");
    EXPECT_EQ(version(), "1.0.0");
}

TEST_F(ResourceCheck, ChangedFilesAreRepairedAndNothingElse) {
    start();
    addVersion("1.0.1", {{"zh_CN/a.txt", "from the update"}});
    start();
    all["zh_CN/a.txt"] = "from the update";
    ASSERT_EQ(installed(), summary(all));

    // Names the pack that has to bring each file back. For a.txt that is the update and not
    // resPublic, which holds an older a.txt.
    const struct {
        std::string file, pack;
    } CASES[] = {{"zh_CN/a.txt", "up1.0.1/update"},
                 {"zh_CN/ui/b.png", "InstallPacker/resPublic"},
                 {"zh_CN/tank/old.atf", "InstallPacker/tankPublic"}};
    for (const auto& [file, pack] : CASES)
        for (const char* damage : {"a byte", "the end", "all"}) {
            const std::string path = GlobalData::localResourceFolderName + "res/" + file;
            std::string bytes = *readFile(path);
            // The flipped bit keeps the length, so comparing sizes would not find the first kind
            // of damage. The second kind also loses the last byte, and the third removes the file.
            bytes[bytes.size() / 2] ^= 1;
            if (damage == std::string("the end")) bytes.pop_back();
            const bool isGone = damage == std::string("all");
            EXPECT_TRUE(isGone ? removePath(path) : writeFile(path, bytes));

            server.takeRequests();
            EXPECT_EQ(start().type, DownloadType::UPDATE) << file << damage;
            EXPECT_EQ(installed(), summary(all)) << file << damage;
            auto requests = server.takeRequests();
            // The first two requests are for the lists; the others must all be for the pack that
            // holds the damaged file.
            requests.erase(requests.begin(), requests.begin() + 2);
            EXPECT_THAT(requests, Each(HasSubstr(pack))) << file << damage;
            EXPECT_EQ(start().type, "") << file << damage;
        }
}

TEST_F(ResourceCheck, DamagedRecordsCostNoDownloadAndHideNothing) {
    start();
    const std::string folder = GlobalData::localResourceFolderName + "res/";
    for (const char* record : RECORDS)
        for (const char* damage : {"a byte", "the end", "all"}) {
            std::string bytes = *readFile(folder + record);
            // The three kinds of damage are a flipped bit near the end, a record cut to four bytes
            // and a missing record. After each of them the start has to restore version and packs
            // from the files themselves, without a download.
            bytes[bytes.size() - 2] ^= 1;
            if (damage == std::string("the end")) bytes.resize(4);
            const bool isGone = damage == std::string("all");
            EXPECT_TRUE(isGone ? removePath(folder + record) : writeFile(folder + record, bytes));
            EXPECT_EQ(start().type, "") << record << damage;
            EXPECT_EQ(version(), "1.0.0") << record << damage;
            EXPECT_TRUE(ResLocalConfigTool::isLoadedByQuality("HD", false)) << record << damage;

            // Damages a file right after the record was restored, to show that the new record does
            // not cover up a changed file.
            EXPECT_TRUE(writeFile(folder + "zh_CN/a.txt", "damaged"));
            EXPECT_EQ(start().type, DownloadType::UPDATE) << record << damage;
            EXPECT_EQ(installed(), summary(all)) << record << damage;
        }
    // This record is written properly but also lists an empty name, a folder and paths that lead
    // elsewhere. They must neither start a download nor cost any file.
    EXPECT_TRUE(writeRecord(folder + "packsRecord", ",resPublic,zh_CN,..,../res,/,tankPublic,"));
    EXPECT_EQ(start().type, "");
    EXPECT_EQ(installed(), summary(all));
}

TEST_F(ResourceCheck, DamageIsFoundAlsoWhenSomethingElseCameSince) {
    start();
    const std::string folder = GlobalData::localResourceFolderName + "res/";
    EXPECT_TRUE(writeFile(folder + "zh_CN/a.txt", std::string(70'000, 'x')));
    // Writes the file record again after the damage. The damaged file keeps its 70,000 bytes and
    // is now older than the record, so neither size nor age gives it away.
    EXPECT_TRUE(InstalledFiles::read(folder).write(folder));
    EXPECT_EQ(start().type, DownloadType::UPDATE);
    EXPECT_EQ(installed(), summary(all));
}

TEST_F(ResourceCheck, ADamagedVersionSkipsNoUpdate) {
    start();
    int number = 0;
    for (const char* damaged : {"", "1.0.x"}) {
        const std::string newest = "1.0." + std::to_string(++number);
        all["zh_CN/a.txt"] = newest;
        addVersion(newest, {{"zh_CN/a.txt", newest}});
        // A version that can't be read must not pass for the newest one. In the first round it is
        // empty while 1.0.1 is offered, in the second it is "1.0.x" while 1.0.2 is offered.
        EXPECT_TRUE(ResLocalConfigTool::records().setVersion(damaged));
        // Two starts are granted to get there; only the state after both is compared.
        start();
        start();
        EXPECT_EQ(installed(), summary(all));
        EXPECT_EQ(version(), newest);
    }
}

TEST_F(ResourceCheck, BadPacksAreLeftOutAndStayWanted) {
    const std::string good = server.files().at("HD/InstallPacker/tankPublic");
    std::string changed = good;
    changed[1000] ^= 1;
    // One flipped bit, a pack cut short, bytes that are no pack at all, and a whole pack with
    // something after its end. The good pack of the other files must be installed all the same,
    // while the version waits until both are in.
    for (const std::string& bad : {changed, good.substr(0, 5000), std::string(330, 'x'), good + "more"}) {
        // Each round begins without any installed files, so the good pack of the round before
        // can't help.
        ResLocalConfigTool::deleteFile(GlobalData::localResourceFolderName);
        server.serve("HD/InstallPacker/tankPublic", bad);
        EXPECT_TRUE(start().hasFailed);
        EXPECT_EQ(installed(), summary(common));
        EXPECT_EQ(version(), "0.0.0");
        server.serve("HD/InstallPacker/tankPublic", good);
        EXPECT_FALSE(start().hasFailed);
        EXPECT_EQ(installed(), summary(all));
        EXPECT_EQ(version(), "1.0.0");
    }
}

TEST_F(ResourceCheck, UpdatesDuringTheFirstInstallationAreNotMissed) {
    const std::string tankPack = server.files().at("HD/InstallPacker/tankPublic");
    server.withdraw("HD/InstallPacker/tankPublic");
    EXPECT_TRUE(start().hasFailed);
    server.serve("HD/InstallPacker/tankPublic", tankPack);
    addVersion("1.0.1", {{"zh_CN/a.txt", "newer"}});
    // This start completes the first installation and must record 1.0.0. If it recorded 1.0.1, the
    // next start would find nothing to do and a.txt would stay old.
    EXPECT_EQ(start().type, DownloadType::INIT);
    EXPECT_EQ(start().type, DownloadType::UPDATE);
    all["zh_CN/a.txt"] = "newer";
    EXPECT_EQ(installed(), summary(all));
    EXPECT_EQ(version(), "1.0.1");
}

TEST_F(ResourceCheck, LeftDownloadsDoNoHarm) {
    // A pack is downloaded to a file of its own name in the resource folder, so a leftover there
    // looks like a download to go on with.
    const std::string download = GlobalData::localResourceFolderName + "res/resPublic";
    EXPECT_TRUE(writeFile(download, std::string(5000, 'x')));  // of an older pack
    EXPECT_FALSE(start().hasFailed);
    EXPECT_EQ(installed(), summary(all));
    // The packs are installed by now, so a leftover of this name must not bring on another
    // download.
    EXPECT_TRUE(writeFile(download, "unpacked already"));
    EXPECT_EQ(start().type, "");
    EXPECT_EQ(installed(), summary(all));
}

TEST_F(ResourceCheck, NothingLeavesThePackFolder) {
    std::string pack = packOf({{"zh_CN/fine.txt", "fine"}});
    const std::string outside = device().facts.dataFolder + "/out.txt";
    // The paths climb out of the folder, are absolute, use Windows separators or would overwrite
    // the records that the check relies on. They are skipped without failing the pack, so fine.txt
    // is still installed.
    for (const std::string& path :
         {std::string("../out.txt"), std::string("zh_CN/../../out.txt"), outside, std::string("C:\\out.txt"),
          std::string("..\\out.txt"), std::string("versionRecord"), std::string("x/../packsRecord"),
          std::string("filesRecord")})
        pack += std::string{'\0', static_cast<char>(path.size())} + path + std::string("\0\0\0\3out", 7);
    server.serve("HD/InstallPacker/mapPublic", pack);
    addPackSize("mapPublic", pack);
    EXPECT_FALSE(start().hasFailed);
    all["zh_CN/fine.txt"] = "fine";
    EXPECT_EQ(installed(), summary(all));
    EXPECT_EQ(version(), "1.0.0");
    EXPECT_FALSE(fileLength(GlobalData::localResourceFolderName + "out.txt"));
    EXPECT_FALSE(fileLength(outside));
}

// The plug is pulled. Each start is a process of its own; this one only serves, and looks at what is left.

struct PulledPlug : ResourceCheck {
    /// Starts the game in another process, which `prepare` may make life hard for.
    template <class Prepare>
    static pid_t startElsewhere(Prepare prepare) {
        // The child gets a copy of the fixture, and `prepare` runs in the child alone, so its
        // limits don't reach this process or later starts.
        const pid_t game = fork();
        if (game != 0) return game;
        prepare();
        const Start told = start();
        // _exit() runs no destructors, so the child can't tear down the fixture that this process
        // still uses.
        _exit(told.isOver && !told.hasFailed ? 0 : 1);
    }
    static pid_t startElsewhere() {
        return startElsewhere([] {});
    }
    // Returns the raw status: 0 only for a start that ended well, and something else for a failed
    // or killed one. Waiting also makes sure that the child writes nothing more when the files are
    // looked at.
    static int waitFor(pid_t game) {
        int status = 0;
        waitpid(game, &status, 0);
        return status;
    }

    /// What is recorded as installed is there and whole.
    void expectHonestRecords(const std::string& when) {
        const Files present = installed();
        for (const auto& [pack, files] : {std::pair("resPublic", common), {"tankPublic", tanks}}) {
            if (!ResLocalConfigTool::hasPackRecord(pack)) continue;
            for (const auto& file : summary(files))
                EXPECT_THAT(present, Contains(file)) << pack << when;
        }
        if (version() == "1.0.0") {
            EXPECT_EQ(present, summary(all)) << when;
        }
    }
    /// The next start asks for what is missing, and not for what came before.
    void expectRepair(const std::string& when) {
        // Each unrecorded pack counts with its size on the server less what was already downloaded
        // of it.
        i64 missing = 0;
        for (const char* pack : {"resPublic", "tankPublic"})
            if (!ResLocalConfigTool::hasPackRecord(pack))
                missing +=
                    static_cast<i64>(server.files().at(std::string("HD/InstallPacker/") + pack).size()) -
                    fileLength(GlobalData::localResourceFolderName + "res/" + pack).value_or(0);
        server.takeRequests();
        EXPECT_EQ(waitFor(startElsewhere()), 0) << when;
        EXPECT_EQ(installed(), summary(all)) << when;
        EXPECT_EQ(version(), "1.0.0") << when;
        i64 asked = 0;
        // Adds up the ranges: bytes=0-1024000 counts 1,024,001. The last range of a file ends at
        // its length, one past the last byte, so each pack may count one too many; the tolerance
        // of 4 covers that.
        for (const auto& request : server.takeRequests())
            if (const auto range = request.find("bytes="); range != std::string::npos) {
                const auto dash = request.find('-', range);
                asked += std::stoll(request.substr(dash + 1)) - std::stoll(request.substr(range + 6));
                // The last byte is asked for too, but for the end of the file.
                asked += 1;
            }
        EXPECT_NEAR(f64(asked), f64(missing), 4) << when;
    }
    static void beginAnew() { ResLocalConfigTool::deleteFile(GlobalData::localResourceRootFolder + "/HD"); }
};

TEST_F(PulledPlug, LineIsCut) {
    // The line is cut during the lists, within either pack or not at all: 5,000,000 is more than
    // the packs hold. The start may therefore fail or succeed, and its status is not looked at.
    for (const i64 bytes : {0, 100, 400, 20'000, 800'000, 1'700'000, 2'500'000, 3'400'000, 5'000'000}) {
        const std::string when = fmt::format(" after {} bytes", bytes);
        beginAnew();
        server.bytesLeft = bytes;
        waitFor(startElsewhere());
        expectHonestRecords(when);
        server.bytesLeft = FileServer::UNLIMITED;
        expectRepair(when);
    }
}

TEST_F(PulledPlug, ProcessEnds) {
    for (int milliseconds = 2; milliseconds <= 100; milliseconds += 7) {
        const std::string when = fmt::format(" after {} ms", milliseconds);
        beginAnew();
        const pid_t game = startElsewhere();
        usleep(static_cast<useconds_t>(milliseconds) * 1000);
        // SIGKILL can't be caught, so the child has no chance to tidy up. The growing delay hits a
        // different step each time.
        kill(game, SIGKILL);
        waitFor(game);
        expectHonestRecords(when);
        expectRepair(when);
    }
}

TEST_F(PulledPlug, ProcessEndsInAnUpdate) {
    const Files before = server.files();
    addVersion("1.0.1", {{"zh_CN/a.txt", content(400'000, 7)}}, "zh_CN/tank/old.atf");
    addVersion("1.0.2", {{"zh_CN/ui/b.png", content(1'400'000, 8)}, {"zh_CN/a.txt", content(90'000, 9)}});
    const Files after = server.files();
    all["zh_CN/a.txt"] = content(90'000, 9);
    all["zh_CN/ui/b.png"] = content(1'400'000, 8);
    all.erase("zh_CN/tank/old.atf");
    for (int milliseconds = 1; milliseconds <= 50; milliseconds += 4) {
        // Each round installs 1.0.0 in full before the newer lists are served, so the kill falls
        // into an update and not into the first installation.
        beginAnew();
        server.serveOnly(before);
        EXPECT_EQ(waitFor(startElsewhere()), 0);
        server.serveOnly(after);
        const pid_t game = startElsewhere();
        usleep(static_cast<useconds_t>(milliseconds) * 1000);
        kill(game, SIGKILL);
        waitFor(game);

        server.takeRequests();
        EXPECT_EQ(waitFor(startElsewhere()), 0);
        // Going on with the update must not fetch resPublic again.
        EXPECT_THAT(server.takeRequests(), Not(Contains(HasSubstr("InstallPacker/res"))));
        EXPECT_EQ(installed(), summary(all)) << milliseconds;
        EXPECT_EQ(version(), "1.0.2");
    }
}

TEST_F(PulledPlug, DiskIsFull) {
    // resPublic has more than 2,170,000 bytes, so it exceeds even the largest limit and every one
    // of these starts has to fail. The tank pack, with its 905,000 bytes of content, fits under
    // the last two.
    for (const rlim_t room : {10, 2'000, 100'000, 1'500'000, 2'150'000}) {
        const std::string when = fmt::format(" with files of {} bytes at most", room);
        beginAnew();
        EXPECT_NE(waitFor(startElsewhere([room] {
                      // Going over the limit raises SIGXFSZ, which would end the process. With the
                      // signal ignored, the write fails as it does on a full disk, and the game
                      // has to cope.
                      signal(SIGXFSZ, SIG_IGN);
                      const rlimit limit{room, room};
                      setrlimit(RLIMIT_FSIZE, &limit);
                  })),
                  0)
            << when;
        expectHonestRecords(when);
        expectRepair(when);
    }
}

}  // namespace
}  // namespace kv
