/*
 * Shows a tip for one item next to its cell. The constructor looks up the item's templet and fills
 * the frame in one of two ways: commander's equipment gets lines stacked one below the other,
 * everything else a wrapped description. Either way the frame's height is final before onOpen
 * runs, which needs it to choose the place on the stage and the point the tip grows from. The
 * lines share m_beginY as a running cursor, so the order of the calls is the order on screen.
 */
#include "shell/widgets/ItemTipWindow.h"

#include <fmt/format.h>

#include "core/CLog.h"
#include "core/GameText.h"
#include "core/GlobalData.h"
#include "platform/display/Stage.h"
#include "platform/motion/Motion.h"
#include "player/EquipTool.h"
#include "player/ItemTool.h"
#include "player/tables/EquipTables.h"
#include "player/tables/ItemTables.h"
#include "protocol/EconomyCodes.h"

namespace kv {

namespace {

constexpr f64 TIP_WIDTH = 460, LEAST_HEIGHT = 200;
constexpr f64 LABEL_HEIGHT = 36;  // from line to line
constexpr f64 BASIC_BEGIN_POS_X = 30, ATTR_BEGIN_POS_X = 70;
constexpr f64 CHAR_EQUIP_X_OFFSET = 50;  // pixels between the finger and the tip of the commander's equipment
constexpr f64 CONTENT_TOP = 134;         // below the head with icon and name
constexpr Colour TITLE_COLOUR = 0xd2e1e7;

/// Where a tip of this size belongs, in pixels of the stage.
Point placeOf(Size tip, Size stage, const ItemTipStruct& about, bool isCharEquip) {
    // The margin counts on both sides: it shifts the tip right of the finger and also keeps it off
    // the right edge. On a stage 1920 wide, a tip 460 wide with the finger at 1800 would begin at
    // 1850 and is held at 1920 - 460 - 50 = 1410.
    const f64 margin = isCharEquip ? CHAR_EQUIP_X_OFFSET : 0;
    const f64 x = isCharEquip ? about.finger.x + margin : about.finger.x - tip.width / 2;
    const Point above{std::max(0.0, std::min(x, stage.width - tip.width - margin)),
                      about.cell.y - tip.height};
    // A negative y means that the tip is higher than the room above the cell. It then goes to the
    // top of the stage, right of the cell if its full width fits there, else left of it.
    if (above.y >= 0) return above;
    const bool isRoomRight = about.cell.right() + tip.width <= stage.width;
    return {isRoomRight ? about.cell.right() : std::max(0.0, about.cell.x - tip.width), 0};
}

}  // namespace

ItemTipFrame::ItemTipFrame() : Layout(TIP_WIDTH, LEAST_HEIGHT) {
    const auto text = [](f64 size, Colour colour) {
        return part<TextLabel>().set(&Label::setFontSize, size).set(&Label::setColour, colour);
    };
    const auto headline = [&](f64 size, Colour colour) {
        return text(size, colour).set(&Label::setOutline, Tone::DARK, 2.5).set(&Label::setShrinking, true);
    };
    constexpr f64 SHADOW = -30;
    // The picture is anchored 30 outside all four edges, so its shadow lies around the frame and
    // it follows when setHeight changes the frame later.
    build({
        part<C2DBitmapImage>(ui("bag/tip.png"))
            .anchored({.left = SHADOW, .right = SHADOW, .top = SHADOW, .bottom = SHADOW}),
        part<BagItemFrame>().as(NAMED(frmItem)).at(18, 14).scaled(0.62),
        headline(38, 0xffffff).as(NAMED(lblItemName)).at(142, 22).sized(300, 48),
        headline(34, Tone::GOLD).as(NAMED(lblPower)).at(142, 70).sized(300, 44),
        text(32, TITLE_COLOUR)
            .as(NAMED(txtAwardDesc))
            .at(30, CONTENT_TOP + 16)
            .wide(400)
            .set(&Label::setBold, false)
            .set(&Label::setWrapping, true)
            .set(&Label::setLineGap, 4),
    });
}

ItemTipWindow::ItemTipWindow(const ItemTipStruct& about) : m_struct(about) {
    setTouch(Touch::NONE);
    const ItemTemplet* item = ItemTempletData::getTemplet(about.itemId);
    if (!item) {
        CLog::log(fmt::format("无效的物品模板id：{}", about.itemId), "ItemTipWindow");
        // The frame isn't added yet, so an unknown id leaves the window empty. onOpen still works,
        // as the frame exists from the start.
        return;
    }
    m_isCharEquip = item->nType == ITEM_TYPE::ITEM_T_CHAR_EQUIP;
    add(m_frmItemTip);
    m_proxyItem.setItem(about.itemId);
    m_frmItemTip->lblItemName->setText(about.upLevel > 0 ? fmt::format("{}+{}", item->szName, about.upLevel)
                                                         : item->szName);
    m_frmItemTip->lblItemName->setColour(ItemTool::getQualityColor(item->iQuality));
    if (m_isCharEquip)
        showCharEquip();
    else
        showDescription(*item);
}

// The text starts at 134 + 16 = 150 and wraps, so its height is read only after the text is set. A
// text 100 high gives 150 + 100 + 24 = 274; up to 26 the least height of 200 holds.
void ItemTipWindow::showDescription(const ItemTemplet& item) {
    constexpr f64 BELOW_TEXT = 24;
    const auto& text = m_frmItemTip->txtAwardDesc;
    text->setText(item.szDesc);
    m_frmItemTip->setHeight(std::max(LEAST_HEIGHT, text->y() + text->height() + BELOW_TEXT));
}

void ItemTipWindow::showCharEquip() {
    const u32 power = EquipTool::getCharEquipPower(m_struct.itemId, m_struct.upLevel);
    m_frmItemTip->lblPower->setText(GameText::TIP_262 + fmt::to_string(power));

    // The cursor must be set before the first line. The title skips one line and stands at 170,
    // two attributes follow at 206 and 242, and the cursor ends at 278, which makes the tip 278 +
    // 36 = 314 high.
    m_beginY = CONTENT_TOP;
    addTitle(GameText::CONTROL_TEXT5);
    if (const CharEquipTemplet* equip = CharEquipData::getTemplet(m_struct.itemId)) {
        for (const auto& [attribute, value] : equip->baseAttributes())
            addAttribute(fmt::format("{}+{}", EquipTool::getAttrDesc(attribute), value), 0xa4ebfb);
        const f64 enhanced = EquipTool::getCharEquipEnhanceValue(static_cast<i32>(m_struct.upLevel),
                                                                 static_cast<i32>(equip->nStthVal));
        // Without a bonus its heading is left out, too, so no title stands above nothing.
        if (enhanced > 0) {
            addTitle(GameText::CONTROL_TEXT8);
            addAttribute(fmt::format("{}+{:.1f}%", EquipTool::getAttrDesc(equip->nStthAttr), enhanced),
                         0x22f17d);
        }
    }
    m_frmItemTip->setHeight(m_beginY + LABEL_HEIGHT);
}

void ItemTipWindow::addTitle(const std::string& text) {
    // The blank line before a title sets the groups apart; addLine then moves the cursor past the
    // title itself.
    m_beginY += LABEL_HEIGHT;
    addLine(BASIC_BEGIN_POS_X, text, TITLE_COLOUR);
}

void ItemTipWindow::addAttribute(const std::string& text, Colour colour) {
    addLine(ATTR_BEGIN_POS_X, text, colour);
}

void ItemTipWindow::addLine(f64 x, const std::string& text, Colour colour) {
    constexpr f64 RIGHT_MARGIN = 20;
    const auto line = std::make_shared<TextLabel>(text);
    line->setFontSize(32);
    line->setColour(colour);
    line->setShrinking(true);
    line->setPosition(x, m_beginY);
    // The width is what remains up to the right margin: 460 - 30 - 20 = 410 for a title, 370 for
    // an attribute. Longer text shrinks instead of leaving the tip.
    line->setSize(TIP_WIDTH - x - RIGHT_MARGIN, LABEL_HEIGHT);
    m_frmItemTip->add(line);
    m_beginY += LABEL_HEIGHT;
}

void ItemTipWindow::onOpen() {
    const f64 scale = Define::scale, height = m_frmItemTip->height();
    const Point place = placeOf({TIP_WIDTH * scale, height * scale}, {stage()->width(), stage()->height()},
                                m_struct, m_isCharEquip);
    // Scale and position come before toLocal, because the finger's place within the window depends
    // on both.
    setScale(scale);
    setPosition(place.x, place.y);

    // It grows out of the edge at the finger.
    const Point finger = toLocal(m_struct.finger);
    const Point root{std::clamp(finger.x, 0.0, TIP_WIDTH), std::clamp(finger.y, 0.0, height)};
    // Pivot and position get the same point, so at full size the frame lies exactly over the
    // window's origin, and while it grows this point stays still.
    m_frmItemTip->setPivot(root);
    m_frmItemTip->setPosition(root.x, root.y);
    m_growing = play(change(0.95, 1, 0.1, [frame = m_frmItemTip.get()](f64 size) { frame->setScale(size); }));
}

}  // namespace kv
