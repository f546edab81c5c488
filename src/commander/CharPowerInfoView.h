#pragma once

#include "commander/BlueWindow.h"
#include "core/CModalWindow.h"
#include "platform/display/List.h"
#include "player/tables/LevelTables.h"
#include "shell/widgets/CharPowerFrame.h"

namespace kv {

/// A military rank, and the power from which on a commander has it.
class MilitaryInfoRenderer : public RowOf<const CharPowerLevelTemplet*> {
public:
    MilitaryInfoRenderer();

protected:
    void show(const CharPowerLevelTemplet* const& rank) override;

private:
    std::shared_ptr<C2DBitmapImage> imgMil;
    std::shared_ptr<TextLabel> lblMilName;
    std::shared_ptr<NumLabel> lblNeedPower;
};

class CharPowerInfoFrame : public BlueWindow {
public:
    CharPowerInfoFrame();
    std::shared_ptr<CharPowerFrame> frmPower;
    std::shared_ptr<wTitle> lblPowerName;
    std::shared_ptr<Node> grpSums;
    std::shared_ptr<NumLabel> lblTankPower, lblEquipPower, lblTechPower;
    std::shared_ptr<List> lstMilitary;
};

/// Where the commander's power comes from, and which ranks are still to come.
class CharPowerInfoView : public CModalWindow, public IBack {
public:
    CharPowerInfoView();
    void back() override { closeSelf(); }

private:
    std::shared_ptr<CharPowerInfoFrame> m_frame = std::make_shared<CharPowerInfoFrame>();
    CharPowerProxy m_proxyPower{m_frame->frmPower};
};

}  // namespace kv
