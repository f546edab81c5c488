/*
 * Keeps the list of installed files as text, headed by a checksum that tells a whole list from a
 * damaged one. read() falls back on the copy, write() renews both, and findDamaged() compares the
 * entries with the disk.
 */
#include "resources/update/InstalledFiles.h"

#include <fmt/format.h>
#include <sstream>
#include <zlib.h>

namespace kv {
namespace {

using Files = std::map<std::string, InstalledFiles::File>;

// The first line is the sum of all others, which are: sum, length, time, pack, path, with tabs between.

std::optional<Files> readList(const std::string& path) {
    const std::string list = readFile(path).value_or("");
    const auto firstLine = list.find('\n');
    // A list that does not exist reads as "" and ends here as well.
    if (firstLine == std::string::npos) return std::nullopt;
    const std::string rows = list.substr(firstLine + 1);
    // A list without rows is "0\n", as the CRC-32 of nothing is 0; it counts as whole and empty.
    if (list.substr(0, firstLine) != fmt::to_string(sumOf(rows))) return std::nullopt;

    Files files;
    std::istringstream words(rows);
    InstalledFiles::File file;
    // get() takes the tab after the time. The pack then runs to the next tab and the path to the
    // end of the line, so both may contain spaces.
    for (std::string name; words >> file.sum >> file.length >> file.time && words.get() &&
                           getline(words, file.pack, '\t') && getline(words, name);)
        files[name] = file;
    return files;
}

}  // namespace

u32 sumOf(std::string_view content, u32 before) {
    return static_cast<u32>(crc32_z(before, reinterpret_cast<const Bytef*>(content.data()), content.size()));
}

InstalledFiles InstalledFiles::read(const std::string& folder) {
    auto list = readList(folder + NAME);
    if (!list) list = readList(folder + COPY);
    return {.files = list.value_or(Files())};
}

FileResult InstalledFiles::write(const std::string& folder) const {
    std::string rows;
    for (const auto& [path, file] : files)
        rows += fmt::format("{}\t{}\t{}\t{}\t{}\n", file.sum, file.length, file.time, file.pack, path);
    const std::string list = fmt::format("{}\n{}", sumOf(rows), rows);
    const auto written = writeFile(folder + NAME, list);
    // The copy is touched only after the first file has been written, so a failure there leaves
    // the older copy as it was.
    return written ? writeFile(folder + COPY, list) : written;
}

std::set<std::string> InstalledFiles::packs() const {
    std::set<std::string> names;
    for (const auto& [path, file] : files)
        names.insert(file.pack);
    return names;
}

std::map<std::string, std::set<std::string>> InstalledFiles::findDamaged(const std::string& folder) {
    std::map<std::string, std::set<std::string>> damaged;
    bool isOutdated = readFile(folder + NAME) != readFile(folder + COPY);  // one is damaged, or older
    for (auto& [path, file] : files) {
        const auto time = fileTime(folder + path);
        // A missing file has no time, which equals no number, so it gets past this line and is
        // found damaged below.
        if (time == file.time && fileLength(folder + path) == file.length) continue;
        const auto content = readFile(folder + path);
        if (content && sumOf(*content) == file.sum) {
            // The content is unchanged and only the time differs, so the entry takes the new time.
            file.time = time.value_or(0);
            isOutdated = true;  // it need not be read again at the next start
        } else {
            damaged[file.pack].insert(path);
        }
    }
    // A failure here may be ignored: the result is already known, and the next call can do the
    // same work again.
    if (isOutdated) static_cast<void>(write(folder));
    return damaged;
}

}  // namespace kv
