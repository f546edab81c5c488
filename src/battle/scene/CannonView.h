#pragma once

#include "platform/motion/PictureSequence.h"
#include "platform/motion/Skeleton.h"

namespace kv {

/// How a bullet look lights up the barrel that it leaves.
namespace HaloType {
inline constexpr u32 DEFAULT = 0;  // a common flash
inline constexpr u32 SMALL = 1;    // players' tanks: a halo and a flash of their own
inline constexpr u32 BIG = 2;
}  // namespace HaloType

/// The turret of a tank. It points up; its owner turns it.
class CannonBase : public Node {
public:
    /// Of the right kind for this turret, a row of TankComponentExhibitData. Nothing for an unknown one.
    static std::shared_ptr<CannonBase> make(u32 cannonId, u32 bodyId, i32 camp, bool isPlayerTank);

    u32 getCannonComponentId() const { return m_cannonId; }
    /// One shot with this look, a row of BulletExhibitTableData.
    virtual void fire(u32 bulletExhibitId) = 0;
    bool isFiring() const { return m_isFiring; }
    /// The tank charges its big skill.
    virtual void showStunChargeMovie() {}

protected:
    explicit CannonBase(u32 cannonId);

    bool m_isFiring = false;

private:
    u32 m_cannonId;
};

/// A turret of pictures, with fire at its muzzle.
class TankSpriteSheetCannon : public CannonBase {
public:
    TankSpriteSheetCannon(u32 cannonId, u32 bodyId, i32 camp, bool isPlayerTank);
    void fire(u32 bulletExhibitId) override;

private:
    void showMuzzleFire(u32 bulletExhibitId);
    void showHalo(u32 fireLight);

    bool m_isPlayerTank, m_playsByItself = false;
    std::shared_ptr<PictureSequence> m_turret, m_fire;
    std::shared_ptr<Picture> m_halo;
    u32 m_fireOfBullet = 0;  ///< whose fire `m_fire` is
    Subscription m_haloFades;
};

/// A turret that is an animation, with the movements "idle", "fire" and, for charging, "dazhaoxuli".
class TankSkeletonCannon : public CannonBase {
public:
    explicit TankSkeletonCannon(u32 cannonId);
    /// Not while it charges.
    void fire(u32 bulletExhibitId) override;
    void showStunChargeMovie() override;

private:
    void idle();

    std::shared_ptr<Skeleton> m_skeleton;
    bool m_isCharging = false;
};

}  // namespace kv
