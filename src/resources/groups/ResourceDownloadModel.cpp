/*
 * Finds the group of a map in the template table, and keeps what is installed as local files. A
 * table counts as installed once a file of its name exists, whatever is in it, and the version is
 * a record beside that. None of this installed state is held in memory, so each query goes to the
 * disk again.
 */
#include "resources/groups/ResourceDownloadModel.h"

#include "core/CLog.h"
#include "core/CStringUtility.h"
#include "core/GlobalData.h"
#include "platform/io/Files.h"
#include "resources/files/FileList.h"
#include "resources/update/ResLocalConfigTool.h"

namespace kv {

void ResourceDownloadTemplateStruct::loaded() {
    fileList = CStringUtility::parseSeparatorText(szFileList);
}

const ResourceDownloadTemplateStruct* ResourceDownloadTemplateData::getTempletByMapId(i32 mapId) {
    for (const auto* group : getAllTemplet())
        if (std::ranges::count(CStringUtility::parseSeparatorNumbers(group->szFileList), mapId) > 0)
            return group;
    return nullptr;
}

void ResourceDownloadModel::setFileVersion(const std::string& table) {
    if (!isPlainName(table)) return CLog::log("refused " + table, "ResourceDownloadModel");
    // Appending nothing makes the file if need be, and leaves a list that is already in it whole.
    const auto made = appendToFile(GlobalData::localResourceFileTable + table, "");
    if (!made) CLog::log(made.error, "ResourceDownloadModel");
}

bool ResourceDownloadModel::haveFile(const std::string& table) {
    return fileLength(GlobalData::localResourceFileTable + table).has_value();
}

std::string ResourceDownloadModel::getFileMd5(const std::string& table, const std::string& path) {
    const auto list = readFile(GlobalData::localResourceFileTable + table).value_or("");
    // The mark of an installed table is an empty file: it has no list to unpack, and ends here
    // like a missing one.
    if (list.empty()) return "";
    const auto files = FileListSplitManager::startSplit(list);
    const auto file = files.find(path);
    return file == files.end() ? "" : file->second.md5Path;
}

std::string ResourceDownloadModel::version() {
    const std::string version = readRecord(GlobalData::localResourceTable + "ResourceVersion");
    return version.empty() ? ResLocalConfigTool::INIT_VERSION_NUM : version;
}

void ResourceDownloadModel::setVersion(const std::string& version) {
    const auto written = writeRecord(GlobalData::localResourceTable + "ResourceVersion", version);
    if (!written) CLog::log(written.error, "ResourceDownloadModel");
}

}  // namespace kv
