#pragma once

#include <string>

#include "platform/display/Colour.h"

namespace kv {

enum class TextAlign : u8 { LEFT, CENTRE, RIGHT };
enum class VerticalAlign : u8 { TOP, MIDDLE, BOTTOM };

/// How a text looks. Sizes are in the units of the node that shows it.
struct TextStyle {
    std::string font = "Microsoft YaHei";
    double size = 24;
    bool bold = false;
    Colour colour{0xffffff};
    TextAlign align = TextAlign::LEFT;
    VerticalAlign verticalAlign = VerticalAlign::TOP;
    double lineGap = 0, letterGap = 0;
    /// A line of this colour around each letter; without a width there is none.
    Colour outline{0x000000};
    double outlineWidth = 0;

    friend bool operator==(const TextStyle&, const TextStyle&) = default;
};

}  // namespace kv
