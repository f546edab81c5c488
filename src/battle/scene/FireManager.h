#pragma once

#include "battle/scene/Targets.h"

namespace kv {

/// Fires the own tank's gun, as long as there is somebody to fire at. It chooses the target by itself; a tap
/// on the map chooses another one.
///
/// It only says that it wants to fire, 24 times a second: who answers MAP_USE_SKILL knows whether the gun is
/// ready.
class FireManager {
public:
    FireManager(const Actors& actors, const Targets& targets);

    void tick();
    /// The zero id while there is none.
    const UINT64& getTargetOid() const { return m_target; }

private:
    void setTarget(const AimObject* target, bool isTapped);
    void onMapTouch(CPoint place);

    const Actors& m_actors;
    const Targets& m_targets;
    UINT64 m_target;
    i32 m_direction;
    bool m_isOn = true;
    Subscriptions m_subscriptions;
};

}  // namespace kv
