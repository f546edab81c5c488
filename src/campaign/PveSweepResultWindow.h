#pragma once

#include <deque>

#include "core/CModalWindow.h"
#include "platform/display/Scroller.h"
#include "protocol/RewardRecords.h"
#include "shell/widgets/BagItemNumFrame.h"
#include "theme/C2DButton.h"

namespace kv {

/// What one run of a sweep has brought, or what all of them brought besides.
class MopupResultRender : public Layout {
public:
    MopupResultRender(const std::string& title, const std::vector<SettleItemInfo>& items);
    void showCoins(i32 experience, i64 gold);
    /// Its things come up one after the other. Returns how long that takes, in seconds.
    f64 reveal();

private:
    std::vector<std::shared_ptr<BagItemNumFrame>> m_cells;
    std::deque<BagItemNumFrameProxy> m_items;
    std::shared_ptr<Node> m_head;
    Subscription m_reveal;
};

class MopupResultFrame : public Layout {
public:
    MopupResultFrame();
    std::shared_ptr<Scroller> scRewards;
    std::shared_ptr<Node> vgRewards;
    std::shared_ptr<C2DButton> btnClose;

private:
    std::shared_ptr<C2DImage> m_rays, m_ticket;
};

/// The runs of a sweep, one after the other, and at the end what came on top.
class PveSweepResultWindow : public CModalWindow {
public:
    explicit PveSweepResultWindow(const std::vector<SettleAwardInfo>& runs);

private:
    void onOpen() override { showNext(); }
    void showNext();
    void showEnd();
    void showExtra();
    void append(const std::shared_ptr<Node>& block);

    std::shared_ptr<MopupResultFrame> m_frame = std::make_shared<MopupResultFrame>();
    std::vector<SettleAwardInfo> m_runs;
    std::size_t m_shown = 0;
    Subscription m_next, m_scroll;
};

}  // namespace kv
