#pragma once

#include "bag/ItemInfoFrame.h"
#include "platform/display/List.h"
#include "player/PackageItemModel.h"
#include "shell/widgets/BagItemNumFrame.h"
#include "shell/widgets/ScreenHeader.h"

namespace kv {

/// An item in the bag. A tap is told as "renderClick", with the item.
class BagItemRenderer : public RowOf<ItemPtr> {
public:
    static constexpr const char* RENDER_CLICK = "renderClick";
    BagItemRenderer();

protected:
    void show(const ItemPtr& item) override;

private:
    ItemPtr m_item;
    std::shared_ptr<BagItemNumFrame> frmItem;
    std::optional<BagItemNumFrameProxy> m_proxyItem;
};

/// The chosen item, and what can be done with it.
class BagItemInfoFrame : public Layout {
public:
    BagItemInfoFrame();
    std::shared_ptr<ItemInfoFrame> frmItemInfo;
    std::shared_ptr<TextLabel> lblSaleTitle;
    std::shared_ptr<Node> gpSalePrice;
    std::shared_ptr<C2DImage> imgCoinType;
    std::shared_ptr<ButtonNumLabel1> lblPrice;
    std::shared_ptr<C2DButton> btnSell;
    std::shared_ptr<ButtonLabel1> lblButton;
};

class BagFrame : public Layout {
public:
    BagFrame();
    std::shared_ptr<C2DImage> imgBackground, imgRucksack;
    std::shared_ptr<ScreenHeader> frmHeader;
    std::shared_ptr<C2DRadioButton> btnAll, btnEquip, btnDesignMap, btnItem;
    std::shared_ptr<C2DButton> btnSort;
    std::shared_ptr<List> lstItem;
    std::shared_ptr<TextLabel> txtTip;
    std::shared_ptr<BagItemInfoFrame> frmItemInfo;
};

}  // namespace kv
