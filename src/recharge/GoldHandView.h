#pragma once

#include "core/CModalWindow.h"
#include "core/LifeCycle.h"
#include "protocol/CurrencyMessages.h"
#include "theme/C2DButton.h"
#include "theme/Labels.h"
#include "theme/Pictures.h"
#include "theme/PriceFrame.h"

namespace kv {

class GoldHandFrame : public Layout {
public:
    GoldHandFrame();
    std::shared_ptr<C2DImage> imgHand;
    std::shared_ptr<PriceFrame> useCoin, getCoin;
    std::shared_ptr<TextLabel> lblUseTimes, lblResult;
    std::shared_ptr<C2DButton> btnClose, btnCancel, btnConfirm;
};

/// Turns diamonds into gold, some times a day. The server knows the price, and how lucky it was.
class GoldHandView : public CModalWindow, public IBack {
public:
    GoldHandView();
    void back() override { closeSelf(); }

private:
    /// Prices, counts and the button that pays, once the server has told them.
    void showOffer(bool isKnown);
    void showState(const NotifyLuckyNextime& state);
    void use();
    void offerMoreUses();
    void showResult(const NotifyLuckyResult& result);

    std::shared_ptr<GoldHandFrame> m_frame = std::make_shared<GoldHandFrame>();
    NotifyLuckyNextime m_state;
    Subscription m_float;
};

}  // namespace kv
