#pragma once

#include "battle/scene/Actors.h"

namespace kv {

/// Whom the own tank can aim at. Kinds of targets are SKILL_TARGET_TYPEs; those for whom there are no targets
/// give none, and a line in the log.
class Targets {
public:
    explicit Targets(const Actors& actors) : m_actors(actors) {}

    std::vector<CTank*> getNormalTargetTankList(i32 kind) const;
    std::vector<AINpcObject*> getNormalTargetAINpcList(i32 kind) const;

    /// Who is meant by a skill that is used there: the first tank within the range, else the computer
    /// opponent on the place.
    TankActor* at(CPoint place, i32 range, i32 kind) const;

    // Enemies around a place of the map, the nearest one; nothing where there is none.
    CTank* getFireTargetTank(CPoint place, i32 range) const;
    AINpcObject* getFireTargetAINpc(CPoint place, i32 range) const;
    NpcObject* getFireTargetNpc(CPoint place, i32 range) const;

    /// What the own tank fires at when the player hasn't said anything: the nearest tank that can be seen,
    /// else the nearest computer opponent or turret.
    AimObject* nearestToSelf() const;

private:
    const Actors& m_actors;
};

}  // namespace kv
