#pragma once

#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "net/NetMessage.h"
#include "net/crypt/CryptFactory.h"

namespace kv {

/// What goes over a link, without the socket: bytes in; the handshake, messages or an error out.
///
/// The server speaks first: a byte for the cipher's mode, one for the length of the key, the key. After that
/// both sides send frames: a 16-bit length that counts itself, and a packet that has passed through the
/// cipher. Nothing marks the beginning of a frame, so after an error the link is of no use.
class Framer {
public:
    /// The longest frame that both sides can read.
    static constexpr std::size_t MAX_FRAME = 32767;

    /// The server's first bytes. From here on messages can come and go.
    std::vector<u8> open(i8 mode, std::span<const u8> key);

    /// The packet as it goes out. Nothing when it is too long, or before the handshake.
    std::optional<std::vector<u8>> frame(const Packet& packet) const;

    void receive(std::span<const u8> bytes);

    struct Received {
        enum Kind { NOTHING_YET, HANDSHAKE, MESSAGE, ERROR } kind = NOTHING_YET;
        Packet packet;      ///< of a message
        std::string error;  ///< for the log
    };
    /// What the bytes that were received hold next. Call it until there is nothing yet.
    Received next();

private:
    Received readHandshake();
    Received readFrame();
    std::span<const u8> unread() const { return std::span(m_bytes).subspan(m_read); }

    std::unique_ptr<ICryptTool> m_cryptTool;  ///< none before the handshake
    std::size_t m_padding = 8;                ///< packets go out in multiples of so many bytes
    std::vector<u8> m_bytes;
    std::size_t m_read = 0;  ///< so many of them are done with
};

}  // namespace kv
