#pragma once

#include "bag/ItemChannelView.h"
#include "shell/widgets/BagItemNumFrame.h"

namespace kv {

struct ConvertTemplet;

/// A recipe as a plan: the result above, up to four inputs below. States: "l1" to "l4".
class EquipFormulaFrame : public Layout {
public:
    EquipFormulaFrame();
    std::shared_ptr<BagItemFrame> frmResultItem;
    std::shared_ptr<BagItemNumFrame> frmItem1, frmItem2, frmItem3, frmItem4;
    std::shared_ptr<TextLabel> lblPrice;
};

/// Shows how an item is made, and how much of what it takes is there.
class EquipFormulaProxy : public IRelease {
public:
    explicit EquipFormulaProxy(std::shared_ptr<EquipFormulaFrame> frame);
    void release() override;
    void setItem(u32 itemId);

    /// The player has tapped an input of which there is too little.
    Signal<u32> itemClick;

private:
    void refreshInputs();

    std::shared_ptr<EquipFormulaFrame> m_frame;
    BagItemFrameProxy m_proxyResult;
    std::deque<BagItemNumFrameProxy> m_arrNeedItemProxy;
    const ConvertTemplet* m_convertTemplet = nullptr;
    Subscriptions m_clicks, m_bag;
};

/// States: "channel", where an item is found, and "formula", how it is made.
class EquipComposeFrame : public Layout {
public:
    static constexpr const char* STATE_CHANNEL = "channel";
    static constexpr const char* STATE_CONVERT = "formula";
    EquipComposeFrame();
    std::shared_ptr<BagItemFrame> frmCurItem, item1, item2, item3, item4;
    std::shared_ptr<C2DImage> imgArrow2, imgArrow3, imgArrow4;
    std::shared_ptr<TextLabel> lblItemName;
    std::shared_ptr<C2DButton> btnFunction;
    std::shared_ptr<ChannelListFrame> frmChannelList;
    std::shared_ptr<EquipFormulaFrame> frmConvert;
};

/// Leads down the tree of what a piece of equipment is made of, up to the stages where the parts are found.
/// Each step composes one item; the path above leads back.
class EquipChannelView : public Node {
public:
    explicit EquipChannelView(u32 itemId);

    /// There is nothing left to go back to.
    Signal<> windowClose;

private:
    void showNextItem(u32 itemId);
    void cutPath(std::size_t length);
    void goBack() { cutPath(m_arrItemId.size() - 1); }
    void showPath();
    void compose();

    std::vector<u32> m_arrItemId;  // the last one is shown
    std::shared_ptr<EquipComposeFrame> m_frame = std::make_shared<EquipComposeFrame>();
    BagItemFrameProxy m_proxyCurItem{m_frame->frmCurItem};
    std::deque<BagItemFrameProxy> m_arrItemGridProxy;
    ChannelListProxy m_proxyChannel;
    EquipFormulaProxy m_proxyConvert{m_frame->frmConvert};
    Subscriptions m_clicks;
};

}  // namespace kv
