#pragma once

#include <map>

#include "core/tables/Columns.h"

namespace kv {

/// A file of the resources: where the game looks for it, where it is stored, and its length.
struct FileListTemplet {
    std::string path, md5Path;
    u32 size{};
    KV_COLUMNS(path, md5Path, size)
};

/// Reads lists of files, by path. Of two entries for one path the later one stays; what is no list is empty.
struct FileListSplitManager {
    using FileMap = std::map<std::string, FileListTemplet>;

    static FileMap splitFileListXml(const std::string& text);
    /// The same, packed as a zlib stream.
    static FileMap startSplit(const std::string& packed);
};

}  // namespace kv
