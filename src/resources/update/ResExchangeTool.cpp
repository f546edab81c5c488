#include "resources/update/ResExchangeTool.h"

namespace kv {
namespace {

std::optional<std::string_view> take(std::string_view& bytes, std::size_t count) {
    if (bytes.size() < count) return std::nullopt;
    const auto taken = bytes.substr(0, count);
    bytes.remove_prefix(count);
    return taken;
}

/// What stands behind its own length.
std::optional<std::string_view> takeMeasured(std::string_view& bytes, std::size_t lengthBytes) {
    const auto number = take(bytes, lengthBytes);
    if (!number) return std::nullopt;
    std::size_t length = 0;
    for (const char byte : *number)
        length = length << 8 | static_cast<u8>(byte);
    return take(bytes, length);
}

void putMeasured(std::string& bytes, std::string_view content, int lengthBytes) {
    for (int shift = 8 * (lengthBytes - 1); shift >= 0; shift -= 8)
        bytes += static_cast<char>(content.size() >> shift);
    bytes += content;
}

}  // namespace

std::optional<ResExchangeTool::Entry> ResExchangeTool::takeEntry(std::string_view& pack) {
    const auto path = takeMeasured(pack, 2);
    const auto content = path ? takeMeasured(pack, 4) : std::nullopt;
    if (!content) return std::nullopt;
    return Entry{*path, *content};
}

bool ResExchangeTool::isWhole(std::string_view pack) {
    while (!pack.empty())
        if (!takeEntry(pack)) return false;
    return true;
}

void ResExchangeTool::writeFileToByteArray(std::string& pack, const std::string& path,
                                           const std::string& folder) {
    const auto content = readFile(folder + path);
    if (!content) return;
    putMeasured(pack, path, 2);
    putMeasured(pack, *content, 4);
}

}  // namespace kv
