/*
 * Checks the ciphers that CryptFactory hands out for a mode and a key. Blowfish is compared with
 * known results, then with long and repeated keys and with lengths it can't take; the other modes
 * either leave the bytes alone or give no tool. The tools work in place on the caller's bytes and
 * tell by their result whether they did.
 */
#include <gtest/gtest.h>
#include <vector>

#include "net/Samples.h"
#include "net/crypt/CryptFactory.h"

namespace kv {
namespace {

using Bytes = std::vector<u8>;

// Takes the bytes by value, so that one block can be enciphered under several keys and the results
// compared.
Bytes encrypted(const Bytes& key, Bytes bytes) {
    EXPECT_TRUE(CryptFactory::createCryptTool(CryptFactory::CRYPT_BLOWFISH, key)->encrypt(bytes));
    return bytes;
}

TEST(Crypt, BlowfishGivesThePublishedResults) {
    struct {
        const char *key, *plain, *cipher;
    } const VECTORS[] = {
        {"0000000000000000", "0000000000000000", "4ef997456198dd78"},
        {"ffffffffffffffff", "ffffffffffffffff", "51866fd5b85ecb8a"},
        {"3000000000000000", "1000000000000001", "7d856f9a613063f2"},
        {"0123456789abcdef", "1111111111111111", "61f9c3802281b096"},
        {"fedcba9876543210", "0123456789abcdef", "0aceab0fc6a0a28d"},
        {"7ca110454a1a6e57", "01a1d6d039776742", "59c68245eb05282b"},
        {"f0", "fedcba9876543210", "f9ad597c49db005e"},
        {"f0e1d2c3b4a5968778695a4b3c2d1e0f0011223344556677", "fedcba9876543210", "05044b62fa52d080"},
    };
    for (const auto& [key, plain, cipher] : VECTORS) {
        const auto tool = CryptFactory::createCryptTool(CryptFactory::CRYPT_BLOWFISH, fromHex(key));
        // The block is put in twice. Equal halves in the result show that a block doesn't depend
        // on the one before it.
        Bytes bytes = fromHex(std::string(plain) + plain);
        ASSERT_TRUE(tool->encrypt(bytes));
        EXPECT_EQ(toHex(bytes), std::string(cipher) + cipher) << "two equal blocks, each on its own";
        ASSERT_TRUE(tool->decrypt(bytes));
        EXPECT_EQ(toHex(bytes), std::string(plain) + plain);
    }
}

TEST(Crypt, BlowfishKeysRepeatAndEndAfter72Bytes) {
    const Bytes block(8, 1);
    // Blowfish mixes the key into 18 words of 4 bytes, which makes 72. The 73rd byte added to the
    // longer key must therefore change nothing.
    Bytes key(72, 7);
    key[71] = 8;
    Bytes longer = key;
    longer.push_back(9);
    EXPECT_EQ(encrypted(key, block), encrypted(longer, block));
    // A short key is repeated until the 72 bytes are filled, so writing it out twice gives the
    // same cipher.
    EXPECT_EQ(encrypted({1, 2, 3, 4}, block), encrypted({1, 2, 3, 4, 1, 2, 3, 4}, block));
    EXPECT_EQ(encrypted({}, block), encrypted({0}, block));
}

TEST(Crypt, BlowfishRefusesAPacketThatIsNoMultipleOfEight) {
    const auto tool = CryptFactory::createCryptTool(CryptFactory::CRYPT_BLOWFISH, Bytes{1});
    // Twelve bytes are one block and a half. The packet is refused as a whole: the first eight
    // bytes must not be changed either.
    Bytes bytes(12, 3);
    EXPECT_FALSE(tool->encrypt(bytes));
    EXPECT_FALSE(tool->decrypt(bytes));
    EXPECT_EQ(bytes, Bytes(12, 3));
    // Zero is a multiple of eight, so an empty packet succeeds.
    EXPECT_TRUE(tool->encrypt({}));
}

TEST(Crypt, OtherModesChangeNothingOrHaveNoCipher) {
    for (const auto& [mode, name] : {std::pair(CryptFactory::CRYPT_NONE, "NullCryptTool"),
                                     std::pair(CryptFactory::CRYPT_NOTOR, "NotOrCryptTool")}) {
        const auto tool = CryptFactory::createCryptTool(mode, Bytes{1, 2});
        EXPECT_STREQ(tool->toString(), name);
        // Thirteen is no multiple of eight, which shows that these modes don't ask for whole
        // blocks.
        Bytes bytes(13, 3);
        EXPECT_TRUE(tool->encrypt(bytes));
        EXPECT_TRUE(tool->decrypt(bytes));
        EXPECT_EQ(bytes, Bytes(13, 3));
    }
    // A caller has to test for null before using the tool, as the mode may be a number without a
    // cipher.
    for (i8 mode : {3, 4, 5, -1})
        EXPECT_EQ(CryptFactory::createCryptTool(mode, {}), nullptr);
}

}  // namespace
}  // namespace kv
