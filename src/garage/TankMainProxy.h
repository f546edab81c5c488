#pragma once

#include <array>

#include "bag/equip/SixEquipProxy.h"
#include "garage/FlyPropertyLabel.h"
#include "platform/display/Layout.h"
#include "player/TankInstanceModel.h"
#include "shell/widgets/LargeTankFrame.h"
#include "theme/C2DAnimClip.h"
#include "theme/C2DButton.h"
#include "theme/Labels.h"
#include "theme/Pictures.h"

namespace kv {

/// One of the six places for equipment round the tank.
class TankEquipRender : public Layout {
public:
    TankEquipRender();
    std::shared_ptr<C2DImage> imgGround, imgEquip, imgPlus;
    std::shared_ptr<Label> lblDesc;
};

/// The tank on its turntable, what it wears, and what it needs to grow.
class TankViewMainFrame : public Layout {
public:
    TankViewMainFrame();

    std::shared_ptr<LargeTankFrame> frmLargeTank;
    std::shared_ptr<C2DAnimClip> animExp, animStarItem, animCanAddStar, animCanUpgrade;
    std::shared_ptr<Label> lblTankName, lblLevel, lblScore, lblExp, lblStarCount;
    std::array<std::shared_ptr<C2DImage>, 5> imgStars;
    std::array<std::shared_ptr<TankEquipRender>, 6> equips;
    std::shared_ptr<C2DImage> imgStarItem;
    std::shared_ptr<C2DButton> btnLevelPlus, btnAddStar, btnGetStarItem, btnUpgrade;
    std::shared_ptr<C2DRadioButton> btnDetail, btnSkillUpgrade;

private:
    std::shared_ptr<C2DImage> m_rays;
};

/// Keeps that panel up to date, and does what its buttons say. A star costs gold: the window asks first.
class TankMainProxy {
public:
    explicit TankMainProxy(std::shared_ptr<TankViewMainFrame> frmTank);
    void setTank(const std::string& tankUuid);

    Signal<const std::string&> ADD_STAR_CONFIRM;  ///< there is enough design material for this tank
    Signal<> DETAIL_CLICK, SKILL_UPGRADE_CLICK;

private:
    void listenToControls();
    void listenToModels();
    TankPtr tank() const { return TankInstanceModel::getInstance().getTank(m_tankUuid); }

    void refresh();
    void showLevel(const TankInstance& tank);
    void showStars(const TankInstance& tank);
    void showDesignMaterial(const TankInstance& tank);
    void showEquipment(const TankInstance& tank);
    void tellGains(const EquipUpdateStruct& update);

    void addStar();
    void upgrade();
    void showSources();

    std::shared_ptr<TankViewMainFrame> m_frmTank;
    SixEquipProxy m_proxySixEquip;
    FlyingTexts m_gains;
    std::string m_tankUuid;
    std::size_t m_shownStars = 0;
    Subscriptions m_subscriptions;
};

}  // namespace kv
