#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/io/Files.h"

namespace kv {

// A record is a text behind its length, which takes two bytes, the higher one first. One that is missing or
// cut short counts as empty.
std::string readRecord(const std::string& path);
FileResult writeRecord(const std::string& path, const std::string& text);

/// What is installed in one folder of resources, in small files there. Touches nothing but the disk: it may
/// work beside the game.
class PackRecords {
public:
    /// Ends with "/".
    explicit PackRecords(std::string folder) : m_folder(std::move(folder)) {}

    const std::string& folder() const { return m_folder; }

    /// The last version that is complete; "" when none is.
    std::string version() const;
    FileResult setVersion(const std::string& version) const;
    /// The newest version when the first installation began. Later a copy of `version`, should that be
    /// damaged.
    std::string begunVersion() const;
    FileResult setBegunVersion(const std::string& version) const;

    // Packs, in the order in which they came.
    std::vector<std::string> packs() const;
    bool has(const std::string& pack) const;
    FileResult add(const std::string& pack) const;
    FileResult remove(const std::string& pack) const;

    /// Removes the file that a pack was downloaded into.
    void removeDownload(const std::string& pack) const;
    /// A path from a pack or a server, as it is written in this folder. "" when it would leave the folder, or
    /// touch a record.
    std::string pathOf(std::string_view outsidePath) const;

private:
    std::string m_folder;
};

}  // namespace kv
