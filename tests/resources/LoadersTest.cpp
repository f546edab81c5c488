/*
 * Tests two ways of fetching files from a FileServer that the test itself runs. The first half
 * loads one file with a SingleFileLoader and reads the server's list of requests to see which byte
 * ranges were asked for and where a load went on. The second half puts several requests to the
 * shared CUrlLoaderManager and compares the answers with what was asked. Answers are expected only
 * while turnUntil() runs, so a test asks, waits and then compares. takeRequests() also empties the
 * list, so each call tells what came since the one before.
 */
#include <gmock/gmock.h>

#include "platform/io/Device.h"
#include "platform/io/Files.h"
#include "resources/load/CUrlLoaderManager.h"
#include "resources/load/SingleFileLoader.h"
#include "resources/support/FileServer.h"
#include "support/TurnUntil.h"

namespace kv {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct Loaders : testing::Test {
    FileServer server;
    const std::string folder = device().facts.dataFolder + "/";
};

// ---- one large file

struct LargeFile : Loaders {
    /// Loads "file", and returns what became of it: "complete LENGTH", "fail" or "error".
    std::string load() {
        SingleFileLoader loader(server.address(), folder);
        std::string end;
        // Declared after `loader` and `end`, so it is destroyed first and no listener can write to
        // a string that is gone.
        Subscriptions subscriptions;
        subscriptions +=
            loader.COMPLETE.listen([&](i64 length) { end = "complete " + std::to_string(length); });
        subscriptions += loader.FAIL.listen([&] { end = "fail"; });
        subscriptions += loader.IO_ERROR.listen([&] { end = "error"; });
        loader.load("file");
        // load() may only begin the work; an outcome told before it returns fails here.
        EXPECT_EQ(end, "");
        EXPECT_TRUE(turnUntil([&] { return !end.empty(); }));
        return end;
    }
};

TEST_F(LargeFile, ComesInRangesAndGoesOnWhereItWas) {
    std::string content(2'500'000, 'a');
    // The last byte of the first range. Both ends of a range count, so 0-1024000 brings 1,024,001
    // bytes and the next range begins at 1024001. An end taken as excluded would lose or shift
    // this byte.
    content[1'024'000] = 'b';
    server.serve("file", content);
    EXPECT_EQ(load(), "complete 2500000");
    EXPECT_TRUE(readFile(folder + "file") == content);
    EXPECT_THAT(server.takeRequests(),
                ElementsAre("file", "file bytes=0-1024000", "file bytes=1024001-2048001",
                            "file bytes=2048002-2500000"));

    EXPECT_EQ(load(), "complete 2500000");
    EXPECT_THAT(server.takeRequests(), ElementsAre("file"));

    // With 2,400,000 bytes present, the load goes on at offset 2400000, the first one missing.
    EXPECT_TRUE(writeFile(folder + "file", content.substr(0, 2'400'000)));
    EXPECT_EQ(load(), "complete 2500000");
    EXPECT_THAT(server.takeRequests(), ElementsAre("file", "file bytes=2400000-2500000"));
    EXPECT_TRUE(readFile(folder + "file") == content);

    // Nothing can be added to a file that is 8 bytes too long, yet it must end up equal to the
    // served one.
    EXPECT_TRUE(writeFile(folder + "file", content + "too much"));
    EXPECT_EQ(load(), "complete 2500000");
    EXPECT_TRUE(readFile(folder + "file") == content);
}

TEST_F(LargeFile, SmallAndMissingOnes) {
    server.serve("file", "");
    EXPECT_EQ(load(), "complete 0");
    EXPECT_EQ(readFile(folder + "file"), "");
    // A body of exactly ERROR_BYTES counts as a failure although it was delivered, and the file
    // left empty by the load before is still empty.
    server.serve("file", std::string(SingleFileLoader::ERROR_BYTES, 'x'));
    EXPECT_EQ(load(), "fail");
    EXPECT_EQ(readFile(folder + "file"), "");
    server.serveOnly({});
    EXPECT_EQ(load(), "error");
}

TEST_F(LargeFile, ComesFromServersThatIgnoreRanges) {
    std::string content(2'500'000, 'a');
    // Every seventh byte depends on its offset (offset 7000 holds 7), so a full body written where
    // a range belonged shows in the comparison.
    for (std::size_t i = 0; i < content.size(); i += 7)
        content[i] = static_cast<char>(i / 1000);
    server.serve("file", content);
    server.ignoresRanges = true;
    EXPECT_EQ(load(), "complete 2500000");
    EXPECT_TRUE(readFile(folder + "file") == content);
    EXPECT_THAT(server.takeRequests(),
                ElementsAre("file", "file bytes=0-1024000", "file bytes=1024001-2500000"));
}

TEST_F(LargeFile, ComesFromServersThatDontTellItsLength) {
    server.serve("file", std::string(1'500'000, 'a'));
    server.hidesLengths = true;
    // These six bytes are not the beginning of the served content, so a load that went on after
    // them would spoil the file.
    EXPECT_TRUE(writeFile(folder + "file", "a part"));
    EXPECT_EQ(load(), "complete 1500000");
    EXPECT_TRUE(readFile(folder + "file") == server.files().at("file"));
}

TEST_F(LargeFile, KeepsWhatCameBeforeTheLineWasCut) {
    server.serve("file", std::string(700'000, 'a'));
    server.bytesLeft = 300'000;
    EXPECT_EQ(load(), "error");
    server.bytesLeft = FileServer::UNLIMITED;
    server.takeRequests();
    EXPECT_EQ(load(), "complete 700000");
    EXPECT_EQ(fileLength(folder + "file"), 700'000);
}

// ---- many small ones

struct Queue : Loaders {
    std::vector<std::string> heard;
    // Must stay below `heard`: members are destroyed in reverse order, so the listeners end before
    // the list they write to.
    Subscriptions subscriptions;

    void ask(const std::string& file, const std::string& who) {
        subscriptions += CUrlLoaderManager::instance().load(
            server.address() + file, [this, who](const CUrlLoaderManager::Content& content) {
                heard.push_back(who + ": " + (content ? *content : "nothing"));
            });
    }
    // Counts the answers since the test began, not just new ones.
    void waitFor(std::size_t count) {
        EXPECT_TRUE(turnUntil([&] { return heard.size() >= count; }));
    }
};

TEST_F(Queue, LoadsEachFileOnceAndOneAfterTheOther) {
    server.serveOnly({{"a", "1"}, {"b", "2"}});
    ask("a", "first");
    ask("b", "second");
    // Shares the load of the first request for `a`: both are answered before `b`, and the server
    // sees `a` once. `none` is requested three times before it is given up.
    ask("a", "third");
    ask("none", "fourth");
    EXPECT_THAT(heard, IsEmpty());
    waitFor(4);
    EXPECT_THAT(heard, ElementsAre("first: 1", "third: 1", "second: 2", "fourth: nothing"));
    EXPECT_THAT(server.takeRequests(), ElementsAre("a", "b", "none", "none", "none"));

    ask("none", "fifth");  // failed before
    waitFor(5);
    EXPECT_EQ(heard.back(), "fifth: nothing");
    EXPECT_THAT(server.takeRequests(), IsEmpty());

    server.serve("none", "3");
    // The fifth request was answered from the remembered failure without asking the server, so the
    // failure is forgotten before the file is asked for again.
    CUrlLoaderManager::instance().forgetFailures();
    ask("none", "sixth");
    waitFor(6);
    EXPECT_EQ(heard.back(), "sixth: 3");
}

TEST_F(Queue, FilesOnTheDeviceDoNotWaitForTheServer) {
    EXPECT_TRUE(writeFile(folder + "here", "4"));
    server.serveOnly({{"a", "1"}});
    ask("a", "server");
    std::vector<std::string> read;
    for (const std::string name : {"here", "nowhere", "here"})
        subscriptions +=
            CUrlLoaderManager::instance().load(folder + name, [&](const CUrlLoaderManager::Content& content) {
                read.push_back(content ? *content : "nothing");
            });
    EXPECT_TRUE(turnUntil([&] { return read.size() == 3; }));
    EXPECT_THAT(read, testing::UnorderedElementsAre("4", "4", "nothing"));
    waitFor(1);
}

TEST_F(Queue, WhoAsksAgainWhenHeHearsOfAFailureIsAnswered) {
    std::vector<std::string> read;
    auto& queue = CUrlLoaderManager::instance();
    subscriptions += queue.load(folder + "late", [&](const CUrlLoaderManager::Content& missing) {
        EXPECT_FALSE(missing);
        EXPECT_TRUE(writeFile(folder + "late", "5"));
        // Asked while the failure for the same path is still being told. This request must start a
        // new read, and neither get lost with the finished one nor repeat its answer.
        subscriptions += queue.load(folder + "late", [&](const CUrlLoaderManager::Content& content) {
            read.push_back(content ? *content : "nothing");
        });
    });
    EXPECT_TRUE(turnUntil([&] { return !read.empty(); }));
    EXPECT_THAT(read, ElementsAre("5"));
}

TEST_F(Queue, StopsWhatIsNotWantedAnyMore) {
    server.serveOnly({{"a", "1"}, {"b", "2"}, {"c", "3"}});
    auto& queue = CUrlLoaderManager::instance();
    ask("a", "a");
    ask("b", "b");
    queue.stopLoad(server.address() + "a");
    // Stopping an address that nobody asked for must leave `b` in the queue.
    queue.stopLoad(server.address() + "unknown");
    waitFor(1);
    EXPECT_THAT(heard, ElementsAre("b: 2"));
    ask("a", "a");
    ask("c", "c");
    // Drops both waiting requests, but the queue has to accept new ones afterwards.
    queue.stop();
    ask("b", "again");
    waitFor(2);
    EXPECT_THAT(heard, ElementsAre("b: 2", "again: 2"));
}

}  // namespace
}  // namespace kv
