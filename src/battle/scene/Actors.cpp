/*
 * Looks an id up among tanks first, then computer opponents, then the other objects, and gives
 * null if none has it.
 */
#include "battle/scene/Actors.h"

namespace kv {

TankActor* Actors::getTankActor(const UINT64& id) const {
    if (CTank* tank = getTank(id)) return tank;
    return getAINpc(id);
}

AimObject* Actors::getAimObject(const UINT64& id) const {
    if (TankActor* vehicle = getTankActor(id)) return vehicle;
    return getNpc(id);
}

IFire* Actors::getShooter(const UINT64& id) const {
    if (TankActor* vehicle = getTankActor(id)) return vehicle;
    // Null also for an object that can't fire.
    return dynamic_cast<IFire*>(getNpc(id));
}

}  // namespace kv
