#pragma once

#include "platform/display/Label.h"

namespace kv {

/// What the face of a button or tab is like: it decides how captions on it look, and how it darkens when it
/// is pressed.
enum class Face : u8 {
    GOLD,     // rewards and main actions
    GREEN,    // go
    BLUE,     // neutral
    RED,      // danger
    VIOLET,   // heroes
    NAVY,     // rows and second choices
    ICE,      // light: its captions are dark
    RESTING,  // a tab that isn't selected
    SIGN,     // a picture that has a sign of its own
    PANEL,    // a caption beside its button
};

/// Gives a text the colours and the outline that are read best on that face. Colours and outlines that a
/// layout has chosen itself stay.
void dressCaption(Label& caption, Face face);

// What happens to the picture of a button. Neither shifts colours, so what is translucent stays right.

/// The face sinks: its gloss becomes the shade beneath its upper edge.
Filters pressedFilters(Face face);
/// The pointer rests on something that can be pressed.
Filters pointedFilters();
/// Tones a face down before its button turns grey: a golden one would become white.
Filters fadedFilters(Face face);

}  // namespace kv
