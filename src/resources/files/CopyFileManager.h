#pragma once

#include <string>
#include <vector>

#include "platform/base/Signal.h"

namespace kv {

/// Lists the files of folders, one tree after the other; hidden ones are left out.
class ErgodicFolderManager {
public:
    /// All that have been listed so far.
    const std::vector<std::string>& ergodicFolder(const std::string& folder, bool onlyXml = false);

private:
    std::vector<std::string> m_files;
};

/// Copies a folder, one file after the other. What can't be read or written is left out.
class CopyFileManager {
public:
    explicit CopyFileManager(std::string source = "") : m_source(std::move(source)) {}

    /// A second call goes on where the first one ended: it copies what is new.
    void copyTo(const std::string& folder);
    /// Without a source, this is all that it does.
    void saveFileToLocal(const std::string& content, const std::string& path);

    /// A file is written.
    Signal<> progress;
    Signal<> complete;

private:
    void copyNext();

    std::string m_source, m_target;
    std::vector<std::string> m_files;
    std::size_t m_index = 0;
    Subscription m_reading;
};

}  // namespace kv
