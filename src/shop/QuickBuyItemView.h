/*
 * Offers one missing item for sale in a dialog of its own. The view owns the frame, the query and
 * the goods, which stay unset until the mall answers; the price and the purchase are worked out
 * from them and from the stepper's count.
 */
#pragma once

#include "core/CModalWindow.h"
#include "player/ItemStructs.h"
#include "shell/widgets/BagItemFrame.h"
#include "shop/HttpShop.h"
#include "theme/CountStepper.h"
#include "theme/PriceFrame.h"

namespace kv {

class BuyItemFrame : public Layout {
public:
    BuyItemFrame();
    std::shared_ptr<BagItemFrame> frmItem;
    std::shared_ptr<TextLabel> lblName, lblNum;
    std::shared_ptr<PriceFrame> frmSinglePrice, frmTotalPrice;
    std::shared_ptr<CountStepper> stpCount;
    std::shared_ptr<C2DButton> btnConfirm, btnClose;
};

/// Sells an item where it is missing, for diamonds.
class QuickBuyItemView : public CModalWindow, public IBack {
public:
    explicit QuickBuyItemView(const BuyMeterialStruct& wanted);
    void release() override;
    void back() override { closeSelf(); }

private:
    void take(pugi::xml_node answer);
    void showOffer(bool isKnown);
    void showGoods();
    i64 largestCount() const;
    // Needs m_goods to be set; callers check that first.
    i64 total() const { return ShopTool::getSinglePrice(*m_goods) * m_frmBuy->stpCount->count(); }
    void showTotal() const;
    void buy();

    BuyMeterialStruct m_wanted;
    std::optional<HttpGoodsStruct> m_goods;  // once the mall has answered
    std::shared_ptr<BuyItemFrame> m_frmBuy = std::make_shared<BuyItemFrame>();
    // Declared after m_frmBuy, because members are initialised in order and this one reads the
    // frame.
    BagItemFrameProxy m_proxyItem{m_frmBuy->frmItem};
    MallQuery m_query;
};

}  // namespace kv
