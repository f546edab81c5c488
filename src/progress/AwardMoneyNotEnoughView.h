#pragma once

#include "core/CModalWindow.h"
#include "core/LifeCycle.h"
#include "platform/display/Layout.h"
#include "theme/C2DButton.h"
#include "theme/Pictures.h"

namespace kv {

class AwardMoneyNotenoughFrame : public Layout {
public:
    AwardMoneyNotenoughFrame();
    std::shared_ptr<C2DImage> imgChest, imgMoth;
    std::shared_ptr<C2DButton> btnPay;
};

/// Tells, across the whole stage, that the diamonds don't suffice. Who shows it hears of its end, and leads
/// on to the payment.
class AwardMoneyNotEnoughView : public CModalWindow, public IBack {
public:
    AwardMoneyNotEnoughView();
    void back() override { closeSelf(); }

private:
    void letTheMothFly();

    std::shared_ptr<AwardMoneyNotenoughFrame> m_frame = std::make_shared<AwardMoneyNotenoughFrame>();
};

}  // namespace kv
