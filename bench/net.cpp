// Measures the cipher beside that of libcrypto, and the update of a full battle beside a reader for it alone.
#define OPENSSL_SUPPRESS_DEPRECATED
#include <cstring>
#include <openssl/blowfish.h>
#include <vector>

#include "Benchmarks.h"
#include "net/crypt/BlowFishKey.h"
#include "protocol/SceneMessages.h"

namespace kv {
namespace {

// The cipher against libcrypto's, over a packet of the size of a full battle's update.
constexpr std::size_t PACKET = 3200;
// Both ciphers take their key from these same bytes.
const std::vector<u8> KEY(16, 0x5A);

// The key is made ready before the loop, so that only decrypting is timed. The packet is not
// filled anew: each round works on what the last one left, which does not matter to the cipher, as
// it does the same steps for any bytes.
void blowfish(benchmark::State& state) {
    const BlowFishKey key(KEY);
    std::vector<u8> packet(PACKET, 1);
    for (auto _ : state) {
        key.decrypt(packet);
        benchmark::DoNotOptimize(packet.data());
    }
    // `PACKET` is unsigned and makes the whole product so, hence the cast back to a signed number.
    state.SetBytesProcessed(i64(state.iterations() * PACKET));
}
BENCHMARK(blowfish);

void blowfishOfLibcrypto(benchmark::State& state) {
    BF_KEY key;
    BF_set_key(&key, int(KEY.size()), KEY.data());
    std::vector<u8> packet(PACKET, 1);
    for (auto _ : state) {
        // The call handles one block of 8 bytes, in place: 3200 / 8 = 400 calls for a packet.
        // `PACKET` has to stay a multiple of `BF_BLOCK`, or the last call would write beyond the
        // vector.
        for (std::size_t at = 0; at < PACKET; at += BF_BLOCK)
            BF_ecb_encrypt(&packet[at], &packet[at], &key, BF_DECRYPT);
        benchmark::DoNotOptimize(packet.data());
    }
    state.SetBytesProcessed(i64(state.iterations() * PACKET));
}
BENCHMARK(blowfishOfLibcrypto);

// The update of a full battle, against a reader written by hand for just this message.
std::vector<u8> fullBattle() {
    // By the sizes in `HandWrittenReader` this makes 60 * 21 + 30 * 28 + 30 * 26 = 2880 bytes, and
    // 10 more for five counts. The last two vectors stay empty, so just their counts are read.
    SyncSceneData update;
    update.m_moveVec.resize(60);
    update.m_fireVec.resize(30);
    update.m_hpVec.resize(30);
    return wireBytes(update);
}

// The message and the reader are made anew in each round: the reader has to start at the first
// byte, and the memory for the vectors counts on both sides.
void sceneUpdate(benchmark::State& state) {
    const auto bytes = fullBattle();
    for (auto _ : state) {
        SyncSceneData update;
        WireReader reader(bytes);
        if (!readFromStream(reader, update)) return state.SkipWithError("not whole");
        benchmark::DoNotOptimize(update);
    }
}
BENCHMARK(sceneUpdate);

// Checks the room once for a whole vector and then copies field after field without further
// checks. It keeps pointers into the bytes, which must therefore outlive it.
class HandWrittenReader {
public:
    explicit HandWrittenReader(const std::vector<u8>& bytes)
        : m_at(bytes.data()), m_end(m_at + bytes.size()) {}

    // The order of vectors and fields is the order on the wire. Each number is the size of one
    // element and must equal the bytes that its `get` calls take, such as 8 for the two halves of
    // a `UINT64`: the check in `readVector` rests on it. The first vector that does not fit ends
    // the reading, and those before it stay filled.
    bool read(SyncSceneData& update) {
        return readVector(update.m_moveVec, 21,
                          [this](MoveInfo& move) {
                              get(move.m_objId.lowpart), get(move.m_objId.hipart), get(move.m_x),
                                  get(move.m_y);
                              get(move.m_direction), get(move.m_speed), get(move.m_moveType);
                          }) &&
               readVector(
                   update.m_fireVec, 28,
                   [this](NotifyFire& fire) {
                       get(fire.m_bullteId.lowpart), get(fire.m_bullteId.hipart), get(fire.m_objId.lowpart);
                       get(fire.m_objId.hipart), get(fire.m_startX), get(fire.m_startY), get(fire.m_destX);
                       get(fire.m_destY), get(fire.m_nTemplate);
                   }) &&
               readVector(update.m_hpVec, 26,
                          [this](ObjectHp& hp) {
                              get(hp.m_objId.lowpart), get(hp.m_objId.hipart), get(hp.m_objType),
                                  get(hp.m_objHp);
                              get(hp.m_casterId.lowpart), get(hp.m_casterId.hipart), get(hp.m_nSkillId),
                                  get(hp.m_nFury);
                          }) &&
               readVector(update.m_blowUpVec, 8, [this](UINT64& id) { get(id.lowpart), get(id.hipart); }) &&
               readVector(update.m_delVec, 10, [this](DelObject& object) {
                   get(object.m_objId.lowpart), get(object.m_objId.hipart), get(object.m_objType);
                   get(object.m_isOverTime);
               });
    }

private:
    // Copies instead of casting the pointer, because numbers may lie at any address: after one
    // move of 21 bytes the next begins at an odd distance. The caller must have checked that
    // enough bytes are left.
    void get(auto& number) {
        std::memcpy(&number, m_at, sizeof number);
        m_at += sizeof number;
    }
    template <class T>
    bool readVector(std::vector<T>& elements, std::size_t size, auto readOne) {
        u16 count = 0;
        if (m_end - m_at < 2) return false;
        get(count);
        // Comes before `resize`, so that a count without its bytes allocates nothing. For 60 moves
        // 1260 bytes must be left. The product is of type `size_t` and cannot overflow, as the
        // count is at most 65535.
        if (std::size_t(m_end - m_at) < count * size) return false;
        elements.resize(count);
        for (T& element : elements)
            readOne(element);
        return true;
    }

    // Must be declared before `m_end`, which is computed from it: members are initialised in the
    // order of their declaration.
    const u8* m_at;
    const u8* m_end;
};

void sceneUpdateByHand(benchmark::State& state) {
    const auto bytes = fullBattle();
    for (auto _ : state) {
        SyncSceneData update;
        HandWrittenReader reader(bytes);
        if (!reader.read(update)) return state.SkipWithError("not whole");
        benchmark::DoNotOptimize(update);
    }
}
BENCHMARK(sceneUpdateByHand);

}  // namespace
}  // namespace kv

int main(int count, char** words) {
    // The names are plain strings, so a benchmark that is renamed above has to be renamed here
    // too.
    return kv::runBenchmarks(
        count, words,
        {{"blowfish", 2, "", "blowfishOfLibcrypto"}, {"sceneUpdate", 3, "", "sceneUpdateByHand"}});
}
