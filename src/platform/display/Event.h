#pragma once

#include <any>
#include <memory>
#include <string>

#include "platform/base/Types.h"
#include "platform/display/Geometry.h"

namespace kv {

class Node;

enum class EventType : u8 {
    // The pointer: the mouse, or the first finger.
    PRESS,
    MOVE,
    RELEASE,
    TAP,         // pressed and released on the same object, sent after the release
    DOUBLE_TAP,  // sent after the second tap
    ROLL_OVER,   // these two go to each object that is entered or left, and do not climb
    ROLL_OUT,
    WHEEL,
    // Every finger; the mouse is touch 0.
    TOUCH_BEGIN,
    TOUCH_MOVE,
    TOUCH_END,
    // The focused object, then its parents.
    KEY_DOWN,
    KEY_UP,
    FOCUS_IN,
    FOCUS_OUT,
    // The tree; these do not climb.
    CHILD_ADDED,
    CHILD_REMOVED,
    ADDED_TO_STAGE,
    REMOVED_FROM_STAGE,
    RESIZED,
    // Controls; these climb.
    CHANGE,           // the player changed the value
    ENTER,            // the player finished a text with the Enter key
    STATE_CHANGE,     // the controls of the new view state exist; does not climb
    UPDATE_COMPLETE,  // a list has laid out what it was told to show; does not climb
    // The game's own, told apart by `name`; these climb.
    NAMED,
};

enum class Key : u16 {
    OTHER,
    BACK,  // the device's Back key, Escape on a desktop
    ENTER,
    TAB,
    BACKSPACE,
    DELETE,
    LEFT,
    RIGHT,
    UP,
    DOWN,
    HOME,
    END,
    KEYPAD_STAR,
    KEYPAD_PLUS,
    KEYPAD_MINUS,
    KEYPAD_DIVIDE,
    CHARACTER,  // see Event::text
};

/// Something that the player or the tree did. It goes to `target` first and then up through its parents.
struct Event {
    explicit Event(EventType ofType) : type(ofType) {}

    EventType type;
    std::shared_ptr<Node> target = nullptr;  // where it happened
    Node* current = nullptr;                 // whose listener is being called
    Point position{};                        // on the stage
    int touch = 0;                           // which finger
    bool pressed = false;                    // is the pointer down?
    double wheel = 0;                        // turns, upwards positive
    Key key = Key::OTHER;
    std::string text{};  // of a character key, in lower case: "w", "1"
    bool shift = false;  // held, also of a PRESS
    bool control = false;
    std::shared_ptr<Node> child = nullptr;  // of CHILD_ADDED and CHILD_REMOVED
    std::string name{};                     // of NAMED: "renderClick"
    std::any content{};                     // what a NAMED event carries

    /// `position` in the coordinates of whose listener is being called.
    Point local() const;

    /// The parents don't hear of it.
    void stop() { m_stopped = true; }
    /// Nobody else hears of it.
    void stopAtOnce() { m_stopped = m_stoppedAtOnce = true; }
    /// What the platform would do by itself (leave the program on Back, move the focus on Tab) is not done.
    void preventDefault() { m_defaultPrevented = true; }

    bool isStopped() const { return m_stopped; }
    bool isStoppedAtOnce() const { return m_stoppedAtOnce; }
    bool isDefaultPrevented() const { return m_defaultPrevented; }

private:
    bool m_stopped = false, m_stoppedAtOnce = false, m_defaultPrevented = false;
};

}  // namespace kv
