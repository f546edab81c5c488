/*
 * Colours a label for the face it stands on, leaving alone what the layout has chosen. The table
 * of dresses serves twice: to look up the new colours, and to recognise those set by an earlier
 * call.
 */
#include "theme/Caption.h"

#include <algorithm>
#include <iterator>

namespace kv {

namespace {

struct Dress {
    Colour upper, lower;
    Colour outline;
    // Multiplied by the letter size: 0.085 at size 40 gives 3.4.
    double outlineWidth;  // for letters of size 1
};

constexpr Colour WHITE = 0xffffff, CREAM = 0xffe6bd;
constexpr double OUTLINED = 0.085;

// By Face.
constexpr Dress DRESSES[] = {
    {WHITE, CREAM, 0x5f2c00, OUTLINED},    {WHITE, CREAM, 0x123f03, OUTLINED},
    {WHITE, CREAM, 0x07294d, OUTLINED},    {WHITE, CREAM, 0x4d0608, OUTLINED},
    {WHITE, 0xd8eefa, 0x0a2234, OUTLINED}, {0x1b5c8e, 0x0c3d66, 0x000000, 0},
    {0xa9c6d8, 0x8fb0c4, 0x0a2234, 0.05},
};

/// White is what a label begins with; the others are our own.
bool isChosenByLayout(Colour colour) {
    // Since the upper colours of all dresses count as ours, a caption can be dressed again when
    // its face changes.
    return colour != WHITE && std::none_of(std::begin(DRESSES), std::end(DRESSES),
                                           [&](const Dress& dress) { return dress.upper == colour; });
}

bool isOutlineChosenByLayout(const TextStyle& style) {
    return style.outlineWidth > 0 &&
           std::none_of(std::begin(DRESSES), std::end(DRESSES),
                        [&](const Dress& dress) { return dress.outline == style.outline; });
}

}  // namespace

void dressCaption(Label& caption, Face face) {
    // The face's value is the row, so the table must keep the order of the enum.
    const Dress& dress = DRESSES[std::size_t(face)];
    if (!isChosenByLayout(caption.style().colour)) caption.setFadingColour(dress.upper, dress.lower);
    // Worked out from the present size; a size set later needs another call.
    if (!isOutlineChosenByLayout(caption.style()))
        caption.setOutline(dress.outline, dress.outlineWidth * caption.style().size);
}

}  // namespace kv
