/*
 * Turns a finger on a round base into the numbers of JoystickDirection. A touch that begins on the
 * node opens a set of subscriptions to the stage and to the frame, and these carry the finger's
 * moves to update(), which places the knob and sends the direction. When the finger lifts, the set
 * is ended and the centre is sent once.
 */
#include "battle/control/Joystick.h"

#include <cmath>

#include "battle/map/Directions.h"
#include "core/FrameManager.h"
#include "core/ResPath.h"
#include "platform/base/Whole.h"
#include "platform/display/Shapes.h"
#include "platform/display/Stage.h"
#include "resources/cache/ResourcesPools.h"

namespace kv {

i32 JoystickDirection::toDirectionType(u32 direction) {
    // LEFT and RIGHT are multiples of three, so the remainder is the part of the vertical axis
    // alone. LEFT_DOWN is 8: 8 % 3 gives DOWN, and 8 >= LEFT gives -1 for x.
    const u32 ofY = direction % RIGHT;
    return directionOf(direction >= LEFT    ? -1
                       : direction >= RIGHT ? 1
                                            : 0,
                       ofY == UP     ? -1
                       : ofY == DOWN ? 1
                                     : 0);
}

JoystickModel& JoystickModel::instance() {
    static JoystickModel model;
    return model;
}

Joystick::Joystick(i32 x, i32 y, f64 scale, u32 sensitivity) : m_sensitivity(sensitivity) {
    setPosition(x, y);
    setScale(scale);
    const auto atlas = ResourcesPools::instance().getTextureAtlas(ResPath::GAME_UI);
    if (!atlas) {
        setTouch(Touch::NONE);
        return;
    }
    const auto part = [&](const char* name) {
        auto picture = std::make_shared<Picture>(atlas->picture(name));
        const Size size = picture->image().size();
        picture->setPivot({std::trunc(size.width / 2), std::trunc(size.height / 2)});
        add(picture);
        return picture;
    };
    part("steeringwheel_bg");
    m_knob = part("steeringwheel_dot");
    m_knob->setTouch(Touch::NONE);

    keep(on(EventType::TOUCH_BEGIN, [this](Event& event) { take(event.touch, event.position); }));
}

/// A finger that has come down here is followed wherever it goes.
void Joystick::take(int finger, Point place) {
    // A second finger takes over from the first, whose moves and end are no longer heard.
    m_finger.endAll();
    m_finger += FrameManager::getInstance().atEnterFrame([this] {
        if (m_dx != 0 || m_dy != 0) update();
    });
    m_finger += stage()->on(EventType::TOUCH_MOVE, [this, finger](Event& event) {
        if (event.touch == finger) follow(event.position);
    });
    m_finger += stage()->on(EventType::TOUCH_END, [this, finger](Event& event) {
        if (event.touch == finger) letGo();
    });
    follow(place);
}

void Joystick::follow(Point finger) {
    m_dx = whole<i32>(finger.x - x());
    m_dy = whole<i32>(finger.y - y());
    // Such a small move counts as the centre, which also stops the sending in each frame.
    if (std::hypot(m_dx, m_dy) < m_sensitivity) m_dx = m_dy = 0;
    update();
}

void Joystick::letGo() {
    m_finger.endAll();
    m_dx = m_dy = 0;
    update();
}

void Joystick::update() {
    setStickPos(m_dx, m_dy);
    DIRECTION_CHANGE.send(JoystickDirection::of(m_dx, m_dy));
}

void Joystick::setStickPos(i32 x, i32 y) {
    if (!m_knob) return;
    // Beyond the limit the vector is shortened but keeps its angle: (90, 120) has length 150, so
    // reach is 0.8 and the knob stands at (72, 96). Length 0 takes the other branch and isn't
    // divided by.
    const f64 length = std::hypot(x, y),
              reach = std::trunc(length) > DISTANCE_MAX ? DISTANCE_MAX / length : 1;
    m_knob->setPosition(x * reach, y * reach);
}

}  // namespace kv
