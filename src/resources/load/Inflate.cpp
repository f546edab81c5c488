/*
 * Unpacks a zlib stream into a buffer that grows as needed, and hands it out only if zlib has seen
 * the end of the stream.
 */
#include "resources/load/Inflate.h"

#include <algorithm>
#include <zlib.h>

namespace kv {

std::optional<std::string> inflateWhole(std::string_view stream, i64 longest) {
    z_stream z{};
    if (inflateInit(&z) != Z_OK) return std::nullopt;
    z.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(stream.data()));
    z.avail_in = static_cast<uInt>(stream.size());

    std::string content;
    int state = Z_OK;
    while (state == Z_OK && z.total_out < static_cast<uLong>(longest)) {
        // Doubles from 64 KiB: 64, 128, 256 and so on, up to `longest`. Growing may move the
        // bytes, so `next_out` is set anew each time.
        content.resize(std::min<std::size_t>(std::max<std::size_t>(2 * content.size(), 64 << 10),
                                             static_cast<std::size_t>(longest)));
        z.next_out = reinterpret_cast<Bytef*>(content.data()) + z.total_out;
        z.avail_out = static_cast<uInt>(content.size() - z.total_out);
        state = inflate(&z, Z_NO_FLUSH);
    }
    content.resize(z.total_out);
    inflateEnd(&z);
    if (state != Z_STREAM_END) return std::nullopt;
    return content;
}

}  // namespace kv
