#pragma once

#include <string>

#include "platform/display/Node.h"

namespace kv {

/// A word of joy on its ribbon: 900 x 230.
class TitleRibbon : public Node {
public:
    explicit TitleRibbon(const std::string& text);
};

}  // namespace kv
