#pragma once

#include "platform/display/Layout.h"
#include "theme/Labels.h"

namespace kv {

/// A line in the middle of its height. What is too long for the place becomes smaller.
template <class Kind = TextLabel>
Part<Kind> textLine(const Rect& place, f64 letters, Colour colour, const std::string& text = "") {
    return part<Kind>(text)
        .at(place.x, place.y)
        .sized(place.width, place.height)
        .set(&Label::setFontSize, letters)
        .set(&Label::setShrinking, true)
        .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE)
        .set(&Label::setColour, colour);
}

}  // namespace kv
