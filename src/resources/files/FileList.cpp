/*
 * Turns the XML text of a file list into a map by way of the table row reader; the packed form is
 * inflated first and then takes the same path.
 */
#include "resources/files/FileList.h"

#include "core/CLog.h"
#include "core/CXmlTool.h"
#include "core/tables/ReadTable.h"
#include "resources/load/Inflate.h"

namespace kv {

FileListSplitManager::FileMap FileListSplitManager::splitFileListXml(const std::string& text) {
    FileMap files;
    pugi::xml_document document;
    const bool isXml =
        document.load_buffer(text.data(), text.size(), pugi::parse_default, pugi::encoding_utf8);
    // A failed parse can leave part of a tree, so a root alone doesn't prove a good list.
    const auto list = CXmlTool::cutRoot(document.document_element());
    if (isXml && list)
        readRows<FileListTemplet>(list, [&](FileListTemplet file) { files[file.path] = file; });
    else
        CLog::log("解开XML dat资源出错！", "FileListSplitManager");
    return files;
}

FileListSplitManager::FileMap FileListSplitManager::startSplit(const std::string& packed) {
    return splitFileListXml(inflateWhole(packed).value_or(""));
}

}  // namespace kv
