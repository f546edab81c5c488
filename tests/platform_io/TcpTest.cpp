/*
 * Runs TcpSocket and TcpListener against a plain peer on the local machine and checks what they
 * tell, and in which order. Events are handed out in turns of the loop, not inside calls, so a
 * test sets up the traffic first and then turns until the expected record is there. Told writes
 * that record as one string, which makes a missing, doubled or misplaced event visible.
 */
#include <gtest/gtest.h>

#include "platform/base/Log.h"
#include "platform/io/TcpListener.h"
#include "support/TcpPeer.h"
#include "support/TurnUntil.h"

namespace kv {
namespace {

using Bytes = std::vector<u8>;

/// A socket and what it told.
struct Told {
    // The listeners hold this object, so it must stay where it was made. The subscriptions come
    // last and are therefore dropped before the record and the socket.
    TcpSocket socket;
    std::string events;
    Bytes bytes;
    Subscriptions kept;

    Told() {
        kept += socket.connected.listen([this] { events += "connected "; });
        kept += socket.received.listen(
            [this](auto more) { bytes.insert(bytes.end(), more.begin(), more.end()); });
        // An empty reason means an orderly end, any other text a broken or failed connection.
        kept += socket.closed.listen(
            [this](const std::string& why) { events += why.empty() ? "closed " : "broken "; });
    }
    bool turnUntil(const std::string& expected) {
        // The name needs its kv:: because this method hides the free function. The whole record is
        // compared, so "connected " alone doesn't satisfy a wait for "connected closed ".
        return kv::turnUntil([&] { return events == expected; });
    }
};

TEST(Tcp, TellsOfTheConnectionAndAllThatCameBeforeItsEnd) {
    TcpPeer peer;
    Told told;
    told.socket.connect("127.0.0.1", peer.port());
    peer.accept();
    // Data and end are both under way before the socket gets its first turn; the end must not
    // overtake the three bytes.
    peer.send(Bytes{1, 2, 3});
    peer.close();
    EXPECT_EQ(told.events, "") << "nothing is told inside a call";
    EXPECT_TRUE(told.turnUntil("connected closed "));
    EXPECT_EQ(told.bytes, (Bytes{1, 2, 3}));
    EXPECT_FALSE(told.socket.isConnected());
}

TEST(Tcp, FindsHostsByTheirNames) {
    TcpPeer peer;
    Told told;
    told.socket.connect("localhost", peer.port());
    EXPECT_TRUE(told.turnUntil("connected "));
    // A new connect drops the old connection silently: "broken " comes from the failed lookup, and
    // there is no "closed " before it.
    told.socket.connect("no such host", peer.port());
    EXPECT_TRUE(told.turnUntil("connected broken "));
}

TEST(Tcp, ARefusedConnectionAndAResetAreBroken) {
    TcpPeer peer;
    Told told;
    told.socket.connect("127.0.0.1", peer.port());
    peer.accept();
    EXPECT_TRUE(told.turnUntil("connected "));
    peer.send(Bytes{7});
    peer.reset();
    EXPECT_TRUE(told.turnUntil("connected broken "));
    EXPECT_EQ(told.bytes, Bytes{7});

    // With nobody listening the connection is refused, which adds a "broken " without a "connected
    // " before it.
    peer.stopListening();
    told.socket.connect("127.0.0.1", peer.port());
    EXPECT_TRUE(told.turnUntil("connected broken broken "));
}

TEST(Tcp, WhatWasSentGoesOutAlsoAfterTheClose) {
    Bytes received;
    bool isClosed = false;
    std::unique_ptr<TcpSocket> accepted;
    Subscriptions kept;
    // Port 0 lets the system choose a free one. The new socket must be kept, and listened to right
    // here, before its data is handed out in a later turn.
    TcpListener listener(0, [&](auto socket) {
        accepted = std::move(socket);
        kept += accepted->received.listen(
            [&](auto more) { received.insert(received.end(), more.begin(), more.end()); });
        kept += accepted->closed.listen([&](const std::string&) { isClosed = true; });
    });

    Told told;
    told.socket.send(Bytes{1});  // too early: lost
    told.socket.connect("127.0.0.1", listener.port());
    ASSERT_TRUE(told.turnUntil("connected "));
    // Far more than socket buffers usually hold, so much of it is still waiting when close() is
    // called.
    Bytes sent(20'000'000);
    for (std::size_t i = 0; i < sent.size(); ++i)
        sent[i] = u8(i % 251);
    told.socket.send(std::span(sent).first(9));
    told.socket.send(std::span(sent).subspan(9));
    told.socket.close();
    EXPECT_FALSE(told.socket.isConnected());
    EXPECT_TRUE(turnUntil([&] { return isClosed; }));
    EXPECT_TRUE(received == sent);
    // Who closes a socket isn't told of it.
    EXPECT_EQ(told.events, "connected ");
}

TEST(Tcp, MayBeDestroyedByItsOwnListeners) {
    TcpPeer peer;
    auto socket = std::make_unique<TcpSocket>();
    socket->connect("127.0.0.1", peer.port());
    peer.accept();
    peer.send(Bytes{1});
    // The subscription outlives its socket here, so ending it afterwards must work too.
    auto kept = socket->received.listen([&](auto) { socket.reset(); });
    EXPECT_TRUE(turnUntil([&] { return !socket; }));
    EXPECT_TRUE(peer.isAtEnd());
}

TEST(Tcp, APortThatIsTakenIsReported) {
    TcpPeer peer;
    std::string log;
    const LogSink before = setLogSink([&](std::string_view line) { log += line; });
    // The peer holds the port already. A listener that couldn't start answers with port 0.
    EXPECT_EQ(TcpListener(peer.port(), {}).port(), 0);
    // The sink writes into a local string, so the former one is put back.
    setLogSink(before);
    EXPECT_NE(log.find(std::to_string(peer.port())), std::string::npos);
}

}  // namespace
}  // namespace kv
