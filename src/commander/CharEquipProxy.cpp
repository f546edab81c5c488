/*
 * Shows the commander with name, rank badge and power, above a row of six equipment places.
 * Tapping a place stores its index in CharModel, where the improvement benches read which piece to
 * work on. Picture and name are set once at construction, while equipment and power are redrawn
 * whenever their messages arrive. The index of a place is also its position in the equipment
 * container, so the order in which the places are created matters.
 */
#include "commander/CharEquipProxy.h"

#include <fmt/format.h>

#include "core/CWindowManager.h"
#include "core/FontDefine.h"
#include "core/GameText.h"
#include "platform/motion/Clock.h"
#include "platform/motion/Motion.h"
#include "player/CharModel.h"
#include "player/CharTool.h"
#include "protocol/EconomyCodes.h"

namespace kv {

namespace {

constexpr f64 GRID = 134;
constexpr f64 ICON_SCALE = 0.7;
constexpr Node::Pose PRESSED{.growth = 0.86, .isPressed = true};

}  // namespace

// ---- one place

CharEquipGridFrame::CharEquipGridFrame() : Layout(GRID, GRID) {
    // As the pivot, this point lands on the middle of the place, and both the fixed scale and the
    // shrinking on a press work around it. Scaled by 0.7, the 84 units on each side become 58.8,
    // so the icon spans 8.2 to 125.8 of the 134.
    constexpr Point ICON_MIDDLE{84, 84};
    build({
        part<C2DImage>(ui("public/inset.png")).filling(),
        part<TextLabel>()
            .as(NAMED(lblTitle))
            .at(8, 0)
            .sized(GRID - 16, GRID)
            .set(&Label::setFontSize, 32)
            .set(&Label::setColour, Tone::QUIET)
            .set(&Label::setAlign, TextAlign::CENTRE)
            .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE)
            .set(&Label::setWrapping, true)
            .set(&Label::setShrinking, true),
        part<BagItemFrame>()
            .as(NAMED(frmEquip))
            .at(GRID / 2, GRID / 2)
            .set(&Node::setPivot, ICON_MIDDLE)
            .scaled(ICON_SCALE),
    });
}

CharEquipGridProxy::CharEquipGridProxy(std::shared_ptr<CharEquipGridFrame> frame, const std::string& partName,
                                       i32 index)
    : m_frame(std::move(frame)), m_proxyItem(m_frame->frmEquip) {
    m_frame->lblTitle->setText(partName);
    const auto icon = m_frame->frmEquip;
    // Captures a plain pointer so that the handler does not keep the icon alive. It stays valid
    // because m_frame holds the icon, and release() ends the subscription.
    m_subscriptions += icon->on(EventType::PRESS, [raw = icon.get()] { raw->setPose(PRESSED); });
    // Rolling out counts as an end too; otherwise a finger that slides off before lifting could
    // leave the icon shrunk.
    for (const EventType end : {EventType::RELEASE, EventType::ROLL_OUT})
        m_subscriptions += icon->on(end, [raw = icon.get()] { raw->setPose({}); });
    // Captures the index and not this, so the handler does not depend on where the proxy object
    // lies.
    m_subscriptions +=
        m_proxyItem.itemClick.listen([index] { CharModel::getInstance().selectCharEquipIndex = index; });
}

void CharEquipGridProxy::release() {
    m_subscriptions.endAll();
    m_proxyItem.release();
}

// An empty place shows the name of its part instead of an icon. The icon is then merely hidden and
// keeps its former item until a new one is set.
void CharEquipGridProxy::setItem(const ItemPtr& item) {
    m_frame->lblTitle->setVisible(!item);
    m_proxyItem.setVisible(item != nullptr);
    if (item) m_proxyItem.setItem(item->m_templateId, static_cast<u32>(item->m_upLevel));
}

// ---- the commander

CharEquipListFrame::CharEquipListFrame() : Layout(936, 1080) {
    // A step of 146 leaves gaps of 12 between places 134 wide. The sixth starts at 36 + 146 * 5 =
    // 766 and ends at 900, which leaves the same margin of 36 on the right of the 936.
    const auto place = [](int number) { return part<CharEquipGridFrame>().at(36 + 146 * number, 910); };
    build({
        part<C2DImage>().as(NAMED(imgBigAvatar)).at(206, 82).sized(524, 720),
        part<Box>(Colour(0x06141f, 0.93)).at(-960, 796).sized(3840, 284 + 960),
        part<C2DImage>(ui("public/line1.png")).at(-490, 782).sized(1920, 28),
        part<TextLabel>()
            .as(NAMED(lblCharName))
            .at(40, 826)
            .sized(480, 60)
            .set(&Label::setFontSize, 46)
            .set(&Label::setColour, FontDefine::FONT_COLOR_WHITE)
            .set(&Label::setShrinking, true),
        part<C2DImage>().as(NAMED(imgMil)).at(560, 810).sized(168, 90),
        part<NumLabel_s>()
            .as(NAMED(lblPower))
            .at(732, 820)
            .sized(168, 72)
            .set(&Label::setFontSize, 58)
            .set(&Label::setColour, Tone::GOLD)
            .set(&Label::setOutline, 0x3a1c00, 2)
            .set(&Label::setAlign, TextAlign::RIGHT)
            .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE)
            .set(&Label::setShrinking, true),
        place(0).as(NAMED(frmEquip1)),
        place(1).as(NAMED(frmEquip2)),
        place(2).as(NAMED(frmEquip3)),
        place(3).as(NAMED(frmEquip4)),
        place(4).as(NAMED(frmEquip5)),
        place(5).as(NAMED(frmEquip6)),
    });
}

CharEquipProxy::CharEquipProxy(std::shared_ptr<CharEquipListFrame> frame) : m_frame(std::move(frame)) {
    // The order here ties each frame and its name to a slot of the equipment container; swapping
    // two entries would show pieces under the wrong name.
    const std::pair<std::shared_ptr<CharEquipGridFrame>, const std::string&> PLACES[] = {
        {m_frame->frmEquip1, GameText::UI_TEXT_108}, {m_frame->frmEquip2, GameText::UI_TEXT_109},
        {m_frame->frmEquip3, GameText::UI_TEXT_110}, {m_frame->frmEquip4, GameText::UI_TEXT_111},
        {m_frame->frmEquip5, GameText::UI_TEXT_112}, {m_frame->frmEquip6, GameText::UI_TEXT_113}};
    // The size is read before the new element is added, so the places get the indices 0 to 5.
    for (const auto& [place, name] : PLACES)
        m_arrEquip.emplace_back(place, name, static_cast<i32>(m_arrEquip.size()));
    CharModel& character = CharModel::getInstance();
    m_frame->imgBigAvatar->setSource(CharTool::getCharAvatarSource(character.charAvatarId));
    m_frame->lblCharName->setText(character.charName);
    showEquipment();
    showPower();

    m_subscriptions += character.getMessage(CharEvent::MILEXP_CHANGE, [this] { powerChanged(); });
    m_subscriptions += PackageItemModel::getInstance().getMessage(PackageItemEvent::EQUIP_UPDATE,
                                                                  [this] { showEquipment(); });
    openPowerInfoByBadge();
}

// Also drops a movie check that is still waiting, so that none starts after this panel has been
// released.
void CharEquipProxy::release() {
    m_movieCheck.end();
    m_subscriptions.endAll();
    for (CharEquipGridProxy& place : m_arrEquip)
        place.release();
}

// Goes through all places, since the message handler isn't told which one changed; emptied slots
// return to their name this way.
void CharEquipProxy::showEquipment() {
    for (std::size_t i = 0; i < m_arrEquip.size(); ++i)
        m_arrEquip[i].setItem(
            PackageItemModel::getInstance().getItem(CONTAINER_TYPE::CT_EQUIP, static_cast<i32>(i)));
}

void CharEquipProxy::showPower() {
    m_frame->imgMil->setSource(CharTool::getMilRankImagePath(CharTool::getSelfMilRank()));
    m_frame->lblPower->setText(fmt::to_string(i32(CharModel::getInstance().milExp)));
}

void CharEquipProxy::powerChanged() {
    showPower();
    // The power from before is only stored once all have heard of the new one.
    m_movieCheck = clock().after(1, [] { CharTool::checkIsNeedShowMilExpMovie(); });
}

// The badge glows while pressed and opens the power window on a tap. Each handler stops its event,
// so that a touch on the badge isn't also taken as one on what contains it.
void CharEquipProxy::openPowerInfoByBadge() {
    const auto badge = m_frame->imgMil;
    m_subscriptions += badge->on(EventType::PRESS, [raw = badge.get()](Event& event) {
        event.stop();
        raw->setFilters({FilterDefine::getButtonGlowFilter()});
    });
    for (const EventType end : {EventType::RELEASE, EventType::ROLL_OUT})
        m_subscriptions += badge->on(end, [raw = badge.get()](Event& event) {
            event.stop();
            raw->setFilters({});
        });
    m_subscriptions += badge->on(EventType::TAP, [](Event& event) {
        event.stop();
        CWindowManager::getInstance().openWindow(WindowId::CHAR_POWER_INFO);
    });
}

}  // namespace kv
