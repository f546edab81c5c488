#pragma once

#include "core/CModalWindow.h"
#include "core/LifeCycle.h"
#include "theme/C2DButton.h"
#include "theme/Labels.h"
#include "theme/Pictures.h"
#include "theme/TopMenuProxy.h"

namespace kv {

/// A leaderboard to choose: the whole card is the button.
class RankRenderFrame : public Layout {
public:
    RankRenderFrame();
    std::shared_ptr<C2DImage> imgRankIcon;
    std::shared_ptr<TextLabel> lblRankTitle, txtDesc;
};

class RankEntranceFrame : public Layout {
public:
    RankEntranceFrame();
    std::shared_ptr<TopFunctionsFrame> frmMenu;
    std::shared_ptr<C2DButton> btnBack;
    std::shared_ptr<RankRenderFrame> csvCharRank, csvTankPowerTop;
    std::shared_ptr<C2DImage> imgTipCharRank, imgTipTankRank;
};

/// The way to the leaderboards. A red dot marks those where today's favour is still to be given.
class RankEntranceView : public CModalWindow, public IBack {
public:
    RankEntranceView();
    void release() override;
    void back() override { closeSelf(); }

private:
    void showTips();

    std::shared_ptr<RankEntranceFrame> m_frame = std::make_shared<RankEntranceFrame>();
    TopMenuProxy m_proxyTopMenu{m_frame->frmMenu};
};

}  // namespace kv
