#include "resources/update/InstalledFiles.h"

#include <fmt/format.h>
#include <sstream>
#include <zlib.h>

namespace kv {

u32 sumOf(std::string_view content) {
    return static_cast<u32>(crc32_z(0, reinterpret_cast<const Bytef*>(content.data()), content.size()));
}

// The first line is the sum of all others, which are: sum, length, pack, path, with tabs between.

InstalledFiles InstalledFiles::read(const std::string& folder) {
    const std::string list = readFile(folder + NAME).value_or("");
    const auto firstLine = list.find('\n');
    if (firstLine == std::string::npos) return {};
    const std::string rows = list.substr(firstLine + 1);
    if (list.substr(0, firstLine) != fmt::to_string(sumOf(rows))) return {};

    InstalledFiles installed;
    std::istringstream words(rows);
    File file;
    for (std::string path; words >> file.sum >> file.length && words.get() &&
                           getline(words, file.pack, '\t') && getline(words, path);)
        installed.files[path] = file;
    return installed;
}

FileResult InstalledFiles::write(const std::string& folder) const {
    std::string rows;
    for (const auto& [path, file] : files)
        rows += fmt::format("{}\t{}\t{}\t{}\n", file.sum, file.length, file.pack, path);
    return writeFile(folder + NAME, fmt::format("{}\n{}", sumOf(rows), rows));
}

std::map<std::string, std::set<std::string>> InstalledFiles::findDamaged(const std::string& folder) const {
    const auto listTime = fileTime(folder + NAME);
    const auto isWhole = [&](const std::string& path, const File& file) {
        if (fileLength(path) != file.length) return false;
        if (fileTime(path) < listTime) return true;
        const auto content = readFile(path);
        return content && sumOf(*content) == file.sum;
    };
    std::map<std::string, std::set<std::string>> damaged;
    for (const auto& [path, file] : files)
        if (!isWhole(folder + path, file)) damaged[file.pack].insert(path);
    return damaged;
}

}  // namespace kv
