#include "core/DecryptTool.h"

#include <string_view>

#include "platform/base/Types.h"

namespace kv {

// A scrambled file: the marker, the length of a block, the last block, the middle, the first block.
std::string DecryptTool::decryptBytes(std::string file) {
    constexpr std::string_view MARKER("\x20\x1e\x20\x00", 4);
    constexpr std::size_t HEADER = MARKER.size() + 1;
    if (file.size() < HEADER || !file.starts_with(MARKER)) return file;

    const auto length = static_cast<i8>(file[MARKER.size()]);
    if (length < 0 || HEADER + 2 * static_cast<std::size_t>(length) > file.size()) return file;

    const std::string_view content = std::string_view(file).substr(HEADER);
    const std::string_view last = content.substr(0, length);
    const std::string_view middle = content.substr(length, content.size() - 2 * length);
    const std::string_view first = content.substr(content.size() - length);
    return std::string(first).append(middle).append(last);
}

}  // namespace kv
