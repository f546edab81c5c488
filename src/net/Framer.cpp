/*
 * Turns packets into enciphered frames, and received bytes back into a handshake, packets or an
 * error. The cipher, made by open or readHandshake, decides what is possible: without it frame
 * yields nothing and next expects the handshake, with it next reads frames. Received bytes gather
 * in m_bytes, and m_read moves only past what was read whole, so a partial handshake or frame is
 * tried again from its start.
 */
#include "net/Framer.h"

#include <fmt/format.h>

#include "net/crypt/BlowFishKey.h"

namespace kv {

namespace {
constexpr std::size_t LENGTH_BYTES = 2;
constexpr std::size_t MIN_FRAME = LENGTH_BYTES + PACKET_HEADER_BYTES;

Framer::Received failed(std::string error) {
    return {.kind = Framer::Received::ERROR, .error = std::move(error)};
}
}  // namespace

std::vector<u8> Framer::open(i8 mode, std::span<const u8> key) {
    m_cryptTool = CryptFactory::createCryptTool(mode, key);
    // Only the client fills packets up whatever the cipher.
    if (mode != CryptFactory::CRYPT_BLOWFISH) m_padding = 1;
    std::vector<u8> handshake{u8(mode), u8(key.size())};
    handshake.insert(handshake.end(), key.begin(), key.end());
    return handshake;
}

std::optional<std::vector<u8>> Framer::frame(const Packet& packet) const {
    // Rounds up to a multiple of m_padding: 14 bytes become 16 with a padding of 8, and the length
    // is then 18.
    const std::size_t size = (packet.size() + m_padding - 1) / m_padding * m_padding;
    const std::size_t length = LENGTH_BYTES + size;
    if (!m_cryptTool || length > MAX_FRAME) return std::nullopt;
    std::vector<u8> bytes;
    bytes.reserve(length);
    bytes.push_back(u8(length));
    bytes.push_back(u8(length >> 8));
    bytes.insert(bytes.end(), packet.begin(), packet.end());
    // The padding is zeros and is enciphered with the packet; the length in front stays readable.
    bytes.resize(length);
    if (!m_cryptTool->encrypt(std::span(bytes).subspan(LENGTH_BYTES))) return std::nullopt;
    return bytes;
}

void Framer::receive(std::span<const u8> bytes) {
    // This moves the bytes, so a span from unread must not be kept across the call.
    m_bytes.erase(m_bytes.begin(), m_bytes.begin() + std::ptrdiff_t(m_read));
    m_read = 0;
    m_bytes.insert(m_bytes.end(), bytes.begin(), bytes.end());
}

Framer::Received Framer::next() {
    return m_cryptTool ? readFrame() : readHandshake();
}

Framer::Received Framer::readHandshake() {
    const auto bytes = unread();
    if (bytes.size() < 2) return {};
    const i8 mode = i8(bytes[0]), keyLength = i8(bytes[1]);
    if (keyLength < 0) return failed(fmt::format("a key of {} bytes", bytes[1]));
    if (bytes.size() < 2 + std::size_t(keyLength)) return {};
    m_cryptTool = CryptFactory::createCryptTool(mode, bytes.subspan(2, std::size_t(keyLength)));
    if (!m_cryptTool) return failed(fmt::format("the unknown cipher {}", mode));
    // Frames that arrived together with the handshake stay unread for the next call.
    m_read += 2 + std::size_t(keyLength);
    return {.kind = Received::HANDSHAKE};
}

Framer::Received Framer::readFrame() {
    const auto bytes = unread();
    if (bytes.size() < LENGTH_BYTES) return {};
    const std::size_t length = bytes[0] | std::size_t{bytes[1]} << 8;
    // At least 16, so that packetType and packetBody find their 14 header bytes.
    if (length < MIN_FRAME || length > MAX_FRAME) return failed(fmt::format("a frame of {} bytes", length));
    if (bytes.size() < length) return {};

    const auto payload = bytes.subspan(LENGTH_BYTES, length - LENGTH_BYTES);
    // A copy: deciphering it leaves m_bytes alone, and it outlives the next receive.
    Received message{.kind = Received::MESSAGE, .packet{payload.begin(), payload.end()}};
    if (!m_cryptTool->decrypt(message.packet))
        return failed(fmt::format("an enciphered packet of {} bytes", payload.size()));
    m_read += length;
    return message;
}

}  // namespace kv
