#pragma once

#include "battle/scene/TankActor.h"
#include "battle/tables/SkillTables.h"

namespace kv {

struct NpcHpUpdateStruct;
struct ObjInfo;

/// A tank that the server drives. It follows its record in `AINpcModel`.
class AINpcObject : public TankActor, public IAim {
public:
    explicit AINpcObject(const ObjInfo& npc);

    UINT64 oid() const override { return m_id; }
    u32 fireType() const { return m_fireType; }
    /// It can't be hurt.
    bool isGod() const { return m_isGod; }
    /// Does a tap there mean this one?
    bool contains(CPoint place) const;

    void updateHp(const NpcHpUpdateStruct& change);
    /// Where the last shot came from that hurt it; (0, 0) for none.
    CPoint lastAttackBeginPos() const { return m_lastAttackBegin; }

    void takeAim(f64 degrees) override { rotateCannon(std::trunc(degrees)); }
    bool isFiring() const override { return cannon() && cannon()->isFiring(); }
    bool isOnAccumulate() const override { return m_charge.isActive(); }
    void beginAccumulate(u32 milliseconds) override;

protected:
    bool isPlayerTank() const override { return false; }
    std::size_t mostWaitingMoves() const override;
    f64 buffScale(const BuffTemplet& buff) const override;

private:
    void initNpc(const ObjInfo& npc);

    UINT64 m_id;
    u32 m_fireType = FireType::AUTO;
    i32 m_width = 0, m_height = 0;
    bool m_isGod = false;
    CPoint m_lastAttackBegin;
    Subscription m_charge;
};

}  // namespace kv
