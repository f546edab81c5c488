#pragma once

#include "core/LifeCycle.h"
#include "platform/display/Layout.h"
#include "theme/C2DButton.h"
#include "theme/Pictures.h"

namespace kv {

/// The function menu of the top bar: a column of entries that unfolds beneath its button. States: "Close",
/// "Expand".
class MainMenuFrame : public Layout {
public:
    static constexpr const char* STATE_CLOSE = "Close";
    static constexpr const char* STATE_EXPEND = "Expand";

    MainMenuFrame();
    std::shared_ptr<C2DButton> btnExpand;
    std::shared_ptr<C2DImage> imgAllTip;
    std::shared_ptr<Node> btnTank, btnPackage, btnQuest, btnDailyAct;
    std::shared_ptr<C2DImage> imgEquipTip, imgQuestTip, imgDailyQuestTip;
};

/// Opens the windows behind the menu's entries, and shows where something waits: at the entries, or at the
/// button while the menu is folded.
class MainMenuProxy : public IRelease {
public:
    explicit MainMenuProxy(std::shared_ptr<MainMenuFrame> frmMenu);
    void release() override { m_subscriptions.endAll(); }

private:
    void fold();
    void showTips();

    std::shared_ptr<MainMenuFrame> m_frmMenu;
    Subscriptions m_subscriptions;
};

/// Puts the menu into the top bar of all screens. Called once, at the start.
void fillTopBarMenu();

}  // namespace kv
