#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "platform/io/Files.h"

namespace kv {

/// A resource pack is one file after the other, with nothing around them:
///     2 bytes    length of the path (all numbers have the higher bytes first)
///     ...        the path in UTF-8, below the folder that the pack is unpacked into
///     4 bytes    length of the content
///     ...        the content
class ResExchangeTool {
public:
    struct Entry {
        std::string_view path, content;
    };
    /// Takes the next file off a pack. Nothing when the pack ends within it.
    static std::optional<Entry> takeEntry(std::string_view& pack);
    /// Do its files fill the pack exactly?
    static bool isWhole(std::string_view pack);

    /// Adds a file to the end of a pack; one that is missing adds nothing. `folder` ends with "/".
    static void writeFileToByteArray(std::string& pack, const std::string& path,
                                     const std::string& folder = "");
};

}  // namespace kv
