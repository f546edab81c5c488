/*
 * Walks a folder tree into a flat list and copies the listed files by a chain of callbacks. Each
 * step reads one file through CUrlLoaderManager, writes it, and lets the clock start the next
 * step. The position in the list moves on before a read begins, so a file that fails is passed
 * over.
 */
#include "resources/files/CopyFileManager.h"

#include "core/CLog.h"
#include "platform/io/Files.h"
#include "platform/motion/Clock.h"
#include "resources/files/FileTool.h"
#include "resources/load/CUrlLoaderManager.h"

namespace kv {

const std::vector<std::string>& ErgodicFolderManager::ergodicFolder(const std::string& folder, bool onlyXml) {
    for (const auto& [name, isFolder] : listFolder(folder)) {
        const std::string path = folder + "/" + name;
        if (name.starts_with('.')) continue;
        // The result of the inner call is dropped, since it adds to the same `m_files`.
        if (isFolder)
            ergodicFolder(path, onlyXml);
        else if (!onlyXml || FileTool::extensionOf(name) == "xml")
            m_files.push_back(path);
    }
    return m_files;
}

void CopyFileManager::copyTo(const std::string& folder) {
    m_target = folder;
    m_files = ErgodicFolderManager().ergodicFolder(m_source);
    copyNext();
}

void CopyFileManager::copyNext() {
    if (m_index >= m_files.size()) return complete.send();
    const std::string& file = m_files[m_index++];
    // The rest keeps its leading slash: source "a", file "a/b/c.xml" and target "t" give
    // "t/b/c.xml".
    const std::string copy = m_target + file.substr(m_source.size());
    m_reading =
        CUrlLoaderManager::instance().load(file, [this, copy](const CUrlLoaderManager::Content& content) {
            if (!content) return copyNext();
            saveFileToLocal(*content, copy);
        });
}

void CopyFileManager::saveFileToLocal(const std::string& content, const std::string& path) {
    const auto written = writeFile(path, content);
    if (!written) CLog::log(written.error + path, "CopyFileManager");
    if (!m_source.empty()) m_reading = clock().after(0, [this] { copyNext(); });
    progress.send();
}

}  // namespace kv
