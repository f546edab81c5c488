#pragma once

#include <memory>
#include <vector>

#include "platform/display/Node.h"

namespace kv {

enum class ButtonState : u8 { UP, OVER, DOWN, DISABLED };

/// What a button looks like. The button tells it its state; a skin holds no logic of its own.
class ButtonSkin : public Node {
public:
    virtual void showState(ButtonState state, bool isSelected) = 0;
};

/// Something to press. It sends TAP, and nothing while it is disabled: then touches go to what lies beneath.
class Button : public Node {
public:
    Button();

    virtual void setEnabled(bool enabled);
    bool isEnabled() const { return m_enabled; }
    /// Waits for what the last tap has brought about: until then taps go nowhere, whether it is enabled or
    /// not.
    virtual void setWaiting(bool waiting);
    bool isWaiting() const { return m_waiting; }
    /// Its skin lies beneath everything else in the button, and gives the button its size.
    void setSkin(std::shared_ptr<ButtonSkin> skin);
    const std::shared_ptr<ButtonSkin>& skin() const { return m_skin; }
    ButtonState state() const;

protected:
    virtual bool isSelected() const { return false; }
    void refreshSkin();
    bool hits(Point point) const override { return box().contains(point); }
    Size measure(std::optional<double> width) override;
    void arrange() override;

private:
    std::shared_ptr<ButtonSkin> m_skin;
    bool m_enabled = true, m_waiting = false, m_over = false, m_down = false;
};

/// A button that stays selected: a check box, a switch. A tap turns it over and sends CHANGE; code does so
/// silently.
class Toggle : public Button {
public:
    Toggle();
    bool isSelected() const override { return m_selected; }
    virtual void setSelected(bool selected);

protected:
    virtual void tapped() { changeByPlayer(!m_selected); }
    void changeByPlayer(bool selected);

private:
    bool m_selected = false;
};

class RadioButton;

/// Radio buttons of which one at the most is selected. Selecting one deselects the others.
class RadioGroup {
public:
    /// -1 where none is selected.
    int selectedIndex() const;
    void select(int index);

private:
    friend class RadioButton;
    std::vector<std::weak_ptr<Node>> m_buttons;
};

/// A tab, or one of several answers.
class RadioButton : public Toggle {
public:
    /// Joins the group as its next member.
    void setGroup(const std::shared_ptr<RadioGroup>& group);
    void setSelected(bool selected) override;

protected:
    void tapped() override { changeByPlayer(true); }

private:
    std::shared_ptr<RadioGroup> m_group;
};

}  // namespace kv
