#pragma once

#include <pugixml.hpp>

namespace kv {

struct CXmlTool {
    /// The first child of the first child, and so on, this many times. Empty where there is none.
    static pugi::xml_node cutRoot(pugi::xml_node node, unsigned depth = 2) {
        for (; depth > 0 && node; --depth)
            node = node.first_child();
        return node;
    }
};

}  // namespace kv
