#pragma once

#include "arena/expedition/ExpeditionMapFrame.h"
#include "core/CModalWindow.h"
#include "shell/home/MainMenuFrame.h"
#include "theme/C2DButton.h"
#include "theme/PriceFrame.h"

namespace kv {

class ExpeditionFrame : public Layout {
public:
    ExpeditionFrame();
    std::shared_ptr<ExpeditionMapFrame> map;
    std::shared_ptr<MainMenuFrame> frmMain;
    std::shared_ptr<C2DButton> btnBack, btnShop, btnRule, btnReset;
    std::shared_ptr<Label> lblLeftReset;
    std::shared_ptr<Node> frmChestTip;  ///< what a chest further on holds
    std::shared_ptr<PriceFrame> frmGold, frmItem;
};

/// The expedition: the map with its steps, and the way back to the first one.
class ExpeditionView : public CModalWindow, public IBack {
public:
    ExpeditionView();
    void release() override;
    void back() override { closeSelf(); }

private:
    void listenToControls();
    /// Once the server has told how many are left.
    void showReset(bool isKnown);
    void showResets();
    void showChest(i32 step);
    static void reset();

    std::shared_ptr<ExpeditionFrame> m_frame = std::make_shared<ExpeditionFrame>();
    MainMenuProxy m_menu{m_frame->frmMain};
};

/// The rules of the expedition.
class ExpeditionRuleView : public CModalWindow, public IBack {
public:
    ExpeditionRuleView();
    void back() override { closeSelf(); }
};

}  // namespace kv
