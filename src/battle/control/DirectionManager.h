#pragma once

#include <array>

#include "platform/display/Node.h"

namespace kv {

/// Which way the player steers with the arrow keys, or with W, A, S and D.
class DirectionManager {
public:
    /// Hears all keys that climb to this node, except what the player types into a text field.
    explicit DirectionManager(Node& root);

    /// With each press and release of these keys, also when the direction stays: a held key repeats itself.
    Signal<> DIRECTION_CHANGE;
    /// A DirectionType.
    i32 getDirection() const;
    /// Forgets all keys that are held.
    void setDirectionNone();

    /// Only the four straight directions: the key that was pressed last counts.
    void setIsFourDirection(bool four) { m_isFourDirection = four; }
    bool isFourDirection() const { return m_isFourDirection; }

private:
    void hear(const Event& key);
    i32 heldDirection() const;

    std::array<bool, 4> m_held{};  ///< up, down, left, right
    i32 m_lastDirection;           ///< what counts where only four directions do
    bool m_isFourDirection = false;
    Subscriptions m_subscriptions;
};

}  // namespace kv
