#pragma once

#include "platform/motion/PictureSequence.h"

namespace kv {

/// The hull of a tank with its tracks and its engine. There are pictures for eight directions; between them
/// it turns smoothly, the shorter way round.
class TankBodyView : public Node {
public:
    TankBodyView();

    /// Shows other parts, rows of TankComponentExhibitData; 0 for none. Without pictures the old ones stay.
    void setDisplay(u32 bodyId, u32 engineId, i32 camp);
    u32 getBodyComponentId() const { return m_bodyId; }
    /// The width of the hull in map pixels, 0 without one.
    i32 gridWidth() const;

    /// Rotors turn all the time, and leave no traces on the ground.
    bool isFlying() const { return m_tracksAlwaysRun; }

    /// Turns towards a DirectionType.
    void setFront(i32 direction);
    /// In degrees, clockwise from up.
    f64 facing() const { return m_facing; }
    void beginMoving();
    void stopMoving();

    // Wind and sparks while it drives faster than it should.
    void initSpeedBuff();
    void releaseSpeedBuff();

private:
    using Part = std::shared_ptr<PictureSequence>;
    void show(Part& part, u32 componentId, std::vector<Image> pictures, f64 perSecond);
    void face(f64 degrees);
    void showStandIn();

    u32 m_bodyId = 0, m_engineId = 0;
    i32 m_camp = 0;
    f64 m_facing = 0;
    i32 m_shownDirection = 0;  ///< whose pictures are shown, 0 for up
    bool m_isMoving = false;
    bool m_turnsAtOnce = false, m_tracksAlwaysRun = false;

    std::shared_ptr<Node> m_hull;  ///< turned by what lies between two directions
    Part m_body, m_engine, m_speed;
    std::shared_ptr<Node> m_standIn;  ///< while the hull has no pictures
    Subscription m_turn;
};

}  // namespace kv
