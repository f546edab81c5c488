#pragma once

#include "core/ModelBase.h"
#include "protocol/BattleRecords.h"

namespace kv {

/// Buffs are told apart by their instance ids alone.
struct BuffTool {
    using Buffs = std::vector<BuffInfo>;

    /// -1 when it isn't there.
    static i32 getBuffIndexInArray(const BuffInfo& buff, const Buffs& buffs);
    /// Takes the place of the old one, if there is one. Whether it is new.
    static bool putBuff(Buffs& buffs, const BuffInfo& buff);
    /// Whether it was there.
    static bool takeBuff(Buffs& buffs, const BuffInfo& buff);
};

/// Something about a buff of a tank.
struct TankBuffStruct {
    UINT64 tankId;
    BuffInfo buffInfo;
};

/// What `TankBuffModel` tells.
struct TankBuffEvent {
    static constexpr Message<TankBuffStruct> BUFF_ADD{"buffAdd"};
    static constexpr Message<TankBuffStruct> BUFF_REMOVE{"buffRemove"};
};

/// Keeps the buffs of the players' tanks, which lie in the records of `TankModel`.
class TankBuffModel : public ModelBase {
public:
    static TankBuffModel& getInstance();

    /// One with a known instance id takes the place of the old one: that is told as a loss and a gain.
    void addBuff(const UINT64& tankId, const BuffInfo& buff);
    void removeBuff(const UINT64& tankId, const BuffInfo& buff);
    /// The tank is lost. Tells nobody.
    void clearAllBuff(const UINT64& tankId);

private:
    TankBuffModel() = default;
};

}  // namespace kv
