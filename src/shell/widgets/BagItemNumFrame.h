#pragma once

#include "shell/widgets/BagItemFrame.h"

namespace kv {

/// An item cell with a count: below it, or in the state UP over its corner. `BagItemNumFrameProxy` fills it.
class BagItemNumFrame : public Layout {
public:
    static constexpr const char* BELOW = "State1";
    static constexpr const char* UP = "UP";

    explicit BagItemNumFrame(const std::string& state = BELOW);
    std::shared_ptr<BagItemFrame> frmItem;
    std::shared_ptr<ButtonNumLabel1> lblNum;
    std::shared_ptr<C2DBitmapImage> imgTip;

protected:
    bool hits(Point point) const override { return box().contains(point); }
};

/// Shows an item or another reward, and how much of it there is:
///
///     part<BagItemNumFrame>(BagItemNumFrame::UP).as(NAMED(frmItem0))     // in the layout
///
///     BagItemNumFrameProxy m_award{m_frame->frmItem0};                   // in the window
///     m_award.setItem(itemId, 12);
///
/// Windows with any number of them keep them in a std::deque, which doesn't move them.
class BagItemNumFrameProxy : public IRelease {
public:
    struct Options {
        bool enableAutoClick =
            false;  ///< a finger that stays taps again and again, as long as there is some left
        bool isTapShowInfo = true;
        bool isShowEquipTip = false;  ///< marks equipment that one of the player's tanks lacks
    };
    explicit BagItemNumFrameProxy(std::shared_ptr<BagItemNumFrame> frmItem);
    BagItemNumFrameProxy(std::shared_ptr<BagItemNumFrame> frmItem, Options options);
    void release() override;

    void setItem(u32 itemId, i32 count);
    void setCurrency(i32 coinType, i32 count);  // a COIN_TYPE
    void setThew(i32 count);                    // stamina
    void setExp(i32 count);
    /// "3/5", red while there are too few.
    void setItemWithNeedNum(u32 itemId, i32 owned, i32 needed);
    i32 itemNum() const { return m_itemNum; }
    void setVisible(bool isVisible) { m_frmItem->setVisible(isVisible); }

    /// With the id of the item that was set last.
    Signal<u32> itemClick;

private:
    void showCount(i32 count);
    void press();
    void letGo();
    void clickAgain();

    std::shared_ptr<BagItemNumFrame> m_frmItem;
    BagItemFrameProxy m_proxyItem;
    Options m_options;
    u32 m_itemId = 0;
    i32 m_itemNum = 0;
    Subscription m_repeat;
    Subscriptions m_touches;
};

}  // namespace kv
