#pragma once

#include "battle/scene/AimObject.h"
#include "battle/scene/CProgressBar.h"
#include "platform/display/SpriteSheet.h"
#include "platform/motion/PictureSequence.h"

namespace kv {

struct NpcTemplet;
struct ObjInfo;

/// An object of the map that stays where it is: building, base, decoration. The more it is hurt, the more it
/// looks so.
class NpcObject : public AimObject {
public:
    /// Of the right kind for its template. Nothing, and a line in the log, without one.
    static std::shared_ptr<NpcObject> make(const ObjInfo& npc);

    UINT64 oid() const override { return m_id; }
    i32 camp() const { return m_camp; }
    bool canDestoryByPlayer() const;
    /// 0 whole, 3 almost gone.
    i32 damage() const { return m_damage; }

    void updateVisible();
    virtual void setHp(i32 hp, i32 maxHp);

    // It blinks, so that the player looks there. Some are only seen while they do.
    void addGlow();
    void releaseGlow();

protected:
    NpcObject(const ObjInfo& npc, const NpcTemplet& templet);

    /// Its picture at this damage, from a sheet of its own.
    virtual void showDamage(const SpriteSheet& sheet, i32 damage);
    virtual std::string pictureName(i32 damage) const;
    CProgressBar* lifeBar() const { return m_lifeBar.get(); }

private:
    bool hasPicture() const { return m_picture || m_animation; }
    void showWithoutSheet();

    UINT64 m_id;
    i32 m_camp;
    const NpcTemplet& m_templet;
    std::string m_path;  ///< of its pictures, without an ending
    i32 m_damage = -1;   ///< as it is shown
    std::shared_ptr<Picture> m_picture;
    std::shared_ptr<Skeleton> m_animation;
    std::shared_ptr<CProgressBar> m_lifeBar;
    Subscription m_glow;
};

/// A turret: its gun turns, and fires when the server says so.
class CannonNpc : public NpcObject, public IFire, public IAim {
public:
    CannonNpc(const ObjInfo& npc, const NpcTemplet& templet);

    void setHp(i32 hp, i32 maxHp) override;
    void fire(BulletFireStruct shot) override;
    u32 getBulletExhibitId(u32 skillId) const override;
    void takeAim(f64 degrees) override { m_gun->setRotation(std::trunc(degrees)); }
    bool isFiring() const override { return m_fire && m_fire->isPlaying(); }
    // It needs no time to charge.
    bool isOnAccumulate() const override { return false; }
    void beginAccumulate(u32) override {}

protected:
    void showDamage(const SpriteSheet& sheet, i32 damage) override;
    std::string pictureName(i32 damage) const override { return NpcObject::pictureName(damage) + "_base"; }

private:
    std::shared_ptr<Node> m_gun;
    std::shared_ptr<Picture> m_barrel;
    std::shared_ptr<PictureSequence> m_fire;
};

}  // namespace kv
