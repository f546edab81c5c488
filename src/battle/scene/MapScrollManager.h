#pragma once

#include "battle/scene/Actors.h"

namespace kv {

/// The camera. It keeps the own tank in the middle of the screen, as far as the map reaches; while there is a
/// boss, it shows both. When a base falls, it rests on that.
///
/// Where it looks stands in `MapModel`, in pixels of the stage.
class MapScrollManager {
public:
    /// `world` holds everything on the map, in map pixels.
    MapScrollManager(std::shared_ptr<Node> world, const Actors& actors);

    /// Once a frame, when everybody has moved.
    void follow();

private:
    void lookAt(Point centre);
    void placeWorld();
    void fitStage();
    Point framed(Point tank) const;
    void glideToTank();
    void onSelfTank(const TankInfo& tank);
    void onBaseRemoved(const ObjInfo& npc);

    std::shared_ptr<Node> m_world;
    const Actors& m_actors;
    Point m_centre;  ///< asked for last, whether or not the map reaches so far
    Subscription m_glide, m_layers, m_resized;
    Subscriptions m_subscriptions;
};

}  // namespace kv
