/*
 * Checks the file functions, and the LocalStore that keeps named values in JSON files under the
 * data folder. The tests provoke real trouble: a file size limit, a killed writer process, flipped
 * bits and foreign content. Afterwards they read through a newly opened store or straight from
 * disk, so that what counts is what was really written. A store lies there twice, as its file and
 * a .copy beside it, and either one can restore the other.
 */
#include <csignal>
#include <gtest/gtest.h>
#include <sys/resource.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include "platform/base/Log.h"
#include "platform/io/Device.h"
#include "platform/io/Files.h"
#include "platform/io/LocalStore.h"

namespace kv {
namespace {

struct FilesTest : testing::Test {
    // The tests expect this folder to be empty when they begin; one of them counts its entries.
    std::string folder = device().facts.dataFolder;
};

TEST_F(FilesTest, WritesReadsAddsListsAndRemoves) {
    const std::string file = folder + "/a/b/c";
    EXPECT_EQ(readFile(file), std::nullopt);
    // The length is given because the text holds a zero byte, where a plain literal would end.
    EXPECT_TRUE(writeFile(file, std::string("one\0two", 7)));
    // Replaces the longer content entirely: 5 bytes here and 9 appended make the 14 checked below.
    EXPECT_TRUE(writeFile(file, "short"));
    EXPECT_TRUE(appendToFile(file, " and more"));
    EXPECT_TRUE(appendToFile(folder + "/a/z", "new"));
    EXPECT_EQ(readFile(file), "short and more");
    EXPECT_EQ(fileLength(file), 14);
    EXPECT_EQ(fileLength(folder), std::nullopt);

    const auto entries = listFolder(folder + "/a");
    ASSERT_EQ(entries.size(), 2u);
    EXPECT_TRUE(entries[0].name == "b" && entries[0].isFolder);
    EXPECT_TRUE(entries[1].name == "z" && !entries[1].isFolder);

    EXPECT_TRUE(removePath(folder + "/a"));
    // Removing what is already gone counts as success.
    EXPECT_TRUE(removePath(folder + "/a"));
    EXPECT_TRUE(listFolder(folder + "/a").empty());
}

TEST_F(FilesTest, AWriteThatFailsHalfWayLeavesTheOldFile) {
    const std::string file = folder + "/settings";
    ASSERT_TRUE(writeFile(file, "the old content"));
    // By default this signal would kill the process at the size limit. Ignored, it lets the write
    // fail with an error instead.
    std::signal(SIGXFSZ, SIG_IGN);
    rlimit full{};
    getrlimit(RLIMIT_FSIZE, &full);
    // Lowers only the soft limit. The hard one stays, or the old limit could not be set again.
    const rlimit small{100, full.rlim_max};
    setrlimit(RLIMIT_FSIZE, &small);
    const auto result = writeFile(file, std::string(1000, 'x'));
    setrlimit(RLIMIT_FSIZE, &full);
    EXPECT_FALSE(result);
    EXPECT_NE(result.error, "");
    EXPECT_EQ(readFile(file), "the old content");
    EXPECT_EQ(listFolder(folder).size(), 1u) << "nothing half written stays behind";
}

TEST_F(FilesTest, PathsFromOutsideStayInTheirFolder) {
    // Backslashes separate like slashes, and .. may step back within the folder but not out of it:
    // ./a//b/../c goes to a, b, back to a, then c. The path must also end in a name, so a/.. and
    // folder/ give nothing, while ..a is an ordinary name.
    const struct {
        std::string outside;
        std::optional<std::string> inside;
    } cases[] = {
        {"tank/body.png", "/pack/tank/body.png"},
        {"tank\\body.png", "/pack/tank/body.png"},
        {"./a//b/../c", "/pack/a/c"},
        {"..a/b", "/pack/..a/b"},
        {"", {}},
        {".", {}},
        {"a/..", {}},
        {"folder/", {}},
        {"..", {}},
        {"../x", {}},
        {"a/../../x", {}},
        {"..\\..\\x", {}},
        {"/etc/passwd", {}},
        {"\\\\host\\x", {}},
        {"C:\\x", {}},
        {std::string("a\0b", 3), {}},
    };
    for (const auto& [outside, inside] : cases)
        EXPECT_EQ(pathInside("/pack", outside), inside) << outside;
}

TEST_F(FilesTest, LocalStoreValuesOutlastTheRunAndAreSharedByName) {
    {
        LocalStore store("vorlaneTank");
        EXPECT_TRUE(store.isEmpty());
        EXPECT_TRUE(store.set("userName", "坦克"));
        EXPECT_TRUE(store.set("autowrite", false));
        // Written through a second store of the same name while the first is open, and the first
        // sees it at once. An empty text is a value, unlike a missing one.
        EXPECT_TRUE(LocalStore("vorlaneTank").set("uuid", ""));
        EXPECT_EQ(store.text("uuid"), "");
        EXPECT_TRUE(LocalStore("../other").isEmpty());
    }
    LocalStore store("vorlaneTank");
    EXPECT_EQ(store.text("userName"), "坦克");
    EXPECT_EQ(store.flag("autowrite"), false);
    // Asking for the wrong kind gives nothing; a text is not turned into a flag.
    EXPECT_EQ(store.flag("userName"), std::nullopt);
    EXPECT_EQ(store.text("never"), std::nullopt);
    EXPECT_TRUE(store.clear());
    EXPECT_TRUE(LocalStore("vorlaneTank").isEmpty());
}

TEST_F(FilesTest, ALocalStoreSurvivesBeingKilledWhileItWrites) {
    ASSERT_TRUE(LocalStore("busy").set("value", std::string(50'000, 'a')));
    for (int round = 0; round < 20; ++round) {
        const pid_t writer = fork();
        if (writer == 0) {
            LocalStore store("busy");
            // Each value is one letter 50,000 times, so a mixture of two writes would show. The
            // child leaves by _exit, which skips the exit handlers it shares with the test
            // process.
            for (char c = 'a';; c = c == 'z' ? 'a' : static_cast<char>(c + 1))
                if (!store.set("value", std::string(50'000, c))) _exit(1);
        }
        // Waits from 3 ms in the first round to 12.5 ms in the last, so the kill strikes at
        // different moments of writing.
        usleep(3000 + 500 * static_cast<unsigned>(round));
        kill(writer, SIGKILL);
        // The writer must be gone before the store is read.
        waitpid(writer, nullptr, 0);
        const auto value = LocalStore("busy").text("value");
        ASSERT_TRUE(value && value->size() == 50'000 &&
                    value->find_first_not_of((*value)[0]) == std::string::npos);
    }
}

TEST_F(FilesTest, OneDamagedByteCostsNothing) {
    ASSERT_TRUE(LocalStore("hurt").set("uuid", "my only commander"));
    const std::string path = folder + "/stores/hurt.json", copy = path + ".copy";
    const std::string whole = *readFile(path);
    ASSERT_EQ(readFile(copy), whole);
    int lines = 0;
    const LogSink before = setLogSink([&](std::string_view) { ++lines; });
    for (const std::string& file : {path, copy})
        for (std::size_t place = 0; place < whole.size(); ++place) {
            std::string damaged = whole;
            // Flips a single bit, which turns an a into an e, for instance.
            damaged[place] ^= 4;
            // Both files are written anew each time, so that exactly one byte in one of them is
            // wrong.
            ASSERT_TRUE(writeFile(path, file == path ? damaged : whole));
            ASSERT_TRUE(writeFile(copy, file == copy ? damaged : whole));
            ASSERT_EQ(LocalStore("hurt").text("uuid"), "my only commander") << damaged;
        }
    EXPECT_EQ(lines, int(whole.size()) - 1) << "without its name, the checksum counts for nothing";

    ASSERT_TRUE(writeFile(copy, whole));
    ASSERT_TRUE(writeFile(path, "gone"));
    EXPECT_EQ(LocalStore("hurt").text("uuid"), "my only commander");
    EXPECT_EQ(readFile(path), whole) << "it lies there twice again";

    // With both gone it starts again, but nothing is lost that somebody might still read.
    ASSERT_TRUE(removePath(folder + "/stores"));
    // Valid JSON is not enough: a list and null parse, but hold no named values. The last text
    // begins as a proper object and is spoilt by what follows it.
    for (const char* odd : {"", "[1]", "null", R"({"uuid": "me"} and more)"}) {
        ASSERT_TRUE(writeFile(path, odd));
        EXPECT_TRUE(LocalStore("hurt").isEmpty());
    }
    EXPECT_TRUE(LocalStore("hurt").set("uuid", "another"));
    EXPECT_EQ(readFile(path + ".damaged4"), R"({"uuid": "me"} and more)");
    setLogSink(before);
}

TEST_F(FilesTest, LocalStoresOfTheFirstVersionsAreReadAndClosedToOthers) {
    const std::string path = folder + "/stores/old.json";
    // Written without a checksum and with an object and a null among the values; neither may keep
    // the others from being read.
    ASSERT_TRUE(writeFile(path, R"({"name":"value","odd":{"a":1},"nothing":null,"loud":0.5})"));
    LocalStore store("old");
    EXPECT_EQ(store.text("name"), "value");
    EXPECT_EQ(store.number("loud"), 0.5);
    EXPECT_TRUE(store.set("loud", true));
    const auto rightsOf = [](const std::string& of) {
        struct stat facts {};
        stat(of.c_str(), &facts);
        // Keeps the permission bits and drops those for the kind of file.
        return facts.st_mode & 0777;
    };
    EXPECT_EQ(rightsOf(folder + "/stores"), 0700u);
    EXPECT_EQ(rightsOf(path), 0600u);
    EXPECT_EQ(rightsOf(path + ".copy"), 0600u);
}

}  // namespace
}  // namespace kv
