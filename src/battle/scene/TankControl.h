#pragma once

#include "battle/control/DirectionManager.h"
#include "battle/scene/FireManager.h"

namespace kv {

/// What the player wants of the own tank: to drive, to fire, to use a skill. The server decides what comes of
/// it.
class TankControl {
public:
    /// Keys come to this node.
    TankControl(const Actors& actors, Node& keys);

    /// 24 times a second: who holds a direction drives on as soon as there is a way, and the gun fires when
    /// it can.
    void tick();

private:
    void steer(i32 direction, i32 otherwise);
    void drive();
    void onMapUseSkill(const MapUseSkillStruct& use);
    void onSkillClick(const SkillClickStruct& click);
    void useOnFriend(i32 slot, i32 range);

    const Actors& m_actors;
    Targets m_targets;
    DirectionManager m_keys;
    std::optional<FireManager> m_fire;  ///< not in all battles
    i32 m_wanted;                       ///< a DirectionType
    Subscriptions m_subscriptions;
};

}  // namespace kv
