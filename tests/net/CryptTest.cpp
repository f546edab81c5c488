#include <fmt/format.h>
#include <gtest/gtest.h>
#include <string_view>
#include <vector>

#include "net/crypt/CryptFactory.h"

namespace kv {
namespace {

using Bytes = std::vector<u8>;

Bytes fromHex(std::string_view hex) {
    Bytes bytes;
    for (; !hex.empty(); hex.remove_prefix(2))
        bytes.push_back(u8(std::stoi(std::string(hex.substr(0, 2)), nullptr, 16)));
    return bytes;
}

std::string toHex(const Bytes& bytes) {
    std::string text;
    for (u8 byte : bytes)
        text += fmt::format("{:02X}", byte);
    return text;
}

Bytes encrypted(const Bytes& key, Bytes bytes) {
    EXPECT_TRUE(CryptFactory::createCryptTool(CryptFactory::CRYPT_BLOWFISH, key)->encrypt(bytes));
    return bytes;
}

TEST(Crypt, BlowfishGivesThePublishedResults) {
    struct {
        const char *key, *plain, *cipher;
    } const VECTORS[] = {
        {"0000000000000000", "0000000000000000", "4EF997456198DD78"},
        {"FFFFFFFFFFFFFFFF", "FFFFFFFFFFFFFFFF", "51866FD5B85ECB8A"},
        {"3000000000000000", "1000000000000001", "7D856F9A613063F2"},
        {"0123456789ABCDEF", "1111111111111111", "61F9C3802281B096"},
        {"FEDCBA9876543210", "0123456789ABCDEF", "0ACEAB0FC6A0A28D"},
        {"7CA110454A1A6E57", "01A1D6D039776742", "59C68245EB05282B"},
        {"F0", "FEDCBA9876543210", "F9AD597C49DB005E"},
        {"F0E1D2C3B4A5968778695A4B3C2D1E0F0011223344556677", "FEDCBA9876543210", "05044B62FA52D080"},
    };
    for (const auto& [key, plain, cipher] : VECTORS) {
        const auto tool = CryptFactory::createCryptTool(CryptFactory::CRYPT_BLOWFISH, fromHex(key));
        Bytes bytes = fromHex(std::string(plain) + plain);
        ASSERT_TRUE(tool->encrypt(bytes));
        EXPECT_EQ(toHex(bytes), std::string(cipher) + cipher) << "two equal blocks, each on its own";
        ASSERT_TRUE(tool->decrypt(bytes));
        EXPECT_EQ(toHex(bytes), std::string(plain) + plain);
    }
}

TEST(Crypt, BlowfishKeysRepeatAndEndAfter72Bytes) {
    const Bytes block(8, 1);
    Bytes key(72, 7);
    key[71] = 8;
    Bytes longer = key;
    longer.push_back(9);
    EXPECT_EQ(encrypted(key, block), encrypted(longer, block));
    EXPECT_EQ(encrypted({1, 2, 3, 4}, block), encrypted({1, 2, 3, 4, 1, 2, 3, 4}, block));
    EXPECT_EQ(encrypted({}, block), encrypted({0}, block));
}

TEST(Crypt, BlowfishRefusesAPacketThatIsNoMultipleOfEight) {
    const auto tool = CryptFactory::createCryptTool(CryptFactory::CRYPT_BLOWFISH, Bytes{1});
    Bytes bytes(12, 3);
    EXPECT_FALSE(tool->encrypt(bytes));
    EXPECT_FALSE(tool->decrypt(bytes));
    EXPECT_EQ(bytes, Bytes(12, 3));
    EXPECT_TRUE(tool->encrypt({}));
}

TEST(Crypt, OtherModesChangeNothingOrHaveNoCipher) {
    for (i8 mode : {CryptFactory::CRYPT_NONE, CryptFactory::CRYPT_NOTOR}) {
        const auto tool = CryptFactory::createCryptTool(mode, Bytes{1, 2});
        Bytes bytes(13, 3);
        EXPECT_TRUE(tool->encrypt(bytes));
        EXPECT_TRUE(tool->decrypt(bytes));
        EXPECT_EQ(bytes, Bytes(13, 3));
    }
    for (i8 mode : {3, 4, 5, -1})
        EXPECT_EQ(CryptFactory::createCryptTool(mode, {}), nullptr);
}

}  // namespace
}  // namespace kv
