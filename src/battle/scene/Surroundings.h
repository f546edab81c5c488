#pragma once

#include <map>

#include "battle/scene/Actors.h"
#include "battle/scene/Traces.h"

namespace kv {

/// What the fight does to the place where it happens: tracks in the ground, dust behind who drives, smoke
/// from what is almost gone, burnt earth and wrecks. Nothing of it matters to the battle.
class Surroundings {
public:
    explicit Surroundings(const Actors& actors);

    /// For the layer beneath all objects, and for the one above them.
    const std::shared_ptr<Traces>& ground() const { return m_ground; }
    const std::shared_ptr<Traces>& air() const { return m_air; }

    /// 24 times a second, or once a frame where frames are fewer.
    void tick();
    void advance(f64 seconds);

    /// Something has exploded on the ground.
    void burn(CPoint place);
    /// What is left of a tank smokes for a while, and still has the marks of its side.
    void leaveWreck(const TankActor& tank);

private:
    struct Fire {
        Point place;
        u32 lastTick;
    };
    void leaveTracks(const TankActor& vehicle);
    void smoke(Point place);

    const Actors& m_actors;
    Traces::Kind m_track, m_scorch, m_wreck, m_redWreck, m_dust, m_smoke;
    std::shared_ptr<Traces> m_ground, m_air;
    std::map<UINT64, Point> m_lastTrack;
    std::vector<Fire> m_fires;
    u32 m_ticks = 0;  ///< by the clock
};

}  // namespace kv
