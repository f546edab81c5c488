#pragma once

#include "shell/widgets/BagItemFrame.h"
#include "theme/ReadingText.h"

namespace kv {

/// All about one item: what it is, how many the player has, and what equipment adds to a tank.
/// `ItemInfoFrameProxy` fills it.
class ItemInfoFrame : public Layout {
public:
    ItemInfoFrame();
    std::shared_ptr<BagItemFrame> frmBagItem;
    std::shared_ptr<TextLabel> lblName, lblNum, lblDesc2Title;
    std::shared_ptr<C2DBitmapImage> imgDesc2Bg;
    std::shared_ptr<ReadingText> txtDesc1, txtDesc2;
};

/// ItemInfoFrameProxy m_about{m_frame->frmItemInfo};
/// m_about.setItem(itemId, ItemTool::getItemNum(itemId));
class ItemInfoFrameProxy : public IRelease {
public:
    explicit ItemInfoFrameProxy(std::shared_ptr<ItemInfoFrame> frame);
    void release() override { m_proxyBagItem.release(); }
    /// An item that the tables don't know leaves the panel as it is.
    void setItem(u32 itemId, i32 count);

private:
    std::shared_ptr<ItemInfoFrame> m_frmInfo;
    BagItemFrameProxy m_proxyBagItem;
};

}  // namespace kv
