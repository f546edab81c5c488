#pragma once

#include "theme/Labels.h"

namespace kv {

/// A text on a row or a panel, which shrinks to its place:
///
///     placed(part<NumLabel>(), {30, 24, 110, 64}, 46, 0xfff1d9).as(NAMED(lblRank))
template <class Text>
Part<Text> placed(Part<Text> text, const Rect& place, f64 letters, Colour colour) {
    return text.at(place.x, place.y)
        .sized(place.width, place.height)
        .set(&Label::setFontSize, letters)
        .set(&Label::setShrinking, true)
        .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE)
        .set(&Label::setColour, colour);
}

}  // namespace kv
