#pragma once

#include "resources/update/PackRecords.h"

namespace kv {

/// What is installed on the device: for each quality the version and the packs, and for both the version of
/// the translations.
///
/// The packs are those of the quality in force: the present one, unless somebody has switched.
class ResLocalConfigTool {
public:
    /// The version of an empty folder.
    static constexpr const char* INIT_VERSION_NUM = "0.0.0";

    static std::string resourceVersionNum();
    static std::string moVersionNum();
    static void setMoVersionNum(const std::string& version);

    static void putPackNameToRecord(const std::string& name);
    static void delPackNameFromRecord(const std::string& name);
    static bool hasPackRecord(const std::string& name) { return records().has(name); }
    /// Are the packs of the first installation there in this quality, and the extension packs if asked for?
    static bool isLoadedByQuality(const std::string& quality, bool withExtend);

    /// This tank's resources still have to be downloaded.
    static bool checkNeedDownLoad(u32 tankId);
    /// This map can be played.
    static bool checkIsDownLoad(u32 mapId);

    /// Everything about packs means this quality from now on; "" the present one again.
    static void switchConfigByResMode(const std::string& mode = "") { resMode = mode; }

    /// The folder where the packs of the quality in force are unpacked, with its records.
    static PackRecords records();
    /// A file, or a folder with all that is in it.
    static void deleteFile(const std::string& path);

private:
    static inline std::string resMode;
};

}  // namespace kv
