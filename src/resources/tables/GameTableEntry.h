#pragma once

#include <span>

#include "core/ResPath.h"

namespace pugi {
class xml_node;
}

namespace kv {

/// One of the game's tables, as loaders and tools know it.
struct GameTableEntry {
    const char* name;
    ResFile file;
    /// Replaces what the table holds by the rows of this element.
    void (*init)(pugi::xml_node table);
};
using GameTableList = std::span<const GameTableEntry>;

}  // namespace kv
