#pragma once

#include "core/LifeCycle.h"
#include "platform/display/Layout.h"
#include "theme/Labels.h"
#include "theme/Pictures.h"

namespace kv {

/// The cell that shows one item, coin or other reward, in the colours of its quality. `BagItemFrameProxy`
/// fills it.
class BagItemFrame : public Layout {
public:
    BagItemFrame();
    std::shared_ptr<C2DImage> imgItem;
    std::shared_ptr<C2DBitmapImage> imgBorder;
    std::shared_ptr<NumLabel> lblUpLevel;
};

/// Shows something in a cell, and tells about it while a finger rests on the cell:
///
///     part<BagItemFrame>().as(NAMED(frmItem)).at(74, 89)          // in the layout
///
///     BagItemFrameProxy m_item{m_frame->frmItem};                 // in the window
///     m_item.setItem(itemId);
///     keep(m_item.itemClick.listen([this] { ... }));
///
/// Cells with a count are `BagItemNumFrame`s.
class BagItemFrameProxy : public IRelease {
public:
    explicit BagItemFrameProxy(std::shared_ptr<BagItemFrame> frmItem, bool isTapShowInfo = true);
    ~BagItemFrameProxy() override { release(); }
    BagItemFrameProxy(const BagItemFrameProxy&) = delete;
    void release() override;

    /// The commander's equipment has a level. An item that the tables don't know leaves the cell as it is.
    void setItem(u32 itemId, u32 upLevel = 0);
    void setCurrency(i32 coinType);  // a COIN_TYPE
    void setThew();                  // stamina
    void setExp();
    /// The colours alone.
    void setQuality(i32 quality);
    void setVisible(bool isVisible) { m_frmItem->setVisible(isVisible); }

    Signal<> itemClick;

private:
    void showPicture(const std::string& path, f64 margin);
    void showReward(const std::string& picture, i32 quality);
    void openTip(const Event& press);
    void closeTip();

    std::shared_ptr<BagItemFrame> m_frmItem;
    u32 m_itemId = 0, m_upLevel = 0;  // 0: no item
    bool m_isTipOpen = false;
    Subscriptions m_touches;
};

}  // namespace kv
