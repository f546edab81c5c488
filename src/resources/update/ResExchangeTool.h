#pragma once

#include <fstream>
#include <string>

#include "platform/io/Files.h"

namespace kv {

/// A resource pack is one file after the other, with nothing around them:
///     2 bytes    length of the path (all numbers have the higher bytes first)
///     ...        the path in UTF-8, below the folder that the pack is unpacked into
///     4 bytes    length of the content
///     ...        the content
struct ResExchangeTool {
    /// Adds a file to the end of a pack; one that is missing adds nothing. `folder` ends with "/".
    static void writeFileToByteArray(std::string& pack, const std::string& path,
                                     const std::string& folder = "");
};

/// Takes the files out of a pack, one after the other. Only one of them is in the memory.
class PackReader {
public:
    explicit PackReader(const std::string& pack);

    /// Goes on to the next file. False when the pack ends within it.
    bool next();

    // Of the present file.
    const std::string& path() const { return m_path; }
    const std::string& content() const { return m_content; }
    u32 contentSum() const { return m_lastSum; }

    /// Of all that was read so far, like `sumOf`.
    u32 sum() const { return m_sum; }
    i64 length() const { return m_length; }
    /// Bytes that are still to come.
    i64 left() const { return m_left; }

private:
    bool readMeasured(std::string& text, std::size_t lengthBytes);
    bool read(std::string& bytes, std::size_t count);

    std::ifstream m_pack;
    i64 m_length, m_left;
    std::string m_number, m_path, m_content;
    u32 m_sum = 0, m_lastSum = 0;
};

}  // namespace kv
