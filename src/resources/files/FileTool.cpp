/*
 * Walks folders recursively and keeps the files whose extension passes a filter; copying reads a
 * whole file into memory and writes it out, and a failure ends in the log.
 */
#include "resources/files/FileTool.h"

#include "core/CLog.h"
#include "core/CStringUtility.h"
#include "platform/io/Files.h"

namespace kv {
namespace {

bool isListed(const std::string& file, std::string_view type, bool isFilter) {
    if (type.empty()) return true;
    const std::string extension = FileTool::extensionOf(file);
    // The extension is looked for as a piece of text: with type "xml,png", "png" occurs, but so
    // does "ml". A file without an extension never occurs, so once a type is given only `isFilter`
    // lets it through.
    const bool occurs = !extension.empty() && type.find(extension) != std::string_view::npos;
    return occurs != isFilter;
}

}  // namespace

std::string FileTool::extensionOf(std::string_view path) {
    // Only the name is searched, so "v1.2/readme" gives "" and not "2/readme".
    const std::string name = CStringUtility::basename(path);
    const auto point = name.rfind('.');
    return point == std::string::npos ? "" : name.substr(point + 1);
}

void FileTool::createFile(const std::string& source, const std::string& destination) {
    const auto content = readFile(source);
    const auto written = content ? writeFile(destination, *content) : FileResult{"no such file"};
    if (!written) CLog::log(written.error + source, "FileTool");
}

std::vector<std::string> FileTool::getFilesInFolder(const std::string& path, std::string_view type,
                                                    bool isFilter) {
    if (fileLength(path))
        return isListed(path, type, isFilter) ? std::vector{path} : std::vector<std::string>();
    std::vector<std::string> files;
    for (const auto& entry : listFolder(path)) {
        if (entry.isFolder && (entry.name == ".svn" || entry.name == ".SVN")) continue;
        const auto more = getFilesInFolder(path + "/" + entry.name, type, isFilter);
        files.insert(files.end(), more.begin(), more.end());
    }
    return files;
}

}  // namespace kv
