#define OPENSSL_SUPPRESS_DEPRECATED
#include <benchmark/benchmark.h>
#include <openssl/blowfish.h>
#include <vector>

#include "net/crypt/BlowFishKey.h"

namespace kv {
namespace {

// The cipher against libcrypto's, over a packet of the size of a full battle's update.
constexpr std::size_t PACKET = 3200;
const std::vector<u8> KEY(16, 0x5A);

void blowfish(benchmark::State& state) {
    const BlowFishKey key(KEY);
    std::vector<u8> packet(PACKET, 1);
    for (auto _ : state) {
        key.decrypt(packet);
        benchmark::DoNotOptimize(packet.data());
    }
    state.SetBytesProcessed(i64(state.iterations() * PACKET));
}
BENCHMARK(blowfish);

void blowfishOfLibcrypto(benchmark::State& state) {
    BF_KEY key;
    BF_set_key(&key, int(KEY.size()), KEY.data());
    std::vector<u8> packet(PACKET, 1);
    for (auto _ : state) {
        for (std::size_t at = 0; at < PACKET; at += BF_BLOCK)
            BF_ecb_encrypt(&packet[at], &packet[at], &key, BF_DECRYPT);
        benchmark::DoNotOptimize(packet.data());
    }
    state.SetBytesProcessed(i64(state.iterations() * PACKET));
}
BENCHMARK(blowfishOfLibcrypto);

}  // namespace
}  // namespace kv

BENCHMARK_MAIN();
