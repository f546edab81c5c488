#pragma once

#include <memory>
#include <span>

#include "platform/base/Types.h"

namespace kv {

/// The cipher of a link: every packet passes through it as a whole, in both directions.
class ICryptTool {
public:
    virtual ~ICryptTool() = default;

    // In place. False, and nothing is changed, when the cipher can't take that many bytes.
    [[nodiscard]] virtual bool encrypt(std::span<u8> packet) const = 0;
    [[nodiscard]] virtual bool decrypt(std::span<u8> packet) const = 0;
    virtual const char* toString() const = 0;
};

/// Makes the cipher that a server names when it opens a link.
struct CryptFactory {
    static constexpr i8 CRYPT_NONE = 0;
    static constexpr i8 CRYPT_BLOWFISH = 1;
    static constexpr i8 CRYPT_NOTOR = 2;   // changes nothing either
    static constexpr i8 CRYPT_DES = 3;     // has a number, but no cipher
    static constexpr i8 CRYPT_MIXRND = 4;  // the same

    /// Nothing for a mode without a cipher.
    static std::unique_ptr<ICryptTool> createCryptTool(i8 mode, std::span<const u8> key);
};

}  // namespace kv
