#pragma once

#include "battle/model/FieldRecords.h"
#include "core/ModelBase.h"
#include "protocol/BattleMessages.h"

namespace kv {

/// A tank was hit, or repaired.
struct TankHpUpdateStruct {
    UINT64 tankId;
    i32 changeValue = 0;  // below 0: damage
    bool isCritical = false;
};

/// What `TankModel` tells.
struct TankEvent {
    static constexpr Message<TankInfo> SELF_TANK_INIT{
        "selfTankInit"};  // the first time, and after each death
    static constexpr Message<TankInfo> OTHER_TANK_ADD{"otherTankAdd"};
    static constexpr Message<TankInfo> TANK_REMOVE{"tankRemove"};  // it isn't in the model any more
    static constexpr Message<TankHpUpdateStruct> HP_UPDATE{"hpUpdate"};
    static constexpr Message<TankInfo> MAX_HP_UPDATE{"maxHpUpdate"};
    static constexpr Message<TankInfo> TANK_DEAD{"tankDead"};
    /// The own tank comes back: SELF_TANK_INIT follows with its new record.
    static constexpr Message<> SELF_TANK_RELIVE{"selfTankRelive"};
    static constexpr Message<UINT64> TANK_STATE_REFRESH{"tankStateRefresh"};  // the tank's id
    static constexpr Message<TankInfo> STAR_CHANGE{"starChange"};
    static constexpr Message<TankInfo> LIFE_COUNT_UPDATE{"lifeCountUpdate"};
};

/// The players' tanks on the field, and which of them is the own one.
///
/// There is no own tank in battles that run by themselves (arena, expedition), nor for who only watches.
/// What a notice says of a tank that isn't here is left out.
class TankModel : public ModelBase {
public:
    static TankModel& getInstance();
    void reset();

    // What notices bring
    /// A tank that the player owns: the one to drive, or one that fights by itself.
    void initSelfTankInfo(const NotifySelfData& notice);
    void initOtherTank(const std::vector<TankInfo>& tanks);
    void addOtherTank(const TankInfo& tank);
    void removeTank(const UINT64& tankId);
    void updateTankHp(const UINT64& tankId, i32 hp, bool isCritical);
    void updateTankMaxHp(const UINT64& tankId, i32 maxHp);
    void updateTankLifeCount(const UINT64& tankId, i32 lives);
    void updateTankStar(const UINT64& tankId, i32 star);

    /// Null when there is none. Stays when the tank leaves the field.
    const TankInfo* getSelfTankInfo() const { return m_self.get(); }
    const TankInfo* getTankInfo(const UINT64& tankId) const { return m_tanks.find(tankId).get(); }
    /// The own one is among them.
    std::vector<const TankInfo*> getAllTankInfo() const { return m_tanks.all(); }
    std::vector<const TankInfo*> getTankInfoList(i32 camp) const;
    /// The own tank, while it is on the field.
    bool isSelfTank(const UINT64& tankId) const;

    // Of the own tank; 0 without one
    i32 selfSpeed() const { return m_self ? m_self->m_iSpeed : 0; }  // pixels a second
    void setSelfSpeed(i32 speed);
    i32 selfFireRate() const { return m_self ? m_self->m_iFire : 0; }  // milliseconds between two shots
    void setSelfFireRate(i32 milliseconds);

    // Pictures that stand above a tank to show its state. They need no record of the tank.
    void addTankStateImage(const UINT64& tankId, const std::string& image);
    void removeTankStateImage(const UINT64& tankId, const std::string& image);
    /// Null when it never had one.
    const std::vector<std::string>* getTankStateImageList(const UINT64& tankId) const;

private:
    friend class TankBuffModel;  // keeps the lists of buffs in the records
    TankModel() = default;

    FieldRecords<TankInfo> m_tanks;
    FieldRecords<TankInfo>::Ptr m_self;
    std::map<UINT64, std::vector<std::string>> m_stateImages;
};

}  // namespace kv
