/*
 * Declares the parts of the diamond shop's screen, from a single row up to the whole layout. The
 * parts are public, so that the owner of the screen can fill them and listen to them, while a row
 * keeps its own private and is driven by the list through show and selectionChanged.
 */
#pragma once

#include "platform/display/List.h"
#include "shell/widgets/BagItemFrame.h"
#include "shop/HttpShop.h"
#include "theme/CountStepper.h"
#include "theme/PriceFrame.h"
#include "theme/ReadingText.h"
#include "theme/TopFunctionsFrame.h"

namespace kv {

/// A goods on the shelves. A tap is told as "diamond_goods_click", with the goods.
class DiamondShopRender : public RowOf<HttpGoodsStruct> {
public:
    static constexpr const char* DIAMOND_GOODS_CLICK = "diamond_goods_click";
    DiamondShopRender();

protected:
    void show(const HttpGoodsStruct& goods) override;
    void selectionChanged() override;

private:
    void showStatus(const HttpGoodsStruct& goods);

    // A copy, so a later tap doesn't depend on the list's data.
    HttpGoodsStruct m_goods;
    std::shared_ptr<C2DImage> imgSelected, imgStatus;
    std::shared_ptr<BagItemFrame> csvItem;
    std::shared_ptr<ReadingText> lblGoodsName;
    std::shared_ptr<PriceFrame> cvsPrice;
    // Optional because the proxy needs csvItem, which is still null until the constructor has
    // called build.
    std::optional<BagItemFrameProxy> m_proxyItem;
};

/// The chosen pack: what is in it, or what it may hold, and how many of them. States: "NONE", "GIFTBAG",
/// "EGG".
class DiamondShopGoodsInfoFrame : public Layout {
public:
    static constexpr const char* NONE = "NONE";
    static constexpr const char* GIFTBAG = "GIFTBAG";
    static constexpr const char* EGG = "EGG";
    // Two rows of three fill the inset; a third row would begin at 563, just where the inset ends.
    static constexpr std::size_t CONTENTS = 6;

    DiamondShopGoodsInfoFrame();
    std::shared_ptr<BagItemFrame> csvItem;
    std::shared_ptr<Label> lblGoodsName, lblHaveNum;
    // Cell and number with the same index belong together.
    std::array<std::shared_ptr<BagItemFrame>, CONTENTS> bagItem;
    std::array<std::shared_ptr<NumLabel>, CONTENTS> lblBagItemNum;
    std::shared_ptr<ReadingText> txtDesc;
    std::shared_ptr<CountStepper> stpCount;
    std::shared_ptr<PriceFrame> cvsPrice;
    std::shared_ptr<C2DButton> btnConfirm;
};

class DiamondShopFrame : public Layout {
public:
    DiamondShopFrame();
    std::shared_ptr<C2DImage> imgAwning;
    std::shared_ptr<List> lstGoods;
    std::shared_ptr<C2DButton> btnPre, btnNext, btnBack;
    std::shared_ptr<NumLabel> lblPage;
    std::shared_ptr<DiamondShopGoodsInfoFrame> csvGoodsInfo;
    std::shared_ptr<TopFunctionsFrame> frmMenu;
};

}  // namespace kv
