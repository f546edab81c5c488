/*
 * Turns the arrow keys and w, a, s, d into a direction of travel. Key events update the held keys
 * and the last direction before DIRECTION_CHANGE is sent, so getDirection() already gives the new
 * answer to whoever hears it.
 */
#include "battle/control/DirectionManager.h"

#include <algorithm>
#include <optional>

#include "battle/map/Directions.h"
#include "platform/display/Stage.h"
#include "platform/io/Device.h"

namespace kv {

namespace {

// These values index both STRAIGHT and m_held, so STRAIGHT must keep the same order.
enum Side : std::size_t { UPWARDS, DOWNWARDS, LEFTWARDS, RIGHTWARDS };
constexpr std::array STRAIGHT{DirectionType::UP, DirectionType::DOWN, DirectionType::LEFT,
                              DirectionType::RIGHT};

std::optional<Side> sideOf(const Event& event) {
    switch (event.key) {
        case Key::UP: return UPWARDS;
        case Key::DOWN: return DOWNWARDS;
        case Key::LEFT: return LEFTWARDS;
        case Key::RIGHT: return RIGHTWARDS;
        case Key::CHARACTER: break;
        default: return std::nullopt;
    }
    if (event.text == "w") return UPWARDS;
    if (event.text == "s") return DOWNWARDS;
    if (event.text == "a") return LEFTWARDS;
    if (event.text == "d") return RIGHTWARDS;
    return std::nullopt;
}

}  // namespace

DirectionManager::DirectionManager(Node& root) : m_lastDirection(DirectionType::NONE) {
    m_subscriptions += root.on(EventType::KEY_DOWN, [this, &root](Event& event) {
        // Presses are ignored while text is being typed. Releases below are always heard, or a key
        // held since before the typing would stay held.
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
    // Example: with right held, pressing up gives UP, and letting go of up gives RIGHT again. If
    // two keys remain after a release, the result is NONE.
    if (isDown)
        m_lastDirection = STRAIGHT[*side];
    else
        m_lastDirection = std::ranges::count(m_held, true) == 1 ? heldDirection() : DirectionType::NONE;
    DIRECTION_CHANGE.send();
}

i32 DirectionManager::heldDirection() const {
    // Keys that work against each other stop the tank, whatever else is held.
    if ((m_held[UPWARDS] && m_held[DOWNWARDS]) || (m_held[LEFTWARDS] && m_held[RIGHTWARDS]))
        return DirectionType::NONE;
    // Each difference is -1, 0 or 1: right and up together give (1, -1).
    return directionOf(m_held[RIGHTWARDS] - m_held[LEFTWARDS], m_held[DOWNWARDS] - m_held[UPWARDS]);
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
