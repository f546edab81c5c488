#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/Types.h"

namespace kv {

// Files on the device. Nothing here throws, and a missing file is no accident: the caller knows what it
// means.

/// Whether a change reached the device, and if not, why.
struct [[nodiscard]] FileResult {
    std::string error;
    explicit operator bool() const { return error.empty(); }
};

/// The whole content; nothing when there is no such file or it can't be read.
std::optional<std::string> readFile(const std::string& path);
/// Who may read a file, of those who use the machine.
enum class Readers { EVERYBODY, OWNER };
/// Puts `content` in place of the whole file, or leaves the old one as it was: also after a crash or a full
/// disk half way. Makes missing folders.
FileResult writeFile(const std::string& path, std::string_view content, Readers readers = Readers::EVERYBODY);
/// Another name for the file, under which nothing lies yet. What can't be moved stays.
FileResult moveAside(const std::string& path);
/// Adds to the end of a file, which is made if it is missing, with its folders.
FileResult appendToFile(const std::string& path, std::string_view content);

/// Like `writeFile`, but in place and without waiting for the disk: for many files in a row. A crash may
/// leave any part of them, until `reachDisk` has said that all went well.
FileResult writeFileSoon(const std::string& path, std::string_view content);
/// Waits until all that was written so far, to any file of the disk with this folder, has got there.
FileResult reachDisk(const std::string& folder);

/// Bytes in the file; nothing when there is no such file.
std::optional<i64> fileLength(const std::string& path);
/// When the file was last written to, in a unit that only goes for comparing; nothing when there is none.
std::optional<i64> fileTime(const std::string& path);
/// A folder that only the owner may look into; also one that exists already.
FileResult makePrivateFolder(const std::string& path);
/// A file, or a folder with all that is in it. What is missing counts as removed.
FileResult removePath(const std::string& path);

struct FolderEntry {
    std::string name;
    bool isFolder;
};
/// What lies directly in a folder, by name. Names that begin with a point are the hidden ones.
std::vector<FolderEntry> listFolder(const std::string& path);

/// Where a path that came from outside (a pack, a server) lies in `folder`; nothing when it would leave the
/// folder or names no file in it. Both kinds of slashes separate.
std::optional<std::string> pathInside(const std::string& folder, std::string_view outsidePath);
/// Does a name from outside mean a file or folder right in its place, and nothing else?
bool isPlainName(std::string_view outsideName);

}  // namespace kv
