#pragma once

#include <array>
#include <span>

#include "platform/base/Types.h"

namespace kv {

/// The block cipher Blowfish with one key. The initial tables are shared, each key has its own mixture of
/// them. The halves of a block are numbers with their high byte first, unlike everything else on the wire.
class BlowFishKey {
public:
    static constexpr std::size_t BLOCK_SIZE = 8;

    /// Only the first 72 bytes of a key count; a shorter one is repeated, an empty one changes nothing.
    explicit BlowFishKey(std::span<const u8> key);

    // In place, block by block, each on its own. What is left behind the last whole block stays as it is.
    void encrypt(std::span<u8> blocks) const;
    void decrypt(std::span<u8> blocks) const;

private:
    static constexpr std::size_t ROUNDS = 16, P_SZ = ROUNDS + 2, SBOX_SK = 256;

    using PArray = std::array<u32, P_SZ>;
    using SBoxes = std::array<std::array<u32, SBOX_SK>, 4>;
    static const PArray KP;
    static const SBoxes KS;

    struct Halves {
        u32 left, right;
    };
    Halves encipher(Halves block) const;
    Halves decipher(Halves block) const;
    u32 mix(u32 half) const;

    PArray P = KP;
    SBoxes S = KS;
};

}  // namespace kv
