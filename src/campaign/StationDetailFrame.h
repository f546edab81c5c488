#pragma once

#include <array>

#include "garage/TankPodiumFrame.h"
#include "shell/widgets/BagItemFrame.h"
#include "shell/widgets/CharPowerFrame.h"
#include "theme/C2DButton.h"
#include "theme/TopFunctionsFrame.h"

namespace kv {

/// Everything about a stage on a panel at the left; at the right the bay with the tanks that are to fight.
class StationDetailFrame : public Layout {
public:
    StationDetailFrame();

    /// The panel is as high as what it has to show.
    void arrangePanel(bool hasEntries, bool hasSweeps);
    /// Without assistants, their stands are gone.
    void showAssistants(bool isShown);

    std::shared_ptr<TopFunctionsFrame> frmTopMenu;
    std::shared_ptr<CharPowerFrame> frmCharPower;
    std::shared_ptr<Label> lblMapName, txtDesc, lblRecommandPower, lblThewCost, lblEnterCount, lblAutoCost;
    std::array<std::shared_ptr<C2DImage>, 3> imgStars;
    std::array<std::shared_ptr<BagItemFrame>, 5> frmItems;
    std::shared_ptr<TankPodiumFrame> frmTank;
    std::shared_ptr<TankIconFrame> frmTankIcon0, frmTankIcon1;  ///< of the assistants
    std::shared_ptr<Node> grpAssTank0Select, grpAssTank1Select, imgTankLock1;
    std::shared_ptr<C2DButton> btnReset, btnAuto, btnAutoTriple, btnQuickJoin, btnBack;

private:
    void buildBay();
    void buildPanel();

    std::shared_ptr<C2DImage> m_rays;
    std::shared_ptr<Node> m_panel, m_ground, m_sweeps, m_assistants;
};

}  // namespace kv
