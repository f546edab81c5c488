#pragma once

#include "core/CModalWindow.h"
#include "platform/display/List.h"
#include "theme/C2DButton.h"
#include "theme/Labels.h"
#include "theme/Pictures.h"

namespace kv {

/// A product of the store, by its id.
class InAppPayRender : public RowOf<std::string> {
public:
    InAppPayRender();

protected:
    void show(const std::string& productId) override;

private:
    std::shared_ptr<C2DImage> imgCharge;
    std::shared_ptr<TextLabel> lblDec, lblCost;
    std::shared_ptr<C2DButton> btnBuy;
    std::string m_productId;
};

class InAppPayFrame : public Layout {
public:
    InAppPayFrame();
    std::shared_ptr<C2DButton> btnClose;
    std::shared_ptr<List> lstCharge;
};

/// Sells diamonds through the store of the phone, which asks and answers by itself.
class PayInGameView : public CModalWindow {
public:
    PayInGameView();

private:
    std::shared_ptr<InAppPayFrame> m_frame = std::make_shared<InAppPayFrame>();
};

}  // namespace kv
