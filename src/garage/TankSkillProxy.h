#pragma once

#include <array>
#include <list>

#include "garage/FlyPropertyLabel.h"
#include "platform/display/Layout.h"
#include "player/TankInstanceModel.h"
#include "theme/C2DButton.h"
#include "theme/Labels.h"
#include "theme/Pictures.h"
#include "theme/RowPlate.h"

namespace kv {

/// What a skill does, while a finger rests on its row.
class TankSkillTipsFrame : public Layout {
public:
    TankSkillTipsFrame();
    std::shared_ptr<Label> txtDesc;
};

/// One skill of a tank.
class TankViewSkillRender : public Layout {
public:
    static constexpr const char* UNLOCK = "UNLOCK";
    static constexpr const char* LOCK = "LOCK";
    TankViewSkillRender();

    std::shared_ptr<Picture> imgBg;
    std::shared_ptr<C2DImage> imgSkill;
    std::shared_ptr<Label> lblSkillName, lblSkillLevel, lblNeedMoney, lblLockDesc;
    std::shared_ptr<C2DButton> btnSkillUpgrade;
    std::shared_ptr<TankSkillTipsFrame> frmTip;
};

/// The four skills of a tank, and the points to raise them.
class TankViewSideFrame : public Layout {
public:
    TankViewSideFrame();
    std::array<std::shared_ptr<TankViewSkillRender>, 4> skills;
    std::shared_ptr<Label> lblSkillPoint;
    std::shared_ptr<C2DButton> btnBuy;
};

/// Keeps a skill's row up to date, and raises the skill.
class OneSkillProxy {
public:
    OneSkillProxy(std::shared_ptr<TankViewSkillRender> row, const std::string& tankUuid, u32 skillId);
    void setSkill(const std::string& tankUuid, u32 skillId);
    void refreshState();

    Signal<> NO_SKILL_POINT;

private:
    TankPtr tank() const { return TankInstanceModel::getInstance().getTank(m_tankUuid); }
    void showTip(bool isShown);
    void refreshNeedMoney();
    void upgrade();
    void onRaised(const SkillUpdateStruct& update);

    std::shared_ptr<TankViewSkillRender> m_row;
    FlyingTexts m_gains;
    std::string m_tankUuid;
    u32 m_skillId = 0;
    Subscriptions m_subscriptions;
};

/// The panel with the skills: fills it, and counts down to the next skill point.
class TankSkillProxy {
public:
    explicit TankSkillProxy(std::shared_ptr<TankViewSideFrame> frame);
    void setTank(const std::string& tankUuid);

private:
    void refreshSkillPoint();

    std::shared_ptr<TankViewSideFrame> m_frame;
    std::list<OneSkillProxy> m_skills;
    Subscription m_countdown;
    Subscriptions m_subscriptions;
};

}  // namespace kv
