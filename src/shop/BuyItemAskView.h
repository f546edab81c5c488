#pragma once

#include "bag/ItemInfoFrame.h"
#include "core/CModalWindow.h"
#include "shop/ShopModel.h"
#include "theme/C2DButton.h"
#include "theme/PriceFrame.h"

namespace kv {

class BuyItemsAskFrame : public Layout {
public:
    BuyItemsAskFrame();
    std::shared_ptr<C2DButton> btnClose, btnConfirm;
    std::shared_ptr<ItemInfoFrame> frmItemInfo;
    std::shared_ptr<TextLabel> lblCount;
    std::shared_ptr<PriceFrame> cvsPrice;
};

/// What a goods of a store is, and what it costs. Buys all of it at once.
class BuyItemAskView : public CModalWindow, public IBack {
public:
    explicit BuyItemAskView(const GoodsStruct& goods);
    void back() override { closeSelf(); }

private:
    void buy();

    GoodsStruct m_goodsStruct;
    std::shared_ptr<BuyItemsAskFrame> m_frmAsk = std::make_shared<BuyItemsAskFrame>();
    ItemInfoFrameProxy m_proxyItemInfo{m_frmAsk->frmItemInfo};
};

}  // namespace kv
