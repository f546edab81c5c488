/*
 * Shows the better pieces handed to it and puts them on at a tap. The constructor makes an icon
 * for each item and lets the icons land one after another. putOn() then goes through the same
 * m_items, asks for one swap per piece, and closes the window.
 */
#include "commander/UpdateCharEquipView.h"

#include "core/GameText.h"
#include "core/ResPath.h"
#include "platform/motion/SmallMotions.h"
#include "player/ItemTool.h"
#include "player/PendingAnswer.h"
#include "player/tables/ItemTables.h"
#include "protocol/EconomyCodes.h"
#include "theme/DialogBackground.h"

namespace kv {

UpdateCharEquipFrame::UpdateCharEquipFrame() : Layout(1620, 600) {
    // These lines are centred on x 625, which is 60 + 1130 / 2. The row of icons meets them there:
    // half of 1620, less 185.
    const auto line = [](const std::string& text, f64 y, f64 size, Colour colour) {
        return part<TextLabel>(text)
            .at(60, y)
            .sized(1130, size * 1.3)
            .set(&Label::setFontSize, size)
            .set(&Label::setColour, colour)
            .set(&Label::setAlign, TextAlign::CENTRE)
            .set(&Label::setShrinking, true);
    };
    build({
        part<DialogBackground>(BlueEdgeBlackContent),
        part<C2DImage>(ui("public/frame_fill.png"))
            .anchored({.left = -3, .right = -3, .top = -3, .bottom = -3}),
        part<C2DImage>(ResPath::IMG_CHAR_AVATAR_PATH + "screw.png").at(1151, -38).sized(461, 633),
        part<DialogTitle>(GameText::BETTER_EQUIP_TITLE),
        line(GameText::BETTER_EQUIP_TEXT, 74, 38, FontDefine::FONT_COLOR_WHITE),
        part<C2DImage>(ui("char/better_counter.png")).at(60, 88),
        part<Row>(22.0)
            .as(NAMED(grpEquip))
            .anchored({.top = 156, .centreX = -185})
            .high(168)
            .touch(Touch::CHILDREN),
        line(GameText::BETTER_EQUIP_HINT, 394, 28, Tone::QUIET),
        part<C2DButton>(Btn_2_3, GameText::BETTER_EQUIP_DO).as(NAMED(btnEquip)).at(456, 446).scaled(0.8),
    });
}

UpdateCharEquipView::UpdateCharEquipView(const ItemList& items) : m_items(items) {
    constexpr f64 ONE_AFTER_ANOTHER = 0.08;
    showInMiddle(m_frame);
    for (const ItemPtr& item : m_items) {
        const auto icon = std::make_shared<BagItemFrame>();
        m_frame->grpEquip->add(icon);
        // The delay counts the icons made so far, so this has to come before emplace_back(): the
        // first starts at 0, the third at 0.16.
        land(icon, 1.3, ONE_AFTER_ANOTHER * f64(m_icons.size()));
        m_icons.emplace_back(icon).setItem(item->m_templateId);
    }
    keep(m_frame->btnEquip->on(EventType::TAP, [this] { putOn(); }));
}

void UpdateCharEquipView::putOn() {
    for (const ItemPtr& item : m_items) {
        const ItemTemplet* row = ItemTempletData::getTemplet(item->m_templateId);
        // Looked up by the item's uuid at the tap, because its place may have changed since the
        // window opened. A piece with a negative slot or no table row is skipped, and the loop
        // goes on with the next.
        const i32 slot = ItemTool::getSlot(CONTAINER_TYPE::CT_EQUIP, item->m_itemUuid);
        if (!row || slot < 0) continue;
        sendAndWait(RequestSwapItem{.m_contType = CONTAINER_TYPE::CT_EQUIP,
                                    .m_iOriginSlot = slot,
                                    .m_iDestSlot = row->iReuseA,
                                    .m_count = 1},
                    {MSG_ITEM_SWAP_OK});
    }
    closeSelf();
}

}  // namespace kv
