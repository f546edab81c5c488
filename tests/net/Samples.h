/*
 * Supplies the network tests with three small messages and the exact bytes that some of them
 * become on a link, plain and enciphered. A test builds what a server would say by joining an
 * opening and frames into one run of bytes.
 */
#pragma once

#include <string>
#include <vector>

#include "net/NetMessage.h"
#include "support/Hex.h"

namespace kv {

struct ProtocolVersion : NetMessage<52> {
    u32 m_auth{}, m_gate{}, m_game{};
    std::string m_client;

    void fields(auto& wire) { wire(m_auth, m_gate, m_game, m_client); }
};

struct Ping : NetMessage<61> {
    void fields(auto&) {}
};

struct Pong : NetMessage<1003> {
    UINT64 m_received;
    u32 m_time{};

    void fields(auto& wire) { wire(m_received, m_time); }
};

// What really goes over a link. The key of the enciphered one is "loopback".
inline const ProtocolVersion VERSION{.m_auth = 1, .m_gate = 1, .m_game = 96, .m_client = "1.0.1.8480"};
// The first two bytes are the length of the whole frame, themselves included, low byte first: 2a00
// is 42.
inline const auto VERSION_FRAME = fromHex(
    "2a003400000000000000000000000000010000000100000060000000"
    "0a00312e302e312e383438300000");
inline const auto VERSION_FRAME_BLOWFISH = fromHex(
    "2a006b8171a9d15e0769627046138046de48b2df4104d09eccc3a0c2"
    "16180ece1c5b616df7b3bab300d5");
inline const Pong PONG{.m_received = {123456, 1}, .m_time = 1700000000};
// Here 1c00 is 28: 2 for the length, 14 of header, 8 for the id and 4 for the time.
inline const auto PONG_FRAME = fromHex("1c00eb0300000000000000000000000040e201000100000000f15365");
inline const auto PONG_FRAME_BLOWFISH =
    fromHex("2200201a189281b9c499b38b7a19e0960b34f62e41990e580953a16dca72e7813b32");

inline const auto OPEN = fromHex("0000");
inline const auto OPEN_BLOWFISH = fromHex("01086c6f6f706261636b");

inline std::vector<u8> joined(std::initializer_list<std::vector<u8>> parts) {
    std::vector<u8> all;
    for (const auto& part : parts)
        all.insert(all.end(), part.begin(), part.end());
    return all;
}

}  // namespace kv
