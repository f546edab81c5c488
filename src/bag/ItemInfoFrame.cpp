/*
 * Builds the panel about one item and fills it from the item and equipment tables. The frame's
 * constructor lays out the parts and hands the named ones to its members; the proxy then writes
 * into those members. A successful setItem() sets texts, colour and visibility together, so one
 * panel can show one item after another. The count comes from the caller and isn't looked up here.
 */
#include "bag/ItemInfoFrame.h"

#include "core/GameText.h"
#include "player/EquipTool.h"
#include "player/tables/EquipTables.h"
#include "player/tables/ItemTables.h"
#include "protocol/EconomyCodes.h"

namespace kv {

namespace {

constexpr Colour OWNED = 0x4eb1e8, MISSING = 0xff0000;

auto caption(const std::string& text) {
    return part<TextLabel>(text).set(&Label::setFontSize, 28).set(&Label::setColour, Tone::QUIET);
}

/// "生命+40", a line for each attribute that the equipment raises.
std::string bonusesOf(u32 itemId) {
    std::string lines;
    // An item without an equipment row gives an empty text. The line break goes before each bonus
    // but the first, so that two bonuses make two lines with no empty one at the end.
    if (const EquipTemplet* equip = EquipData::getTemplet(itemId))
        for (const auto& [name, value] : EquipTool::getBonuses(*equip))
            lines += fmt::format("{}{}+{}", lines.empty() ? "" : "\n", name, value);
    return lines;
}

}  // namespace

ItemInfoFrame::ItemInfoFrame() : Layout(600, 600) {
    build({
        part<C2DImage>(ui("bag/item_ground.png")),
        part<BagItemFrame>().as(NAMED(frmBagItem)).at(14, 45),
        part<TextLabel>()
            .as(NAMED(lblName))
            .at(208, 68)
            .sized(372, 64)
            .set(&Label::setFontSize, 50)
            .set(&Label::setColour, FontDefine::FONT_COLOR_WHITE)
            .set(&Label::setOutline, Tone::DARK, 3)
            .set(&Label::setShrinking, true),
        part<TextLabel>().as(NAMED(lblNum)).at(208, 140).sized(372, 48).set(&Label::setShrinking, true),
        caption(GameText::BAG_DESCRIPTION).at(0, 236),
        part<ReadingText>().as(NAMED(txtDesc1)).at(0, 277).sized(600, 96).set(&ReadingText::setFontSize, 34),
        part<C2DBitmapImage>(ui("public/inset.png")).as(NAMED(imgDesc2Bg)).at(0, 382).sized(600, 218),
        caption(GameText::BAG_BONUSES).as(NAMED(lblDesc2Title)).at(28, 394),
        part<ReadingText>()
            .as(NAMED(txtDesc2))
            .at(28, 436)
            .sized(544, 152)
            .set(&ReadingText::setFontSize, 36)
            .set(&ReadingText::setColour, 0x22f17d),
    });
}

// `m_frmInfo` has to stay declared before `m_proxyBagItem`: members are initialised in that order,
// and the second reads the frame through the first, as the parameter has been moved from by then.
ItemInfoFrameProxy::ItemInfoFrameProxy(std::shared_ptr<ItemInfoFrame> frame)
    : m_frmInfo(std::move(frame)), m_proxyBagItem(m_frmInfo->frmBagItem) {}

void ItemInfoFrameProxy::setItem(u32 itemId, i32 count) {
    m_proxyBagItem.setItem(itemId);
    const ItemTemplet* item = ItemTempletData::getTemplet(itemId);
    if (!item) return;
    m_frmInfo->lblName->setText(item->szName);
    m_frmInfo->lblNum->setText(fill(GameText::UI_TEXT_13, {{GameText::WILDCARD_NUM_1, count}}));
    // A count of 1 or more gets the blue, 0 the red.
    m_frmInfo->lblNum->setColour(count > 0 ? OWNED : MISSING);
    m_frmInfo->txtDesc1->setText(item->szDesc);

    const bool isEquipment = item->nType == ITEM_TYPE::ITEM_T_EQUIP;
    // The text itself is never hidden, only the inset and the title are. It has to be emptied, or
    // the bonuses of the last equipment would remain under another kind of item.
    m_frmInfo->txtDesc2->setText(isEquipment ? bonusesOf(itemId) : "");
    m_frmInfo->imgDesc2Bg->setVisible(isEquipment);
    m_frmInfo->lblDesc2Title->setVisible(isEquipment);
}

}  // namespace kv
