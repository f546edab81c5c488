#pragma once

#include "platform/display/Node.h"

namespace kv {

/// All that is seen on the map of one battle, from the ground up to the clouds and the smoke: it follows the
/// battle's models by itself, and moves with the player's tank. The screen puts the controls above it.
///
///     m_scene = std::make_shared<BattleScene>();  // the models know the map and the players already
///     add(m_scene);
///     ...
///     m_scene->release();
///
/// What the player does reaches it over the bus and `JoystickModel`; keys come from the stage.
class BattleScene : public Node {
public:
    BattleScene();
    /// Ends all that moves, and takes everything off the field.
    void release() override;

private:
    std::shared_ptr<Node> m_world;  ///< in map pixels; the camera scales and moves it
};

}  // namespace kv
