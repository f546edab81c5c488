#pragma once

#include "battle/scene/BattleFieldView.h"
#include "battle/scene/MapScrollManager.h"
#include "battle/scene/TankControl.h"
#include "battle/scene/WaterView.h"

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

    /// What the server's notices go to.
    IBattleField& field() { return *m_field; }
    const Actors& actors() const { return m_actors; }
    /// Where the own tank and its life bar are seen on the stage.
    std::optional<Rect> ownTank() const;

private:
    void tick();
    void advance(f64 seconds);

    Actors m_actors;
    std::shared_ptr<Node> m_world;  ///< in map pixels; the camera scales and moves it
    std::shared_ptr<WaterView> m_water;
    std::shared_ptr<EffectLayer> m_effects;
    std::optional<Surroundings> m_surroundings;
    std::shared_ptr<BattleFieldView> m_field;
    std::optional<MapScrollManager> m_camera;
    std::optional<TankControl> m_control;  ///< while the scene is on a stage, where the keys are
};

}  // namespace kv
