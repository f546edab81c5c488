#pragma once

#include <deque>

#include "core/CModalWindow.h"
#include "core/LifeCycle.h"
#include "player/AwardStructs.h"
#include "shell/widgets/BagItemNumFrame.h"
#include "theme/C2DButton.h"
#include "theme/Labels.h"
#include "theme/Pictures.h"

namespace kv {

class FirstTopupActivityFrame : public Layout {
public:
    FirstTopupActivityFrame();
    std::shared_ptr<C2DImage> imgBg, imgTankAvatar;
    std::shared_ptr<Node> grpConfetti;
    std::shared_ptr<BagItemNumFrame> frmItem0, frmItem1, frmItem2, frmItem3;
    std::shared_ptr<C2DButton> btnClose, btnConfirm;
    std::shared_ptr<ButtonLabel1> lblConfirm;
};

/// The gift for the first payment: what is in it, and the way to pay or to claim it.
class FchargeAward : public CModalWindow, public IBack {
public:
    FchargeAward();
    void back() override { closeSelf(); }

private:
    void showGift(const RewardListStruct& gift);
    /// The next free cell; nothing when all are taken.
    BagItemNumFrameProxy* nextCell();
    void confirm();

    std::shared_ptr<FirstTopupActivityFrame> m_frame = std::make_shared<FirstTopupActivityFrame>();
    std::deque<BagItemNumFrameProxy> m_cells;
    Subscription m_breathing;
};

}  // namespace kv
