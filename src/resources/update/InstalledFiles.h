#pragma once

#include <map>
#include <set>
#include <string>

#include "platform/io/Files.h"

namespace kv {

/// What lies in a folder of resources, and which pack brought it: what is missing or damaged later can be
/// noticed, and brought again.
///
/// A file enters this list when it is on the disk, and leaves it before anything is done to it. Reads and
/// writes whole folders: belongs on the thread beside the game.
class InstalledFiles {
public:
    /// The name of the list in its folder.
    static constexpr const char* NAME = "filesRecord";

    struct File {
        i64 length = 0;
        u32 sum = 0;
        std::string pack;
    };
    std::map<std::string, File> files;  ///< by their paths in the folder

    /// The list of a folder, which ends with "/". One that is missing or damaged counts as empty.
    static InstalledFiles read(const std::string& folder);
    FileResult write(const std::string& folder) const;

    /// Files that are gone or have changed, by their packs. Only what was written to after the list is read.
    std::map<std::string, std::set<std::string>> findDamaged(const std::string& folder) const;
};

/// The CRC-32 of a content.
u32 sumOf(std::string_view content);

}  // namespace kv
