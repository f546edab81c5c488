/*
 * Tests a CNetConnection over a real loopback socket, with the test itself playing the server. The
 * fixture's handlers append a word to one shared text for what the link tells: ready, the time in
 * a Pong, closed. A test sends raw frames through its peer, turns the event loop until that text
 * is long enough, and compares the whole of it, so an extra or misplaced event shows as well. The
 * clock is moved by hand, so waits for a reconnection cost no real time.
 */
#include <gmock/gmock.h>

#include "core/CLog.h"
#include "core/GameDefine.h"
#include "net/Framer.h"
#include "net/NetMsg.h"
#include "net/Samples.h"
#include "platform/base/Log.h"
#include "support/TcpPeer.h"
#include "support/TurnUntil.h"

namespace kv {
namespace {

using testing::ElementsAre;
using testing::StartsWith;

/// A link whose server is the test, and all that the link tells, in order.
struct LinkTest : testing::Test {
    TcpPeer peer;
    std::unique_ptr<CNetConnection> link;
    std::string events;
    Subscriptions kept;

    // Listens before connecting, so that no event slips by. The Pong handler set here is displaced
    // when a test registers its own for that type on the same link.
    void make(CNetConnection::Type type) {
        link = std::make_unique<CNetConnection>(type);
        kept += link->SOCKET_CLOSE.listen([this] { events += "closed "; });
        kept += link->on<Pong>([this](const Pong& pong) { events += std::to_string(pong.m_time) + " "; });
    }
    void connect(CNetConnection::Type type = CNetConnection::GATE_SERVER) {
        make(type);
        link->connect("127.0.0.1", peer.port(), [this] { events += "ready "; });
        peer.accept();
    }
    // Waits for the length, then compares the whole text since the last clear. It returns as soon
    // as the text is long enough, so a test that expects silence afterwards must turn the loop
    // again and look once more.
    bool hears(const std::string& expected) {
        const bool isHeard = turnUntil([&] { return events.size() >= expected.size(); });
        EXPECT_EQ(events, expected);
        return isHeard && events == expected;
    }
    void turn(int times = 5) {
        for (int i = 0; i < times; ++i)
            clock().advance(0);
    }

    static std::vector<u8> pong(u32 time) {
        Framer server;
        server.open(0, {});
        return *server.frame(buildPacket(Pong{.m_time = time}));
    }
};

TEST_F(LinkTest, SpeaksWhenTheServerHasAndSendsWhatTheServerReads) {
    connect();
    turn();
    EXPECT_FALSE(link->send(Ping{})) << "before the handshake";
    peer.send(OPEN_BLOWFISH);
    ASSERT_TRUE(hears("ready "));
    EXPECT_TRUE(link->send(VERSION));
    EXPECT_EQ(peer.receive(VERSION_FRAME_BLOWFISH.size()), VERSION_FRAME_BLOWFISH);
    peer.send(PONG_FRAME_BLOWFISH);
    EXPECT_TRUE(hears("ready 1700000000 "));
    // Both lists have the newest line first: the Pong came in after the version went out. The
    // refused Ping appears in the info list alone.
    EXPECT_THAT(CLog::netList(), ElementsAre("收1003", "发52"));
    EXPECT_THAT(CLog::infoList(), ElementsAre("发送网络消息失败 @NetConnection"));
}

TEST_F(LinkTest, HearsAllOfASessionHoweverItArrives) {
    const auto session = joined({OPEN, pong(1), pong(2), pong(3)});
    connect();
    peer.send(session);
    peer.close();
    EXPECT_TRUE(hears("ready 1 2 3 closed "));

    events.clear();
    connect();
    for (const u8& byte : session) {
        peer.send({&byte, 1});
        turn(2);
    }
    EXPECT_TRUE(hears("ready 1 2 3 "));
    peer.reset();
    EXPECT_TRUE(hears("ready 1 2 3 closed "));
    // One line for both halves of the test: the orderly end logged nothing, the reset did.
    EXPECT_THAT(CLog::infoList(), ElementsAre(StartsWith("发生网络异常：")));
}

TEST_F(LinkTest, LosesALinkWhoseBytesMakeNoSense) {
    connect();
    // A length counts its own two bytes, so 1 cannot be true. After it nobody knows where a frame
    // begins, and pong(2) is lost with the link.
    peer.send(joined({OPEN, pong(1), fromHex("0100"), pong(2)}));
    EXPECT_TRUE(hears("ready 1 closed "));
    EXPECT_TRUE(peer.isAtEnd());

    events.clear();
    connect();
    peer.send(fromHex("0500"));
    EXPECT_TRUE(hears("closed ")) << "and not ready";
}

TEST_F(LinkTest, DropsAMessageThatIsTooShortAndGoesOn) {
    std::string log;
    const LogSink before = setLogSink([&](std::string_view line) { log += line; });
    connect();
    auto tooShort = pong(7);
    // The length shrinks together with the body, so the next frame still begins where the reader
    // looks for it; it is the message inside that lacks a byte.
    tooShort[0] -= 1;
    tooShort.pop_back();
    peer.send(joined({OPEN, tooShort, pong(2)}));
    EXPECT_TRUE(hears("ready 2 "));
    EXPECT_NE(log.find("1003"), std::string::npos);
    // The sink writes to a local text and must not outlive it.
    setLogSink(before);
}

TEST_F(LinkTest, ATypeHasOneHandlerUntilThatOneEnds) {
    connect();
    link->setUnhandleNetMsgCallBack([this](u16 type) { events += "nobody" + std::to_string(type) + " "; });
    auto second = link->registMessage(1003, [this] { events += "second "; });
    peer.send(joined({OPEN, pong(1)}));
    EXPECT_TRUE(hears("ready second "));
    kept.endAll();  // that of the first is no longer the type's
    peer.send(pong(1));
    EXPECT_TRUE(hears("ready second second "));
    second.end();
    peer.send(pong(1));
    EXPECT_TRUE(hears("ready second second nobody1003 "));
}

TEST_F(LinkTest, WhatFollowsAMessageThatEndedTheLinkIsNotHandled) {
    connect();
    auto closing = link->on<Pong>([this] {
        events += "bye ";
        link->closeConnect();
    });
    // Both messages go out in one piece, so the second may already be in the link's buffer when
    // the handler of the first closes the link.
    peer.send(joined({OPEN, pong(1), pong(2)}));
    EXPECT_TRUE(hears("ready bye "));
    turn();
    EXPECT_EQ(events, "ready bye ");

    // To another server, and back to this one.
    connect();
    TcpPeer other;
    closing =
        link->on<Pong>([&] { link->connect("127.0.0.1", other.port(), [this] { events += "other "; }); });
    peer.send(joined({OPEN, pong(1), pong(2)}));
    EXPECT_TRUE(hears("ready bye ready "));
    other.accept();
    other.send(joined({OPEN, pong(3)}));
    EXPECT_TRUE(turnUntil([&] { return link && events.ends_with("other "); }));

    connect();
    closing = link->on<Pong>([this] { link.reset(); });
    peer.send(joined({OPEN, pong(1), pong(2)}));
    EXPECT_TRUE(turnUntil([&] { return !link; }));
    EXPECT_TRUE(peer.isAtEnd());
}

TEST_F(LinkTest, ARefusedConnectionIsOnlyLogged) {
    make(CNetConnection::LOGIN_SERVER);
    peer.stopListening();
    link->connect("127.0.0.1", peer.port(), [this] { events += "ready "; });
    EXPECT_TRUE(turnUntil([] { return !CLog::infoList().empty(); }));
    EXPECT_THAT(CLog::infoList(), ElementsAre(StartsWith("发生网络异常：")));
    clock().play(60'000);
    EXPECT_EQ(events, "");
}

TEST_F(LinkTest, WaitsForAHostThatDoesNotAnswerUntilItsOwnerHasHadEnough) {
    TcpPeer full(0);  // one may wait at its door, others get no answer
    CNetConnection first(CNetConnection::LOGIN_SERVER);
    // Takes the single place in the queue, so that the attempt after it hangs.
    first.connect("127.0.0.1", full.port(), {});
    turn();
    make(CNetConnection::LOGIN_SERVER);
    link->connect("127.0.0.1", full.port(), [this] { events += "wrong "; });
    turn(50);
    EXPECT_FALSE(link->send(Ping{}));
    link->connect("127.0.0.1", peer.port(), [this] { events += "ready "; });
    peer.accept();
    peer.send(OPEN);
    EXPECT_TRUE(hears("ready "));
}

TEST_F(LinkTest, OnlyTheChatLinkConnectsAgain) {
    connect(CNetConnection::CHAT_SERVER);
    peer.send(joined({OPEN, pong(1)}));
    EXPECT_TRUE(hears("ready 1 "));
    peer.close();
    EXPECT_TRUE(hears("ready 1 closed "));

    // Sends that fail meanwhile neither put the attempt off nor add others.
    clock().play(9'000);
    // The next attempt is due 10,000 after the loss. These sends come at 9,000 and 9,900; had
    // either restarted the wait, nobody would be there to accept at 10,000.
    EXPECT_FALSE(link->send(Ping{}));
    clock().play(900);
    EXPECT_FALSE(link->send(Ping{}));
    clock().play(100);
    peer.accept();
    peer.send(joined({OPEN_BLOWFISH, PONG_FRAME_BLOWFISH}));
    EXPECT_TRUE(hears("ready 1 closed ready 1700000000 ")) << "with the new cipher and the old handlers";
    clock().play(30'000);
    EXPECT_TRUE(link->send(Ping{})) << "still the same connection";
    // A Ping packet has 14 bytes; filled up to whole 8-byte blocks it has 16, and the length in
    // front makes 18.
    EXPECT_EQ(peer.receive(18).size(), 18U);

    connect(CNetConnection::GATE_SERVER);
    peer.close();
    EXPECT_TRUE(turnUntil([this] { return events.ends_with("ready 1700000000 closed "); }));
    CLog::log("last");
    clock().play(60'000);
    turn();
    EXPECT_EQ(CLog::infoList().front(), "last");
}

TEST_F(LinkTest, AChatServerThatAcceptsAndSaysNothingIsTriedAgain) {
    connect(CNetConnection::CHAT_SERVER);
    // No opening bytes came for 10,000, so a second connection is made. The text below shows that
    // giving up the silent one tells no closed.
    clock().play(10'000);
    peer.accept();
    peer.send(OPEN);
    EXPECT_TRUE(hears("ready "));
    clock().play(30'000);
    EXPECT_TRUE(link->send(Ping{})) << "this one stays";
}

TEST_F(LinkTest, TheChatLinkTriesUntilItIsToldNotTo) {
    GameDefine::isChatNeedReconnect = false;  // of an earlier session
    connect(CNetConnection::CHAT_SERVER);
    peer.send(OPEN);
    EXPECT_TRUE(hears("ready "));
    peer.stopListening();
    peer.reset();
    // Counts log lines, of which the first is the reset itself. Each refused attempt adds one, so
    // 4 lines mean three attempts.
    const auto attemptsFailed = [](std::size_t count) {
        return turnUntil([&] { return CLog::infoList().size() == count; });
    };
    EXPECT_TRUE(attemptsFailed(1));
    for (std::size_t count : {2, 3, 4}) {
        clock().play(10'000);
        EXPECT_TRUE(attemptsFailed(count));
    }
    GameDefine::isChatNeedReconnect = false;
    clock().play(60'000);
    turn();
    EXPECT_TRUE(attemptsFailed(4));
    EXPECT_EQ(events, "ready closed ") << "lost once";

    GameDefine::isChatNeedReconnect = true;
    EXPECT_FALSE(link->send(Ping{}));
    // From here the link stays down although the flag allows attempts: 4 lines and one for each of
    // the two failed sends make 6.
    link->closeConnect();
    EXPECT_FALSE(link->send(Ping{}));
    clock().play(60'000);
    turn();
    EXPECT_TRUE(attemptsFailed(6)) << "two sends";
}

TEST(NetMsg, GoesThroughTheCurrentLinkIfThereIsOne) {
    EXPECT_FALSE(NetMsg::send(Ping{}));
    // Without a link, registering gives an inactive subscription and the failed send logs nothing.
    EXPECT_FALSE(NetMsg::on<Pong>([] {}).isActive());
    EXPECT_TRUE(CLog::infoList().empty());
    NetMsg::connect = std::make_shared<CNetConnection>(CNetConnection::GATE_SERVER);
    EXPECT_TRUE(NetMsg::on<Pong>([] {}).isActive());
    EXPECT_FALSE(NetMsg::send(Ping{}));
    EXPECT_EQ(CLog::infoList().size(), 1U);
}

}  // namespace
}  // namespace kv
