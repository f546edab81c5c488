/*
 * Keeps UTF-8 text with an anchor and a caret, both byte positions in m_content, and hands the
 * label what is to be seen: the content or one dot per character, with the composition inserted at
 * the caret. Edits change m_content and the positions first, then call showContent(). Positions
 * pass through toShown() on their way to the lines and come back through fromShown(), because dots
 * take up other bytes than the characters they hide.
 */
#include "platform/display/EditableText.h"

#include <utility>

#include "platform/base/Utf8.h"
#include "platform/display/Canvas.h"

namespace kv {

namespace {

constexpr std::string_view DOT = "•";
constexpr double CARET_WIDTH = 2;

// Bytes that continue a character are left out: "ä" has two bytes and counts once.
std::size_t charactersIn(std::string_view text) {
    return std::size_t(
        std::count_if(text.begin(), text.end(), [](char byte) { return (byte & 0xC0) != 0x80; }));
}

std::size_t bytesOf(std::string_view text, std::size_t characters) {
    std::size_t bytes = 0;
    for (; characters > 0 && bytes < text.size(); --characters)
        bytes += firstCharacter(text.substr(bytes)).bytes;
    return bytes;
}

}  // namespace

void EditableText::setContent(std::string content) {
    content = validUtf8(content);
    if (content == m_content) return;
    // The end stays the end; other positions keep their number of characters: byte 2 in "äb"
    // becomes byte 1 in "abc". This reads the old m_content, so it has to run before the move.
    const auto moved = [&](std::size_t position) {
        if (position == m_content.size()) return content.size();
        return bytesOf(content, charactersIn(std::string_view(m_content).substr(0, position)));
    };
    m_anchor = moved(m_anchor);
    m_caret = moved(m_caret);
    m_content = std::move(content);
    showContent();
}

void EditableText::setSecret(bool secret) {
    m_secret = secret;
    showContent();
}

// Positions are clamped to the content, and one inside a character moves to its end: 1 in "äb"
// becomes 2.
void EditableText::select(std::size_t anchor, std::size_t caret) {
    const auto betweenCharacters = [this](std::size_t position) {
        position = std::min(position, m_content.size());
        return bytesOf(m_content, charactersIn(std::string_view(m_content).substr(0, position)));
    };
    m_anchor = betweenCharacters(anchor);
    m_caret = betweenCharacters(caret);
    // The composition stands at the caret and has to move with it.
    if (isComposing()) showContent();
    repaint();
}

void EditableText::replaceSelection(std::string_view text) {
    const auto [begin, end] = selection();
    m_content.replace(begin, end - begin, text);
    m_anchor = m_caret = begin + text.size();
    showContent();
}

void EditableText::setComposition(std::string composition) {
    m_composition = validUtf8(composition);
    showContent();
}

void EditableText::showContent() {
    std::string shown = m_content;
    if (m_secret) {
        shown.clear();
        for (std::size_t left = charactersIn(m_content); left > 0; --left)
            shown += DOT;
    }
    setText(shown.insert(toShown(m_caret), m_composition));
    repaint();
}

// A dot has 3 bytes, so in a secret text position 2, behind "ä", becomes 3. The composition isn't
// counted here; caretPlace() adds it.
std::size_t EditableText::toShown(std::size_t position) const {
    return m_secret ? charactersIn(std::string_view(m_content).substr(0, position)) * DOT.size() : position;
}

std::size_t EditableText::fromShown(std::size_t position) const {
    return m_secret ? bytesOf(m_content, position / DOT.size()) : position;
}

std::size_t EditableText::positionAt(Point point) const {
    return fromShown(lines().positionAt(point));
}

Rect EditableText::caretPlace() const {
    Rect place = lines().caretAt(toShown(m_caret) + m_composition.size());
    place.width = CARET_WIDTH;
    return place;
}

std::size_t EditableText::stepFrom(std::size_t position, int way, bool byWord) const {
    return fromShown(lines().stepFrom(toShown(position), way, byWord));
}

// Aims half a line beyond the gap: a caret at y 30, 20 high, with a gap of 4, gives 16 upwards and
// 64 downwards. Outside the text it goes to the start or the end.
std::size_t EditableText::lineFrom(std::size_t position, int way) const {
    const Rect here = lines().caretAt(toShown(position));
    const double y = way < 0 ? here.y - here.height / 2 - style().lineGap
                             : here.bottom() + here.height / 2 + style().lineGap;
    if (y < 0) return 0;
    if (y > height()) return m_content.size();
    return positionAt({here.x, y});
}

void EditableText::setCaretShown(bool shown) {
    if (std::exchange(m_caretShown, shown) != shown) repaint();
}
void EditableText::setSelectionShown(bool shown) {
    m_selectionShown = shown;
    repaint();
}
void EditableText::setSelectionColour(Colour colour) {
    m_selectionColour = colour;
    repaint();
}

void EditableText::paint(Canvas& canvas) {
    // Filled before the label, to lie under the letters. Left out during a composition, whose
    // bytes toShown() doesn't count.
    if (m_selectionShown && !isComposing())
        for (const Rect& place : lines().covered(toShown(selection().begin), toShown(selection().end)))
            canvas.fill(place, m_selectionColour);
    Label::paint(canvas);
    const std::size_t composed = toShown(m_caret);
    if (isComposing())
        for (const Rect& place : lines().covered(composed, composed + m_composition.size()))
            canvas.fill({place.x, place.bottom() - CARET_WIDTH, place.width, CARET_WIDTH}, style().colour);
    if (m_caretShown) canvas.fill(caretPlace(), style().colour);
}

}  // namespace kv
