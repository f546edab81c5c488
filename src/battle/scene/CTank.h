#pragma once

#include "battle/scene/TankActor.h"

namespace kv {

struct TankHpUpdateStruct;
struct TankInfo;

/// A player's tank. It follows its record in `TankModel`; a dead one leaves the field, and comes back as the
/// same object.
class CTank : public TankActor {
public:
    explicit CTank(const TankInfo& tank);
    void initTank(const TankInfo& tank);
    void leaveField() { rest(); }

    UINT64 oid() const override { return m_tankId; }
    /// A row of TankBaseData.
    u32 tankTempletId() const { return m_templetId; }
    bool isTankDead() const;
    /// The steering is turned round.
    bool isChaos() const;

    void updateHp(const TankHpUpdateStruct& change);
    u32 getBulletExhibitId(u32 skillId) const override;
    void showStunChargeMovie();

protected:
    bool isPlayerTank() const override { return true; }
    std::size_t mostWaitingMoves() const override { return 2; }

private:
    UINT64 m_tankId;
    u32 m_templetId = 0;
};

}  // namespace kv
