#pragma once

#include "core/CModalWindow.h"
#include "player/PackageItemModel.h"
#include "shop/DiamondShopFrame.h"
#include "theme/TopMenuProxy.h"

namespace kv {

/// The panel of the chosen goods, which sells any number of them.
class DiamondShopGoodsInfoProxy : public IRelease {
public:
    explicit DiamondShopGoodsInfoProxy(std::shared_ptr<DiamondShopGoodsInfoFrame> frame);
    void release() override;
    /// Begins again with one of them. Whatever isn't a pack leaves the panel empty.
    void setGoods(const HttpGoodsStruct& goods);

private:
    void showContents(u32 presentId);
    void showTotal() const;
    i64 total() const { return ShopTool::getSinglePrice(m_goods) * m_frmInfo->stpCount->count(); }
    void buy();
    void onBagChange(const PackageItemUpdate& update);

    std::shared_ptr<DiamondShopGoodsInfoFrame> m_frmInfo;
    HttpGoodsStruct m_goods;
    BagItemFrameProxy m_proxyItem;
    std::deque<BagItemFrameProxy> m_contents;
    Subscriptions m_handlers;
};

/// The mall, where diamonds buy packs.
class DiamondShopView : public CModalWindow, public IBack {
public:
    DiamondShopView();
    void release() override;
    void back() override { closeSelf(); }

private:
    void onOpen() override;
    void showPage();
    void requestPage(i32 page);

    std::shared_ptr<DiamondShopFrame> m_frmShop = std::make_shared<DiamondShopFrame>();
    TopMenuProxy m_proxyTopMenu{m_frmShop->frmMenu};
    DiamondShopGoodsInfoProxy m_proxyGoodsInfo{m_frmShop->csvGoodsInfo};
    HttpShopManager m_manager;
    i32 m_page = 0, m_askedPage = 0, m_pageCount = 0;
};

}  // namespace kv
