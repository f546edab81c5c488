#pragma once

#include "core/CModalWindow.h"
#include "core/LifeCycle.h"
#include "core/MsgType.h"
#include "recharge/VipCommonFrame.h"
#include "theme/C2DButton.h"
#include "theme/ReadingText.h"

namespace kv {

class VipFrame : public Layout {
public:
    VipFrame();
    std::shared_ptr<VipCommonFrame> csvVipChargeCom;
    std::shared_ptr<C2DButton> btnClose, btnGoCharge, btnPreVip, btnNextVip;
    std::shared_ptr<C2DImage> imgPreVip, imgNextVip, imgShowVipLv;
    std::shared_ptr<ReadingText> txtDesc;
    std::shared_ptr<Node> grpGlitter;  // on the stage, behind the curtains

    /// How far the curtains are open: from 0 to 1.
    void openCurtains(f64 part);

private:
    std::shared_ptr<C2DImage> m_leftCurtain, m_rightCurtain;
};

/// What each VIP level is good for, to leaf through.
class VipView : public CModalWindow, public IBack {
public:
    explicit VipView(const VipOpenData& data);
    void back() override { closeSelf(); }

private:
    void showOwnLevel();
    void show(u32 level);
    void moveCurtains();

    std::shared_ptr<VipFrame> m_frame = std::make_shared<VipFrame>();
    u32 m_level = 1;
    f64 m_opening = 0;  ///< of the curtains
    Subscription m_curtains;
};

}  // namespace kv
