#pragma once

#include <compare>
#include <functional>
#include <string>

#include "platform/base/Types.h"

namespace kv {

/// The id of something in a battle, a buff or a chat sender. Its halves have meanings of their own, so it
/// travels and is kept as two numbers. Equal values are one key of a map.
struct UINT64 {
    u32 lowpart = 0;
    u32 hipart = 0;

    static bool isZero(const UINT64& value) { return value == UINT64{}; }
    void reset() { *this = {}; }
    /// " low:5 high:0", for logs.
    std::string toString() const;

    auto operator<=>(const UINT64&) const = default;

    void fields(auto& wire) { wire(lowpart, hipart); }
};

}  // namespace kv

template <>
struct std::hash<kv::UINT64> {
    std::size_t operator()(const kv::UINT64& value) const noexcept {
        return std::hash<kv::u64>{}(kv::u64{value.hipart} << 32 | value.lowpart);
    }
};
