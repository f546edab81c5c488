/*
 * Makes a name in the form of a GUID: date, device capabilities, 32 random bytes and a running
 * count are joined into one text, whose SHA-1 supplies the digits.
 */
#include "core/GUID.h"

#include <array>
#include <fmt/format.h>
#include <openssl/rand.h>
#include <openssl/sha.h>
#include <stdexcept>

#include "platform/io/Device.h"
#include "platform/motion/Clock.h"

namespace kv {

std::string GUID::create() {
    static int count = 0;
    std::array<unsigned char, 32> random{};
    // The other parts of the source can be guessed, so without random bytes it throws instead of
    // returning a weak name.
    if (RAND_bytes(random.data(), random.size()) != 1) throw std::runtime_error("no random numbers");
    const std::string source = fmt::format("{}{}{:02X}{}", clock().date(), device().facts.capabilities,
                                           fmt::join(random, ""), count++);

    std::array<unsigned char, SHA_DIGEST_LENGTH> digest{};
    SHA1(reinterpret_cast<const unsigned char*>(source.data()), source.size(), digest.data());
    // The digest's 20 bytes give 40 digits; the groups use 8 + 4 + 4 + 4 + 12 = 32, and the last 8
    // are dropped.
    const std::string digits = fmt::format("{:02X}", fmt::join(digest, ""));
    return digits.substr(0, 8) + "-" + digits.substr(8, 4) + "-" + digits.substr(12, 4) + "-" +
           digits.substr(16, 4) + "-" + digits.substr(20, 12);
}

}  // namespace kv
