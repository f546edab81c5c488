#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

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
    /// Letters fade from `colour` at the top to this one at the bottom: captions of buttons.
    std::optional<Colour> lowerColour;
    /// A line of this colour around each letter, as far as it sticks out; without a width there is none.
    Colour outline{0x000000};
    double outlineWidth = 0;
    TextAlign align = TextAlign::LEFT;
    VerticalAlign verticalAlign = VerticalAlign::TOP;
    double lineGap = 0, letterGap = 0;

    friend bool operator==(const TextStyle&, const TextStyle&) = default;
};

/// A text in which some parts have colours of their own.
struct ColouredText {
    struct Part {
        std::size_t begin = 0, end = 0;  // bytes
        Colour colour;
        friend bool operator==(const Part&, const Part&) = default;
    };

    std::string text;
    std::vector<Part> parts;  // in order, none overlaps another

    friend bool operator==(const ColouredText&, const ColouredText&) = default;
};

/// Reads the game's own small markup: <font color="#rrggbb">…</font>, <br>, and &lt; &gt; &amp; &quot; for
/// what would be read as markup. Names of players are filled in as they are, so whatever is none of these
/// stays in the text: "a < b", "R&D", "<ace>".
ColouredText readMarkup(std::string_view markup);

}  // namespace kv
