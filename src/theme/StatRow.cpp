/*
 * Builds a row with a name on the left and up to three numbers on the right, then places the
 * numbers anew for each attribute shown. Every place is counted from the right edge, so an empty
 * gain or next value gives its room to the others.
 */
#include "theme/StatRow.h"

#include "core/FontDefine.h"

namespace kv {

namespace {

constexpr double MARGIN = 24;
constexpr Colour RISES{0x22f17d};

Part<NumLabel> number(Colour colour, double size) {
    return part<NumLabel>()
        .set(&Label::setFontSize, size)
        .set(&Label::setColour, colour)
        .anchored({.right = MARGIN, .centreY = 0});
}

}  // namespace

// A row of 586 x 57 has a column of about 141 and letters of 32, from 31.92 rounded.
StatRow::StatRow(double width, double height) : RowOf(width, height), m_column(width * 0.24) {
    const double size = std::min(34.0, std::round(height * 0.56));
    build({
        part<Box>(Tone::shade(0.32)).as(m_shade, "").filling(),
        part<TextLabel>()
            .as(NAMED(lblName))
            .anchored({.left = MARGIN, .centreY = 0})
            .set(&Label::setFontSize, size * 0.94)
            .set(&Label::setColour, FontDefine::FONT_COLOR_WHITE),
        number(FontDefine::FONT_COLOR_WHITE, size).as(NAMED(lblValue)),
        number(RISES, size).as(NAMED(lblGain)),
        number(RISES, size * 1.15).as(NAMED(lblNext)),
        part<C2DImage>(ui("public/rises.png")).as(m_arrow, "").sized(size * 1.3, size * 1.1),
    });
    m_shade->setPresent(false);
}

void StatRow::show(const Stat& stat) {
    lblName->setText(stat.name);
    lblValue->setText(stat.value);
    lblGain->setText(stat.gain);
    lblNext->setText(stat.next);
    // Rows 0, 2 and 4 are dark; a negative index gets no shade.
    m_shade->setPresent(index() >= 0 && index() % 2 == 0);
    m_arrow->setPresent(!stat.next.empty());
    // Values stand in a column of their own, whatever follows them.
    const double ofGain = stat.gain.empty() ? 0 : m_column, ofNext = stat.next.empty() ? 0 : m_column;
    lblNext->setAnchors({.right = MARGIN + ofGain * 0.8, .centreY = 0});
    m_arrow->setAnchors({.right = MARGIN + ofGain * 0.8 + ofNext, .centreY = 0});
    // With a column of 140, a gain alone puts the value 164 from the right edge, and a next value
    // alone puts it at 234, with the arrow at 164. With both it stands at 24 + 112 + 210 = 346.
    lblValue->setAnchors({.right = MARGIN + ofGain * (ofNext > 0 ? 0.8 : 1) + ofNext * 1.5, .centreY = 0});
}

}  // namespace kv
