#pragma once

#include "core/CModalWindow.h"
#include "core/LifeCycle.h"
#include "core/MessageBoxes.h"
#include "garage/TankDetailView.h"
#include "garage/TankMainProxy.h"
#include "garage/TankSkillProxy.h"

namespace kv {

class TankViewFrame : public Layout {
public:
    TankViewFrame();
    std::shared_ptr<TankViewMainFrame> frmMain;
    std::shared_ptr<TankViewSideFrame> frmSkill;
    std::shared_ptr<C2DButton> btnClose, btnLastTank, btnNextTank;
};

/// One of the player's tanks, large, with the ways to improve it, and the way to its neighbours. At the side
/// stand its skills or its attributes.
class TankInfoView : public CModalWindow, public IBack {
public:
    explicit TankInfoView(const std::string& tankUuid);
    void back() override { closeSelf(); }

private:
    void setTank(const std::string& tankUuid);
    void step(int by);
    void askForStar(const std::string& tankUuid);
    void showDetail(bool isShown);

    std::shared_ptr<TankViewFrame> m_frmTank = std::make_shared<TankViewFrame>();
    TankMainProxy m_proxyMain{m_frmTank->frmMain};
    TankSkillProxy m_proxySkill{m_frmTank->frmSkill};
    std::shared_ptr<TankDetailView> m_viewDetail;
    std::vector<TankPtr> m_arrTank;  ///< the neighbours, as they were when the window opened
    std::size_t m_curTankIndex = 0;
};

}  // namespace kv
