#pragma once

#include <deque>

#include "core/CModalWindow.h"
#include "player/PackageItemModel.h"
#include "shell/widgets/BagItemNumFrame.h"
#include "theme/C2DButton.h"

namespace kv {

class SellItemFrame : public Layout {
public:
    SellItemFrame();
    std::shared_ptr<Row> grpItem;
    std::shared_ptr<TextLabel> lblSellDesc;
    std::shared_ptr<C2DButton> btnClose, btnConfirm;
};

/// Offers to sell at once all that is good for nothing else. Stores open these when the player enters.
class SellCoinItemBase : public CModalWindow, public IBack {
public:
    void back() override { closeSelf(); }

protected:
    /// `income` has a place for the sum.
    SellCoinItemBase(const ItemList& items, const std::string& income);

private:
    void sell();

    ItemList m_itemList;
    std::shared_ptr<SellItemFrame> m_frmSell = std::make_shared<SellItemFrame>();
    std::deque<BagItemNumFrameProxy> m_arrItemProxy;
};

class SellGoldItemView : public SellCoinItemBase {
public:
    explicit SellGoldItemView(const ItemList& items);
};

class SellDiamondItemView : public SellCoinItemBase {
public:
    explicit SellDiamondItemView(const ItemList& items);
};

}  // namespace kv
