/*
 * Makes two kinds of titles: a section title followed by a thin line, and a large word on a
 * ribbon. The section title measures its text on each layout and gives the line what is left of
 * the width. The ribbon is put together once, in its constructor.
 */
#include "theme/Titles.h"

namespace kv {

SectionTitle::SectionTitle(const std::string& text) : m_text(std::make_shared<TextLabel>(text)) {
    constexpr double HEIGHT = 44;
    setHeight(HEIGHT);
    setTouch(Touch::NONE);
    m_text->setFontSize(34);
    m_text->setColour(0xc1fbff);
    add(m_text);
    add(m_line);
}

void SectionTitle::arrange() {
    constexpr double GAP = 20, THICKNESS = 2;
    // Measured without a limit on the width, so the text counts at its full length.
    const Size text = wantedSize(*m_text, std::nullopt);
    const double begin = text.width + GAP, middle = height() / 2;
    place(*m_text, {0, middle - text.height / 2, text.width, text.height});
    // In a width of 300, a text of 120 leaves a line from 140 on, 160 long. A text that fills the
    // width leaves a line of length 0, never a negative one.
    place(*m_line, {begin, middle, std::max(0.0, width() - begin), THICKNESS});
}

TitleRibbon::TitleRibbon(Kind kind, const std::string& text) {
    // Decides the picture, the letters' colours and their outline; place and size of the word are
    // the same for both.
    const bool hasWon = kind == Kind::WON;
    const auto ribbon =
        std::make_shared<Picture>(ui(hasWon ? "public/ribbon_won.png" : "public/ribbon_lost.png"));
    const auto word = std::make_shared<TextLabel>(text);
    word->setAnchors({.left = 160, .right = 160, .top = 28, .bottom = 74});
    word->setFontSize(104);
    word->setLetterGap(8);
    word->setAlign(TextAlign::CENTRE);
    word->setVerticalAlign(VerticalAlign::MIDDLE);
    word->setShrinking(true);
    word->setFadingColour(hasWon ? 0xfff6c0 : 0xf2f8fc, hasWon ? 0xffb52e : 0x9fb6c8);
    word->setOutline(hasWon ? 0x6b2a04 : 0x14222e, 9);
    setTouch(Touch::NONE);
    setSize(ribbon->image().size().width, ribbon->image().size().height);
    add(ribbon);
    add(word);
}

}  // namespace kv
