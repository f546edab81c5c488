/*
 * Lays out the bag window, its info panel and the tile of one item; what the items mean is left to
 * BagView and its proxies. Each build() call makes the parts and stores the named ones in the
 * fields of the frame, so a field can be used only after it. The list makes its tiles from
 * BagItemRenderer, and a tap on a tile goes out as an event that carries the item.
 */
#include "bag/BagFrame.h"

#include "core/GUITools.h"
#include "core/GameText.h"
#include "theme/EmptyNote.h"

namespace kv {

namespace {

// Six cells and five gaps make the list 6 * 168 + 5 * 16 = 1088 wide. From x = 62 it ends at 1150,
// which leaves 22 on both sides of the card that spans 40 to 1172.
constexpr f64 CELL = 168, GAP = 16;
constexpr int COLUMNS = 6;

/// What lies on the shelves behind the window, wherever its shape moves them.
Part<Node> onShelves(Point place, const AnyPart& thing) {
    // The holder stands at the given place and the thing keeps its own offset from it, so bgPlace
    // can set the holder without touching that offset.
    auto there = part<Node>().touch(Touch::CHILDREN).with({thing});
    GUITools::bgPlace(*there.node(), place);
    return there;
}

}  // namespace

BagItemRenderer::BagItemRenderer() : RowOf(CELL, CELL) {
    build({part<BagItemNumFrame>(BagItemNumFrame::UP).as(NAMED(frmItem))});
    // BagView casts the content back to ItemPtr with any_cast, which throws on another type, so
    // the event must carry exactly that type.
    keep(on(EventType::TAP, [this] { dispatch(RENDER_CLICK, m_item); }));
}

// A null item leaves the tile as it was, with its former picture and the former item for the tap.
void BagItemRenderer::show(const ItemPtr& item) {
    if (!item) return;
    m_item = item;
    // A new one begins empty: an item that the tables don't know leaves no other one's picture.
    m_proxyItem.emplace(frmItem, BagItemNumFrameProxy::Options{.isTapShowInfo = false});
    m_proxyItem->setItem(item->m_templateId, item->m_count);
}

// The coin and the price share gpSalePrice and vanish together, but the title stands outside it
// and must be hidden as well. The button has no caption here; BagItemInfoProxy::setItem writes it
// for each item.
BagItemInfoFrame::BagItemInfoFrame() : Layout(684, 830) {
    build({
        part<C2DImage>(ui("public/dialog.png")).sized(684, 830),
        part<ItemInfoFrame>().as(NAMED(frmItemInfo)).at(42, 10),
        part<TextLabel>(GameText::BAG_SALE_PRICE)
            .as(NAMED(lblSaleTitle))
            .at(42, 664)
            .set(&Label::setFontSize, 28)
            .set(&Label::setColour, Tone::QUIET),
        part<Node>()
            .as(NAMED(gpSalePrice))
            .at(38, 706)
            .with({
                part<C2DImage>().as(NAMED(imgCoinType)).sized(64, 64),
                part<ButtonNumLabel1>()
                    .as(NAMED(lblPrice))
                    .at(74, 0)
                    .sized(182, 64)
                    .set(&Label::setFontSize, 46)
                    .set(&Label::setOutline, Tone::DARK, 2.5)
                    .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE)
                    .set(&Label::setShrinking, true),
            }),
        part<C2DButton>(Btn_2_3)
            .as(NAMED(btnSell))
            .at(304, 658)
            .scaled(0.8)
            .with({
                part<ButtonLabel1>().as(NAMED(lblButton)),
            }),
    });
}

BagFrame::BagFrame() : Layout(1920, 1080) {
    const auto pages = std::make_shared<RadioGroup>();
    const auto page = [&](const std::string& caption, f64 x) {
        // Tabs stand 248 apart, 240 wide with 8 between them. The last ends at 806 + 240 = 1046,
        // before the sort button at 1086.
        return part<C2DRadioButton>(RadioButtonNoDotSkin, caption)
            .at(x, 132)
            .sized(240, 88)
            .set(&RadioButton::setGroup, pages);
    };
    // Offsets inside onShelves count from the given point: the rucksack at (-225, -511), 450 by
    // 511, has the middle of its lower edge there. The info panel starts at 540 - 328 = 212, level
    // with the card.
    build({
        part<C2DImage>(ui("bag/store_room.png")).as(NAMED(imgBackground)),
        onShelves(
            {1534, 857},
            part<C2DImage>(ui("bag/rucksack.png")).as(NAMED(imgRucksack)).at(-225, -511).sized(450, 511)),
        part<C2DImage>(ui("public/card.png")).at(40, 212).sized(1132, 830),
        page(GameText::CONTROL_TEXT108, 62).as(NAMED(btnAll)),
        page(GameText::CONTROL_TEXT110, 310).as(NAMED(btnEquip)),
        page(GameText::CONTROL_TEXT115, 558).as(NAMED(btnDesignMap)),
        page(GameText::CONTROL_TEXT112, 806).as(NAMED(btnItem)),
        part<C2DButton>(Btn_2_5, GameText::CONTROL_TEXT118).as(NAMED(btnSort)).at(1086, 128),
        part<List>()
            .as(NAMED(lstItem))
            .at(62, 234)
            .sized(COLUMNS * CELL + (COLUMNS - 1) * GAP, 796)
            .set(&List::setNote, std::make_shared<EmptyNote>(GameText::BAG_NONE))
            .set(&List::setColumns, COLUMNS)
            .set(&List::setGap, GAP)
            .set(&List::setSelectable, false),
        onShelves({1538, 996}, part<TextLabel>(GameText::BAG_HINT)
                                   .as(NAMED(txtTip))
                                   .at(-312, -28)
                                   .sized(624, 56)
                                   .set(&Label::setFontSize, 40)
                                   .set(&Label::setColour, FontDefine::FONT_COLOR_WHITE)
                                   .set(&Label::setOutline, Tone::DARK, 3)
                                   .set(&Label::setAlign, TextAlign::CENTRE)
                                   .set(&Label::setShrinking, true)),
        onShelves({1538, 540}, part<BagItemInfoFrame>().as(NAMED(frmItemInfo)).at(-342, -328)),
        part<ScreenHeader>(GameText::TOWN_BAG).as(NAMED(frmHeader)),
    });
    // Must agree with the page that BagView starts on, Page::ALL, because selecting a tab here
    // loads no items.
    btnAll->setSelected(true);
    lstItem->setRow<BagItemRenderer>();
}

}  // namespace kv
