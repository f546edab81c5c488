/*
 * Turns touches on the map into a joystick position, a stick offset and a direction. Touch events
 * update the finger's place and publish the offset at once, while the frame handler moves the
 * centre later, replaying the recorded way by one place a frame. Both sides share the centre, the
 * way and the index into it.
 */
#include "battle/hud/DynamicJoystickManager.h"

#include <cmath>

#include "battle/control/Joystick.h"
#include "core/Send.h"
#include "platform/base/Whole.h"
#include "platform/display/Stage.h"
#include "platform/motion/Clock.h"

namespace kv {

namespace {

constexpr f64 REACH = Joystick::DISTANCE_MAX;

CPoint placeOf(const Event& event) {
    return {whole<i32>(event.position.x), whole<i32>(event.position.y)};
}

}  // namespace

DynamicJoystickManager::DynamicJoystickManager(Node& map) {
    m_subscriptions += map.on(EventType::TOUCH_BEGIN, [this, &map](Event& event) {
        watchFingers(*map.stage());
        m_fingers[event.touch] = placeOf(event);
        if (m_steering) return;
        m_steering = event.touch;
        press(placeOf(event));
    });
    m_subscriptions += clock().frame.listen([this](f64) { frame(); });
}

/// Also where they leave the map for a button.
void DynamicJoystickManager::watchFingers(Stage& stage) {
    // Set up at a touch, when the map is sure to have a stage. Both listeners are made together,
    // so one stands for both.
    if (m_lifts.isActive()) return;
    m_moves = stage.pointerMoved.listen([this](Event& event) {
        const auto finger = m_fingers.find(event.touch);
        if (finger == m_fingers.end()) return;
        finger->second = placeOf(event);
        if (m_steering == event.touch) move(finger->second);
    });
    m_lifts = stage.pointerReleased.listen([this](Event& event) { lift(event.touch); });
}

DynamicJoystickManager::~DynamicJoystickManager() {
    // The model is shared and would otherwise keep the last direction.
    JoystickModel::instance().direction = JoystickDirection::CENTER;
}

void DynamicJoystickManager::press(CPoint finger) {
    m_centre = finger;
    Send::sendMessage(MsgType::SHOW_JOYSTICK, m_centre);
    beFollowedSoon();
}

void DynamicJoystickManager::move(CPoint finger) {
    const CPoint offset{finger.x - m_centre.x, finger.y - m_centre.y};
    publish(offset);
    if (std::hypot(offset.x, offset.y) < REACH) return;
    // The first far move in a frame adds a place, and later ones overwrite it.
    if (!std::exchange(m_isFrameOnWay, true)) m_way.emplace_back();
    m_way.back() = finger;
}

/// What was steered last holds until the joystick has come to where the finger was.
void DynamicJoystickManager::lift(int touch) {
    m_fingers.erase(touch);
    if (m_steering != touch) return;
    m_steering.reset();
    if (m_fingers.empty()) return;
    m_steering = m_fingers.begin()->first;
    press(m_fingers.begin()->second);
}

void DynamicJoystickManager::publish(CPoint offset) {
    Send::sendMessage(MsgType::UPDATE_MOVE_OFFSET, offset);
    JoystickModel::instance().direction = JoystickDirection::of(offset.x, offset.y);
}

// ---- the joystick follows the finger

void DynamicJoystickManager::beFollowedSoon() {
    m_delay = clock().after(DELAY_TIME, [this] { m_next = 0; });
}

void DynamicJoystickManager::frame() {
    m_isFrameOnWay = false;
    if (!m_next) return;
    if (*m_next < m_way.size()) return follow(m_way[(*m_next)++]);
    // Must come before beFollowedSoon, because it ends m_delay and would cancel the new wait.
    forgetWay();
    if (m_steering) return beFollowedSoon();
    publish({});
    Send::sendMessage(MsgType::HIDE_JOYSTICK);
}

void DynamicJoystickManager::follow(CPoint finger) {
    const i32 dx = finger.x - m_centre.x, dy = finger.y - m_centre.y;
    const f64 distance = std::hypot(dx, dy);
    if (distance <= REACH) return;
    // Leaves the centre exactly REACH short of the finger, on the line between them. If REACH were
    // 100, a centre at (0, 0) and a finger at (300, 400) would give (240, 320).
    m_centre = {whole<i32>(finger.x - REACH / distance * dx), whole<i32>(finger.y - REACH / distance * dy)};
    Send::sendMessage(MsgType::SHOW_JOYSTICK, m_centre);
}

void DynamicJoystickManager::forgetWay() {
    m_way.clear();
    m_next.reset();
    m_delay.end();
}

}  // namespace kv
