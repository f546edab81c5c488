#pragma once

#include <array>
#include <vector>

#include "net/Wire.h"

namespace kv {

/// What every message of the game's servers begins with: its number, by which the other side knows how to
/// read the rest.
///
///     /// Asks for the things that a shop sells.
///     struct RequestOpenStore : NetMessage<MSG_REQUEST_OPEN_STORE> {
///         u32 m_storeType{};
///
///         void fields(auto& wire) { wire(m_storeType); }
///     };
template <u16 TYPE>
struct NetMessage {
    static constexpr u16 THIS_MSG_TYPE = TYPE;
};

template <class T>
concept IsNetMessage = WireRecord<T> && requires {
    T::THIS_MSG_TYPE;
};

/// A message ready to be sent: its number, twelve bytes that are 0, and the body.
using Packet = std::vector<u8>;

constexpr std::size_t PACKET_HEADER_BYTES = 14;

inline u16 packetType(std::span<const u8> packet) {
    return u16(packet[0] | packet[1] << 8);
}
inline std::span<const u8> packetBody(std::span<const u8> packet) {
    return packet.subspan(PACKET_HEADER_BYTES);
}

template <IsNetMessage T>
Packet buildPacket(const T& message) {
    Packet packet(PACKET_HEADER_BYTES + wireSize(message));
    WireWriter writer(packet.data());
    std::array<u32, 3> unused{};
    u16 type = T::THIS_MSG_TYPE;
    writer(type, unused[0], unused[1], unused[2]);
    const_cast<T&>(message).fields(writer);  // one `fields` serves readers too; writing changes nothing
    return packet;
}

/// Reads a message or record; false when the bytes end before it does, and then it must not be used.
/// What follows it stays unread.
template <WireRecord T>
bool readFromStream(WireReader& body, T& message) {
    message.fields(body);
    return !body.failed();
}

}  // namespace kv
