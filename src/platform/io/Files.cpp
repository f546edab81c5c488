/*
 * Reads, writes, moves and lists files, and tells of failure by return values. Reading and writing
 * go through OpenFile, work on folders through std::filesystem with error codes. writeFile writes
 * beside the target, waits for the disk and then renames, while writeFileSoon writes in place and
 * leaves the waiting to one later reachDisk. pathInside works on the text of a path alone and asks
 * nothing of the disk.
 */
#include "platform/io/Files.h"

#include <algorithm>
#include <cerrno>
#include <cstring>
#include <fcntl.h>
#include <filesystem>
#include <unistd.h>

namespace kv {

namespace fs = std::filesystem;

namespace {
// Reads errno, so it must run before another system call, such as the unlink that cleans up, can
// overwrite the reason.
FileResult failure() {
    return {std::strerror(errno)};
}

/// An open file that is closed with its owner.
class OpenFile {
public:
    // The mode counts only when O_CREAT makes the file. O_CLOEXEC keeps the descriptor out of
    // programs that this process starts.
    OpenFile(const std::string& path, int flags, Readers readers = Readers::EVERYBODY)
        : m_file(::open(path.c_str(), flags | O_CLOEXEC, readers == Readers::OWNER ? 0600 : 0644)) {}
    ~OpenFile() {
        if (m_file >= 0) ::close(m_file);
    }
    OpenFile(const OpenFile&) = delete;
    OpenFile& operator=(const OpenFile&) = delete;

    explicit operator bool() const { return m_file >= 0; }
    // The system may take less than it is offered: of 10 bytes perhaps 6, and the next round
    // offers the other 4. EINTR only means that a signal came in between, so the same bytes are
    // tried again.
    bool write(std::string_view content) {
        while (!content.empty()) {
            const auto written = ::write(m_file, content.data(), content.size());
            if (written < 0 && errno == EINTR) continue;
            if (written < 0) return false;
            content.remove_prefix(static_cast<std::size_t>(written));
        }
        return true;
    }
    // The length measured first is the most that is returned: what is appended meanwhile is left
    // out.
    std::optional<std::string> readAll() {
        const auto length = ::lseek(m_file, 0, SEEK_END);
        if (length < 0 || ::lseek(m_file, 0, SEEK_SET) < 0) return {};
        std::string content(static_cast<std::size_t>(length), '\0');
        std::size_t got = 0;
        while (got < content.size()) {
            const auto count = ::read(m_file, content.data() + got, content.size() - got);
            if (count < 0 && errno == EINTR) continue;
            if (count < 0) return {};
            if (count == 0) break;  // somebody cut it meanwhile
            got += static_cast<std::size_t>(count);
        }
        content.resize(got);
        return content;
    }
    bool reachDisk() { return ::fsync(m_file) == 0; }
    bool allReachDisk() const { return ::syncfs(m_file) == 0; }

private:
    int m_file;
};

std::string folderOf(const std::string& path) {
    const auto folder = fs::path(path).parent_path();
    return folder.empty() ? "." : folder.string();
}

FileResult makeFolderOf(const std::string& path) {
    std::error_code error;
    fs::create_directories(folderOf(path), error);
    return {error ? error.message() : ""};
}
}  // namespace

std::optional<std::string> readFile(const std::string& path) {
    std::error_code error;
    // A folder can be opened with O_RDONLY too, so it is turned away here.
    if (!fs::is_regular_file(path, error)) return {};
    OpenFile file(path, O_RDONLY);
    return file ? file.readAll() : std::nullopt;
}

FileResult writeFile(const std::string& path, std::string_view content, Readers readers) {
    if (auto made = makeFolderOf(path); !made) return made;
    // In the same folder, as rename works only within one file system.
    const std::string beside = path + ".new";
    {
        OpenFile file(beside, O_WRONLY | O_CREAT | O_TRUNC, readers);
        if (!file) return failure();
        // The bytes must be on the disk before the rename, or a crash could leave the final name
        // on a file without its content.
        if (!file.write(content) || !file.reachDisk()) {
            auto result = failure();
            ::unlink(beside.c_str());
            return result;
        }
    }
    if (::rename(beside.c_str(), path.c_str()) != 0) {
        auto result = failure();
        ::unlink(beside.c_str());
        return result;
    }
    // The new name must outlast a power cut too. A file system that can't promise it is no failure.
    if (OpenFile folder(folderOf(path), O_RDONLY | O_DIRECTORY); folder) folder.reachDisk();
    return {};
}

FileResult moveAside(const std::string& path) {
    std::error_code error;
    std::string place = path + ".damaged";
    // Tries x.damaged, x.damaged2, x.damaged3 and so on, as rename would silently replace a file
    // of that name.
    for (int number = 2; fs::exists(place, error); ++number)
        place = path + ".damaged" + std::to_string(number);
    fs::rename(path, place, error);
    return {error ? error.message() : ""};
}

FileResult makePrivateFolder(const std::string& path) {
    std::error_code error;
    fs::create_directories(path, error);
    // create_directories is content with a folder that exists, so the rights are set here in
    // either case.
    if (!error) fs::permissions(path, fs::perms::owner_all, error);
    return {error ? error.message() : ""};
}

FileResult appendToFile(const std::string& path, std::string_view content) {
    if (auto made = makeFolderOf(path); !made) return made;
    OpenFile file(path, O_WRONLY | O_CREAT | O_APPEND);
    return file && file.write(content) ? FileResult{} : failure();
}

FileResult writeFileSoon(const std::string& path, std::string_view content) {
    constexpr int HOW = O_WRONLY | O_CREAT | O_TRUNC;
    // The file is tried first, so that in a long row only a missing folder costs the extra calls.
    OpenFile file(path, HOW);
    if (file) return file.write(content) ? FileResult{} : failure();
    if (auto made = makeFolderOf(path); !made) return made;
    OpenFile inNewFolder(path, HOW);
    return inNewFolder && inNewFolder.write(content) ? FileResult{} : failure();
}

FileResult reachDisk(const std::string& folder) {
    const OpenFile disk(folder, O_RDONLY | O_DIRECTORY);
    // syncfs takes in the whole file system, so one call settles any number of writes before it.
    return disk && disk.allReachDisk() ? FileResult{} : failure();
}

std::optional<i64> fileLength(const std::string& path) {
    std::error_code error;
    if (!fs::is_regular_file(path, error)) return {};
    const auto length = fs::file_size(path, error);
    if (error) return {};
    return static_cast<i64>(length);
}

std::optional<i64> fileTime(const std::string& path) {
    std::error_code error;
    const auto time = fs::last_write_time(path, error);
    if (error) return {};
    return time.time_since_epoch().count();
}

FileResult removePath(const std::string& path) {
    std::error_code error;
    fs::remove_all(path, error);
    return {error ? error.message() : ""};
}

std::vector<FolderEntry> listFolder(const std::string& path) {
    std::vector<FolderEntry> entries;
    std::error_code error;
    // A folder that can't be opened gives an empty list, and an error half way leaves the names
    // found so far.
    for (fs::directory_iterator next(path, error), end; !error && next != end; next.increment(error)) {
        // An entry whose kind can't be told counts as no folder, and doesn't end the loop.
        std::error_code unreadable;
        entries.push_back({next->path().filename().string(), next->is_directory(unreadable)});
    }
    std::ranges::sort(entries, {}, &FolderEntry::name);
    return entries;
}

std::optional<std::string> pathInside(const std::string& folder, std::string_view outsidePath) {
    std::string path(outsidePath);
    // Backslashes are turned first, or "..\b" would pass as one odd name.
    std::ranges::replace(path, '\\', '/');
    const bool hasDrive = path.size() > 1 && path[1] == ':';
    if (path.starts_with('/') || hasDrive || path.find('\0') != std::string::npos) return {};
    // Dots are resolved before the check: "a/../b" becomes "b" and is accepted, "a/../../b"
    // becomes "../b" and is refused.
    path = fs::path(path).lexically_normal().generic_string();
    if (path.empty() || path == "." || path == ".." || path.starts_with("../") || path.ends_with('/'))
        return {};
    return folder + "/" + path;
}

bool isPlainName(std::string_view outsideName) {
    // Equal only when pathInside had nothing to change: "." gives nothing, and "a\b" comes back as
    // "/a/b".
    return outsideName.find('/') == std::string_view::npos &&
           pathInside("", outsideName) == "/" + std::string(outsideName);
}

}  // namespace kv
