#pragma once

#include <map>
#include <optional>
#include <pugixml.hpp>
#include <string>
#include <vector>

#include "platform/base/Types.h"

namespace kv {

/// Which resource packs there are, and what the resource server has told in this run: its versions, and how
/// large the packs are.
///
/// A pack of the first installation or of the extension has a plain name; one of an update lies in the
/// folder of that update: "FOLDER/update".
class ResourceCheckDefine {
public:
    static constexpr const char* RES_PUBLIC = "resPublic";
    static constexpr const char* TANK_AND_MAP = "tankAndMapPublic";
    static constexpr const char* TANK_PUBLIC = "tankPublic";
    static constexpr const char* MAP_PUBLIC = "mapPublic";
    static constexpr const char* UPDATE_NAME = "update";
    static constexpr const char* DELETE_CONFIG = "deleteConfig.xml";
    static constexpr const char* UPDATE_CONFIG = "updateList.cub";
    static constexpr const char* PACK_SIZE_INFO = "packSizeInfo.xml";
    /// Stands among the installed packs when those of the extension are there.
    static constexpr const char* EXTEND_PACK = "extendMark";

    static std::vector<std::string> FIRST_PACKAGES();
    /// Those of all other maps and tanks.
    static std::vector<std::string> EXTEND_PACKAGES();
    static bool isMapInExtend(u32 mapId);
    static bool isTankInExtend(u32 tankId);

    // What the server tells. The first one forgets all that was known.
    static void initUpdateConfig(pugi::xml_node updates);
    static void initPackSize(pugi::xml_node packs);

    /// 0 for a pack that the server doesn't have.
    static u32 getPackSize(const std::string& pack);
    /// Leaves out the packs that the server doesn't have. Returns the size of the others.
    static i64 keepExisting(std::vector<std::string>& packs);
    /// The CRC-32 of a pack, from servers that tell it.
    static std::optional<u32> getPackSum(const std::string& pack);
    /// The folder of an update; "" for an unknown version.
    static std::string getUpdateFolder(const std::string& version);
    static std::string getUpdatePackPath(const std::string& folder) { return folder + "/" + UPDATE_NAME; }
    static std::string getDeleteConfigPath(const std::string& folder) { return folder + "/" + DELETE_CONFIG; }
    static bool isUpdatePack(const std::string& pack) { return pack.find('/') != std::string::npos; }

    // Versions are in the order of their texts: the server names them so that this is the order of their
    // release.
    static std::string lastVersionNum();
    /// All after the given one; none when it isn't known.
    static std::vector<std::string> getUpdateVersionNumList(const std::string& version);

private:
    struct Pack {
        u32 size = 0;
        std::optional<u32> sum;
    };
    static inline std::map<std::string, std::string> m_updateFolders;  ///< by version
    static inline std::map<std::string, Pack> m_packs;
};

}  // namespace kv
