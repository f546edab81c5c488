/*
 * Lays out the diamond shop: a list of goods on the left, the details of the chosen one on the
 * right, and the street behind them. A row fills itself from its goods and reports a tap as an
 * event that carries them; it doesn't touch the details. The details frame only defines which
 * parts each state shows, and it is left to its user to fill them and set the state. Members get
 * their values during build, so all tuning of nested parts comes after it.
 */
#include "shop/DiamondShopFrame.h"

#include "core/GameText.h"
#include "core/ResPath.h"
#include "player/CurrencyTool.h"
#include "player/tables/ItemTables.h"
#include "shop/StreetLights.h"
#include "theme/DialogBackground.h"
#include "theme/EmptyNote.h"
#include "theme/TextLine.h"

namespace kv {

// ---- the shelves

DiamondShopRender::DiamondShopRender() : RowOf(496, 190) {
    build({
        part<C2DImage>(ui("public/row.png")).sized(496, 190),
        part<C2DImage>(ui("public/row_selected.png")).as(NAMED(imgSelected)).sized(496, 190),
        part<BagItemFrame>().as(NAMED(csvItem)).at(34, 11),
        part<ReadingText>()
            .as(NAMED(lblGoodsName))
            .at(222, 26)
            .sized(256, 84)
            .touch(Touch::NONE)
            .set(&ReadingText::setFontSize, 38)
            .set(&ReadingText::setVerticalAlign, VerticalAlign::MIDDLE),
        part<PriceFrame>().as(NAMED(cvsPrice)).at(218, 104),
        part<C2DImage>().as(NAMED(imgStatus)).at(104, 0).sized(109, 52).touch(Touch::NONE),
    });
    lblGoodsName->label()->setBold(true);
    cvsPrice->lblPrice->setFontSize(46);
    imgSelected->setVisible(false);
    // The handler reads m_goods at the time of the tap, so it sends the goods shown last and not
    // those of the first show.
    keep(on(EventType::TAP, [this] { dispatch(DIAMOND_GOODS_CLICK, m_goods); }));
}

void DiamondShopRender::show(const HttpGoodsStruct& goods) {
    m_goods = goods;
    // The proxy is made anew for each goods, which drops the one of the goods shown before.
    m_proxyItem.emplace(csvItem);
    // Goods without a known templet keep their row, but with no name and no price. The price is
    // still written below, only unseen.
    const auto* item = ItemTempletData::getTemplet(goods.templetId);
    lblGoodsName->setText(item ? item->szName : "");
    cvsPrice->setVisible(item != nullptr);
    m_proxyItem->setItem(goods.templetId);
    cvsPrice->imgCoinType->setSource(CurrencyTool::getCoinTypeImagePath(goods.coinType));
    cvsPrice->lblPrice->setText(fmt::to_string(goods.price1));
    showStatus(goods);
}

// One mark at most is shown, and the order decides: goods both hot and new get the hot mark. Only
// without either does secondLabel choose, from a different list; a negative one counts as 0.
void DiamondShopRender::showStatus(const HttpGoodsStruct& goods) {
    constexpr std::size_t HOT = 1, NEW = 4;
    const std::string mark =
        goods.isHot ? ResPath::GOODS_STATE_SOURCE_UP_LIST[HOT]
        : goods.isNew
            ? ResPath::GOODS_STATE_SOURCE_UP_LIST[NEW]
            : ResPath::GOODS_STATE_SOURCE_UP_OFFSET_LIST[std::size_t(std::max(goods.secondLabel, 0))];
    // The image may still carry the mark of earlier goods, so it is hidden when there is none.
    imgStatus->setVisible(!mark.empty());
    if (!mark.empty()) imgStatus->setSource(ResPath::IMG_SHOP_STATE_SOURCT_PATCH + mark);
}

void DiamondShopRender::selectionChanged() {
    imgSelected->setVisible(isSelected());
    lblGoodsName->setColour(isSelected() ? Colour(0xffffff) : FontDefine::FONT_COLOR_WHITE);
}

// ---- the details

DiamondShopGoodsInfoFrame::DiamondShopGoodsInfoFrame() : Layout(692, 864) {
    // The shared look of the texts here. Shrinking keeps long names and large numbers inside their
    // boxes.
    const auto text = [](f64 size, Colour colour) {
        return part<TextLabel>()
            .set(&Label::setFontSize, size)
            .set(&Label::setColour, colour)
            .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE)
            .set(&Label::setShrinking, true);
    };
    constexpr f64 ROOM_BESIDE_THE_COUNT = 142;
    // It is held in a variable because the loop after build still adds the cells to its node. They
    // then show and hide together with it, only in GIFTBAG.
    const auto contents = part<Node>().only({GIFTBAG});
    // Background and title belong to no state and so stay in NONE. Item, count, price and button
    // are common to GIFTBAG and EGG; inside the inset, the first shows cells and the second a
    // text.
    build({
        part<DialogBackground>(dialog3).filling(),
        part<DialogTitle>(GameText::CONTROL_TEXT113),
        part<Node>()
            .only({GIFTBAG, EGG})
            .with({
                part<BagItemFrame>().as(NAMED(csvItem)).at(60, 74),
                text(46, 0xffffff)
                    .as(NAMED(lblGoodsName))
                    .at(254, 80)
                    .sized(378, 84)
                    .set(&Label::setWrapping, true),
                text(34, Tone::QUIET).set(&Label::setText, GameText::SHOP_OWNED).at(254, 168).sized(100, 52),
                text(42, 0xffffff).as(NAMED(lblHaveNum)).at(362, 168).sized(200, 52),
                part<C2DImage>(ui("public/inset.png")).at(52, 262).sized(588, 302),
                part<CountStepper>().as(NAMED(stpCount)).at(60, 584).sized(332, 84),
                part<PriceFrame>().as(NAMED(cvsPrice)).anchored({.right = 16, .top = 590}),
                part<C2DButton>(Btn_2_3, GameText::CONTROL_TEXT150).as(NAMED(btnConfirm)).at(135, 682),
            }),
        contents,
        part<ReadingText>()
            .as(NAMED(txtDesc))
            .at(80, 286)
            .sized(532, 254)
            .only({EGG})
            .set(&ReadingText::setFontSize, 34),
    });
    for (std::size_t i = 0; i < CONTENTS; ++i) {
        constexpr f64 LEFT = 90, TOP = 275, STEP_X = 189, STEP_Y = 144, SCALE = 0.8;
        // Three cells to a row: cell 4 is in column 1 of row 1, at x = 90 + 189 = 279 and y = 275
        // + 144 = 419. Its number starts 92 lower and ends at 551, still inside the inset, which
        // ends at 564.
        const f64 x = LEFT + STEP_X * f64(i % 3), y = TOP + STEP_Y * f64(i / 3);
        const auto number = std::to_string(i);
        // The parts are named by hand, "bagItem0" and so on, since each goes into an element of an
        // array and not into a member of its own.
        contents.node()->add(
            part<BagItemFrame>().as(bagItem[i], ("bagItem" + number).c_str()).at(x, y).scaled(SCALE).node());
        contents.node()->add(part<NumLabel>()
                                 .as(lblBagItemNum[i], ("lblBagItemNum" + number).c_str())
                                 .at(x, y + 92)
                                 .sized(126, 40)
                                 .touch(Touch::NONE)
                                 .set(&Label::setFontSize, 30)
                                 .set(&Label::setColour, 0xffffff)
                                 .set(&Label::setOutline, 0x0a2234, 4)
                                 .set(&Label::setAlign, TextAlign::RIGHT)
                                 .node());
    }
    stpCount->btnMax->setPresent(false);
    cvsPrice->imgCoinType->setSize(72, 72);
    cvsPrice->lblPrice->setFontSize(54);
    // The price stands beside the stepper and grows with the count, so it gets a fixed width and
    // shrinks to fit.
    cvsPrice->lblPrice->setWidth(ROOM_BESIDE_THE_COUNT);
    cvsPrice->lblPrice->setShrinking(true);
    // The states are declared once all parts are there, the cells from the loop included.
    setStates({NONE, GIFTBAG, EGG});
}

// ---- the stall

DiamondShopFrame::DiamondShopFrame() : Layout(1920, 1080) {
    // The dark box reaches 400 beyond each edge of the layout, so the street is also dimmed where
    // more than 1920 by 1080 is visible. The list is as wide as two rows and their gap, 2 * 496 +
    // 16 = 1008. Three lines of goods need 3 * 190 + 2 * 16 = 602 of its 620, so six goods fit
    // without scrolling. A change to the size of DiamondShopRender must be made here as well.
    build({
        shopStreet(),
        part<Box>(Colour(0x0c0620, 0.45))
            .anchored({.left = -400, .right = -400, .top = -400, .bottom = -400}),
        streetLantern({40, 440}, 2.6),
        streetLantern({1880, 440}, 2.3),
        part<C2DImage>(ui("shop/stall.png")).at(52, 214),
        part<C2DImage>(ui("shop/stall_counter.png")).at(34, 918),
        part<C2DImage>(ui("shop/stall_awning.png")).as(NAMED(imgAwning)).at(30, 188),
        boothSign({360, 110}, 0.82),
        textLine<wTitle>({390, 126, 400, 60}, 56, 0xffe9a8, GameText::DIAMOND_SHOP_TITLE)
            .set(&Label::setOutline, 0x1c0c02, 3)
            .set(&Label::setAlign, TextAlign::CENTRE),
        part<ReadingText>(GameText::DIAMOND_SHOP_DESC)
            .at(86, 962)
            .sized(640, 84)
            .touch(Touch::NONE)
            .set(&ReadingText::setFontSize, 30)
            .set(&ReadingText::setColour, 0xe6d4ff)
            .set(&ReadingText::setVerticalAlign, VerticalAlign::MIDDLE),
        part<List>()
            .as(NAMED(lstGoods))
            .at(86, 302)
            .sized(1008, 620)
            .set(&List::setNote, std::make_shared<EmptyNote>(GameText::SHOP_NONE))
            .set(&List::setColumns, 2)
            .set(&List::setGap, 16),
        part<C2DButton>(Btn_shopPagePre).as(NAMED(btnPre)).at(754, 960).scaled(1.12),
        part<NumLabel>()
            .as(NAMED(lblPage))
            .at(854, 972)
            .sized(150, 56)
            .set(&Label::setFontSize, 44)
            .set(&Label::setColour, 0xffffff)
            .set(&Label::setOutline, 0x0a2234, 4)
            .set(&Label::setAlign, TextAlign::CENTRE),
        part<C2DButton>(Btn_shopPageNext).as(NAMED(btnNext)).at(1012, 960).scaled(1.12),
        part<DiamondShopGoodsInfoFrame>().as(NAMED(csvGoodsInfo)).at(1176, 166),
        windowEdges({
            longTopBar("Return").as(NAMED(frmMenu)),
            part<C2DButton>(ButtonSkin_back).as(NAMED(btnBack)),
        }),
    });
    // The row type can only be set after build, which creates the list.
    lstGoods->setRow<DiamondShopRender>();
}

}  // namespace kv
