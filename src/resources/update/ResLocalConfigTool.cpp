/*
 * Finds the records of a quality on the disk and answers questions about them. Each call builds
 * its PackRecords anew from the folder and the quality in force, so a switch takes effect with the
 * next call, while an object handed out earlier keeps its folder. The version of the translations
 * lies in one file outside of the qualities. A failed write of a record is logged and not reported
 * to the caller.
 */
#include "resources/update/ResLocalConfigTool.h"

#include <algorithm>

#include "core/CLog.h"
#include "core/GlobalData.h"
#include "resources/groups/ResourceDownloadModel.h"
#include "resources/update/ResourceCheckDefine.h"

namespace kv {
namespace {

std::string moRecord() {
    return GlobalData::localResourceRootFolder + "/res/mo/moVersionRecord";
}

PackRecords recordsOf(const std::string& quality) {
    return PackRecords(GlobalData::localResourceRootFolder + "/" + quality + "/KorvenhaleRes/res/");
}

void log(const FileResult& written) {
    if (!written) CLog::log("写入失败: " + written.error, "ResLocalConfigTool");
}

}  // namespace

PackRecords ResLocalConfigTool::records() {
    return recordsOf(resMode.empty() ? GlobalData::localResourceMode : resMode);
}

std::string ResLocalConfigTool::resourceVersionNum() {
    const std::string version = records().version();
    return version.empty() ? INIT_VERSION_NUM : version;
}

std::string ResLocalConfigTool::moVersionNum() {
    const std::string version = readRecord(moRecord());
    return version.empty() ? INIT_VERSION_NUM : version;
}

void ResLocalConfigTool::setMoVersionNum(const std::string& version) {
    log(writeRecord(moRecord(), version));
}

void ResLocalConfigTool::putPackNameToRecord(const std::string& name) {
    log(records().add(name));
}

void ResLocalConfigTool::delPackNameFromRecord(const std::string& name) {
    log(records().remove(name));
}

bool ResLocalConfigTool::isLoadedByQuality(const std::string& quality, bool withExtend) {
    const PackRecords records = recordsOf(quality);
    // A size of 0 means that the server doesn't offer the pack, so its absence must not hold up
    // the answer.
    const auto isInPlace = [&](const std::string& pack) {
        return ResourceCheckDefine::getPackSize(pack) == 0 || records.has(pack);
    };
    // Before the server's sizes are known each pack counts as in place; an empty record must still
    // give false.
    return !records.packs().empty() &&
           std::ranges::all_of(ResourceCheckDefine::FIRST_PACKAGES(), isInPlace) &&
           (!withExtend || records.has(ResourceCheckDefine::EXTEND_PACK));
}

void ResLocalConfigTool::deleteFile(const std::string& path) {
    static_cast<void>(removePath(path));
}

bool ResLocalConfigTool::checkNeedDownLoad(u32 tankId) {
    return GlobalData::resourceMode() && ResourceCheckDefine::isTankInExtend(tankId) &&
           !hasPackRecord(ResourceCheckDefine::EXTEND_PACK);
}

bool ResLocalConfigTool::checkIsDownLoad(u32 mapId) {
    // Without resource mode, or with a map outside the extension, no record is looked up: the map
    // counts as there.
    return !GlobalData::resourceMode() || !ResourceCheckDefine::isMapInExtend(mapId) ||
           hasPackRecord(ResourceCheckDefine::EXTEND_PACK) ||
           ResourceDownloadModel::haveFile(std::to_string(mapId));  // it came alone
}

}  // namespace kv
