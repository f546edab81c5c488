#pragma once

#include "battle/hud/HudParts.h"
#include "protocol/BattleRecords.h"

namespace kv {

class CProgressBar;
class Skeleton;
struct SkillTemplet;

/// The card of a tank that fights by itself: its life, and the energy of its first skill. Once that is full,
/// light runs round the card, and a tap lets the tank use the skill.
class BattleTankIcon : public HudButton {
public:
    BattleTankIcon();
    void setTank(const TankInfo& tank);

protected:
    void lifted(Point) override { useSkill(); }

private:
    void listen();
    bool isOf(const UINT64& tankId, u32 skillId) const;
    void showPicture(const TankInfo& tank);
    void setSp(i32 now, i32 whole);
    void flash();
    void setDead();
    void useSkill();

    UINT64 m_tankId;
    const SkillTemplet* m_skill = nullptr;
    bool m_isSpFull = false, m_isDead = false;
    std::shared_ptr<CProgressBar> m_life, m_sp;
    std::shared_ptr<Picture> m_picture;
    std::shared_ptr<Skeleton> m_fullLight, m_flash;  ///< may be missing
};

}  // namespace kv
