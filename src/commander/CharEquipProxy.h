#pragma once

#include <deque>

#include "player/PackageItemModel.h"
#include "shell/widgets/BagItemFrame.h"

namespace kv {

/// A place for one piece of the commander's equipment. While it is empty, it says what belongs there.
class CharEquipGridFrame : public Layout {
public:
    CharEquipGridFrame();
    std::shared_ptr<TextLabel> lblTitle;
    std::shared_ptr<BagItemFrame> frmEquip;
};

/// The left half of the commander's screen: the commander, name, rank and power, and what is worn.
class CharEquipListFrame : public Layout {
public:
    CharEquipListFrame();
    std::shared_ptr<C2DImage> imgBigAvatar, imgMil;
    std::shared_ptr<TextLabel> lblCharName;
    std::shared_ptr<NumLabel_s> lblPower;
    std::shared_ptr<CharEquipGridFrame> frmEquip1, frmEquip2, frmEquip3, frmEquip4, frmEquip5, frmEquip6;
};

/// A tap on a worn piece chooses it: `CharModel::selectCharEquipIndex`.
class CharEquipGridProxy : public IRelease {
public:
    CharEquipGridProxy(std::shared_ptr<CharEquipGridFrame> frame, const std::string& partName, i32 index);
    void release() override;
    void setItem(const ItemPtr& item);

private:
    std::shared_ptr<CharEquipGridFrame> m_frame;
    BagItemFrameProxy m_proxyItem;
    Subscriptions m_subscriptions;
};

class CharEquipProxy : public IRelease {
public:
    explicit CharEquipProxy(std::shared_ptr<CharEquipListFrame> frame);
    void release() override;

private:
    void showEquipment();
    void showPower();
    void powerChanged();
    void openPowerInfoByBadge();

    std::shared_ptr<CharEquipListFrame> m_frame;
    std::deque<CharEquipGridProxy> m_arrEquip;
    Subscription m_movieCheck;
    Subscriptions m_subscriptions;
};

}  // namespace kv
