#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace kv {

struct FileTool {
    /// The paths of all files in a folder and the folders in it. With `type`, only those whose extension
    /// occurs in it, or with `isFilter` the others. Folders of version control are left out.
    static std::vector<std::string> getFilesInFolder(const std::string& path, std::string_view type = "",
                                                     bool isFilter = false);
    /// Copies a file over another one.
    static void createFile(const std::string& source, const std::string& destination);
    /// What follows the last point of the file's name; "" where there is none.
    static std::string extensionOf(std::string_view path);
};

}  // namespace kv
