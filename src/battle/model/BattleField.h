#pragma once

#include <vector>

#include "battle/BattleStructs.h"
#include "core/CPoint.h"
#include "protocol/SceneMessages.h"

namespace kv {

/// An actor that fires when the server says so: a tank, a computer opponent, a turret.
class IFire {
public:
    virtual ~IFire() = default;
    /// Turns its gun to where the shot ends, and sends it off on the bus, with its own camp.
    virtual void fire(BulletFireStruct shot) = 0;
    /// How its shots with this skill look: a row of BulletExhibitTableData.
    virtual u32 getBulletExhibitId(u32 skillId) const = 0;
};

/// A bullet in flight.
class IBullet {
public:
    virtual ~IBullet() = default;
    virtual u32 bulletExhitbitId() const = 0;
    virtual bool isNeedRotateBlowEffect() const = 0;  // its explosion lies in the direction of the flight
    /// Where it was fired.
    virtual CPoint attackBegin() const = 0;
};

/// What the server's notices ask of the battlefield, which shows them. Ids that it doesn't know are left out.
class IBattleField {
public:
    virtual ~IBattleField() = default;
    /// A tank or a computer opponent makes a step, after those that it still has to make.
    virtual void addToMoveList(const MoveInfo& step) = 0;
    /// The turrets of the other side turn to whom they may fire at next.
    virtual void updateAimInfo(const std::vector<NotifyFire>& shots) = 0;
    /// Null when there is none, or when it can't fire.
    virtual IFire* getShooter(const UINT64& id) = 0;
    virtual const IBullet* getBullet(const UINT64& id) const = 0;
};

}  // namespace kv
