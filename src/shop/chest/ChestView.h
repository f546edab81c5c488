#pragma once

#include "core/CModalWindow.h"
#include "platform/display/Layout.h"
#include "protocol/RewardRecords.h"
#include "theme/C2DButton.h"
#include "theme/PriceFrame.h"
#include "theme/TopMenuProxy.h"

namespace kv {

/// A chest in its niche, with a price and a button beneath it.
class ChestPanel : public Layout {
public:
    std::shared_ptr<C2DImage> imgChest;
    std::shared_ptr<PriceFrame> singlePrice;
    std::shared_ptr<C2DButton> btnSingleBuy;

    virtual void refrshChestInfo();
    /// Something in it can't wait.
    void tremble();

protected:
    explicit ChestPanel(u32 chestType);
    /// What can't be seen before the server has told the prices.
    virtual std::vector<std::shared_ptr<Node>> offer() const { return {singlePrice, btnSingleBuy}; }
    const u32 m_chestType;
};

/// The gold or the diamond chest: opened one at a time, ten at once, and now and then for free.
class ChestItemFrame : public ChestPanel {
public:
    explicit ChestItemFrame(u32 chestType);
    std::shared_ptr<TextLabel> lblTimer2;
    std::shared_ptr<PriceFrame> batchPrice;
    std::shared_ptr<C2DButton> btnBatchBuy;
    std::shared_ptr<C2DImage> imgTip;

    void refrshChestInfo() override;

private:
    std::vector<std::shared_ptr<Node>> offer() const override;
    void countDown();
    void hop();

    Subscription m_timer, m_hopping;
};

/// The VIP chest, with what it offers for the week and today.
class ChestHunFrame : public ChestPanel {
public:
    ChestHunFrame();
    void refrshChestInfo() override;

private:
    static void showItem(C2DImage& picture, u32 itemId);

    std::shared_ptr<C2DImage> weekHot;
    std::array<std::shared_ptr<C2DImage>, 3> dayHot;
    bool m_hasHots = false;
};

class ChestFrame : public Layout {
public:
    /// The VIP chest only stands there for those who may open it.
    explicit ChestFrame(bool hasSoleChest);
    std::vector<std::shared_ptr<ChestPanel>> chests;
    std::shared_ptr<TopFunctionsFrame> frmMenu;
    std::shared_ptr<C2DButton> btnBack;
};

/// The chests, and all that opens one.
class ChestView : public CModalWindow, public IBack {
public:
    ChestView();
    void release() override;
    void back() override { closeSelf(); }

private:
    void onOpen() override;
    void open(u32 chestType, bool isBatch);
    static void showResult(const std::vector<SettleItemInfo>& result);

    std::shared_ptr<ChestFrame> m_frmChest;
    TopMenuProxy m_proxyTopMenu;
};

}  // namespace kv
