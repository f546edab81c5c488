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
    std::string path() const { return m_head.substr(2, m_head.size() - 6); }
    const std::string& content() const { return m_content; }
    /// All that stands before the content: the path between both lengths.
    const std::string& head() const { return m_head; }

    i64 length() const { return m_length; }
    /// Bytes that are still to come.
    i64 left() const { return m_left; }

private:
    /// Reads so many bytes behind the first `keep` ones.
    bool read(std::string& bytes, std::size_t keep, std::size_t count);
    /// The number in the last bytes of the head.
    std::size_t lastNumber(std::size_t bytes) const;

    std::ifstream m_pack;
    i64 m_length, m_left;
    std::string m_head, m_content;
};

}  // namespace kv
