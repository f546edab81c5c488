#include "theme/Face.h"

#include <algorithm>
#include <array>

#include "core/FontDefine.h"
#include "theme/Tone.h"

namespace kv {

namespace {

constexpr Colour WHITE = 0xffffff, CREAM = 0xffe6bd, PLAIN = FontDefine::FONT_COLOR_WHITE;

struct Letters {
    Colour upper, lower;  // they fade from one to the other
    Colour outline;
    double outlineWidth = 0.085;  // for letters of size 1
};

// By Face.
constexpr Letters LETTERS[] = {
    {WHITE, CREAM, 0x5f2c00},                 // gold
    {WHITE, CREAM, 0x123f03},                 // green
    {WHITE, CREAM, 0x07294d},                 // blue
    {WHITE, CREAM, 0x4d0608},                 // red
    {WHITE, CREAM, 0x2a0a5a},                 // violet
    {WHITE, 0xd8eefa, 0x0a2234},              // navy
    {0x1b5c8e, 0x0c3d66, 0, 0},               // ice
    {0xa9c6d8, Tone::QUIET, 0x0a2234, 0.05},  // resting
    {WHITE, CREAM, 0x07294d},                 // sign
    {PLAIN, PLAIN, 0, 0},                     // panel
};

/// How much of a picture's red, green and blue goes into each of them when it is pressed, and into the grey
/// of the faded one.
struct Mixture {
    float pressed[3][3];
    float faded[3];
};
constexpr Mixture DARKER{{{0.88f, -0.04f, -0.06f}, {0.12f, 0.66f, 0.02f}, {0, 0.06f, 0.76f}},
                         {0.2f, 0.4f, 0.08f}};

// By Face. These have been fitted to pictures of buttons that are drawn pressed and disabled.
constexpr Mixture MIXTURES[] = {
    {{{1.05f, -0.11f, -0.44f}, {0.36f, 0.41f, -0.51f}, {0.15f, -0.17f, 0.16f}}, {0.44f, 0.03f, 0.14f}},
    {{{0.26f, 0.26f, -0.43f}, {-0.33f, 1.07f, -0.45f}, {-0.28f, 0.18f, 0.23f}}, {0.39f, 0.46f, -0.25f}},
    {{{0.08f, -0.16f, 0.21f}, {-0.56f, 0.46f, 0.34f}, {-0.55f, -0.09f, 1.05f}}, {0.18f, 0.05f, 0.42f}},
    {{{1.20f, -0.45f, -0.40f}, {0.16f, 0.26f, -0.32f}, {0.13f, -0.31f, 0.30f}}, {0.52f, 0.01f, 0.05f}},
    DARKER,
    {{{0.26f, -0.10f, 0.06f}, {-0.40f, 0.52f, 0.14f}, {-0.44f, -0.06f, 0.81f}}, {0.10f, 0.20f, 0.50f}},
    {{{0.20f, 0.04f, 0.37f}, {-0.38f, 0.68f, 0.42f}, {-0.36f, 0.10f, 1.05f}}, {0.39f, 0.03f, 0.16f}},
    DARKER,
    DARKER,
    DARKER,
};
constexpr std::size_t COUNT = std::size(MIXTURES);
static_assert(std::size(LETTERS) == COUNT && COUNT == std::size_t(Face::PANEL) + 1);

/// White is what a label begins with, and the blue what the small captions do.
bool isChosenByLayout(Colour colour) {
    return colour != WHITE && colour != Colour(0x0057b6) &&
           std::ranges::none_of(LETTERS, [&](const Letters& letters) { return letters.upper == colour; });
}

bool isOutlineChosenByLayout(const TextStyle& style) {
    return style.outlineWidth > 0 && std::ranges::none_of(LETTERS, [&](const Letters& letters) {
               return letters.outline == style.outline;
           });
}

Filters mixing(const float (&red)[3], const float (&green)[3], const float (&blue)[3]) {
    return {ColourMatrix{red[0],  red[1],  red[2],  0, 0, green[0], green[1], green[2], 0, 0,
                         blue[0], blue[1], blue[2], 0, 0, 0,        0,        0,        1, 0}};
}

}  // namespace

void dressCaption(Label& caption, Face face) {
    const Letters& letters = LETTERS[std::size_t(face)];
    const TextStyle& style = caption.style();
    if (!isChosenByLayout(style.colour)) caption.setFadingColour(letters.upper, letters.lower);
    if (!isOutlineChosenByLayout(style))
        caption.setOutline(letters.outline, letters.outlineWidth * style.size);
}

Filters pressedFilters(Face face) {
    const auto& [red, green, blue] = MIXTURES[std::size_t(face)].pressed;
    return mixing(red, green, blue);
}

Filters pointedFilters() {
    static const float BRIGHTER[3][3] = {{1.12f, 0.03f, 0.03f}, {0.03f, 1.12f, 0.03f}, {0.03f, 0.03f, 1.12f}};
    return mixing(BRIGHTER[0], BRIGHTER[1], BRIGHTER[2]);
}

Filters fadedFilters(Face face) {
    const auto& grey = MIXTURES[std::size_t(face)].faded;
    return mixing(grey, grey, grey);
}

}  // namespace kv
