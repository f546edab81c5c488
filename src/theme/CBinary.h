#pragma once

#include <algorithm>
#include <string>

namespace kv {

/// Animation files may be stored scrambled: their first and last block have changed places.
struct CBinary {
    static constexpr std::size_t BLOCK = 512;

    /// Changes them back, or scrambles a file. One that is shorter than a block stays as it is, and false is
    /// returned.
    static bool decryptData(std::string& bytes) {
        if (bytes.size() < BLOCK) return false;
        const std::string head = bytes.substr(0, BLOCK), tail = bytes.substr(bytes.size() - BLOCK);
        std::copy(tail.begin(), tail.end(), bytes.begin());
        std::copy(head.begin(), head.end(), bytes.end() - BLOCK);
        return true;
    }
};

}  // namespace kv
