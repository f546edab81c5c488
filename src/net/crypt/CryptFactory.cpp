/*
 * Turns the mode number of a link into the cipher object for its packets. Two of the three classes
 * leave packets as they are and differ only in the name they report; the third runs a BlowFish key
 * over whole blocks.
 */
#include "net/crypt/CryptFactory.h"

#include "net/crypt/BlowFishKey.h"

namespace kv {

namespace {

class NullCryptTool : public ICryptTool {
public:
    bool encrypt(std::span<u8>) const override { return true; }
    bool decrypt(std::span<u8>) const override { return true; }
    const char* toString() const override { return "NullCryptTool"; }
};

class NotOrCryptTool : public NullCryptTool {
public:
    const char* toString() const override { return "NotOrCryptTool"; }
};

class BlowFishCryptTool : public ICryptTool {
public:
    explicit BlowFishCryptTool(std::span<const u8> key) : m_key(key) {}

    bool encrypt(std::span<u8> packet) const override {
        // Tested before the key touches anything, so a refused packet stays as it was. An empty
        // one passes, since 0 leaves no remainder.
        if (packet.size() % BlowFishKey::BLOCK_SIZE != 0) return false;
        m_key.encrypt(packet);
        return true;
    }
    bool decrypt(std::span<u8> packet) const override {
        if (packet.size() % BlowFishKey::BLOCK_SIZE != 0) return false;
        m_key.decrypt(packet);
        return true;
    }
    const char* toString() const override { return "BlowFish"; }

private:
    BlowFishKey m_key;
};

}  // namespace

std::unique_ptr<ICryptTool> CryptFactory::createCryptTool(i8 mode, std::span<const u8> key) {
    switch (mode) {
        case CRYPT_NONE: return std::make_unique<NullCryptTool>();
        case CRYPT_BLOWFISH: return std::make_unique<BlowFishCryptTool>(key);
        case CRYPT_NOTOR: return std::make_unique<NotOrCryptTool>();
        // CRYPT_DES and CRYPT_MIXRND end here too, so callers must test the pointer.
        default: return nullptr;
    }
}

}  // namespace kv
