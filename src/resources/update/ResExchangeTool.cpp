#include "resources/update/ResExchangeTool.h"

#include <zlib.h>

#include "resources/update/InstalledFiles.h"

namespace kv {
namespace {

/// Puts a text behind its length.
void putMeasured(std::string& bytes, std::string_view text, int lengthBytes) {
    for (int shift = 8 * (lengthBytes - 1); shift >= 0; shift -= 8)
        bytes += static_cast<char>(text.size() >> shift);
    bytes += text;
}

}  // namespace

void ResExchangeTool::writeFileToByteArray(std::string& pack, const std::string& path,
                                           const std::string& folder) {
    const auto content = readFile(folder + path);
    if (!content) return;
    putMeasured(pack, path, 2);
    putMeasured(pack, *content, 4);
}

PackReader::PackReader(const std::string& pack)
    : m_pack(pack, std::ios::binary), m_length(fileLength(pack).value_or(0)), m_left(m_length) {}

bool PackReader::next() {
    return readMeasured(m_path, 2) && readMeasured(m_content, 4);
}

bool PackReader::readMeasured(std::string& text, std::size_t lengthBytes) {
    if (!read(m_number, lengthBytes)) return false;
    std::size_t length = 0;
    for (const char byte : m_number)
        length = length << 8 | static_cast<u8>(byte);
    return read(text, length);
}

bool PackReader::read(std::string& bytes, std::size_t count) {
    if (static_cast<i64>(count) > m_left) return false;
    bytes.resize(count);
    m_pack.read(bytes.data(), static_cast<std::streamsize>(count));
    m_left -= static_cast<i64>(count);
    m_lastSum = sumOf(bytes);
    m_sum = static_cast<u32>(crc32_combine(m_sum, m_lastSum, static_cast<z_off_t>(count)));
    return bool(m_pack);
}

}  // namespace kv
