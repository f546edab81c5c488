/*
 * Writes and reads packs in the byte layout that the header gives. The writer appends to a string;
 * the reader keeps count of the bytes left, and each of its reads goes through one bounded method.
 * A single failed read ends next() with false.
 */
#include "resources/update/ResExchangeTool.h"

namespace kv {
namespace {

/// Puts a text behind its length.
void putMeasured(std::string& bytes, std::string_view text, int lengthBytes) {
    // Higher bytes first: a length of 300 in two bytes becomes 1 and 44.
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
    return read(m_head, 0, 2) && read(m_head, 2, lastNumber(2)) && read(m_head, m_head.size(), 4) &&
           read(m_content, 0, lastNumber(4));
}

std::size_t PackReader::lastNumber(std::size_t bytes) const {
    std::size_t number = 0;
    // Through u8, since a char may be signed: byte 200 would come as -56 and fill the higher bits.
    for (const char byte : m_head.substr(m_head.size() - bytes))
        number = number << 8 | static_cast<u8>(byte);
    return number;
}

bool PackReader::read(std::string& bytes, std::size_t keep, std::size_t count) {
    // Checked before the resize, so that a damaged length can't ask for gigabytes.
    if (static_cast<i64>(count) > m_left) return false;
    bytes.resize(keep + count);
    m_pack.read(bytes.data() + keep, static_cast<std::streamsize>(count));
    m_left -= static_cast<i64>(count);
    return bool(m_pack);
}

}  // namespace kv
