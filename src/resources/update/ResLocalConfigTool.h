#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace kv {

/// What is installed, in small files on the device: for each quality the version and the packs, and for both
/// the version of the translations.
///
/// The packs are those of the quality in force: the present one, unless somebody has switched.
class ResLocalConfigTool {
public:
    /// The version of an empty folder.
    static constexpr const char* INIT_VERSION_NUM = "0.0.0";

    static std::string resourceVersionNum();
    static void setResourceVersionNum(const std::string& version);
    /// The newest version when the first installation began, as long as that is not complete; else "".
    static std::string begunVersionNum();
    static void setBegunVersionNum(const std::string& version);
    static std::string moVersionNum();
    static void setMoVersionNum(const std::string& version);

    static void putPackNameToRecord(const std::string& name);
    static void delPackNameFromRecord(const std::string& name);
    static bool hasPackRecord(const std::string& name);
    static std::vector<std::string> recordedPacks();
    /// Are the packs of the first installation there in this quality, and the extension packs if asked for?
    static bool isLoadedByQuality(const std::string& quality, bool withExtend);

    /// Everything about packs means this quality from now on; "" the present one again.
    static void switchConfigByResMode(const std::string& mode = "") { resMode = mode; }

    // A record is a text behind its length, which takes two bytes, the higher one first. One that is missing
    // or cut short counts as empty.
    static std::string readRecord(const std::string& path);
    static void writeRecord(const std::string& path, const std::string& text);

    /// Where the packs of the quality in force are unpacked; ends with "/".
    static std::string packFolder();
    /// Where a path from a pack or a server leads in that folder. "" when it would leave the folder, or
    /// touch the records.
    static std::string placeOf(const std::string& folder, std::string_view outsidePath);
    /// A file, or a folder with all that is in it.
    static void deleteFile(const std::string& path);

private:
    static inline std::string resMode;
};

}  // namespace kv
