#pragma once

#include <map>
#include <optional>
#include <utility>

#include "platform/display/Node.h"

namespace kv {

/// The root of the tree, in pixels of the window, and the one who finds out whom a touch or a key is for.
///
/// A window (or a test) tells it what the player does. Screens scale themselves to the stage's size.
class Stage : public Node {
public:
    Stage() = default;
    /// The root of a new tree, `width` by `height` pixels.
    static std::shared_ptr<Stage> make(double width, double height);

    // What the player does. Touch 0 is the mouse or the first finger, and the only one that also acts as a
    // pointer. `now` is in milliseconds and tells double taps apart.
    void pointerDown(Point position, int touch = 0);
    void pointerMove(Point position, int touch = 0);
    void pointerUp(Point position, i64 now, int touch = 0);
    /// The mouse has left the window, or the finger the glass: nothing is under the pointer.
    void pointerGone() { hover(nullptr, {}, false); }
    void wheel(Point position, double turns);
    /// False where a handler prevented the default. Tab moves the focus to the next text field by default.
    bool key(EventType type, Event key);
    /// Text that an input method has finished, or is still composing, for the focused object.
    void typeText(const std::string& text);
    void composeText(const std::string& text);

    /// Nobody hears of what is pressed while anybody has this.
    std::shared_ptr<const void> ignorePresses() const { return m_deaf; }

    /// Called by a list or scroller when a press turns into a drag: no tap will follow, and the pressed
    /// control hears a ROLL_OUT.
    void cancelTap(int touch = 0);

    /// Who hears the keys. Without a focus it is the default focus (the root view), else the stage.
    void setFocus(const std::shared_ptr<Node>& node);
    /// For something that comes in between: whoever ends it gives the focus back to the field that had it,
    /// which happens unless the player writes elsewhere by then, or something still covers that field.
    void lendFocus(const std::shared_ptr<Node>& to);
    void returnFocus();
    std::shared_ptr<Node> focus() const;
    void setDefaultFocus(const std::weak_ptr<Node>& node) { m_defaultFocus = node; }

    /// The player is there: has moved the mouse, touched the screen or pressed a key.
    Signal<> playerActed;
    // Every tap, whatever its handlers stop.
    Signal<Event&> beforeTap;
    Signal<Event&> afterTap;
    // Every move and release, wherever the pointer is: for those who drag.
    Signal<Event&> pointerMoved;
    Signal<Event&> pointerReleased;
    /// Text from an input method for the focused object: finished, or (true) still being composed.
    Signal<const std::string&, bool> textTyped;

    /// Where on the stage the player is typing: input methods show their suggestions beside it, phones open
    /// their keyboard. Without it no text is typed, and keys are only keys. It goes with the focus.
    void setTypingPlace(const Rect& place) { m_typingPlace = place; }
    std::optional<Rect> typingPlace() const;

    /// Into the first text field in there that is still empty, if there is one.
    void focusFirstField(Node& in);

    /// Lays out what has changed, then calls what waited for that with `afterLayout`. Once a frame, before
    /// drawing.
    void settle();
    void afterLayout(std::function<void()> notice) { m_notices.push_back(std::move(notice)); }

    /// Once a frame, before layout and drawing, with the milliseconds since the last one. Throws, bounces and
    /// the blinking of a caret live here; the game's own movements live in platform/motion.
    Signal<double> frame;
    void advance(double milliseconds);

    /// All or much of what is shown changes at once: the last picture fades over what comes next.
    void dissolve(double milliseconds = 150) { m_dissolve = milliseconds; }
    std::optional<double> takeDissolve() { return std::exchange(m_dissolve, {}); }
    /// The player still sees the last picture: the next one waits for files that it shows first. A motion
    /// that begins now would be over before it is seen.
    bool isPictureLate() const { return m_isPictureLate; }
    void setPictureLate(bool late) { m_isPictureLate = late; }

    /// How the pointer looks where it is now.
    Cursor cursor() const;
    /// Who would hear a tap there first; nothing when nobody waits for one.
    std::shared_ptr<Node> tappableAt(Point position);

protected:
    bool hits(Point) const override { return true; }

private:
    struct Pressed {
        std::weak_ptr<Node> target;
        Point position;
        bool canTap = true;
    };
    struct Tap {
        std::weak_ptr<Node> target;
        Point position;
        i64 time;
        bool isSecond;  // of a double tap
    };

    std::shared_ptr<Node> nodeAt(Point position);
    static std::vector<std::shared_ptr<Node>> fieldsIn(Node& node);
    void moveFocus(int way);
    void send(EventType type, const std::shared_ptr<Node>& target, Point position, int touch, bool pressed);
    void hover(const std::shared_ptr<Node>& target, Point position, bool pressed);
    void tell(const Signal<Event&>& signal, EventType type, const std::shared_ptr<Node>& target,
              Point position, int touch);
    bool isWithinTap(const Pressed& pressed, const Node& released, Point position) const;
    void tap(const std::shared_ptr<Node>& target, Point position, i64 now);
    bool isMeantForWhatHasGone(Point position, i64 now) const;

    std::map<int, Pressed> m_pressed;
    std::vector<std::weak_ptr<Node>> m_hovered;  // from the innermost outwards
    std::weak_ptr<Node> m_focus, m_defaultFocus, m_focusLender;
    std::optional<Tap> m_lastTap;
    bool m_isShiftHeld = false;
    std::vector<std::function<void()>> m_notices;
    std::optional<double> m_dissolve;
    std::shared_ptr<const void> m_deaf = std::make_shared<char>();  // counts those who have it
    bool m_isPictureLate = false;
    std::optional<Rect> m_typingPlace;
};

}  // namespace kv
