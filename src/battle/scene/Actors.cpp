#include "battle/scene/Actors.h"

namespace kv {

Vehicle* Actors::getVehicle(const UINT64& id) const {
    if (CTank* tank = getTank(id)) return tank;
    return getAINpc(id);
}

AimObject* Actors::getAimObject(const UINT64& id) const {
    if (Vehicle* vehicle = getVehicle(id)) return vehicle;
    return getNpc(id);
}

IFire* Actors::getShooter(const UINT64& id) const {
    if (Vehicle* vehicle = getVehicle(id)) return vehicle;
    return dynamic_cast<IFire*>(getNpc(id));
}

}  // namespace kv
