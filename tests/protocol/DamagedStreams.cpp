/*
 * Plays a server's stream to a client Framer, first as it was sent and then damaged. The undamaged
 * run must yield each message; the damaged one may yield any number, but no object may write back
 * more than three times the bytes it was read from. One seed decides the sizes of the pieces as
 * well as the damage, so a failure can be repeated from the seed in its trace.
 */
#include <algorithm>
#include <gtest/gtest.h>
#include <random>

#include "net/Framer.h"
#include "protocol/EveryClass.h"

namespace kv::test {
namespace {

using Bytes = std::vector<u8>;

// Seeds for each cipher: with two ciphers a list of classes meets 800 damaged streams.
constexpr int STREAMS = 400;

/// All that a server says on a link: the handshake, and a message of each class.
Bytes session(const std::vector<Tested>& classes, i8 cipher) {
    Framer server;
    Bytes stream = server.open(cipher, Bytes{1, 2, 3});
    for (const Tested& tested : classes) {
        if (tested.type == 0) continue;  // a record travels in messages
        // The type goes low byte first, 0x0102 as 02 01, and resize brings the packet to the
        // length of a header before the body follows.
        Packet packet{u8(tested.type), u8(tested.type >> 8)};
        packet.resize(PACKET_HEADER_BYTES);
        std::ranges::copy(tested.filled(), std::back_inserter(packet));
        std::ranges::copy(*server.frame(packet), std::back_inserter(stream));
    }
    return stream;
}

class Damage {
public:
    explicit Damage(u32 seed) : m_random(seed) {}

    std::size_t below(std::size_t limit) { return limit == 0 ? 0 : m_random() % limit; }

    void doTo(Bytes& stream) {
        // At most five changes. The iterators are taken anew each time, because erase and insert
        // invalidate them. A stretch is shorter than 40 bytes and than what is left: with 10 bytes
        // left it covers 0 to 9.
        for (std::size_t times = below(6); times > 0 && !stream.empty(); --times) {
            const auto at = stream.begin() + std::ptrdiff_t(below(stream.size()));
            const auto end =
                at + std::ptrdiff_t(below(std::min<std::size_t>(40, std::size_t(stream.end() - at))));
            switch (below(6)) {
                case 0: *at = u8(m_random()); break;
                case 1: *at ^= u8(1 << below(8)); break;
                case 2: std::fill(at, end, u8(0xff)); break;  // counts that promise far too much
                case 3: std::fill(at, end, u8(0)); break;
                case 4: stream.erase(at, end); break;
                case 5: {
                    // Copied first, as a vector can't insert a range of its own elements.
                    const Bytes again(at, end);
                    stream.insert(at, again.begin(), again.end());
                    break;
                }
            }
        }
        if (below(4) == 0) stream.resize(below(stream.size()));
    }

private:
    std::mt19937 m_random;
};

/// Receives a stream in pieces of any size and reads every message that comes out of it.
int receive(const Bytes& stream, const std::vector<Tested>& classes, Damage& random) {
    Framer client;
    int whole = 0;
    for (std::size_t at = 0; at < stream.size();) {
        const std::size_t size = std::min(1 + random.below(300), stream.size() - at);
        client.receive(std::span(stream).subspan(at, size));
        at += size;
        while (true) {
            const auto next = client.next();
            if (next.kind == Framer::Received::NOTHING_YET) break;
            if (next.kind == Framer::Received::ERROR) return whole;
            if (next.kind == Framer::Received::HANDSHAKE) continue;
            // A damaged type can become 0, which finds the first record in the list and reads the
            // body as that.
            const auto reader = std::ranges::find(classes, packetType(next.packet), &Tested::type);
            if (reader == classes.end()) continue;
            const auto body = packetBody(next.packet);
            Bytes copy;
            if (!reader->copy({body.begin(), body.end()}, copy)) continue;
            ++whole;
            // A byte that belongs to no character becomes three.
            EXPECT_LE(copy.size(), 3 * body.size()) << "more was read than there was";
        }
    }
    return whole;
}

}  // namespace

void checkDamagedStreams(const std::vector<Tested>& classes) {
    const auto messages =
        std::ranges::count_if(classes, [](const Tested& tested) { return tested.type != 0; });
    for (const i8 cipher : {CryptFactory::CRYPT_NONE, CryptFactory::CRYPT_BLOWFISH}) {
        const Bytes good = session(classes, cipher);
        for (u32 seed = 0; seed < STREAMS; ++seed) {
            SCOPED_TRACE(seed);
            Damage damage(seed);
            // This run draws from the same generator as the damage after it, so a change to how
            // pieces are cut also changes what each seed damages.
            ASSERT_EQ(receive(good, classes, damage), messages);
            Bytes stream = good;
            damage.doTo(stream);
            receive(stream, classes, damage);
        }
    }
}

}  // namespace kv::test
