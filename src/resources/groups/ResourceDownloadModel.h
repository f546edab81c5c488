#pragma once

#include "core/tables/GameTable.h"

namespace kv {

/// Resources that are downloaded together, such as those of one map: the names of their pack tables.
struct ResourceDownloadTemplateStruct {
    i32 id{};
    std::string name, szFileList;
    std::vector<std::string> fileList;

    KV_COLUMNS(as("nId", id), as("szName", name), szFileList)
    i32 key() const { return id; }
    void loaded();
};

struct ResourceDownloadTemplateData : KeyedTable<ResourceDownloadTemplateStruct> {
    /// The group with a pack table that bears the map's id, or nothing.
    static const ResourceDownloadTemplateStruct* getTempletByMapId(i32 mapId);
};

/// Which pack tables of the groups are installed: each leaves an empty file.
struct ResourceDownloadModel {
    static void setFileVersion(const std::string& table);
    static bool haveFile(const std::string& table);
    /// The name that a file is stored by, from the packed list in the file of a table; "" when it isn't
    /// there.
    static std::string getFileMd5(const std::string& table, const std::string& path);

    /// Of the groups' resources; "0.0.0" when there are none.
    static std::string version();
    static void setVersion(const std::string& version);
};

}  // namespace kv
