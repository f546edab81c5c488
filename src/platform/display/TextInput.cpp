/*
 * Shows one line of text that slides sideways under a clip. Each arrange() places the node first,
 * because the offset depends on its inside width.
 */
#include "platform/display/TextInput.h"

namespace kv {

TextInput::TextInput() {
    setBody(m_text);
    setTouch(Touch::SELF);
    setStyle({});
}

Size TextInput::measure(std::optional<double> width) {
    constexpr double USUAL_LETTERS = 12;
    return {width.value_or(style().size * USUAL_LETTERS + 2 * m_marginX),
            wantedSize(*m_text, std::nullopt).height + 2 * m_marginY};
}

void TextInput::arrange() {
    Node::arrange();
    revealCaret();
}

void TextInput::revealCaret() {
    const Rect inside = this->inside(), caret = m_text->caretPlace();
    const double begin = m_text->lines().caretAt(0).x;
    const double end = m_text->lines().caretAt(m_text->text().size()).x + caret.width;
    // Never less than the caret's width, so atRightEdge can't pass caret.x and the inner clamp's
    // bounds stay in order.
    const double room = std::max(inside.width, caret.width), atRightEdge = caret.right() - room;
    // While editing, a caret at 150 with no width and room for 100 moves offset 0 to 50.
    if (end - begin <= room)
        m_scrolled = 0;
    else if (!isBeingEdited())
        m_scrolled = begin;
    else
        m_scrolled = std::clamp(std::clamp(m_scrolled, atRightEdge, caret.x), begin, end - room);
    m_text->setX(inside.x - m_scrolled);
    m_text->setClip(Rect{m_scrolled, 0, inside.width, inside.height});
}

}  // namespace kv
