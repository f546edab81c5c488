/*
 * Runs a practice server within the test and talks to it as a game client would, over socket links
 * for login, gate and chat and over HTTP for files and scripts. A login brings a session key and
 * an account id, which gate and chat links then present. Listeners note what arrives, and
 * turnUntil keeps things going until the awaited condition holds. Tests also change the server's
 * options and the shared clock while links are open.
 */
#include <gtest/gtest.h>

#include "core/Language.h"
#include "net/CNetConnection.h"
#include "platform/io/Device.h"
#include "platform/io/Fetch.h"
#include "platform/io/Files.h"
#include "practice/BattleClient.h"
#include "protocol/ChatMessages.h"
#include "protocol/EconomyCodes.h"
#include "protocol/StoreMessages.h"

namespace kv {
namespace {

using Role = PracticeLink::Role;

// GoogleTest builds the fixture anew for each test, so each one starts with a server of its own.
struct PracticeServerTest : testing::Test {
    PracticeServer server;

    /// A link on which the last message of a class can be waited for.
    struct Client {
        CNetConnection link;
        bool isReady = false, isClosed = false;
        // Declared last and therefore destroyed first, before the flags and the link that the
        // listeners use.
        Subscriptions kept;

        // The close is listened for before connecting, so that an early one is noticed too. The
        // listeners hold this, so a client has to stay where it was built.
        Client(const PracticeServer& server, Role role) : link(CNetConnection::GATE_SERVER) {
            kept += link.SOCKET_CLOSE.listen([this] { isClosed = true; });
            link.connect("127.0.0.1", server.port(role), [this] { isReady = true; });
            EXPECT_TRUE(turnUntil([this] { return isReady; }));
        }
        template <IsNetMessage Answer>
        Answer ask(const IsNetMessage auto& question) {
            // The listener is set before the question goes out, so that the answer can't slip by.
            // If none comes, the test is marked as failed and goes on with a default answer
            // instead of reading an empty optional. Should several come, the last one counts.
            std::optional<Answer> answer;
            auto waiting = link.on<Answer>([&](const Answer& message) { answer = message; });
            EXPECT_TRUE(link.send(question));
            EXPECT_TRUE(turnUntil([&] { return answer.has_value(); }));
            return answer.value_or(Answer{});
        }
    };

    // The login link lives only until the end of the expression that asks. The session outlives
    // it, which is why its key and account id can be shown on other links afterwards.
    RequestServerLogin logIn(const std::string& name) {
        const auto ok =
            Client(server, Role::LOGIN).ask<LoginOk>(RequestAuthLogin{.m_name = name, .m_passwd = "secret"});
        return {.m_session = ok.m_sessionkey, .m_nAcctId = ok.m_nAcctId};
    }
};

TEST_F(PracticeServerTest, LeadsFromTheLoginToTheGate) {
    Client login(server, Role::LOGIN);
    bool isVersionOk = false;
    auto version = login.link.registMessage(MSG_AUTH_VESION_OK, [&] { isVersionOk = true; });
    login.link.send(RequestProtocolVersion{});
    EXPECT_TRUE(turnUntil([&] { return isVersionOk; }));

    const auto regions =
        login.ask<RegionServerList>(RequestCreateAcct{.m_name = "Mei", .m_passwd = "secret"});
    ASSERT_EQ(regions.m_regions.size(), 1U);
    EXPECT_EQ(regions.m_regions[0].gate_port, server.port(Role::GATE));
    EXPECT_EQ(regions.m_regions[0].comm_port, server.port(Role::CHAT));

    // The date ends in 123 milliseconds to tell the two fields apart: m_time holds whole seconds,
    // 1'700'000'000, while lowpart holds the low 32 bits of the milliseconds, here 3'487'918'203.
    clock().setDate(1'700'000'000'123);
    const auto pong = Client(server, Role::GATE).ask<NotifyPingGateSvr>(RequestPing{});
    EXPECT_EQ(pong.m_time, 1'700'000'000U);
    EXPECT_EQ(pong.m_recvTime.lowpart, u32(1'700'000'000'123));
}

TEST_F(PracticeServerTest, RefusesWrongPasswordsTakenNamesAndWhatItIsToldTo) {
    Client login(server, Role::LOGIN);
    const auto reason = [&](const IsNetMessage auto& request) {
        return login.ask<LoginFail>(request).m_reason;
    };
    // Nobody created this account before: the first login under a new name founds it, and its
    // password counts from then on.
    login.ask<LoginOk>(RequestAuthLogin{.m_name = "Mei", .m_passwd = "secret"});
    EXPECT_EQ(reason(RequestAuthLogin{.m_name = "Mei", .m_passwd = "guess"}), 101);
    EXPECT_EQ(reason(RequestCreateAcct{.m_name = "Mei", .m_passwd = "secret"}), 0);  // the text tells
    // Options work on a running server and an open link: the same name and password that were
    // right above are now refused with the given reason.
    server.options().refusesLogin = LoginFail{.m_reason = 10, .m_uOpenTime = 1'700'000'000};
    EXPECT_EQ(reason(RequestAuthLogin{.m_name = "Mei", .m_passwd = "secret"}), 10);
    server.options().refusesVersion = true;
    login.ask<VersionFail>(RequestProtocolVersion{});
}

TEST_F(PracticeServerTest, EndsSessionsWithTheReasonBeforeTheClose) {
    const auto session = logIn("Mei");
    Client stranger(server, Role::GATE);
    // A session number other than the one just given out is answered with reason 2, and only then
    // is the link closed.
    EXPECT_EQ(
        stranger.ask<CloseSessionConfirm>(RequestServerLogin{.m_session = session.m_session + 2}).m_reason,
        2U);
    EXPECT_TRUE(turnUntil([&] { return stranger.isClosed; }));

    Client first(server, Role::GATE), second(server, Role::GATE);
    first.link.send(session);
    // The first link must be bound to the player before the second shows the same session,
    // otherwise it would be open which of them pushes out the other.
    EXPECT_TRUE(turnUntil([&] { return server.players()[0]->gate.lock() != nullptr; }));
    u32 reason = 0;
    auto kicked = first.link.on<CloseSessionConfirm>([&](const auto& notice) { reason = notice.m_reason; });
    second.link.send(session);
    EXPECT_TRUE(turnUntil([&] { return first.isClosed; }));
    EXPECT_EQ(reason, 10U);
    // The newcomer must still be served after the older link was closed with reason 10.
    second.ask<NotifyPingGateSvr>(RequestPing{});
}

TEST_F(PracticeServerTest, PlaysPeopleWithNamesOfTheirOwn) {
    constexpr u32 MOST_IN_THE_ROOMS = 90;
    for (const std::string first : {"老松果", "ThôngGià"}) {
        std::set<std::string> names;
        // A set drops duplicates, so 90 names for 90 numbers mean that none came twice.
        for (u32 number = 0; number < MOST_IN_THE_ROOMS; ++number)
            names.insert(computerMember(number, CAMP_TYPE::CAMP_A, {}).name);
        EXPECT_EQ(names.size(), MOST_IN_THE_ROOMS);
        EXPECT_TRUE(names.contains(first));
        // This prepares the next round: the first name is looked for before vi_VN is read, the
        // second after it. The call in the last round changes nothing that is still tested.
        EXPECT_TRUE(Language::readCatalogues(device().facts.packageFolder + "/res/vi_VN").empty());
    }
}

TEST_F(PracticeServerTest, BringsChatLinesToEverybody) {
    Client mei(server, Role::CHAT), jun(server, Role::CHAT);
    // The chat answers an accepted login with ChatErrorInfo as well, here with 1. Both must have
    // it before a line is sent, so that Jun is there to hear it.
    EXPECT_EQ(mei.ask<ChatErrorInfo>(logIn("Mei")).m_errNo, 1);
    EXPECT_EQ(jun.ask<ChatErrorInfo>(logIn("Jun")).m_errNo, 1);
    std::string heard;
    auto listening =
        jun.link.on<ChatMessage>([&](const ChatMessage& line) { heard = line.m_contents.content; });
    // Nobody can speak for somebody else.
    const ChatMessage line{
        .m_contents = {.channel = CHAT_CHANNEL::CHANNEL_NORMAL, .sender = "Jun", .content = "你好"}};
    // The speaker gets the line back too. Its text is unchanged, but the sender that Mei claimed
    // has been replaced.
    const ChatContents echo = mei.ask<ChatMessage>(line).m_contents;
    EXPECT_EQ(echo.content, "你好");
    EXPECT_NE(echo.sender, "Jun");
    EXPECT_TRUE(turnUntil([&] { return heard == "你好"; }));
}

/// Who starts it without a package has no tables in it, while the players have theirs.
TEST_F(PracticeServerTest, HasNothingInItsChestsWithoutTables) {
    BattleClient rich(server, "rich");
    std::optional<NotifyChestError> refusal;
    rich.keep(refusal);
    rich.link.send(RequestChestOpen{.m_chestType = CHEST_TYPE::CHEST_GOLD});
    EXPECT_TRUE(turnUntil([&] { return refusal.has_value(); }));
}

TEST_F(PracticeServerTest, ServesFilesAndScripts) {
    const std::string folder = testing::TempDir() + "practice";
    ASSERT_TRUE(writeFile(folder + "/xml/a.xml", "0123456789"));
    server.http().serveFolder("/res/", folder);
    int calls = 0;
    // The answer joins the query field and the number of calls: rt=7 on the first call gives "71",
    // which shows that the field arrived and that the handler ran just once.
    server.http().serve("/rank.php",
                        [&](const auto& fields) { return fields.at("rt") + std::to_string(++calls); });

    const auto get = [&](FetchRequest request) {
        std::optional<FetchResult> result;
        auto fetching = fetch(std::move(request), [&](FetchResult end) { result = std::move(end); });
        EXPECT_TRUE(turnUntil([&] { return result.has_value(); }));
        return *result;
    };
    EXPECT_EQ(get({.address = server.http().address("/res/xml/a.xml")}).body, "0123456789");
    // Both ends of the range belong to it and counting starts at 0, so 3 to 5 are three bytes,
    // "345". Status 206 marks a partial answer.
    const auto part = get({.address = server.http().address("/res/xml/a.xml"), .range = ByteRange{3, 5}});
    EXPECT_EQ(part.body, "345");
    EXPECT_EQ(part.status, 206);
    EXPECT_EQ(get({.address = server.http().address("/rank.php?rt=7")}).body, "71");
    EXPECT_EQ(get({.address = server.http().address("/res/none")}).status, 404);
}

}  // namespace
}  // namespace kv
