/*
 * Lays out one text, or a list of chapters, in a column on a page that scrolls. On each layout the
 * letters are fitted first, because the height of the column, and with it the height of the page,
 * follows from their size. The fitted size is remembered together with the text, the room and the
 * wanted size it was found for, so a layout that changes none of these measures nothing again.
 * Chapters are not fitted: they keep the sizes they were made with.
 */
#include "theme/ReadingText.h"

#include "core/FontDefine.h"

namespace kv {

namespace {

constexpr double SMALLEST = 26, STEP = 2;
constexpr double LINE_GAP = 0.24;  // for letters of size 1
constexpr double FADING = 40;

/// A text that wraps at the width of its column.
Part<TextLabel> wrapped(const std::string& text, double size) {
    return part<TextLabel>(text)
        .anchored({.percentWidth = 100})
        .set(&Label::setWrapping, true)
        .set(&Label::setLinesEven, false)  // one paragraph is as wide as the next
        .set(&Label::setBold, false)
        .set(&Label::setFontSize, size)
        .set(&Label::setLineGap, size * LINE_GAP)
        .set(&Label::setColour, FontDefine::FONT_COLOR_WHITE);
}

}  // namespace

ReadingText::ReadingText(const std::string& text) {
    wrapped(text, m_size).as(m_text, "lblText");
    m_column->add(m_text);
    m_page->add(m_column);
    setContent(m_page);
    setFadingEdges(FADING);
    setVerticalAlign(VerticalAlign::TOP);
}

// The plain text leaves the column here, which is how fitLetters knows that there is nothing for
// it to fit.
void ReadingText::setChapters(const std::vector<Chapter>& chapters) {
    constexpr double HEADING = 38, GAP = 8;
    m_column->removeAll();
    for (const auto& [heading, text] : chapters)
        m_column->add(part<Column>(GAP)
                          .anchored({.percentWidth = 100})
                          .with({
                              wrapped(heading, HEADING)
                                  .set(&Label::setBold, true)
                                  .set(&Label::setColour, Tone::GOLD)
                                  .set(&Label::setOutline, Tone::DARK, 2),
                              wrapped(text, m_size),
                          })
                          .node());
}

// The plain text takes the new size at the next layout. Chapters read m_size only while they are
// made, so set it before setChapters.
void ReadingText::setFontSize(double size) {
    m_size = size;
    invalidateLayout();
}

// Starts from fresh anchors, so the former vertical one is gone, while left and right keep the
// column as wide as the page.
void ReadingText::setVerticalAlign(VerticalAlign align) {
    Anchors place{.left = 0, .right = 0};
    switch (align) {
        case VerticalAlign::TOP: place.top = 0; break;
        case VerticalAlign::MIDDLE: place.centreY = 0; break;
        case VerticalAlign::BOTTOM: place.bottom = 0; break;
    }
    m_column->setAnchors(place);
}

void ReadingText::arrange() {
    fitLetters();
    // The page is at least as high as the view, which gives a short text room to stand in the
    // middle or at the bottom. A higher column makes the page higher, and it scrolls.
    m_page->setSize(width(), std::max(height(), wantedSize(*m_column, width()).height));
    Scroller::arrange();
}

void ReadingText::fitLetters() {
    if (m_text->parent() != m_column.get()) return;
    m_text->setLinesEven(m_text->style().align == TextAlign::CENTRE);
    const Fitted now{m_text->text(), {width(), height()}, m_size};
    if (now == m_fitted) return;
    // Must be compared before m_fitted is overwritten. A mere change of room keeps the reader's
    // place.
    if (now.text != m_fitted.text) setScrollPosition({});  // another text begins at its beginning
    m_fitted = now;
    // Even the narrowest letters need some room: a very long text isn't laid out in every size.
    constexpr double NARROWEST = 0.2, LINE = 1.2 + LINE_GAP;
    // With a room of 676 x 528 this is 356928 / (676 * 0.2 * 1.44), about 1833 letters. A UTF-8
    // letter takes at most four bytes, so a quarter of the bytes never counts too many: only texts
    // above some 7333 bytes skip the search.
    const double mostThatFits = width() * height() / (SMALLEST * SMALLEST * NARROWEST * LINE);
    const bool isFarTooLong = double(now.text.size()) / 4 > mostThatFits;
    // From 32 it tries 30, 28 and 26; from 33 it ends with 27 and 26, since the maximum stops it
    // from stepping past the smallest. Reaching 26 ends the loop even if the text is still too
    // high.
    for (double size = isFarTooLong ? SMALLEST : m_size;; size = std::max(SMALLEST, size - STEP)) {
        m_text->setFontSize(size);
        m_text->setLineGap(size * LINE_GAP);
        if (size <= SMALLEST || wantedSize(*m_column, width()).height <= height()) return;
    }
}

}  // namespace kv
