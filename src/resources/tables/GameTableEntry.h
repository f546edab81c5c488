#pragma once

#include <pugixml.hpp>
#include <span>

#include "core/ResPath.h"

namespace kv {

/// One of the game's tables, as loaders and tools know it.
struct GameTableEntry {
    const char* name;
    ResFile file;
    /// Replaces what the table holds by the rows of this element.
    void (*init)(pugi::xml_node table);
};
using GameTableList = std::span<const GameTableEntry>;

/// All tables, in the order of the packed file. The application fills this at its start: the tables belong to
/// rooms above.
inline GameTableList INIT_TEMPLATE_HANDLE_LIST;

}  // namespace kv
