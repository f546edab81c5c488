#pragma once

#include <functional>

#include "platform/display/EditableText.h"

namespace kv {

/// What text inputs and text areas have in common: the player taps, selects, types, copies and pastes.
///
/// It sends CHANGE after each edit of the player, never for a text that code sets; FOCUS_IN and FOCUS_OUT.
/// Keys that it uses don't climb to its parents, all others do. A background is its lowest child.
class TextField : public Node {
public:
    const std::string& text() const { return m_text->content(); }
    void setText(std::string text);
    /// Shown while there is no text.
    void setPrompt(std::string prompt) { m_prompt->setText(std::move(prompt)); }
    const std::string& prompt() const { return m_prompt->text(); }

    /// How much the player can write, in 16-bit units. Code may set more.
    void setMaxLength(std::size_t units) { m_maxLength = units; }
    /// Which characters the player can write: [](char32_t c) { return c >= '0' && c <= '9'; }
    void setAllowed(std::function<bool(char32_t)> allowed) { m_allowed = std::move(allowed); }
    /// What can't be edited takes no focus either.
    virtual void setEditable(bool editable);
    bool isEditable() const { return m_editable; }

    /// Positions are bytes of the text.
    EditableText::Range selection() const { return m_text->selection(); }
    void select(std::size_t begin, std::size_t end);
    void selectAll() { select(0, text().size()); }

    // The look.
    const TextStyle& style() const { return m_text->style(); }
    /// A single line always stands in the middle of its height.
    void setStyle(TextStyle style);
    void setFontSize(double size);
    void setAlign(TextAlign align);
    void setColour(Colour colour) { m_text->setColour(colour); }
    void setPromptColour(Colour colour) { m_prompt->setColour(colour); }
    void setSelectionColour(Colour colour) { m_text->setSelectionColour(colour); }
    /// Between the control's edges and its text.
    void setMargins(double horizontal, double vertical);

protected:
    TextField();
    /// What lies within the margins: the text, or what scrolls it.
    void setBody(std::shared_ptr<Node> body);
    bool hits(Point point) const override { return box().contains(point); }
    bool takesFocus() const override { return m_editable; }
    bool isEmptyField() const override { return text().empty(); }
    Rect inside() const;
    bool isBeingEdited() const { return m_typing.isActive(); }

    virtual bool takesLineFeeds() const = 0;
    /// Scrolls so that the caret can be seen.
    virtual void revealCaret() = 0;

    std::shared_ptr<Label> m_prompt = std::make_shared<Label>();
    std::shared_ptr<EditableText> m_text = std::make_shared<EditableText>();
    double m_marginX = 12, m_marginY = 8;

private:
    void focusIn();
    void focusOut();
    void blink(double milliseconds);
    void press(Event& event);
    void selectWord(Event& event);
    void pointerReleased(const Event& event);
    void keyDown(Event& event);
    bool useShortcut(const Event& event);
    std::optional<std::size_t> destinationOf(const Event& event) const;
    void erase(int way, bool wholeWord);
    void copy() const;
    void write(std::string_view text);
    std::string accepted(std::string_view text) const;
    void caretMoved();

    std::shared_ptr<Node> m_body;
    bool m_editable = true;
    std::size_t m_maxLength = std::string::npos;
    std::function<bool(char32_t)> m_allowed;

    // While it has the focus.
    double m_blinked = 0, m_unmoved = 0;  // milliseconds
    Subscription m_typing, m_blinking, m_releases, m_selecting;
};

}  // namespace kv
