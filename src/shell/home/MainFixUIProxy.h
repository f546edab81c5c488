#pragma once

#include "shell/home/MainFixUIFrame.h"
#include "theme/TopMenuProxy.h"

namespace kv {

/// Fills what lies over the town from the player's models, and opens what is behind it.
class MainFixUIProxy : public IRelease {
public:
    explicit MainFixUIProxy(std::shared_ptr<MainFixUIFrame> frmMain);
    void release() override;

private:
    void listenToControls();
    void listenToModels();
    void showTips();
    void showFirstCharge();
    void showPower();
    /// Leads to the ranking once a login, as long as today's favour is still to be given.
    void offerPopularRank();

    std::shared_ptr<MainFixUIFrame> m_frmMain;
    SelfHeadProxy m_proxyPortrait;
    TopMenuProxy m_proxyTopMenu;
    std::shared_ptr<Node> m_chat;
    Subscriptions m_subscriptions;
};

}  // namespace kv
