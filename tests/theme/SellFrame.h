/*
 * Builds a 1060 by 800 window for selling goods: two tabs, a list, a price and buttons. The
 * constructor lays out the parts and stores the named ones in members, then tells the list which
 * row class to use. Each row copies one Goods record into its own parts. Items and button handlers
 * are not set here, so the public members are there for the window's user to fill and connect.
 */
#pragma once

#include "platform/display/List.h"
#include "theme/C2DButton.h"
#include "theme/DialogBackground.h"
#include "theme/PriceFrame.h"
#include "theme/RowPlate.h"

namespace kv {

// A window as screens build it with the theme. src/theme/README.md quotes it.

struct Goods {
    std::string name, icon;
    int price = 0;
};

class GoodsRow : public RowOf<Goods> {
public:
    // The plate is 96 high in a row of 104, which leaves a gap of 8 before the next row.
    GoodsRow() : RowOf(920, 104) {
        build({
            part<RowPlate>().sized(920, 96),
            part<C2DImage>().as(NAMED(imgIcon)).at(24, 8).sized(80, 80),
            part<TextLabel>().as(NAMED(lblName)).at(130, 26),
            part<PriceFrame>().as(NAMED(frmPrice)).at(640, 16),
        });
    }

protected:
    // Sets all three parts, so nothing of an earlier Goods remains when the row shows another.
    void show(const Goods& goods) override {
        lblName->setText(goods.name);
        imgIcon->setSource(ui(goods.icon));
        frmPrice->lblPrice->setText(std::to_string(goods.price));
    }

private:
    std::shared_ptr<C2DImage> imgIcon;
    std::shared_ptr<TextLabel> lblName;
    std::shared_ptr<PriceFrame> frmPrice;
};

class SellFrame : public Layout {
public:
    SellFrame() : Layout(1060, 800) {
        // One group shared by both tabs, so that choosing one releases the other.
        const auto kinds = std::make_shared<RadioGroup>();
        const auto tab = [&](const char* caption, double x) {
            return part<C2DRadioButton>(RadioButtonNoDotSkin, caption)
                .at(x, 84)
                .set(&RadioButton::setGroup, kinds);
        };
        build({
            part<DialogBackground>(dialog3).filling(),
            part<DialogTitle>("物资仓库"),
            part<C2DButton>(BtnClose).as(NAMED(btnClose)).anchored(CLOSE_CORNER),
            tab("道具", 60).as(NAMED(btnItem)),
            tab("装备", 316).as(NAMED(btnEquip)),
            part<C2DImage>(ui("public/inset.png")).at(50, 170).sized(960, 450),
            part<List>().as(NAMED(lstGoods)).at(70, 186).sized(920, 412),
            part<PriceFrame>().as(NAMED(frmPrice)).at(90, 666),
            part<C2DButton>(Btn_2_6, "取消").as(NAMED(btnCancel)).anchored({.right = 370, .bottom = 56}),
            part<C2DButton>(Btn_2_4, "出售").as(NAMED(btnSell)).anchored({.right = 70, .bottom = 56}),
        });
        // Must follow build(), which is what fills lstGoods.
        lstGoods->setRow<GoodsRow>();
    }

    std::shared_ptr<C2DRadioButton> btnItem, btnEquip;
    std::shared_ptr<List> lstGoods;
    std::shared_ptr<PriceFrame> frmPrice;
    std::shared_ptr<C2DButton> btnClose, btnCancel, btnSell;
};

}  // namespace kv
