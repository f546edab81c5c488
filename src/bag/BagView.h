#pragma once

#include "bag/BagFrame.h"
#include "core/CModalWindow.h"

namespace kv {

/// The panel beside the bag's items: shows the chosen one, and leads to selling or using it.
class BagItemInfoProxy : public IRelease {
public:
    explicit BagItemInfoProxy(std::shared_ptr<BagItemInfoFrame> frame);
    void release() override;
    /// Nothing hides the panel.
    void setItem(const ItemPtr& item);
    /// The item as it is now. One that lies in no slot any more is gone.
    void update();

private:
    void act();

    std::shared_ptr<BagItemInfoFrame> m_frmInfo;
    ItemInfoFrameProxy m_proxyItemInfo;
    ItemPtr m_itemInst;
    Subscription m_taps;
};

/// The player's items, on four pages in the order of the item table.
class BagView : public CModalWindow, public IBack {
public:
    BagView();
    void back() override { closeSelf(); }

private:
    enum class Page : u8 { ALL = 1, EQUIP, DESIGN_MAP, ITEM };
    void setPage(Page page);
    void refreshItemList();
    static ItemList itemsOf(Page page);
    void choose(const ItemPtr& item);
    void tidy();
    void showCanTidy();

    std::shared_ptr<BagFrame> m_frmBag = std::make_shared<BagFrame>();
    BagItemInfoProxy m_proxyItemInfo{m_frmBag->frmItemInfo};
    Page m_curPageType = Page::ALL;
    Subscriptions m_changes;
    Subscription m_breathing;  ///< of the rucksack
};

}  // namespace kv
