/*
 * Runs Framer as client and as server and checks the bytes it makes and the messages it finds in a
 * stream. A link begins with the server's opening, which names the cipher and brings the key;
 * before it, nothing can be framed. After that, receive takes bytes in pieces of any size and next
 * gives back one finding at a time, which drain writes down as text.
 */
#include <gtest/gtest.h>

#include "net/Framer.h"
#include "net/Samples.h"
#include "net/WireDebug.h"

namespace kv {
namespace {

using Bytes = std::vector<u8>;

/// All that a framer makes of what it has received, in one line.
std::string drain(Framer& framer) {
    // An opening followed by a packet of type 1003 with 32 bytes reads "open 1003:32 ".
    std::string heard;
    while (true) {
        const auto next = framer.next();
        switch (next.kind) {
            case Framer::Received::NOTHING_YET: return heard;
            case Framer::Received::HANDSHAKE: heard += "open "; break;
            case Framer::Received::MESSAGE:
                heard += fmt::format("{}:{} ", packetType(next.packet), next.packet.size());
                break;
            // An error ends the reading, and its text follows what was heard before: "open a frame
            // of 15 bytes" is a good opening and then a bad frame.
            case Framer::Received::ERROR: return heard + next.error;
        }
    }
}

TEST(Framer, SpeaksAsBothSidesOfALinkWithEachCipher) {
    struct {
        i8 mode;
        Bytes open, version, pong;
    } const LINKS[] = {{0, OPEN, VERSION_FRAME, PONG_FRAME},
                       {1, OPEN_BLOWFISH, VERSION_FRAME_BLOWFISH, PONG_FRAME_BLOWFISH}};
    for (const auto& [mode, open, version, pong] : LINKS) {
        Framer client, server;
        EXPECT_EQ(client.frame(buildPacket(VERSION)), std::nullopt) << "the server has not spoken yet";
        // The first two bytes of the opening are the cipher and the length of the key; the key is
        // the rest.
        const Bytes key(open.begin() + 2, open.end());
        // Opening also prepares the server itself, which frames its answer below with the same
        // key.
        EXPECT_EQ(server.open(mode, key), open);
        client.receive(open);
        EXPECT_EQ(drain(client), "open ");

        EXPECT_EQ(client.frame(buildPacket(VERSION)), version);
        EXPECT_EQ(server.frame(buildPacket(PONG)), pong);

        server.receive(version);
        const auto received = server.next();
        WireReader reader(packetBody(received.packet));
        ProtocolVersion message;
        // Stops here if the body can't be read, as the comparison would only look at a half-filled
        // message.
        ASSERT_TRUE(readFromStream(reader, message));
        EXPECT_EQ(message, VERSION);
        client.receive(pong);
        EXPECT_EQ(packetType(client.next().packet), Pong::THIS_MSG_TYPE);
    }
}

TEST(Framer, NothingDependsOnWhereTheBytesAreCut) {
    const Bytes stream =
        joined({OPEN_BLOWFISH, PONG_FRAME_BLOWFISH, VERSION_FRAME_BLOWFISH, PONG_FRAME_BLOWFISH});
    const std::string all = "open 1003:32 52:40 1003:32 ";
    // Both ends are included, so the stream also arrives whole, once before the first drain and
    // once after it. Draining between the two parts makes the framer keep an unfinished piece
    // until the rest comes.
    for (std::size_t cut = 0; cut <= stream.size(); ++cut) {
        Framer framer;
        framer.receive(std::span(stream).first(cut));
        std::string heard = drain(framer);
        framer.receive(std::span(stream).subspan(cut));
        EXPECT_EQ(heard + drain(framer), all) << cut;
    }
    // The hardest case: the framer is asked again after every single byte.
    Framer framer;
    std::string heard;
    for (u8 byte : stream) {
        framer.receive({&byte, 1});
        heard += drain(framer);
    }
    EXPECT_EQ(heard, all);
}

TEST(Framer, ReportsWhatNoServerSends) {
    // Lengths have the low byte first, so 0f00 is 15 and 0080 is 32768. In the last case the key
    // is 1234 and the frame 17 bytes long; less the two bytes of the length itself, 15 are left,
    // which is no multiple of eight.
    struct {
        const char *stream, *error;
    } const CASES[] = {
        {"0080", "a key of 128 bytes"},
        {"0300", "the unknown cipher 3"},
        {"ff00", "the unknown cipher -1"},
        {"00000f00", "open a frame of 15 bytes"},
        {"00000080", "open a frame of 32768 bytes"},
        {"01021234110055555555555555555555555555555555", "open an enciphered packet of 15 bytes"},
    };
    for (const auto& [stream, error] : CASES) {
        Framer framer;
        framer.receive(fromHex(stream));
        EXPECT_EQ(drain(framer), error) << stream;
    }
}

TEST(Framer, RefusesAPacketThatTheOtherSideCouldNotRead) {
    Framer server;
    // Without this call frame would return nothing for either size, and the limit would not be
    // tested.
    server.open(0, {});
    // The length field takes two bytes, so this is the largest packet that fits; one byte more is
    // refused instead of being sent.
    EXPECT_EQ(server.frame(Packet(Framer::MAX_FRAME - 2))->size(), Framer::MAX_FRAME);
    EXPECT_EQ(server.frame(Packet(Framer::MAX_FRAME - 1)), std::nullopt);
}

}  // namespace
}  // namespace kv
