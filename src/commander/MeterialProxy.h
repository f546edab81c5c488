#pragma once

#include "shell/widgets/BagItemFrame.h"
#include "theme/C2DButton.h"

namespace kv {

/// One material that something costs, with ways to get more of it. States: "hasItem", and "noItem" while
/// there is nothing to pay for.
class MeterialFrame : public Layout {
public:
    MeterialFrame();
    std::shared_ptr<BagItemFrame> frmItem;
    std::shared_ptr<NumLabel> lblNum;
    std::shared_ptr<C2DButton> btnBuy;
};

class MeterialProxy : public IRelease {
public:
    static constexpr Colour ENOUGH = 0x04fff6, TOO_LITTLE = 0xff0000;

    explicit MeterialProxy(std::shared_ptr<MeterialFrame> frame);
    void release() override;
    void setItem(u32 itemId, u32 needed);
    void setNothing();
    void setVisible(bool isVisible) { m_frame->setVisible(isVisible); }

private:
    void showWays() const;
    void buy() const;

    std::shared_ptr<MeterialFrame> m_frame;
    BagItemFrameProxy m_proxyItem;
    u32 m_itemId = 0, m_needed = 0;
    Subscriptions m_taps;
};

/// How an attribute changes: its name, what it is, what it gains, what it becomes.
class OneChangePropertyFrame : public Layout {
public:
    OneChangePropertyFrame();
    /// An EQUIP_ATTR_TYPE. What is 0 isn't shown.
    void setDisplay(u32 attribute, u32 before, u32 after);
    void setPercentDisplay(u32 attribute, f64 before, f64 after);

private:
    void show(u32 attribute, f64 before, f64 after, const std::function<std::string(f64)>& write);

    std::shared_ptr<TextLabel> lblBeforeName;
    std::shared_ptr<NumLabel> lblBeforeValue, lblPlus, lblAfterValue;
};

}  // namespace kv
