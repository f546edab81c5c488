#pragma once

#include <variant>
#include <vector>

#include "platform/display/Colour.h"

namespace kv {

/// A soft edge around what is painted.
struct Glow {
    Colour colour{0xffffff};
    double blurX = 4, blurY = 4;
    double strength = 2;
    friend bool operator==(const Glow&, const Glow&) = default;
};

/// The painted shape once more beneath itself, moved and blurred.
struct Shadow {
    Colour colour{0x000000};
    double distance = 0, angle = 45;
    double blurX = 4, blurY = 4;
    double strength = 1;
    friend bool operator==(const Shadow&, const Shadow&) = default;
};

/// What happens to a node's pixels before they reach the screen, in the order of the list.
using Filter = std::variant<ColourMatrix, Glow, Shadow>;
using Filters = std::vector<Filter>;

}  // namespace kv
