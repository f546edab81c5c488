#pragma once

#include "platform/display/Label.h"

namespace kv {

/// What a caption stands on.
enum class Face : u8 {
    GOLD,    // rewards and main actions
    GREEN,   // go
    BLUE,    // neutral
    RED,     // danger
    NAVY,    // rows and second choices
    ICE,     // light: its captions are dark
    RESTING  // a tab that isn't selected
};

/// Gives a text the colours and the outline that are read best on that face. Colours and outlines that a
/// layout has chosen itself stay.
void dressCaption(Label& caption, Face face);

}  // namespace kv
