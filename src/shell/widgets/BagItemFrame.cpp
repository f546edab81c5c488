/*
 * Draws a cell whose ground and border change with the quality, and drives it through a proxy that
 * also handles its touches. Items come in through setItem() and other rewards through
 * showReward(); both use showPicture() and setQuality(). m_itemId decides whether a press has
 * anything to tell, and m_isTipOpen whether this cell has a tip window to close. The handlers
 * capture the proxy, so release() has to end them before it goes, which the destructor sees to.
 */
#include "shell/widgets/BagItemFrame.h"

#include <fmt/format.h>

#include "core/CLog.h"
#include "core/CWindowManager.h"
#include "core/ResPath.h"
#include "player/CurrencyTool.h"
#include "player/ItemStructs.h"
#include "player/ItemTool.h"
#include "player/tables/ItemTables.h"
#include "theme/TextLine.h"

namespace kv {

namespace {

constexpr f64 SIZE = 168;
/// Pictures of items leave room for the border; coins and the like fill theirs.
constexpr f64 ITEM_MARGIN = 6, REWARD_MARGIN = 22;
constexpr i32 PLAIN = 0, PURPLE = 4;

// Only 2 to 5 have a colour; 0, 1 and any number outside the range fall back to NORMAL.
const char* stateOf(i32 quality) {
    switch (quality) {
        case 2: return "GREEN";
        case 3: return "BLUE";
        case 4: return "PURPLE";
        case 5: return "ORANGE";
        default: return "NORMAL";
    }
}

/// A picture that has one file for each quality.
auto colouredPart(const std::string& file) {
    // The files count from 0, one behind the coloured qualities: 4 is PURPLE in stateOf() and
    // takes itemBorder3.png.
    const auto path = [&](int number) { return ui(fmt::format("bag/{}{}.png", file, number)); };
    return part<C2DBitmapImage>().varies(
        &Picture::setSource, path(0),
        {{"GREEN", path(1)}, {"BLUE", path(2)}, {"PURPLE", path(3)}, {"ORANGE", path(4)}});
}

}  // namespace

BagItemFrame::BagItemFrame() : Layout(SIZE, SIZE) {
    setTouch(Touch::SELF);
    build({
        colouredPart("itemGround"),
        part<C2DImage>().as(NAMED(imgItem)),
        colouredPart("itemBorder").as(NAMED(imgBorder)),
        textLine<NumLabel>({13, 110, 142, 58}, 46, 0xffffff)
            .as(NAMED(lblUpLevel))
            .set(&Label::setAlign, TextAlign::RIGHT)
            .set(&Label::setOutline, Tone::DARK, 4.6),
    });
    setStates({"NORMAL", "GREEN", "BLUE", "PURPLE", "ORANGE"});
}

BagItemFrameProxy::BagItemFrameProxy(std::shared_ptr<BagItemFrame> frmItem, bool isTapShowInfo)
    : m_frmItem(std::move(frmItem)) {
    showPicture("", ITEM_MARGIN);
    setQuality(PLAIN);
    // Must come after setQuality(), which turns the border on; a cell that is still empty shows
    // none.
    m_frmItem->imgBorder->setVisible(false);
    m_frmItem->lblUpLevel->setVisible(false);
    if (isTapShowInfo) m_touches += m_frmItem->on(EventType::PRESS, [this](Event& event) { openTip(event); });
    // Bound even without tips, as closeTip() does nothing unless one is open. The removal is an
    // end, too, or a cell taken away under the finger would leave its tip behind.
    for (const EventType end : {EventType::RELEASE, EventType::ROLL_OUT, EventType::REMOVED_FROM_STAGE})
        m_touches += m_frmItem->on(end, [this] { closeTip(); });
    m_touches += m_frmItem->on(EventType::TAP, [this] { itemClick.send(); });
}

void BagItemFrameProxy::release() {
    m_touches.endAll();
    closeTip();
}

void BagItemFrameProxy::setItem(u32 itemId, u32 upLevel) {
    const ItemTemplet* item = ItemTempletData::getTemplet(itemId);
    // Leaves before the first field changes, so that picture, id and level go on belonging
    // together.
    if (!item) return CLog::log(fmt::format("无效的物品模板ID:{}", itemId), "BagItemFrameProxy");
    m_itemId = itemId;
    m_upLevel = upLevel;
    showPicture(ItemTool::getItemIcon(itemId), ITEM_MARGIN);
    setQuality(item->iQuality);
    m_frmItem->lblUpLevel->setText(fmt::format("+{}", upLevel));
    m_frmItem->lblUpLevel->setVisible(upLevel > 0);
    setVisible(true);
}

void BagItemFrameProxy::setCurrency(i32 coinType) {
    showReward(CurrencyTool::getCoinTypeImagePath(coinType), PURPLE);
}
void BagItemFrameProxy::setThew() {
    showReward(ResPath::IMG_THEW, PLAIN);
}
void BagItemFrameProxy::setExp() {
    showReward(ResPath::IMG_EXP, PLAIN);
}

void BagItemFrameProxy::setQuality(i32 quality) {
    m_frmItem->setState(stateOf(quality));
    m_frmItem->imgBorder->setVisible(true);
    m_frmItem->lblUpLevel->setColour(ItemTool::getQualityColor(quality));
}

void BagItemFrameProxy::showPicture(const std::string& path, f64 margin) {
    // With a margin of 6 an item gets 168 - 12 = 156 a side; with 22 a reward gets 124.
    m_frmItem->imgItem->setPosition(margin, margin);
    m_frmItem->imgItem->setSize(SIZE - 2 * margin, SIZE - 2 * margin);
    m_frmItem->imgItem->setSource(path);
}

void BagItemFrameProxy::showReward(const std::string& picture, i32 quality) {
    // Without this a press on a coin would open the tip of the item shown before.
    m_itemId = m_upLevel = 0;
    showPicture(picture, REWARD_MARGIN);
    setQuality(quality);
    m_frmItem->lblUpLevel->setVisible(false);
}

void BagItemFrameProxy::openTip(const Event& press) {
    if (m_itemId == 0) return;
    const Rect cell = m_frmItem->stageMatrix().bounds({0, 0, SIZE, SIZE});
    m_isTipOpen = true;
    CWindowManager::getInstance().openWindow(WindowId::ITEM_TIP_WINDOW,
                                             ItemTipStruct{m_itemId, m_upLevel, cell, press.position});
}

void BagItemFrameProxy::closeTip() {
    // The window id is the same for all cells, so a cell closes the tip only if it opened one
    // itself. The flag is cleared as it is read, so a second end, such as a removal after the
    // release, does nothing.
    if (std::exchange(m_isTipOpen, false))
        CWindowManager::getInstance().closeWindow(WindowId::ITEM_TIP_WINDOW);
}

}  // namespace kv
