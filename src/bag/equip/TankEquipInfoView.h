#pragma once

#include "bag/ItemInfoFrame.h"
#include "bag/equip/EquipChannelView.h"

namespace kv {

class EquipInfoFrame : public Layout {
public:
    EquipInfoFrame();
    std::shared_ptr<ItemInfoFrame> frmItemInfo;
    std::shared_ptr<TextLabel> lblTip;
    std::shared_ptr<C2DButton> btnFunction, btnClose;
    std::shared_ptr<ButtonLabel1> lblButtonTip;
};

/// The equipment that belongs into a slot of a tank, and the next step towards it: putting it on, composing
/// it, or finding its parts.
class TankEquipInfoView : public CModalWindow, public IBack {
public:
    explicit TankEquipInfoView(const TankEquipInfoStruct& about);
    void back() override { closeSelf(); }
    void release() override;

private:
    void refreshDisplay();
    /// The advice, what stands on the button, and what it does.
    void offer(const std::string& advice, Colour colour, const std::string& caption,
               std::function<void()> action);
    void putOn();
    void showEquipChannel();
    void closeEquipChannel();

    TankEquipInfoStruct m_infoStruct;
    std::shared_ptr<EquipInfoFrame> m_frmEquipInfo = std::make_shared<EquipInfoFrame>();
    ItemInfoFrameProxy m_proxyItemInfo{m_frmEquipInfo->frmItemInfo};
    std::function<void()> m_funcHandle;
    std::shared_ptr<EquipChannelView> m_viewEquipChannel;
    Subscription m_channelClosing, m_sliding;
    Subscriptions m_bag;
};

}  // namespace kv
