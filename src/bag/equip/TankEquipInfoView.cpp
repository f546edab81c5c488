/*
 * Shows one piece of equipment for one slot of a tank, with a single button whose meaning depends
 * on the situation. refreshDisplay() works out the situation from bag, tank and tables, and
 * offer() stores the matching action for the button to run. It runs at the start and after each
 * bag change, so the button follows what the player gets while the window is open. The way to the
 * parts opens as a second panel beside the first, and closing it brings the first back to the
 * middle.
 */
#include "bag/equip/TankEquipInfoView.h"

#include "bag/BagChanges.h"
#include "core/GUITools.h"
#include "core/GameDefine.h"
#include "core/GameText.h"
#include "core/Tip.h"
#include "platform/motion/Motion.h"
#include "player/ItemTool.h"
#include "player/PendingAnswer.h"
#include "player/TankInstanceModel.h"
#include "player/TankInstanceTool.h"
#include "player/tables/EquipTables.h"
#include "player/tables/ItemTables.h"
#include "protocol/TankMessages.h"
#include "theme/DialogBackground.h"

namespace kv {

namespace {

constexpr Colour WHITE = 0xffffff, RED = 0xff6b52;
/// Between the middles of the window and of its second panel, half of it; and how much higher that one
/// stands.
constexpr f64 ASIDE = 684 / 2.0 + 32, HIGHER = 45;

}  // namespace

EquipInfoFrame::EquipInfoFrame() : Layout(684, 800) {
    build({
        part<C2DImage>(ui("public/dialog.png")).sized(684, 800),
        part<ItemInfoFrame>().as(NAMED(frmItemInfo)).at(42, 44),
        part<TextLabel>()
            .as(NAMED(lblTip))
            .at(42, 660)
            .sized(300, 96)
            .set(&Label::setFontSize, 32)
            .set(&Label::setOutline, Tone::DARK, 2)
            .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE)
            .set(&Label::setWrapping, true)
            .set(&Label::setShrinking, true),
        part<C2DButton>(Btn_2_2)
            .as(NAMED(btnFunction))
            .at(360, 658)
            .with({
                part<ButtonLabel1>("").as(NAMED(lblButtonTip)),
            }),
        part<C2DButton>(BtnClose).as(NAMED(btnClose)).anchored(CLOSE_CORNER),
    });
}

TankEquipInfoView::TankEquipInfoView(const TankEquipInfoStruct& about)
    : CModalWindow(false), m_infoStruct(about) {
    showInMiddle(m_frmEquipInfo);
    keep(m_frmEquipInfo->btnClose->on(EventType::TAP, [this] { closeSelf(); }));
    keep(m_frmEquipInfo->btnFunction->on(EventType::TAP, [this] {
        // Runs a copy. The action can lead to a bag change, and offer() would then replace the
        // stored function while it is still running. Before the first offer there is nothing
        // stored, and a tap does nothing.
        if (const auto action = m_funcHandle) action();
    }));
    m_bag = onBagChange([this] { refreshDisplay(); });
    refreshDisplay();
}

void TankEquipInfoView::release() {
    closeEquipChannel();
    CModalWindow::release();
}

void TankEquipInfoView::refreshDisplay() {
    // The item part is filled before the check below, so it appears even when the tank or the
    // equipment row can't be found; tip and button then stay as they were.
    const u32 owned = ItemTool::getItemNum(m_infoStruct.equipId);
    m_proxyItemInfo.setItem(m_infoStruct.equipId, static_cast<i32>(owned));
    const EquipTemplet* equip = EquipData::getTemplet(m_infoStruct.equipId);
    const TankPtr tank = TankInstanceModel::getInstance().getTank(m_infoStruct.tankUuid);
    if (!equip || !tank) return;

    const auto withLevel = [equip](const std::string& text) {
        return fill(text, {{GameText::WILDCARD_NUM_1, equip->nLimit}});
    };
    const bool isLevelEnough = tank->m_level >= equip->nLimit;
    // The order matters. A worn piece comes first, since further copies in the bag would otherwise
    // offer it again. Next come the two cases with a piece in the bag, and last the one without.
    // With a limit of 12 and a piece in the bag, a tank of level 12 can put it on, while at level
    // 11 the tip is red and a tap only tells the player why.
    if (TankInstanceTool::isWorn(*tank, m_infoStruct.equipSlot))
        offer("", WHITE, GameText::UI_TEXT_84, [this] { closeSelf(); });
    else if (owned > 0 && isLevelEnough)
        offer(GameText::UI_TEXT_15, WHITE, GameText::UI_TEXT_16, [this] { putOn(); });
    else if (owned > 0)
        offer(withLevel(GameText::UI_TEXT_17), RED, GameText::UI_TEXT_16,
              [text = withLevel(GameText::UI_TEXT_20)] { tellPlayer(text); });
    else
        offer(withLevel(GameText::UI_TEXT_17), isLevelEnough ? WHITE : RED,
              ConvertData::canConvert(m_infoStruct.equipId) ? GameText::UI_TEXT_18 : GameText::UI_TEXT_19,
              [this] { showEquipChannel(); });
}

void TankEquipInfoView::offer(const std::string& advice, Colour colour, const std::string& caption,
                              std::function<void()> action) {
    // Tip, colour, caption and action change together, so that the button never says one thing and
    // does another.
    m_frmEquipInfo->lblTip->setText(advice);
    m_frmEquipInfo->lblTip->setColour(colour);
    m_frmEquipInfo->lblButtonTip->setText(caption);
    m_funcHandle = std::move(action);
}

void TankEquipInfoView::putOn() {
    // Success and failure are both named as answers, so a refusal ends the wait too. The result
    // isn't looked at: the window closes either way.
    sendAndWait(RequestTankEquipItem{.m_tankUuid = m_infoStruct.tankUuid,
                                     .m_tankSlot = static_cast<i32>(m_infoStruct.equipSlot)},
                {MSG_UPDATE_TANK_INSTANCE, MSG_NOTIFY_TANK_OP_FAIL});
    closeSelf();
}

void TankEquipInfoView::showEquipChannel() {
    // One panel at a time. The button is also switched off until closeEquipChannel() turns it on
    // again.
    if (m_viewEquipChannel) return;
    m_viewEquipChannel = std::make_shared<EquipChannelView>(m_infoStruct.equipId);
    m_channelClosing = m_viewEquipChannel->windowClose.listen([this] { closeEquipChannel(); });
    m_frmEquipInfo->btnFunction->setEnabled(false);

    // It comes out from behind the window, which moves aside.
    const f64 middle = m_frmEquipInfo->x();
    m_viewEquipChannel->setPosition(middle, m_frmEquipInfo->y() - HIGHER);
    // Put in at the window's own index, the panel gets the place just before it and is drawn
    // underneath.
    addAt(m_viewEquipChannel, *indexOf(m_frmEquipInfo.get()));
    // Both start from the same x and move 374 apart in opposite directions. Their middles end 748
    // from each other, which leaves a gap of 64 between two panels 684 wide.
    m_sliding = play(together(
        {moveToX(m_frmEquipInfo, middle - ASIDE, 0.2), moveToX(m_viewEquipChannel, middle + ASIDE, 0.2)}));
}

void TankEquipInfoView::closeEquipChannel() {
    // Nothing to do without a panel, so release() can call this at any time.
    if (!m_viewEquipChannel) return;
    m_channelClosing.end();
    // The member is emptied before the panel is released, so a call that comes in meanwhile finds
    // none and returns.
    GUITools::releaseChild(std::exchange(m_viewEquipChannel, nullptr));
    m_frmEquipInfo->btnFunction->setEnabled(true);
    // The target is worked out from the widths, not from where the window is now, so it also ends
    // in the middle when closed halfway through the slide.
    m_sliding = play(moveToX(m_frmEquipInfo, (GameDefine::GAME_WIDTH - m_frmEquipInfo->width()) / 2, 0.2));
}

}  // namespace kv
