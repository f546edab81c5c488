#pragma once

#include <functional>

#include "core/LifeCycle.h"
#include "theme/TopFunctionsFrame.h"

namespace kv {

/// What the top bar needs from the shell, which stands on this room and fills these slots when it starts.
struct TopMenuNeeds {
    /// The function menu at the right, and what brings it to life.
    std::function<std::shared_ptr<Node>()> makeMenuFrame = [] { return std::make_shared<Node>(); };
    std::function<std::shared_ptr<IRelease>(const std::shared_ptr<Node>& frmMenu)> makeMenuProxy =
        [](const auto&) { return nullptr; };
    std::function<void()> openChargePage = [] {};
};
TopMenuNeeds& topMenuNeeds();

/// Shows in a top bar what the player has, and opens the ways to get more. A screen makes one over the bar in
/// its layout when it opens, and releases it when it closes.
class TopMenuProxy : public IRelease {
public:
    explicit TopMenuProxy(std::shared_ptr<TopFunctionsFrame> frmTop);
    ~TopMenuProxy() override;
    /// Takes the bar off its screen too.
    void release() override;

private:
    void showGold();
    void showCash();
    void showThew();
    void listenToModel();
    void listenToControls();

    std::shared_ptr<TopFunctionsFrame> m_frmTop;
    std::shared_ptr<IRelease> m_proxyMenu;
    Subscriptions m_subscriptions;
};

}  // namespace kv
