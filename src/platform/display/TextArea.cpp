#include "platform/display/TextArea.h"

namespace kv {

TextArea::TextArea(std::string text) {
    m_text->setWrapping(true);
    m_text->setAnchors({.percentWidth = 100});
    m_prompt->setWrapping(true);
    m_scroller->setContent(m_text);
    setBody(m_scroller);
    setMargins(0, 0);
    setEditable(false);
    setText(std::move(text));
    // An editable area takes the touches from its scroller, and hands on the wheel.
    keep(on(EventType::WHEEL, [this](Event& event) {
        if (!isEditable()) return;
        const Point before = m_scroller->scrollPosition();
        m_scroller->setScrollPosition({before.x, before.y - event.wheel * 3 * style().size});
        if (m_scroller->scrollPosition() != before) event.stop();
    }));
}

void TextArea::setEditable(bool editable) {
    TextField::setEditable(editable);
    invalidateLayout();
}

void TextArea::arrange() {
    Node::arrange();
    // Where all is seen, a drag belongs to whatever scrolls around this area.
    const bool isDragged = !isEditable() && m_scroller->scrollRange().y > 0;
    m_scroller->setTouch(isDragged ? Touch::ALL : Touch::NONE);
}

Size TextArea::measure(std::optional<double> width) {
    std::optional<double> room;
    if (width) room = std::max(0.0, *width - 2 * m_marginX);
    const Size text = wantedSize(*m_text, room);
    return {width.value_or(text.width + 2 * m_marginX), text.height + 2 * m_marginY};
}

}  // namespace kv
