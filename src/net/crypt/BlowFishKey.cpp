/*
 * Enciphers and deciphers 8-byte blocks in place with tables that the constructor derives from the
 * key. It mixes the key into P, then runs encipher repeatedly to replace P and S; afterwards both
 * directions only read them.
 */
#include "net/crypt/BlowFishKey.h"

namespace kv {

namespace {
u32 readWord(const u8* from) {
    return u32{from[0]} << 24 | u32{from[1]} << 16 | u32{from[2]} << 8 | from[3];
}
void writeWord(u32 word, u8* to) {
    to[0] = u8(word >> 24);
    to[1] = u8(word >> 16);
    to[2] = u8(word >> 8);
    to[3] = u8(word);
}
}  // namespace

BlowFishKey::BlowFishKey(std::span<const u8> key) {
    std::size_t next = 0;
    for (u32& word : P) {
        // The remainder below would divide by zero with an empty key.
        if (key.empty()) break;
        u32 fromKey = 0;
        // The key wraps around, high byte first: 01 02 03 gives 0x01020301, then 0x02030102.
        for (int i = 0; i < 4; ++i)
            fromKey = fromKey << 8 | key[next++ % key.size()];
        word ^= fromKey;
    }

    // Each pair of words is made with the tables as far as they have come.
    Halves block{0, 0};
    auto refill = [&](auto& words) {
        for (std::size_t i = 0; i < words.size(); i += 2) {
            block = encipher(block);
            words[i] = block.left;
            words[i + 1] = block.right;
        }
    };
    // P comes before S, and block carries over from one table to the next; another order would
    // give other tables.
    refill(P);
    for (auto& box : S)
        refill(box);
}

void BlowFishKey::encrypt(std::span<u8> blocks) const {
    for (std::size_t at = 0; at + BLOCK_SIZE <= blocks.size(); at += BLOCK_SIZE) {
        u8* block = &blocks[at];
        const Halves done = encipher({readWord(block), readWord(block + 4)});
        writeWord(done.left, block);
        writeWord(done.right, block + 4);
    }
}

void BlowFishKey::decrypt(std::span<u8> blocks) const {
    for (std::size_t at = 0; at + BLOCK_SIZE <= blocks.size(); at += BLOCK_SIZE) {
        u8* block = &blocks[at];
        const Halves done = decipher({readWord(block), readWord(block + 4)});
        writeWord(done.left, block);
        writeWord(done.right, block + 4);
    }
}

inline u32 BlowFishKey::mix(u32 half) const {
    // The sums wrap at 32 bits, and additions and XOR must keep this order.
    return ((S[0][half >> 24] + S[1][half >> 16 & 0xFF]) ^ S[2][half >> 8 & 0xFF]) + S[3][half & 0xFF];
}

// Two rounds at a time spare the exchange of the halves after each.
inline BlowFishKey::Halves BlowFishKey::encipher(Halves block) const {
    auto [left, right] = block;
    for (std::size_t round = 0; round < ROUNDS; round += 2) {
        left ^= P[round];
        right ^= mix(left) ^ P[round + 1];
        left ^= mix(right);
    }
    // The halves leave exchanged, so decipher starts with the right one on its left and removes
    // P[17] and P[16] first.
    return {right ^ P[ROUNDS + 1], left ^ P[ROUNDS]};
}

inline BlowFishKey::Halves BlowFishKey::decipher(Halves block) const {
    auto [left, right] = block;
    // Takes P backwards, from P[17] and P[16] down to P[3] and P[2]; the last pair follows the
    // loop.
    for (std::size_t round = ROUNDS; round > 0; round -= 2) {
        left ^= P[round + 1];
        right ^= mix(left) ^ P[round];
        left ^= mix(right);
    }
    return {right ^ P[0], left ^ P[1]};
}

}  // namespace kv
