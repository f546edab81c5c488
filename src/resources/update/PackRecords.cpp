/*
 * Stores short texts in files of a folder and turns paths from outside into ones that may be used
 * there. A record is a length in two bytes, high byte first, followed by the text. PackRecords
 * reads the disk at each call, so changes are seen at once. The pack list is a single record, in
 * which a comma follows each name.
 */
#include "resources/update/PackRecords.h"

#include <algorithm>
#include <array>

#include "core/CStringUtility.h"
#include "resources/update/InstalledFiles.h"

namespace kv {
namespace {

constexpr const char* VERSION_RECORD = "versionRecord";
constexpr const char* BEGUN_RECORD = "begunRecord";
constexpr const char* PACKS_RECORD = "packsRecord";
// pathOf() refuses these names, so that no pack or update can overwrite the folder's own records.
constexpr std::array RECORDS{VERSION_RECORD, BEGUN_RECORD, PACKS_RECORD, InstalledFiles::NAME,
                             InstalledFiles::COPY};

}  // namespace

std::string readRecord(const std::string& path) {
    const std::string record = readFile(path).value_or("");
    if (record.size() < 2) return "";
    const std::size_t length = static_cast<u8>(record[0]) << 8 | static_cast<u8>(record[1]);
    // A text shorter than its length was cut off and counts as no record; bytes beyond the length
    // are ignored.
    return record.size() - 2 < length ? "" : record.substr(2, length);
}

FileResult writeRecord(const std::string& path, const std::string& text) {
    // Two bytes can express no length above 65,535.
    if (text.size() > 0xffff) return {"too long"};
    // A text of 300 bytes begins with 01 2C: 300 >> 8 is 1, and the cast keeps the low byte, 44.
    const std::string length{static_cast<char>(text.size() >> 8), static_cast<char>(text.size())};
    return writeFile(path, length + text);
}

std::string PackRecords::version() const {
    return readRecord(m_folder + VERSION_RECORD);
}
FileResult PackRecords::setVersion(const std::string& version) const {
    return writeRecord(m_folder + VERSION_RECORD, version);
}
std::string PackRecords::begunVersion() const {
    return readRecord(m_folder + BEGUN_RECORD);
}
FileResult PackRecords::setBegunVersion(const std::string& version) const {
    return writeRecord(m_folder + BEGUN_RECORD, version);
}

std::vector<std::string> PackRecords::packs() const {
    auto names = CStringUtility::parseSeparatorText(readRecord(m_folder + PACKS_RECORD), ",");
    // "a,b," is split into "a", "b" and "", and the last is dropped. This needs one entry even
    // from an empty record.
    names.pop_back();  // what follows the last comma
    return names;
}

bool PackRecords::has(const std::string& pack) const {
    return readRecord(m_folder + PACKS_RECORD).find(pack + ",") != std::string::npos;
}

FileResult PackRecords::add(const std::string& pack) const {
    // An empty name would leave a lone comma in the list, and a name already noted is not added
    // again.
    if (pack.empty() || has(pack)) return {};
    const std::string path = m_folder + PACKS_RECORD;
    return writeRecord(path, readRecord(path) + pack + ",");
}

FileResult PackRecords::remove(const std::string& pack) const {
    const std::string path = m_folder + PACKS_RECORD;
    std::string packs = readRecord(path);
    const auto place = packs.find(pack + ",");
    if (place == std::string::npos) return {};
    return writeRecord(path, packs.erase(place, pack.size() + 1));
}

void PackRecords::removeDownload(const std::string& pack) const {
    // The name may come from a damaged record: it must not take a folder with it.
    const std::string download = m_folder + pathOf(pack);
    if (fileLength(download)) static_cast<void>(removePath(download));
    const auto slash = pack.find('/');
    // A name without a slash lies directly in the folder, so there is no subfolder to clear away.
    if (slash == std::string::npos) return;
    const std::string update = m_folder + pack.substr(0, slash);
    // The subfolder goes only when nothing is left in it, since other downloads may still lie
    // there.
    if (listFolder(update).empty()) static_cast<void>(removePath(update));
}

std::string PackRecords::pathOf(std::string_view outsidePath) const {
    // Control characters are refused, among them the tabs and line breaks that separate the fields
    // of the installed files list. Bytes above 127 are let through, so names in UTF-8 work.
    const bool isText = std::ranges::none_of(outsidePath, [](char c) { return c >= 0 && c < ' '; });
    const auto place = isText ? pathInside("", outsidePath) : std::nullopt;
    // Only the last part of the path is compared, so "a/versionRecord" is refused as well as
    // "versionRecord".
    if (!place || std::ranges::count(RECORDS, CStringUtility::basename(*place)) > 0) return "";
    return place->substr(1);
}

}  // namespace kv
