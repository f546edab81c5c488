#pragma once

#include <map>
#include <set>
#include <string>

#include "platform/io/Files.h"

namespace kv {

/// What lies in a folder of resources, and which pack brought it: what is missing or damaged later can be
/// noticed, and brought again.
///
/// A file enters this list when it is on the disk, and leaves it before anything is done to it. The list
/// stands there twice, so that damage to it hides no other. Reads and writes whole folders: for large ones,
/// this belongs on the thread beside the game.
class InstalledFiles {
public:
    /// The names of the list and its copy in the folder.
    static constexpr const char *NAME = "filesRecord", *COPY = "filesRecord2";

    struct File {
        i64 length = 0;
        u32 sum = 0;
        i64 time = 0;  ///< when it was written
        std::string pack;
    };
    std::map<std::string, File> files;  ///< by their paths in the folder

    /// The list of a folder, which ends with "/". Empty when there is none, or neither copy is whole.
    static InstalledFiles read(const std::string& folder);
    FileResult write(const std::string& folder) const;

    /// Those that brought the files.
    std::set<std::string> packs() const;
    /// Files that are gone or have changed, by their packs. Only those are read that somebody has written to.
    /// Also mends what is wrong with the list itself.
    std::map<std::string, std::set<std::string>> findDamaged(const std::string& folder);
};

/// The CRC-32 of a content, or of all of it when `before` is the sum of its beginning.
u32 sumOf(std::string_view content, u32 before = 0);

}  // namespace kv
