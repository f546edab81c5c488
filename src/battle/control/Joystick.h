#pragma once

#include "core/ValueModel.h"
#include "platform/display/Node.h"

namespace kv {

/// The ways of a joystick: each axis has a number, and a diagonal is the sum of two.
struct JoystickDirection {
    static constexpr u32 CENTER = 0;
    static constexpr u32 UP = 1, DOWN = 2, RIGHT = 3, LEFT = 6;
    static constexpr u32 RIGHT_UP = RIGHT + UP, RIGHT_DOWN = RIGHT + DOWN;
    static constexpr u32 LEFT_UP = LEFT + UP, LEFT_DOWN = LEFT + DOWN;

    /// Of a finger that has moved so far from the centre. An axis counts beyond the dead zone.
    static constexpr u32 of(i32 x, i32 y) {
        constexpr i32 DISTANCE_MIN = 24;
        return (x < -DISTANCE_MIN  ? LEFT
                : x > DISTANCE_MIN ? RIGHT
                                   : CENTER) +
               (y < -DISTANCE_MIN  ? UP
                : y > DISTANCE_MIN ? DOWN
                                   : CENTER);
    }
    /// The DirectionType that the tank drives in.
    static i32 toDirectionType(u32 direction);
};

struct JoystickEvent {
    /// Each time that a direction is set, also the same one.
    static constexpr Message<> DIRECTION_CHANGE{"directionChange"};
};

/// Which way the player steers with a finger. Whoever follows the finger writes it, the own tank reads it.
class JoystickModel : public ValueModel {
public:
    static JoystickModel& instance();

    Value<u32, Tells::EACH_SET> direction{*this, JoystickEvent::DIRECTION_CHANGE};
    bool isCenter() const { return direction == JoystickDirection::CENTER; }

private:
    JoystickModel() = default;
};

/// A round base with a knob. It follows a finger that touches it, or shows what `setStickPos` says when it
/// takes no touches.
class Joystick : public Node {
public:
    static constexpr i32 DISTANCE_MAX = 120;  ///< how far the knob can move

    /// A finger that has moved less than `sensitivity` hasn't moved.
    Joystick(i32 x, i32 y, f64 scale = 1, u32 sensitivity = 1);

    /// Moves the knob, as far as it can go.
    void setStickPos(i32 x, i32 y);

    // Of the finger, from the centre.
    i32 dx() const { return m_dx; }
    i32 dy() const { return m_dy; }
    Signal<u32>
        DIRECTION_CHANGE;  ///< a JoystickDirection; again in each frame while the finger is off the centre

private:
    void take(int finger, Point place);
    void follow(Point finger);
    void letGo();
    void update();

    u32 m_sensitivity;
    i32 m_dx = 0, m_dy = 0;
    std::shared_ptr<Node> m_knob;
    Subscriptions m_finger;
};

}  // namespace kv
