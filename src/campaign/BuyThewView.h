#pragma once

#include "core/CModalWindow.h"
#include "core/LifeCycle.h"
#include "platform/display/Layout.h"
#include "theme/C2DButton.h"

namespace kv {

class PayPowerFrame : public Layout {
public:
    PayPowerFrame();
    std::shared_ptr<Label> txtContent, lblGain;
    std::shared_ptr<C2DButton> btnBuy, btnCancel, btnClose;
};

/// Sells a hundred points of stamina. The price rises with each time of the day.
class BuyThewView : public CModalWindow, public IBack {
public:
    BuyThewView();
    void back() override { closeSelf(); }

private:
    void buy();

    const u32 m_price;
    std::shared_ptr<PayPowerFrame> m_frame = std::make_shared<PayPowerFrame>();
};

}  // namespace kv
