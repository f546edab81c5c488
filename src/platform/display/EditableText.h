#pragma once

#include "platform/display/Label.h"

namespace kv {

/// The text within a text input or text area: shows the caret, the selection and what an input method is
/// still composing. It listens to nobody; the control around it says what happens.
///
/// Positions are bytes of `content()`, between two characters.
class EditableText : public Label {
public:
    struct Range {
        std::size_t begin = 0, end = 0;
        bool isEmpty() const { return begin == end; }
    };

    /// What the player has written. `text()` is what is seen of it: maybe dots.
    const std::string& content() const { return m_content; }
    /// A caret at the end stays there; elsewhere it keeps its place as far as it can.
    void setContent(std::string content);
    void setSecret(bool secret);
    bool isSecret() const { return m_secret; }

    Range selection() const { return {std::min(m_anchor, m_caret), std::max(m_anchor, m_caret)}; }
    std::size_t caret() const { return m_caret; }
    std::size_t anchor() const { return m_anchor; }
    void select(std::size_t anchor, std::size_t caret);
    /// Puts a text in place of what is selected, and the caret behind it.
    void replaceSelection(std::string_view text);
    /// Shown at the caret until the input method has finished with it.
    void setComposition(std::string composition);
    bool isComposing() const { return !m_composition.empty(); }

    std::size_t positionAt(Point point) const;
    Rect caretPlace() const;
    std::size_t stepFrom(std::size_t position, int way, bool byWord) const;
    /// The same place on the line above (-1) or below.
    std::size_t lineFrom(std::size_t position, int way) const;

    void setCaretShown(bool shown);
    void setSelectionShown(bool shown);
    void setSelectionColour(Colour colour);

protected:
    void paint(Canvas& canvas) override;

private:
    void showContent();
    std::size_t toShown(std::size_t position) const;
    std::size_t fromShown(std::size_t position) const;

    std::string m_content, m_composition;
    std::size_t m_anchor = 0, m_caret = 0;
    bool m_secret = false, m_caretShown = false, m_selectionShown = false;
    Colour m_selectionColour{0x3d8bc4, 0.6};
};

}  // namespace kv
