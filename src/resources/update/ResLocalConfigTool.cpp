#include "resources/update/ResLocalConfigTool.h"

#include <algorithm>
#include <array>

#include "core/CLog.h"
#include "core/CStringUtility.h"
#include "core/GlobalData.h"
#include "platform/io/Files.h"
#include "resources/update/InstalledFiles.h"
#include "resources/update/ResourceCheckDefine.h"

namespace kv {
namespace {

constexpr const char* VERSION_RECORD = "versionRecord";
constexpr const char* BEGUN_RECORD = "begunRecord";
constexpr const char* PACKS_RECORD = "packsRecord";

std::string moRecord() {
    return GlobalData::localResourceRootFolder + "/res/mo/moVersionRecord";
}

std::string readVersion(const std::string& path) {
    std::string version = ResLocalConfigTool::readRecord(path);
    if (!version.empty()) return version;
    ResLocalConfigTool::writeRecord(path, ResLocalConfigTool::INIT_VERSION_NUM);
    return ResLocalConfigTool::INIT_VERSION_NUM;
}

}  // namespace

std::string ResLocalConfigTool::readRecord(const std::string& path) {
    const std::string record = readFile(path).value_or("");
    if (record.size() < 2) return "";
    const std::size_t length = static_cast<u8>(record[0]) << 8 | static_cast<u8>(record[1]);
    return record.size() - 2 < length ? "" : record.substr(2, length);
}

void ResLocalConfigTool::writeRecord(const std::string& path, const std::string& text) {
    const std::string length{static_cast<char>(text.size() >> 8), static_cast<char>(text.size())};
    const auto written = text.size() > 0xffff ? FileResult{"too long"} : writeFile(path, length + text);
    if (!written) CLog::log("写入" + path + "失败: " + written.error, "ResLocalConfigTool");
}

std::string ResLocalConfigTool::packFolder() {
    const std::string& mode = resMode.empty() ? GlobalData::localResourceMode : resMode;
    return GlobalData::localResourceRootFolder + "/" + mode + "/KorvenhaleRes/res/";
}

std::string ResLocalConfigTool::resourceVersionNum() {
    const std::string path = packFolder() + VERSION_RECORD;
    return fileLength(path) ? readVersion(path) : INIT_VERSION_NUM;
}

void ResLocalConfigTool::setResourceVersionNum(const std::string& version) {
    writeRecord(packFolder() + VERSION_RECORD, version);
}

std::string ResLocalConfigTool::begunVersionNum() {
    return readRecord(packFolder() + BEGUN_RECORD);
}

void ResLocalConfigTool::setBegunVersionNum(const std::string& version) {
    if (version.empty()) return deleteFile(packFolder() + BEGUN_RECORD);
    writeRecord(packFolder() + BEGUN_RECORD, version);
}

std::string ResLocalConfigTool::moVersionNum() {
    return readVersion(moRecord());
}

void ResLocalConfigTool::setMoVersionNum(const std::string& version) {
    writeRecord(moRecord(), version);
}

void ResLocalConfigTool::putPackNameToRecord(const std::string& name) {
    if (name.empty() || hasPackRecord(name)) return;
    const std::string path = packFolder() + PACKS_RECORD;
    writeRecord(path, readRecord(path) + name + ",");
}

void ResLocalConfigTool::delPackNameFromRecord(const std::string& name) {
    const std::string path = packFolder() + PACKS_RECORD;
    std::string packs = readRecord(path);
    const auto place = packs.find(name + ",");
    if (place != std::string::npos) writeRecord(path, packs.erase(place, name.size() + 1));
}

bool ResLocalConfigTool::hasPackRecord(const std::string& name) {
    return readRecord(packFolder() + PACKS_RECORD).find(name + ",") != std::string::npos;
}

std::vector<std::string> ResLocalConfigTool::recordedPacks() {
    auto names = CStringUtility::parseSeparatorText(readRecord(packFolder() + PACKS_RECORD), ",");
    names.pop_back();  // what follows the last comma
    return names;
}

bool ResLocalConfigTool::isLoadedByQuality(const std::string& quality, bool withExtend) {
    const std::string before = std::exchange(resMode, quality);
    const std::string packs = readRecord(packFolder() + PACKS_RECORD);
    resMode = before;

    const auto has = [&](const std::string& name) { return packs.find(name + ",") != std::string::npos; };
    const auto isInPlace = [&](const std::string& name) {
        return ResourceCheckDefine::getPackSize(name) == 0 || has(name);
    };
    return !packs.empty() && std::ranges::all_of(ResourceCheckDefine::FIRST_PACKAGES(), isInPlace) &&
           (!withExtend || has(ResourceCheckDefine::EXTEND_PACK));
}

std::string ResLocalConfigTool::placeOf(const std::string& folder, std::string_view outsidePath) {
    const bool isText = std::ranges::none_of(outsidePath, [](char c) { return c >= 0 && c < ' '; });
    const auto place = pathInside(folder.substr(0, folder.size() - 1), outsidePath);
    const std::array records{folder + VERSION_RECORD, folder + BEGUN_RECORD, folder + PACKS_RECORD,
                             folder + InstalledFiles::NAME};
    return isText && place && !std::ranges::count(records, *place) ? *place : "";
}

void ResLocalConfigTool::deleteFile(const std::string& path) {
    static_cast<void>(removePath(path));
}

}  // namespace kv
