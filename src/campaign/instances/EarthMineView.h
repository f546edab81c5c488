#pragma once

#include <array>

#include "campaign/instances/MineOpenTipView.h"
#include "theme/C2DButton.h"
#include "theme/TopMenuProxy.h"

namespace kv {

/// The board of a chapter. Without its colours it is closed.
class EarthMineRender : public Layout {
public:
    EarthMineRender();
    std::shared_ptr<C2DImage> imgEnemy;
    std::shared_ptr<Label> lblName;
};

/// The hall in the mine. The boards hang from its beam, and a cart passes on the rails below.
class EarthMineFrame : public Layout {
public:
    EarthMineFrame();
    std::array<std::shared_ptr<EarthMineRender>, 4> frmStages;
    std::shared_ptr<C2DImage> imgCart;
    std::shared_ptr<TopFunctionsFrame> frmMenu;
    std::shared_ptr<C2DButton> btnBack;
};

/// The way into the activities: two treasure chapters and two trials, each open on its own weekdays.
class EarthMineView : public Node {
public:
    EarthMineView();
    void release() override;

private:
    struct Entrance;
    static const Entrance ENTRANCES[4];

    void initEntrance(std::size_t place);
    void onEntranceClick(const Entrance& entrance);
    void openMineInfoTip(const Entrance& entrance);
    void hangBoards();
    void rollCart();

    std::shared_ptr<EarthMineFrame> m_frame = std::make_shared<EarthMineFrame>();
    TopMenuProxy m_top{m_frame->frmMenu};
    std::shared_ptr<MineOpenTipView> m_viewOpenTip;
    Subscription m_tipClosing, m_hanging, m_rolling;
};

}  // namespace kv
