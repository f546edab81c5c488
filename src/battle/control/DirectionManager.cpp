#include "battle/control/DirectionManager.h"

#include <algorithm>
#include <optional>

#include "battle/map/Directions.h"
#include "platform/display/Stage.h"
#include "platform/io/Device.h"

namespace kv {

namespace {

enum Side : std::size_t { UP, DOWN, LEFT, RIGHT };
constexpr std::array STRAIGHT{DirectionType::UP, DirectionType::DOWN, DirectionType::LEFT,
                              DirectionType::RIGHT};

std::optional<Side> sideOf(const Event& event) {
    switch (event.key) {
        case Key::UP: return UP;
        case Key::DOWN: return DOWN;
        case Key::LEFT: return LEFT;
        case Key::RIGHT: return RIGHT;
        case Key::CHARACTER: break;
        default: return std::nullopt;
    }
    if (event.text == "w") return UP;
    if (event.text == "s") return DOWN;
    if (event.text == "a") return LEFT;
    if (event.text == "d") return RIGHT;
    return std::nullopt;
}

}  // namespace

DirectionManager::DirectionManager(Node& root) : m_lastDirection(DirectionType::NONE) {
    m_subscriptions += root.on(EventType::KEY_DOWN, [this, &root](Event& event) {
        if (const auto stage = root.stage(); !stage || !stage->typingPlace()) hear(event);
    });
    m_subscriptions += root.on(EventType::KEY_UP, [this](Event& event) { hear(event); });
    // The releases go to the other program.
    m_subscriptions += device().deactivated.listen([this] { setDirectionNone(); });
}

void DirectionManager::hear(const Event& event) {
    const auto side = sideOf(event);
    if (!side) return;
    const bool isDown = event.type == EventType::KEY_DOWN;
    m_held[*side] = isDown;
    if (isDown)
        m_lastDirection = STRAIGHT[*side];
    else
        m_lastDirection = std::ranges::count(m_held, true) == 1 ? heldDirection() : DirectionType::NONE;
    DIRECTION_CHANGE.send();
}

i32 DirectionManager::heldDirection() const {
    // Keys that work against each other stop the tank, whatever else is held.
    if ((m_held[UP] && m_held[DOWN]) || (m_held[LEFT] && m_held[RIGHT])) return DirectionType::NONE;
    return directionOf(m_held[RIGHT] - m_held[LEFT], m_held[DOWN] - m_held[UP]);
}

i32 DirectionManager::getDirection() const {
    return m_isFourDirection ? m_lastDirection : heldDirection();
}

void DirectionManager::setDirectionNone() {
    m_held = {};
    m_lastDirection = DirectionType::NONE;
    DIRECTION_CHANGE.send();
}

}  // namespace kv
