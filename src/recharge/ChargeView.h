#pragma once

#include "core/CModalWindow.h"
#include "core/LifeCycle.h"
#include "platform/display/List.h"
#include "recharge/ChargeStageStruct.h"
#include "recharge/VipCommonFrame.h"
#include "theme/C2DButton.h"

namespace kv {

/// One recharge tier: what it gives. The marks of special ones stick out of it.
class VipRender : public RowOf<ChargeStageStruct> {
public:
    VipRender();

protected:
    void show(const ChargeStageStruct& tier) override;

private:
    std::shared_ptr<C2DImage> imgCharge, imgDouble, imgOffset;
    std::shared_ptr<TextLabel> lblCharge, lblChargeExtra;
};

class VipTopupFrame : public Layout {
public:
    VipTopupFrame();
    std::shared_ptr<VipCommonFrame> csvVipChargeCom;
    std::shared_ptr<C2DButton> btnClose, btnGoCharge, btnPrivilegeWatch;
    std::shared_ptr<List> lstCharge;
};

/// What diamonds are to be had for money. Paying itself is the business of the device's store, of prepaid
/// cards or of a web page.
class ChargeView : public CModalWindow, public IBack {
public:
    ChargeView();
    void back() override { closeSelf(); }

private:
    void showTiers();

    std::shared_ptr<VipTopupFrame> m_frame = std::make_shared<VipTopupFrame>();
};

}  // namespace kv
