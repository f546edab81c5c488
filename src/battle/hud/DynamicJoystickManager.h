#pragma once

#include <map>
#include <optional>
#include <vector>

#include "core/CPoint.h"
#include "platform/display/Node.h"

namespace kv {

/// Steers with a finger that touches the map anywhere: the joystick is where the finger came down. From a
/// moment later on, a finger that has gone far pulls the joystick behind itself, on the way that it took.
///
/// Of several fingers the first one steers. When it is lifted, the next one takes over.
///
/// The display draws the joystick: it hears where it stands on the bus. The direction goes to
/// `JoystickModel`.
class DynamicJoystickManager {
public:
    static constexpr i64 DELAY_TIME = 150;  ///< milliseconds until the joystick follows the finger

    /// Hears all touches on this node.
    explicit DynamicJoystickManager(Node& map);
    ~DynamicJoystickManager();

private:
    void watchFingers(Stage& stage);
    void press(CPoint finger);
    void move(CPoint finger);
    void lift(int touch);
    void publish(CPoint offset);

    void beFollowedSoon();
    void frame();
    void follow(CPoint finger);
    void forgetWay();

    std::map<int, CPoint> m_fingers;  ///< on the map
    std::optional<int> m_steering;
    CPoint m_centre;

    std::vector<CPoint> m_way;  ///< of the finger while it is far away: its last place in each frame
    bool m_isFrameOnWay = false;
    std::optional<std::size_t> m_next;  ///< while the joystick follows: the next place on the way
    Subscription m_delay, m_moves, m_lifts;
    Subscriptions m_subscriptions;
};

}  // namespace kv
