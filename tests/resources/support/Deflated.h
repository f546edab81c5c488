/*
 * Packs bytes into a zlib stream: the buffer starts at the worst-case size and is cut to the
 * length that compress() reports.
 */
#pragma once

#include <string>
#include <zlib.h>

namespace kv {

inline std::string deflated(const std::string& bytes) {
    uLongf length = compressBound(bytes.size());
    std::string packed(length, '\0');
    compress(reinterpret_cast<Bytef*>(packed.data()), &length, reinterpret_cast<const Bytef*>(bytes.data()),
             bytes.size());
    packed.resize(length);
    return packed;
}

}  // namespace kv
