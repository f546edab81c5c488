/*
 * Drives two small displays used where equipment costs or changes something. The material part
 * shows owned against needed, and its taps lead either to a way of getting the item or to a quick
 * purchase of what is lacking. The attribute part writes a value before and after a change with
 * the gain between them, as whole numbers or percentages.
 */
#include "commander/MeterialProxy.h"

#include <fmt/format.h>

#include "core/CWindowManager.h"
#include "core/GameText.h"
#include "player/EquipTool.h"
#include "player/ItemStructs.h"
#include "player/ItemTool.h"
#include "player/tables/ItemTables.h"
#include "theme/TextLine.h"

namespace kv {

// ---- a material

MeterialFrame::MeterialFrame() : Layout(191, 160) {
    setTouch(Touch::CHILDREN);
    build({
        part<BagItemFrame>().as(NAMED(frmItem)).scaled(0.7),
        part<NumLabel>()
            .as(NAMED(lblNum))
            .at(-20, 122)
            .sized(158, 38)
            .set(&Label::setFontSize, 32)
            .set(&Label::setAlign, TextAlign::CENTRE)
            .set(&Label::setShrinking, true),
        part<C2DButton>(Btn_buy_meterial).as(NAMED(btnBuy)).at(126, 1).only({"hasItem"}),
        part<TextLabel>(GameText::CONTROL_TEXT150)
            .at(118, 124)
            .sized(80, 34)
            .set(&Label::setFontSize, 28)
            .set(&Label::setColour, FontDefine::FONT_COLOR_WHITE)
            .set(&Label::setAlign, TextAlign::CENTRE)
            .set(&Label::setShrinking, true)
            .only({"hasItem"}),
    });
    setStates({"hasItem", "noItem"});
}

// The item proxy is built from m_frame, since the parameter has been moved from by then. This
// relies on m_frame being declared before m_proxyItem.
MeterialProxy::MeterialProxy(std::shared_ptr<MeterialFrame> frame)
    : m_frame(std::move(frame)), m_proxyItem(m_frame->frmItem) {
    m_taps += m_proxyItem.itemClick.listen([this] { showWays(); });
    m_taps += m_frame->btnBuy->on(EventType::TAP, [this] { buy(); });
}

void MeterialProxy::release() {
    m_taps.endAll();
    m_proxyItem.release();
}

// Remembers item and need for the later taps, then compares with the stock: 3 owned of 5 reads
// "3/5" in TOO_LITTLE, while 5 of 5 counts as ENOUGH.
void MeterialProxy::setItem(u32 itemId, u32 needed) {
    m_itemId = itemId;
    m_needed = needed;
    const u32 owned = ItemTool::getItemNum(itemId);
    m_proxyItem.setItem(itemId);
    m_frame->setState("hasItem");
    m_frame->lblNum->setText(fmt::format("{}/{}", owned, needed));
    m_frame->lblNum->setColour(owned >= needed ? ENOUGH : TOO_LITTLE);
    setVisible(true);
}

void MeterialProxy::setNothing() {
    m_frame->setState("noItem");
    m_frame->lblNum->setText("0/0");
    setVisible(true);
}

// An item that can be converted opens the convert window, which begins with the recipe making it.
// Others open the list of sources, along with the number needed.
void MeterialProxy::showWays() const {
    if (m_itemId == 0) return;
    if (ConvertData::canConvert(m_itemId))
        CWindowManager::getInstance().openWindow(WindowId::METERIAL_CONVERT, m_itemId);
    else
        CWindowManager::getInstance().openWindow(
            WindowId::ITEM_CHANNEL, ItemChannelInitStruct{m_itemId, m_needed, GameText::UI_TEXT_121});
}

// Suggests the shortage: 5 needed and 3 owned gives 2. With enough owned it suggests 1, and
// testing first keeps the unsigned subtraction from wrapping.
void MeterialProxy::buy() const {
    const u32 owned = ItemTool::getItemNum(m_itemId);
    CWindowManager::getInstance().openWindow(
        WindowId::QUICK_BUY_ITEM, BuyMeterialStruct{m_itemId, m_needed > owned ? m_needed - owned : 1});
}

// ---- an attribute

OneChangePropertyFrame::OneChangePropertyFrame() : Layout(776, 38) {
    const auto number = [](f64 x, f64 width, Colour colour) {
        return textLine<NumLabel>({x, 0, width, 38}, 30, colour).set(&Label::setAlign, TextAlign::RIGHT);
    };
    build({
        textLine({0, 0, 370, 38}, 30, 0xffffff).as(NAMED(lblBeforeName)),
        number(380, 120, 0xffffff).as(NAMED(lblBeforeValue)),
        number(510, 120, 0x22f17d).as(NAMED(lblPlus)),
        number(640, 125, 0xffffff).as(NAMED(lblAfterValue)),
    });
}

void OneChangePropertyFrame::setDisplay(u32 attribute, u32 before, u32 after) {
    show(attribute, before, after, [](f64 value) { return fmt::format("{:.0f}", value); });
}
// The values are percentages already: 12.5 is written "12.5%".
void OneChangePropertyFrame::setPercentDisplay(u32 attribute, f64 before, f64 after) {
    show(attribute, before, after, [](f64 value) { return fmt::format("{:.1f}%", value); });
}

// Going from 100 to 150 writes "100", "+50" and "150". From 0 the first number stays blank, and a
// loss shows no gain. The row is present only if one of the values is above 0.
void OneChangePropertyFrame::show(u32 attribute, f64 before, f64 after,
                                  const std::function<std::string(f64)>& write) {
    const std::string name = EquipTool::getAttrDesc(attribute);
    lblBeforeName->setText(name.empty() ? name : name + GameText::COLON);
    lblBeforeValue->setText(before > 0 ? write(before) : "");
    lblPlus->setText(after > before ? "+" + write(after - before) : "");
    lblAfterValue->setText(after > 0 ? write(after) : "");
    setPresent(before > 0 || after > 0);
}

}  // namespace kv
