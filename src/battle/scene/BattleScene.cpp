/*
 * Stacks the layers of a battle in one world node, owns the actors that they share, and drives
 * everything from two sources: tick comes from the FrameManager and advance from the clock, with
 * the seconds that have passed. The camera moves the world node, so the layers keep to map
 * coordinates. The control exists only between being added to a stage and being removed from it.
 */
#include "battle/scene/BattleScene.h"

#include <algorithm>

#include "battle/scene/MapEffectLayer.h"
#include "battle/scene/MapSkyView.h"
#include "battle/scene/MapView.h"
#include "core/FrameManager.h"
#include "platform/display/Stage.h"
#include "platform/motion/Clock.h"

namespace kv {

/// The order matters: who listens first places an actor before the others look for it.
BattleScene::BattleScene()
    : m_world(std::make_shared<Node>()),
      m_water(std::make_shared<WaterView>()),
      m_effects(std::make_shared<EffectLayer>(m_actors)) {
    m_surroundings.emplace(m_actors);
    m_field = std::make_shared<BattleFieldView>(m_actors, *m_surroundings, *m_effects);
    m_world->setSize(0, 0);
    m_world->add(std::make_shared<MapView>());
    m_world->add(m_water);
    m_world->add(std::make_shared<MapEffectLayer>());
    m_world->add(m_field);
    m_world->add(std::make_shared<MapSkyView>());
    m_world->add(m_effects);
    add(m_world);
    m_camera.emplace(m_world, m_actors);

    keep(FrameManager::getInstance().atEnterFrame([this] { tick(); }));
    keep(clock().frame.listen([this](f64 seconds) { advance(seconds); }));
    keep(on(EventType::ADDED_TO_STAGE, [this] { m_control.emplace(m_actors, *stage()); }));
    keep(on(EventType::REMOVED_FROM_STAGE, [this] { m_control.reset(); }));
}

void BattleScene::release() {
    Node::release();
    // Control and camera both work on m_actors, which the field empties when it is released below,
    // so they go first.
    m_control.reset();
    m_camera.reset();
    for (const auto& layer : m_world->children())
        layer->release();
    m_world->removeAll();
}

std::optional<Rect> BattleScene::ownTank() const {
    constexpr f64 HALF = 50, BADGE_BEGINS = 60, BADGE_ENDS = 90;
    const auto& tank = m_actors.selfTank;
    if (!tank || !tank->stage()) return std::nullopt;
    const f64 badge = tank->badge()->y();  // where the map ends, it lies above the tank
    // With the tank at y 500 and the badge at 420, the box runs from 450 to 550. With the badge at
    // 380 its top rises to 440, to take in the life bar.
    const f64 top = std::min(tank->y() - HALF, badge + BADGE_BEGINS);
    const f64 bottom = std::max(tank->y() + HALF, badge + BADGE_ENDS);
    return tank->parent()->stageMatrix().bounds({tank->x() - HALF, top, 2 * HALF, bottom - top});
}

void BattleScene::tick() {
    if (m_control) m_control->tick();
    m_field->tick();
    m_surroundings->tick();
}

void BattleScene::advance(f64 seconds) {
    m_field->advance(seconds);
    m_surroundings->advance(seconds);
    m_water->advance(seconds);
    // The camera comes last, so that it follows the place the tank has reached in this frame.
    m_camera->follow();
}

}  // namespace kv
