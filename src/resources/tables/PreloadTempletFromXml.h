#pragma once

#include <memory>

#include "resources/ResourceNeeds.h"
#include "resources/load/XmlFile.h"

namespace kv {

/// Reads one table file.
class XmlTemplateReader {
public:
    explicit XmlTemplateReader(std::string path) : m_path(std::move(path)) {}

    void load();

    Signal<> loadComplete;
    /// There is no such file, or it is no table.
    Signal<> loadFail;

    /// The element that holds the rows.
    pugi::xml_node getXml() const { return m_file.content(); }
    void disposeXml() { m_file.release(); }

private:
    void end();

    std::string m_path;
    XmlFile m_file;
    Subscription m_errors;
};

/// Fills the game tables from their separate files, in the order in which these arrive. A file that cannot be
/// read is logged, and its table keeps what it held.
class PreloadTempletFromXml {
public:
    void loadAll();

    /// A table has been filled.
    Signal<> loadSingleComplete;
    /// A table could not be.
    Signal<> loadFail;

    u32 tableCount() const { return static_cast<u32>(resourceNeeds().gameTables.size()); }

private:
    std::vector<std::unique_ptr<XmlTemplateReader>> m_readers;
    Subscriptions m_subscriptions;
};

}  // namespace kv
