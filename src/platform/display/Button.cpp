/*
 * Turns touch events into the state that a skin shows, and builds toggles and radio groups on
 * that. Handlers and setters change a flag and then call refreshSkin, which works out the state
 * anew. A tap on a Toggle runs through tapped() and changeByPlayer() to the virtual setSelected(),
 * and CHANGE follows once the new selection is in place.
 */
#include "platform/display/Button.h"

namespace kv {

Button::Button() {
    setTouch(Touch::SELF);
    setCursor(Cursor::HAND);
    const auto follow = [this](EventType type, bool Button::*flag, bool value) {
        keep(on(type, [this, flag, value] {
            this->*flag = value;
            refreshSkin();
        }));
    };
    follow(EventType::ROLL_OVER, &Button::m_over, true);
    follow(EventType::ROLL_OUT, &Button::m_over, false);
    // Leaving clears both flags, so a press that is dragged away no longer shows as DOWN.
    follow(EventType::ROLL_OUT, &Button::m_down, false);
    follow(EventType::PRESS, &Button::m_down, true);
    follow(EventType::RELEASE, &Button::m_down, false);
    // Registered here, ahead of the TAP handler that Toggle's constructor adds.
    keep(on(EventType::TAP, [this](Event& event) {
        if (m_waiting) event.stopAtOnce();
    }));
}

void Button::setEnabled(bool enabled) {
    m_enabled = enabled;
    // Otherwise a button that is disabled under the finger could still be DOWN when it is enabled
    // again.
    if (!enabled) m_over = m_down = false;
    setTouch(enabled ? Touch::SELF : Touch::NONE);
    refreshSkin();
}

void Button::setWaiting(bool waiting) {
    m_waiting = waiting;
    refreshSkin();
}

void Button::setSkin(std::shared_ptr<ButtonSkin> skin) {
    if (m_skin) remove(m_skin);
    m_skin = std::move(skin);
    if (m_skin) addAt(m_skin, 0);
    refreshSkin();
}

// The order decides: disabled outranks waiting, and waiting hides a press or a hover.
ButtonState Button::state() const {
    if (!m_enabled) return ButtonState::DISABLED;
    if (m_waiting) return ButtonState::UP;
    if (m_down) return ButtonState::DOWN;
    return m_over ? ButtonState::OVER : ButtonState::UP;
}

void Button::refreshSkin() {
    if (m_skin) m_skin->showState(state(), isSelected());
}

Size Button::measure(std::optional<double> width) {
    return m_skin ? wantedSize(*m_skin, std::nullopt) : Node::measure(width);
}

void Button::arrange() {
    if (m_skin) place(*m_skin, box());
    Node::arrange();
}

Toggle::Toggle() {
    keep(on(EventType::TAP, [this] { tapped(); }));
}

void Toggle::setSelected(bool selected) {
    m_selected = selected;
    refreshSkin();
}

void Toggle::changeByPlayer(bool selected) {
    // A tap on a radio button that is already selected ends here, without CHANGE.
    if (selected == m_selected) return;
    setSelected(selected);
    dispatch(EventType::CHANGE);
}

// Buttons that are gone keep their place, so the others keep their index: without the first of
// three, the last is still 2.
int RadioGroup::selectedIndex() const {
    for (std::size_t i = 0; i < m_buttons.size(); ++i) {
        const auto button = std::static_pointer_cast<RadioButton>(m_buttons[i].lock());
        if (button && button->isSelected()) return int(i);
    }
    return -1;
}

// An index that no button has, such as -1, deselects all. No CHANGE is sent.
void RadioGroup::select(int index) {
    for (std::size_t i = 0; i < m_buttons.size(); ++i)
        if (const auto button = std::static_pointer_cast<RadioButton>(m_buttons[i].lock()))
            button->Toggle::setSelected(int(i) == index);
}

// Needs a group, and a button that a shared_ptr already owns: weak_from_this() gives nothing
// inside a constructor. The group holds its buttons weakly because they share ownership of it.
void RadioButton::setGroup(const std::shared_ptr<RadioGroup>& group) {
    m_group = group;
    m_group->m_buttons.push_back(weak_from_this());
}

void RadioButton::setSelected(bool selected) {
    if (selected && m_group)
        for (const auto& each : m_group->m_buttons)
            if (const auto other = std::static_pointer_cast<RadioButton>(each.lock());
                other && other.get() != this)
                other->Toggle::setSelected(false);
    Toggle::setSelected(selected);
}

}  // namespace kv
