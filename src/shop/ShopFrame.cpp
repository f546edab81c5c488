/*
 * Builds the picture of a store: cards for single goods, pages that lay the cards out in a grid,
 * and the frame with sign, refresh button and list around them. ShopItemRender::show hands the
 * entries of a page to its cards, and a tapped card sends its goods on as a message, so the buying
 * itself happens elsewhere. Cards are refilled rather than rebuilt, and each remembers what it
 * showed last, which decides how it moves when the next goods come.
 */
#include "shop/ShopFrame.h"

#include "core/CStringUtility.h"
#include "core/GameText.h"
#include "core/ResPath.h"
#include "core/Send.h"
#include "core/Tip.h"
#include "platform/motion/SmallMotions.h"
#include "player/CurrencyTool.h"
#include "player/tables/ItemTables.h"
#include "shop/StreetLights.h"
#include "theme/EmptyNote.h"
#include "theme/StageBackground.h"
#include "theme/TextLine.h"

namespace kv {

ItemGoodsFrame::ItemGoodsFrame() : Layout(384, 430) {
    build({
        part<C2DImage>(ui("shop/goods.png")).as(NAMED(goodsimg)),
        part<TextLabel>()
            .as(NAMED(lblItemName))
            .at(20, 20)
            .sized(344, 46)
            .set(&Label::setFontSize, 34)
            .set(&Label::setColour, FontDefine::FONT_COLOR_WHITE)
            .set(&Label::setOutline, 0x06131e, 2)
            .set(&Label::setAlign, TextAlign::CENTRE)
            .set(&Label::setShrinking, true),
        part<BagItemNumFrame>(BagItemNumFrame::UP).as(NAMED(csvBagItem)).at(96, 92).scaled(1.14),
        part<PriceFrame>().as(NAMED(cvsPrice)).anchored({.top = 341, .centreX = 0}),
        part<C2DImage>(ui("shop/sold_out.png")).as(NAMED(imgGoodsSellout)).touch(Touch::NONE),
    });
    // Has to follow build, which fills cvsPrice.
    cvsPrice->imgCoinType->setSize(60, 60);
    keep(on(EventType::TAP, [this] { choose(); }));
}

void ItemGoodsFrame::show(const GoodsStruct& goods) {
    constexpr f64 STAMPED = 1.4;
    // Compares the new goods with those still in m_goods. A card that showed item 501 unsold and
    // now gets 501 sold has the stamp land on it; if it gets 502 instead, it turns over. Goods
    // that were sold before the card first showed them have their stamp at once, without the
    // motion.
    const bool isSame = goods.m_goods.m_nItemId == m_goods.m_goods.m_nItemId;
    // An item id of 0 stands for a card that has shown nothing yet.
    const bool isFirst = m_goods.m_goods.m_nItemId == 0;
    const bool hasJustBeenSold = isSame && goods.m_isSold && !m_goods.m_isSold;
    if (isFirst)
        land(csvBagItem);
    else if (!isSame)
        turnUp({shared_from_this()});
    // Must come after the three comparisons above: once m_goods is overwritten, each item would
    // look the same as before and no sale would look new.
    m_goods = goods;
    imgGoodsSellout->setVisible(goods.m_isSold);
    if (hasJustBeenSold) land(imgGoodsSellout, STAMPED);
    // A new one begins empty: an item that the tables don't know leaves no other one's picture.
    m_proxyItem.emplace(csvBagItem);
    const auto* item = ItemTempletData::getTemplet(goods.m_goods.m_nItemId);
    lblItemName->setText(item ? item->szName : "");
    cvsPrice->setVisible(item != nullptr);
    // For an unknown item the name is already empty and the price hidden; going on would
    // dereference null.
    if (!item) return;
    const u32 quantity = goods.m_goods.m_nQuantity;
    // A single piece keeps its plain name, three of them read "name X 3".
    if (quantity > 1) lblItemName->setText(fmt::format("{} X {}", item->szName, quantity));
    m_proxyItem->setItem(item->nItemId, i32(quantity));
    cvsPrice->imgCoinType->setSource(CurrencyTool::getCoinTypeImagePath(goods.m_goods.m_nCurrency));
    cvsPrice->lblPrice->setText(CStringUtility::getCommaString(fmt::to_string(goods.m_goods.m_nPrice)));
}

// An item that the tables don't know makes the tap do nothing, since its card has no name or price
// to show. Sold goods get a tip; others travel whole, with their store type and place, to whoever
// opens the buying window.
void ItemGoodsFrame::choose() const {
    if (!ItemTempletData::getTemplet(m_goods.m_goods.m_nItemId)) return;
    if (m_goods.m_isSold)
        tellPlayer(GameText::SHOP_TIP2);
    else
        Send::sendMessage(MsgType::OPEN_ITEM_BUY_VIEW, m_goods);
}

ShopItemRender::ShopItemRender() : RowOf(1204, 882) {
    constexpr std::size_t COLUMNS = 3;
    constexpr f64 STEP_X = 410, STEP_Y = 452;
    for (std::size_t i = 0; i < ITEM_PAGE_NUM; ++i) {
        add(m_goods[i] = std::make_shared<ItemGoodsFrame>());
        m_goods[i]->setName("frmItem" + std::to_string(i));
        // Fills row by row. Card 4 stands in column 4 % 3 = 1 and row 4 / 3 = 1, so at (410, 452).
        // With cards of 384 by 430 the grid ends at 820 + 384 = 1204 and 452 + 430 = 882, the size
        // given to RowOf: change these numbers together.
        m_goods[i]->setPosition(STEP_X * f64(i % COLUMNS), STEP_Y * f64(i / COLUMNS));
    }
}

// A page of four hides the last two cards. They keep the goods they had, and compare with those
// when they are filled again.
void ShopItemRender::show(const GoodsPage& page) {
    for (std::size_t i = 0; i < ITEM_PAGE_NUM; ++i) {
        m_goods[i]->setVisible(i < page.size());
        if (i < page.size()) m_goods[i]->show(page[i]);
    }
}

// Two bars are built for the top, frmTopMenu and ownCurrencyBar; the window that owns this frame
// decides which of them is seen.
ShopFrame::ShopFrame() : Layout(1920, 1080) {
    build({
        part<StageBackground>(ui("public/bg2.jpg")),
        part<C2DImage>(ui("shop/booth.png")).at(44, 160),
        part<C2DImage>(ResPath::RES_PATH + "gui_summer/controls/tips/screw.atf").at(163, 335).sized(337, 429),
        part<C2DImage>(ui("shop/booth_counter.png")).at(44, 720),
        part<C2DImage>(ui("shop/booth_awning.png")).as(NAMED(imgAwning)).at(32, 234),
        boothSign({52, 128}),
        textLine<wTitle>({92, 152, 480, 66}, 62, 0xffe9a8)
            .as(NAMED(lblShopTitle))
            .set(&Label::setOutline, 0x1c0c02, 4)
            .set(&Label::setAlign, TextAlign::CENTRE),
        part<ReadingText>()
            .as(NAMED(lblRefreshTime))
            .at(108, 806)
            .sized(448, 68)
            .set(&ReadingText::setFontSize, 28)
            .touch(Touch::NONE)
            .set(&ReadingText::setColour, FontDefine::FONT_COLOR_WHITE)
            .set(&ReadingText::setAlign, TextAlign::CENTRE)
            .set(&ReadingText::setVerticalAlign, VerticalAlign::MIDDLE),
        part<C2DButton>(Btn_3_1, GameText::CONTROL_TEXT141).as(NAMED(btnRefresh)).at(155, 876),
        part<PagedListSkin>(Scroller::Direction::HORIZONTAL).as(NAMED(lsItem)).at(656, 128).sized(1204, 912),
        part<C2DAnimClip>().as(NAMED(biLoading)).at(1208, 519).sized(100, 100),
        windowEdges({
            longTopBar("Return").as(NAMED(frmTopMenu)),
            part<Node>()
                .as(NAMED(ownCurrencyBar))
                .sized(1920, 120)
                .anchored({.right = 0})
                .touch(Touch::CHILDREN)
                .with({
                    topBand(),
                    part<MainMenuFrame>().as(NAMED(frmMenu)).at(1760, 0),
                    part<IconLabelFrame>("Pvp").as(NAMED(frmCoin)).at(1386, 14).scaled(0.77),
                }),
            part<C2DButton>(ButtonSkin_back).as(NAMED(btnBack)),
        }),
    });
    lsItem->list()->setRow<ShopItemRender>();
    lsItem->list()->setSelectable(false);
    lsItem->list()->setNote(std::make_shared<EmptyNote>(GameText::SHOP_NONE));
    // Runs from the start, so that the frame shows it is waiting until its owner hides it.
    biLoading->loadAndPlay(ui("anim/waiting.anim"), 0);
}

}  // namespace kv
