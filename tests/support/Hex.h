/*
 * Turns hex text into bytes and back, two digits a byte without separators: "0aff" stands for 10
 * and 255.
 */
#pragma once

#include <fmt/format.h>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/Types.h"

namespace kv {

inline std::vector<u8> fromHex(std::string_view hex) {
    std::vector<u8> bytes;
    for (; !hex.empty(); hex.remove_prefix(2))
        bytes.push_back(u8(std::stoi(std::string(hex.substr(0, 2)), nullptr, 16)));
    return bytes;
}

inline std::string toHex(std::span<const u8> bytes) {
    std::string text;
    // Padded to two digits, as fromHex() reads pairs: 10 becomes "0a".
    for (const u8 byte : bytes)
        text += fmt::format("{:02x}", byte);
    return text;
}

}  // namespace kv
