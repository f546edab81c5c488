#pragma once

#include <functional>
#include <pugixml.hpp>

#include "resources/load/CUrlLoader.h"

namespace kv {

/// Fetches one of the small XML files that tell what lies where. Wrappers are around what it says: how many
/// of them is all that is fixed, and not their names.
class XmlFile {
public:
    /// Calls `atEnd` in a later turn, whatever became of it.
    void load(const std::string& address, std::function<void()> atEnd, unsigned wrappers = 2);
    /// Stops, and forgets what was read.
    void release();
    /// A try has failed, which may not be the last one.
    Signal<const std::string&>& ioError() { return m_loader.ioError; }

    bool hasArrived() const { return m_hasArrived; }
    /// The element within the wrappers; none when the file is missing or no such file.
    pugi::xml_node content() const { return m_content; }
    /// What the parser has against a file that has arrived.
    std::string error() const;

private:
    void read(unsigned wrappers);

    CUrlLoader m_loader;
    Subscriptions m_subscriptions;
    pugi::xml_document m_document;
    pugi::xml_parse_result m_result;
    pugi::xml_node m_content;
    bool m_hasArrived = false;
};

/// The text of a setting; empty when there is none.
std::string settingOf(pugi::xml_node settings, const char* name);

}  // namespace kv
