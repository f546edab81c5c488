#pragma once

#include "core/CModalWindow.h"
#include "player/PackageItemModel.h"
#include "player/tables/ItemTables.h"
#include "shell/widgets/BagItemFrame.h"
#include "theme/CountStepper.h"
#include "theme/PriceFrame.h"

namespace kv {

/// An item, how many the player has, and how many of them are meant. The button says what will happen.
class ItemCountFrame : public Layout {
public:
    std::shared_ptr<BagItemFrame> frmItem;
    std::shared_ptr<TextLabel> lblName, lblNum;
    std::shared_ptr<CountStepper> stpCount;
    std::shared_ptr<C2DButton> btnClose, btnConfirm;

protected:
    ItemCountFrame(f64 height, const std::string& action, f64 stepperY);
};

class BagItemSellFrame : public ItemCountFrame {
public:
    BagItemSellFrame();
    std::shared_ptr<PriceFrame> frmSinglePrice, frmGetCoin;
    std::shared_ptr<TextLabel> lblGetCoinDesc;
};

class UseItemFrame : public ItemCountFrame {
public:
    UseItemFrame();
};

/// What selling and using have in common. The item is looked up when the player confirms: what has gone by
/// then stays untouched.
class ItemCountView : public CModalWindow, public IBack {
public:
    void back() override { closeSelf(); }

protected:
    ItemCountView(const ItemPtr& item, const std::shared_ptr<ItemCountFrame>& frame);
    virtual void request(i32 container, i32 slot, i32 count) = 0;

    const ItemTemplet* m_templet;  // nothing for an item that the tables don't know

private:
    void confirm();

    ItemPtr m_itemInst;
    std::shared_ptr<ItemCountFrame> m_frame;
    BagItemFrameProxy m_proxyItem;
};

/// Sells some of an item for its price.
class SellItemView : public ItemCountView {
public:
    explicit SellItemView(const ItemPtr& item);

private:
    SellItemView(const ItemPtr& item, const std::shared_ptr<BagItemSellFrame>& frame);
    void showIncome();
    void request(i32 container, i32 slot, i32 count) override;

    std::shared_ptr<BagItemSellFrame> m_frmSell;
};

/// Opens some packs.
class UseItemView : public ItemCountView {
public:
    explicit UseItemView(const ItemPtr& item);

private:
    void request(i32 container, i32 slot, i32 count) override;
};

}  // namespace kv
