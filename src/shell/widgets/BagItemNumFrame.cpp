/*
 * Adds a count and an equipment mark to an item cell, and lets a resting finger click repeatedly.
 * The proxy leaves picture, colours and tip to an inner BagItemFrameProxy and keeps the id and the
 * count itself. press() starts m_repeat if the options ask for it, clickAgain() sends itemClick
 * each time, and letGo() or a count that has run out ends it. The count changes only through the
 * setters, so the owner has to lower it after a click.
 */
#include "shell/widgets/BagItemNumFrame.h"

#include <fmt/format.h>

#include "platform/motion/Clock.h"
#include "player/TankInstanceTool.h"

namespace kv {

namespace {
constexpr f64 CELL_WIDTH = 168, CELL_HEIGHT = 208, CELL_HEIGHT_UP = 168;
// Half of the cell's 168. The same point is the cell's place and its pivot, so that it shrinks
// towards its middle when pressed.
constexpr Point ITEM_MIDDLE{84, 84};
}  // namespace

BagItemNumFrame::BagItemNumFrame(const std::string& state) : Layout(CELL_WIDTH, CELL_HEIGHT) {
    auto item = part<BagItemFrame>()
                    .as(NAMED(frmItem))
                    .at(ITEM_MIDDLE.x, ITEM_MIDDLE.y)
                    .set(&Node::setPivot, ITEM_MIDDLE);
    // Sets the height of the whole frame, not of the cell: with UP the count ends at 110 + 58 =
    // 168, the lower edge of the cell, and no strip below is needed.
    item.rules().push_back(
        [this](const std::string& now) { setHeight(now == UP ? CELL_HEIGHT_UP : CELL_HEIGHT); });
    build({
        item,
        part<ButtonNumLabel1>()
            .as(NAMED(lblNum))
            .touch(Touch::NONE)
            .set(&Label::setFontSize, 46)
            .set(&Label::setShrinking, true)
            .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE)
            .set(&Label::setOutline, Tone::DARK, 4.6)
            .varies(&Label::setAlign, TextAlign::CENTRE, {{UP, TextAlign::RIGHT}})
            .varies(&Node::setX, 0.0, {{UP, 13.0}})
            .varies(&Node::setY, 160.0, {{UP, 110.0}})
            .high(58)
            .varies(&Node::setWidth, 168.0, {{UP, 142.0}}),
        part<C2DBitmapImage>(ui("tank/equip1_2.png"))
            .as(NAMED(imgTip))
            .at(120, -6)
            .sized(54, 54)
            .touch(Touch::NONE)
            .set(&Node::setVisible, false),
    });
    setStates({BELOW, UP});
    setState(state);
}

// Stands in for a default argument, which the class can't have: the default member initializers of
// the nested Options can't be used there until the enclosing class is complete.
BagItemNumFrameProxy::BagItemNumFrameProxy(std::shared_ptr<BagItemNumFrame> frmItem)
    : BagItemNumFrameProxy(std::move(frmItem), Options()) {}

// m_proxyItem reads the member m_frmItem, as the parameter has been moved from; m_frmItem must
// therefore stay declared before it.
BagItemNumFrameProxy::BagItemNumFrameProxy(std::shared_ptr<BagItemNumFrame> frmItem, Options options)
    : m_frmItem(std::move(frmItem)),
      m_proxyItem(m_frmItem->frmItem, options.isTapShowInfo),
      m_options(options) {
    m_frmItem->imgTip->setVisible(false);
    m_touches += m_frmItem->on(EventType::PRESS, [this] { press(); });
    for (const EventType end : {EventType::RELEASE, EventType::ROLL_OUT, EventType::REMOVED_FROM_STAGE})
        m_touches += m_frmItem->on(end, [this] { letGo(); });
    m_touches += m_frmItem->on(EventType::TAP, [this] { itemClick.send(m_itemId); });
}

void BagItemNumFrameProxy::release() {
    m_repeat.end();
    m_touches.endAll();
    m_proxyItem.release();
}

void BagItemNumFrameProxy::setItem(u32 itemId, i32 count) {
    m_itemId = itemId;
    showCount(count);
    m_proxyItem.setItem(itemId);
    if (m_options.isShowEquipTip) m_frmItem->imgTip->setVisible(TankInstanceTool::canTankEquip(itemId));
}

void BagItemNumFrameProxy::setCurrency(i32 coinType, i32 count) {
    showCount(count);
    m_proxyItem.setCurrency(coinType);
}
void BagItemNumFrameProxy::setThew(i32 count) {
    showCount(count);
    m_proxyItem.setThew();
}
void BagItemNumFrameProxy::setExp(i32 count) {
    showCount(count);
    m_proxyItem.setExp();
}

void BagItemNumFrameProxy::setItemWithNeedNum(u32 itemId, i32 owned, i32 needed) {
    m_itemId = itemId;
    // clickAgain() goes by what is owned, not by what is needed.
    m_itemNum = owned;
    m_proxyItem.setItem(itemId);
    m_frmItem->lblNum->setText(fmt::format("{}/{}", owned, needed));
    m_frmItem->lblNum->setColour(owned >= needed ? 0xffffff : 0xff0000);
}

void BagItemNumFrameProxy::showCount(i32 count) {
    m_itemNum = count;
    m_frmItem->lblNum->setText(fmt::to_string(count));
}

void BagItemNumFrameProxy::press() {
    constexpr i64 INTERVAL = 200;
    constexpr Node::Pose PRESSED{.growth = 0.9, .isPressed = true};
    // Counted from the next turn on: the press is as old as the last one, which may have taken long.
    if (m_options.enableAutoClick)
        m_repeat = clock().after(0, [this] { m_repeat = clock().every(INTERVAL, [this] { clickAgain(); }); });
    m_frmItem->frmItem->setPose(PRESSED);
}

void BagItemNumFrameProxy::letGo() {
    // m_repeat holds first the delayed start and then the repetition, so this ends whichever of
    // them is due.
    m_repeat.end();
    m_frmItem->frmItem->setPose({});
}

// With a count of 2 that the owner lowers by one at each click, clicks go out at 2, 1 and 0, and
// the third one ends the repetition.
void BagItemNumFrameProxy::clickAgain() {
    // The click after the last one lets the owner say that there is nothing left.
    if (m_itemNum <= 0) m_repeat.end();
    itemClick.send(m_itemId);
}

}  // namespace kv
