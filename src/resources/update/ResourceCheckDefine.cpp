/*
 * Builds the names of packs and keeps the server's two lists in static maps that the lookups
 * share. initUpdateConfig() must run before initPackSize(): the first empties both maps, the
 * second replaces only packs that belong to no update. The extension has no table of its own but
 * is what remains of all maps and tanks without the two tables here. Until the lists are in, sizes
 * are 0 and the last version is the initial one.
 */
#include "resources/update/ResourceCheckDefine.h"

#include <algorithm>
#include <fmt/format.h>

#include "core/CLog.h"
#include "platform/io/Files.h"
#include "resources/ResourceNeeds.h"
#include "resources/load/XmlFile.h"
#include "resources/update/ResLocalConfigTool.h"

namespace kv {
namespace {

constexpr u32 MAP_FIRST[] = {100,   2011,  2012,  2013,  2014,  2015, 116,  202,  205,  203, 206,
                             52011, 52012, 52013, 52014, 52015, 5116, 5202, 5205, 5203, 5206};
constexpr u32 TANK_FIRST[] = {100003, 100008, 100010, 100016, 100001, 100004, 100006, 100007, 100005};

void addPacks(std::vector<std::string>& packs, const char* kind, const auto& ids) {
    for (const u32 id : ids)
        packs.push_back(kind + std::to_string(id));
}

std::vector<u32> without(const auto& first, std::vector<u32> ids) {
    // With {100, 116} as first and {100, 300} as ids, {300} remains; the order of ids stays.
    std::erase_if(ids, [&](u32 id) { return std::ranges::count(first, id) > 0; });
    return ids;
}

std::vector<u32> extendMaps() {
    return without(MAP_FIRST, resourceNeeds().allMapIds());
}
std::vector<u32> extendTanks() {
    return without(TANK_FIRST, resourceNeeds().allTankIds());
}

std::optional<u32> readSum(const char* hexadecimal) {
    char* end = nullptr;
    const auto sum = std::strtoul(hexadecimal, &end, 16);
    // No digits at all leave end at the start. That gives no sum, which differs from a sum of 0.
    if (end == hexadecimal) return std::nullopt;
    return static_cast<u32>(sum);
}

}  // namespace

std::vector<std::string> ResourceCheckDefine::FIRST_PACKAGES() {
    std::vector<std::string> packs{RES_PUBLIC, TANK_AND_MAP, TANK_PUBLIC, MAP_PUBLIC};
    addPacks(packs, "map", MAP_FIRST);
    addPacks(packs, "tank", TANK_FIRST);
    return packs;
}

std::vector<std::string> ResourceCheckDefine::EXTEND_PACKAGES() {
    std::vector<std::string> packs;
    addPacks(packs, "map", extendMaps());
    addPacks(packs, "tank", extendTanks());
    return packs;
}

bool ResourceCheckDefine::isMapInExtend(u32 mapId) {
    return std::ranges::count(extendMaps(), mapId) > 0;
}
bool ResourceCheckDefine::isTankInExtend(u32 tankId) {
    return std::ranges::count(extendTanks(), tankId) > 0;
}

void ResourceCheckDefine::initUpdateConfig(pugi::xml_node updates) {
    m_updateFolders.clear();
    m_packs.clear();
    for (const auto& update : updates.children()) {
        const std::string folder = update.attribute("folderName").value();
        if (!isPlainName(folder)) {  // no update may replace a folder of the game
            CLog::log("更新目录错误：" + folder, "ResourceCheckDefine");
            continue;
        }
        // The version is the key, so the order of the map is the order of the updates.
        m_updateFolders[update.attribute("version").value()] = folder;
        m_packs[getUpdatePackPath(folder)] = {update.attribute("size").as_uint(),
                                              readSum(update.attribute("crc32").value())};
    }
}

void ResourceCheckDefine::initPackSize(pugi::xml_node packs) {
    // Without this a pack that has gone from the list would keep its old size and pass for one
    // that the server has.
    std::erase_if(m_packs, [](const auto& pack) { return !isUpdatePack(pack.first); });
    for (const auto& pack : packs.children())
        m_packs[settingOf(pack, "key")] = {pack.child("value").text().as_uint(),
                                           readSum(pack.child("crc32").text().get())};
}

u32 ResourceCheckDefine::getPackSize(const std::string& pack) {
    const auto found = m_packs.find(pack);
    return found == m_packs.end() ? 0 : found->second.size;
}

i64 ResourceCheckDefine::keepExisting(std::vector<std::string>& packs) {
    // Unknown and size 0 are the same here, so a pack that is listed with size 0 goes too.
    std::erase_if(packs, [](const std::string& pack) { return getPackSize(pack) == 0; });
    // Summed in 64 bits, since a single size may already come near 4 GB.
    i64 size = 0;
    for (const std::string& pack : packs)
        size += getPackSize(pack);
    return size;
}

std::optional<u32> ResourceCheckDefine::getPackSum(const std::string& pack) {
    const auto found = m_packs.find(pack);
    // No sum comes both for an unknown pack and for one that was told without a sum.
    return found == m_packs.end() ? std::nullopt : found->second.sum;
}

std::string ResourceCheckDefine::getUpdateFolder(const std::string& version) {
    const auto found = m_updateFolders.find(version);
    return found == m_updateFolders.end() ? "" : found->second;
}

std::string ResourceCheckDefine::lastVersionNum() {
    return m_updateFolders.empty() ? ResLocalConfigTool::INIT_VERSION_NUM : m_updateFolders.rbegin()->first;
}

std::vector<std::string> ResourceCheckDefine::getUpdateVersionNumList(const std::string& version) {
    std::vector<std::string> versions;
    // With 1.0.1, 1.0.2 and 1.0.3 known, 1.0.1 gives the other two; 1.0.3 gives none, as the step
    // comes before the test.
    if (auto next = m_updateFolders.find(version); next != m_updateFolders.end())
        while (++next != m_updateFolders.end())
            versions.push_back(next->first);
    return versions;
}

}  // namespace kv
