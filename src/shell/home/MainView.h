#pragma once

#include "shell/GameUILayer.h"
#include "shell/home/MainButtonProxy.h"
#include "shell/home/MainFixUIProxy.h"

namespace kv {

/// The town, from which the player reaches everything between two battles.
class MainView : public Node, public IMenu {
public:
    static std::vector<std::string> largePictures();

    MainView();
    /// Closes the windows that belong to the town, too.
    void release() override;
    bool isMenuExpand() const override;

private:
    std::shared_ptr<MainFrame> m_frmMain;
    std::shared_ptr<MainFixUIFrame> m_frmMainFixUI;
    std::optional<MainButtonProxy> m_proxyMainButton;
    std::optional<MainFixUIProxy> m_proxyMainFixUI;
    Subscription m_music;
};

}  // namespace kv
