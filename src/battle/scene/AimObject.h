#pragma once

#include <vector>

#include "battle/model/BattleField.h"
#include "platform/display/Shapes.h"
#include "platform/motion/Skeleton.h"

namespace kv {

/// Who keeps the gun on a target between the shots, but not while it fires or charges.
class IAim {
public:
    virtual ~IAim() = default;
    /// In degrees, clockwise from up.
    virtual void takeAim(f64 degrees) = 0;
    virtual bool isFiring() const = 0;
    virtual bool isOnAccumulate() const = 0;
    /// It charges for so many milliseconds.
    virtual void beginAccumulate(u32 milliseconds) = 0;
};

/// Something that the own tank can aim at. While it does, there is a mark on it; when a skill is ready that
/// can be used on it, the skill's picture takes the place of the mark, and a tap uses it.
class AimObject : public Node {
public:
    virtual UINT64 oid() const = 0;
    /// In whole pixels of the map, as messages name it.
    CPoint place() const;

    void addAimEffect();
    void removeAimEffect();
    /// The player taps the target once more.
    void useSkill();

private:
    struct Suggestion {
        UINT64 tankId;  ///< whose skill it is
        u32 skillId = 0;
        i32 slot = 0;
    };

    static std::vector<Suggestion> readySkills();
    void refreshSkillIcon();
    void showSkill(const Suggestion& skill);
    void hideSkill();

    bool m_isAiming = false;
    Suggestion m_skill;
    std::shared_ptr<Skeleton> m_mark, m_tapTip;
    std::shared_ptr<Picture> m_skillImage;
    Subscription m_blink;
    Subscriptions m_watching;
};

}  // namespace kv
