/*
 * Declares the frame of a store and the two layers of its list, pages and cards. The list makes a
 * ShopItemRender for a page of goods, and that one fills its fixed set of ItemGoodsFrame.
 */
#pragma once

#include "platform/display/List.h"
#include "shell/home/MainMenuFrame.h"
#include "shell/widgets/BagItemNumFrame.h"
#include "shop/ShopModel.h"
#include "theme/C2DAnimClip.h"
#include "theme/PagedListSkin.h"
#include "theme/PriceFrame.h"
#include "theme/ReadingText.h"
#include "theme/TopFunctionsFrame.h"

namespace kv {

/// The card of one goods. All of it is the button.
class ItemGoodsFrame : public Layout {
public:
    ItemGoodsFrame();
    void show(const GoodsStruct& goods);

    std::shared_ptr<C2DImage> goodsimg, imgGoodsSellout;
    std::shared_ptr<BagItemNumFrame> csvBagItem;
    std::shared_ptr<TextLabel> lblItemName;
    std::shared_ptr<PriceFrame> cvsPrice;

private:
    void choose() const;

    // What the card showed last; show() compares with it before replacing it, and choose() sends
    // it.
    GoodsStruct m_goods;
    // Made anew by each show(), so it is empty until the first one.
    std::optional<BagItemNumFrameProxy> m_proxyItem;
};

/// Six goods, or what is left of them.
using GoodsPage = std::vector<GoodsStruct>;
class ShopItemRender : public RowOf<GoodsPage> {
public:
    // Also the size at which ShopView begins another page. Goods beyond it in one page would not
    // be shown.
    static constexpr std::size_t ITEM_PAGE_NUM = 6;
    ShopItemRender();

protected:
    void show(const GoodsPage& page) override;

private:
    std::array<std::shared_ptr<ItemGoodsFrame>, ITEM_PAGE_NUM> m_goods;
};

// Holds the parts without any logic: its owner fills them and listens to the buttons.
class ShopFrame : public Layout {
public:
    ShopFrame();
    std::shared_ptr<C2DImage> imgAwning;
    std::shared_ptr<Label> lblShopTitle;
    std::shared_ptr<ReadingText> lblRefreshTime;
    std::shared_ptr<C2DButton> btnBack, btnRefresh;
    std::shared_ptr<PagedListSkin> lsItem;
    std::shared_ptr<C2DAnimClip> biLoading;
    std::shared_ptr<TopFunctionsFrame> frmTopMenu;
    std::shared_ptr<Node> ownCurrencyBar;  ///< in its place, with these two
    std::shared_ptr<MainMenuFrame> frmMenu;
    std::shared_ptr<IconLabelFrame> frmCoin;
};

}  // namespace kv
