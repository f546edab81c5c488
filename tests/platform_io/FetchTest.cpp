/*
 * Drives fetch() against loopback servers and local files, and checks body, progress, errors and
 * cancelling. Most tests go through fetchNow(), which turns until the end is reported and hands
 * back the result with its progress. Server answers properly by route, while RawServer sends fixed
 * bytes, for answers that a proper server would not give. Tests about time or ended subscriptions
 * call fetch() directly and keep the subscription themselves.
 */
#include <gmock/gmock.h>

#include "platform/io/Device.h"
#include "platform/io/Fetch.h"
#include "platform/io/Files.h"
#include "platform_io/Server.h"

namespace kv {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Pair;

// Makes text in which a shifted or misplaced piece shows. Each value wraps to one byte, and i /
// 251 keeps blocks of 256 from repeating: place 0 holds 0, but place 256 holds 1792 + 1, which
// wraps to 1.
std::string longText(std::size_t length) {
    std::string text(length, ' ');
    for (std::size_t i = 0; i < length; ++i)
        text[i] = static_cast<char>(i * 7 + i / 251);
    return text;
}

TEST(Fetch, BringsTheWholeBodyAndTellsOfItsProgress) {
    Server server;
    const std::string body = longText(3'000'000);
    server.serve("/big", body);
    server.serve("/small", std::string(330, 'x'));
    server.serve("/empty", "");

    const auto big = fetchNow({.address = server.address("/big")});
    ASSERT_TRUE(big.result) << big.result.error;
    EXPECT_EQ(big.result.status, 200);
    // Compared inside EXPECT_TRUE, so that a mismatch does not print both bodies of three million
    // bytes.
    EXPECT_TRUE(big.result.body == body);
    EXPECT_EQ(big.progress.front().second, 3'000'000);
    EXPECT_EQ(big.progress.back().first, 3'000'000);

    // Short bodies give exactly one report, and so does an empty one: an owner hears of progress
    // even when there is nothing to load.
    EXPECT_THAT(fetchNow({.address = server.address("/small")}).progress, ElementsAre(Pair(330, 330)));
    EXPECT_THAT(fetchNow({.address = server.address("/empty")}).progress, ElementsAre(Pair(0, 0)));
}

TEST(Fetch, PostsFormsAndSendsHeaders) {
    Server server;
    server.routes.Post("/form", [](const httplib::Request& request, httplib::Response& response) {
        response.set_content(request.get_param_value("receipt") + "|" + request.get_param_value("名") + "|" +
                                 request.get_header_value("X-Mark") + "|" +
                                 request.get_header_value("Content-Type"),
                             "text/plain");
    });
    // The value is full of signs that mean something in a form. Sent as it stands, + would arrive
    // as a space and & would begin another field.
    const auto answer = fetchNow({.address = server.address("/form"),
                                  .headers = {{"X-Mark", "yes"}},
                                  .form = {{{"receipt", "a+b/c=&d"}, {"名", "坦 克"}}}});
    EXPECT_EQ(answer.result.body, "a+b/c=&d|坦 克|yes|application/x-www-form-urlencoded");
}

TEST(Fetch, GetsTheAskedRangeAlsoFromServersThatIgnoreRanges) {
    const std::string body = longText(5000);
    Server obeys;
    obeys.serve("/file", body);
    // Sends all 5000 bytes with status 200 whatever was asked, so the fetch has to cut the range
    // out itself.
    RawServer ignores("HTTP/1.1 200 OK\r\nContent-Length: 5000\r\n\r\n" + body);
    for (const auto& address : {obeys.address("/file"), ignores.address()}) {
        for (const ByteRange range : {ByteRange{0, 99}, {3000, 3999}, {3000, 5000}}) {
            const auto part = fetchNow({.address = address, .range = range});
            // Both ends of a range count, and an end beyond the body is cut to its last byte: 3000
            // to 5000 gives 4999 - 3000 + 1 = 2000 bytes.
            const auto length = std::min<i64>(range.last, 4999) - range.first + 1;
            EXPECT_TRUE(part.result) << part.result.error;
            EXPECT_TRUE(part.result.body == body.substr(range.first, length)) << address << range.first;
            EXPECT_EQ(part.progress.front().second, length);
        }
    }
    // The length fits the 100 bytes asked for, so only Content-Range tells that they come from the
    // wrong place. None of them may reach the body.
    RawServer lies(
        "HTTP/1.1 206 Partial Content\r\nContent-Range: bytes 0-99/5000\r\nContent-Length: 100\r\n\r\n" +
        body.substr(0, 100));
    const auto wrong = fetchNow({.address = lies.address(), .range = ByteRange{3000, 3099}});
    EXPECT_THAT(wrong.result.error, HasSubstr("bytes 0-99"));
    EXPECT_TRUE(wrong.result.body.empty());
}

TEST(Fetch, FailuresAreReportedOnceWithWhatHadArrived) {
    Server server;
    server.serve("/long", longText(2000));
    server.routes.Get("/away", [](const httplib::Request&, httplib::Response& response) {
        response.set_redirect("file:///etc/hostname");
    });
    server.routes.Get("/round", [](const httplib::Request&, httplib::Response& response) {
        response.set_redirect("/round");
    });
    RawServer cutOff("HTTP/1.1 200 OK\r\nContent-Length: 1000\r\n\r\nonly this");
    RawServer noHttp("\x01\x02 what is this");
    // Each row gives the request, the bytes that must survive the failure, and whether the address
    // itself was refused. Refusal covers file: and ftp: addresses, also when a redirect leads
    // there; an endless redirect or a missing file merely fails. What arrived before the end is
    // kept: the first 100 of 2000 bytes at the limit, or the 9 that came of 1000 promised.
    const struct {
        FetchRequest request;
        std::string body;
        bool isRefused;
    } cases[] = {
        {{.address = server.address("/missing")}, "", false},
        {{.address = server.address("/away")}, "", true},
        {{.address = server.address("/round")}, "", false},
        {{.address = server.address("/long"), .longest = 100}, longText(100), false},
        {{.address = cutOff.address()}, "only this", false},
        {{.address = noHttp.address()}, "", false},
        {{.address = "http://127.0.0.1:1/"}, "", false},
        {{.address = "file:///etc/hostname"}, "", true},
        {{.address = "ftp://127.0.0.1/x"}, "", true},
        {{.address = "/no/such/file"}, "", false},
        {{.address = ""}, "", false},
    };
    for (const auto& [request, body, isRefused] : cases) {
        const auto fetched = fetchNow(request);
        EXPECT_FALSE(fetched.result) << request.address;
        EXPECT_EQ(fetched.result.body, body) << request.address;
        EXPECT_EQ(fetched.result.isRefused, isRefused) << request.address << fetched.result.error;
    }
}

TEST(Fetch, GivesUpOnAServerThatStalls) {
    RawServer stalls("HTTP/1.1 200 OK\r\nContent-Length: 1000\r\n\r\nonly this", RawServer::After::STALL);
    std::string error;
    i64 loaded = 0;
    auto fetching = fetch(
        {.address = stalls.address()}, [&](FetchResult result) { error = result.error; },
        [&](const FetchProgress& progress) { loaded = progress.loaded; });
    // Waits for the nine bytes of "only this", so that the silence measured next begins after the
    // last arrival.
    ASSERT_TRUE(turnUntil([&] { return loaded == 9; }));
    // The limit is 30,000 ms: one millisecond less must leave the fetch running.
    clock().advance(29'999);
    EXPECT_EQ(error, "");
    clock().advance(1);
    EXPECT_NE(error, "");
}

TEST(Fetch, AnEndedSubscriptionHearsNothingMoreAndClosesItsConnection) {
    Server server;
    server.serve("/file", "content");
    int calls = 0;
    auto dropped = fetch({.address = server.address("/file")}, [&](FetchResult) { ++calls; });
    // Ended before the loop has turned, so its callback must not run even once.
    dropped.end();

    // One that ends itself at its first news, and one that begins the next from its end.
    Subscription probe;
    // The subscription is declared beforehand because its own callback ends it, while the fetch is
    // still reporting.
    probe = fetch(
        {.address = server.address("/file")}, [&](FetchResult) { ++calls; },
        [&](const FetchProgress&) { probe.end(); });
    std::string second;
    Subscription chain;
    // Replaces the subscription from inside its own end callback, so the old fetch must bear being
    // let go while it reports.
    chain = fetch({.address = server.address("/missing")}, [&](FetchResult) {
        chain =
            fetch({.address = server.address("/file")}, [&](FetchResult result) { second = result.body; });
    });
    EXPECT_TRUE(turnUntil([&] { return !second.empty() && !probe.isActive(); }));
    EXPECT_EQ(calls, 0);
}

TEST(Fetch, ManyAtOnceAllArriveWithoutAProxyOnThisMachine) {
    // A fetch that followed this proxy would go to port 1 instead of the server and not arrive.
    // Loopback addresses have to be reached directly.
    setenv("http_proxy", "http://127.0.0.1:1", 1);
    Server server;
    server.serve("/file", "content");
    int arrived = 0;
    Subscriptions fetches;
    // Failed fetches add 0, so only 43 successes end the wait.
    for (int i = 0; i < 43; ++i)
        fetches +=
            fetch({.address = server.address("/file")}, [&](FetchResult result) { arrived += bool(result); });
    EXPECT_TRUE(turnUntil([&] { return arrived == 43; })) << arrived;
}

TEST(Fetch, ServesFilesOfTheDeviceAndThePackageTheSameWay) {
    // Makes one folder serve as both the package and the data folder, so the same files can be
    // asked for by relative and by absolute address.
    const std::string folder = device().facts.packageFolder = device().facts.dataFolder;
    ASSERT_TRUE(writeFile(folder + "/res/local.cub", "0123456789"));
    ASSERT_TRUE(writeFile(folder + "/empty", ""));

    // A relative address is looked up in the package, and what follows the question mark does not
    // belong to the file name.
    const auto packaged = fetchNow({.address = "res/local.cub?29384756"});
    EXPECT_EQ(packaged.result.body, "0123456789");
    EXPECT_THAT(packaged.progress, ElementsAre(Pair(10, 10)));
    EXPECT_EQ(fetchNow({.address = folder + "/res/local.cub", .range = ByteRange{3, 5}}).result.body, "345");
    EXPECT_THAT(fetchNow({.address = "empty"}).progress, ElementsAre(Pair(0, 0)));
}

TEST(WebAddress, LetsWebAddressesThroughAndEncodesWhatMayNotStandInThem) {
    // The scheme may be in capitals and stays as written. A line break becomes %0D%0A, so it
    // cannot begin a new header line, and 坦 becomes its three UTF-8 bytes.
    EXPECT_EQ(webAddress("HTTPS://x.y/a b?q=坦\r\nX: y"), "HTTPS://x.y/a%20b?q=%E5%9D%A6%0D%0AX:%20y");
    for (const char* other : {"", "http", "http://", "http:///etc/passwd", "file:///etc/passwd",
                              "/etc/passwd", "javascript:alert(1)"})
        EXPECT_EQ(webAddress(other), std::nullopt) << other;
}

}  // namespace
}  // namespace kv
