/*
 * Puts the expedition map into a window with its controls, the tip about a chest's content and the
 * reset, and shows the rules in a second window. `ExpeditionView` asks the server for the progress
 * as it opens, and the answer arrives by way of the model's messages. The map reports taps on
 * chests ahead, for which the reward is looked up by chest and commander level. A reset also
 * empties the lineup remembered in the model.
 */
#include "arena/expedition/ExpeditionView.h"

#include "arena/SportsFrame.h"
#include "arena/tables/AwardTables.h"
#include "core/CLog.h"
#include "core/CWindowManager.h"
#include "core/GameText.h"
#include "core/MessageBoxes.h"
#include "core/ResPath.h"
#include "core/Send.h"
#include "core/Tip.h"
#include "platform/motion/SmallMotions.h"
#include "player/CharModel.h"
#include "player/PendingAnswer.h"
#include "player/VipTool.h"
#include "player/tables/LevelTables.h"
#include "protocol/EconomyCodes.h"
#include "theme/DialogBackground.h"
#include "theme/Lights.h"
#include "theme/ReadingText.h"
#include "theme/TopBand.h"

namespace kv {

// ---- the window

ExpeditionFrame::ExpeditionFrame() : Layout(1920, 1080) {
    // The tip is built hidden and takes no touches, so the map below it can still be dragged. The
    // two full-size nodes at the edges let touches reach their children alone, for the same
    // reason.
    build({
        part<ExpeditionMapFrame>().as(NAMED(map)),
        windowEdges({part<C2DButton>(ButtonSkin_back).as(NAMED(btnBack))}),
        part<Node>()
            .as(NAMED(frmChestTip))
            .at(590, 18)
            .touch(Touch::NONE)
            .set(&Node::setVisible, false)
            .with({
                part<C2DImage>(ui("public/card.png")).sized(740, 112),
                part<PriceFrame>().as(NAMED(frmGold)).at(36, 24),
                part<PriceFrame>().as(NAMED(frmItem)).at(290, 24),
            }),
        windowEdges({
            part<Node>()
                .sized(1920, 1080)
                .anchored({.right = 0})
                .touch(Touch::CHILDREN)
                .with({
                    signButton("arena/shop.png", GameText::TOWN_SHOP).as(NAMED(btnShop)).at(1480, 4),
                    signButton("arena/rules.png", GameText::ARENA_RULES).as(NAMED(btnRule)).at(1616, 4),
                    part<MainMenuFrame>().as(NAMED(frmMain)).at(1760, 0),
                }),
            part<Node>()
                .sized(1920, 1080)
                .anchored({.right = 0, .bottom = 0})
                .touch(Touch::CHILDREN)
                .with({
                    part<C2DImage>(ui("public/card.png")).at(1236, 934).sized(720, 190),
                    part<TextLabel>()
                        .as(NAMED(lblLeftReset))
                        .at(1272, 982)
                        .sized(300, 48)
                        .set(&Label::setFontSize, 32)
                        .set(&Label::setShrinking, true)
                        .set(&Label::setAlign, TextAlign::RIGHT)
                        .set(&Label::setColour, FontDefine::FONT_COLOR_WHITE),
                    part<C2DButton>(Btn_2_6, GameText::CAMPAIGN_RESET).as(NAMED(btnReset)).at(1590, 954),
                }),
        }),
    });
    // The item part of the tip is the same for all chests and is set once; `showChest` changes
    // just the gold.
    frmItem->imgCoinType->setSource(ResPath::IMG_EXPEDITION_REWARD);
    frmItem->lblPrice->setText(GameText::UI_TEXT_66);
}

ExpeditionView::ExpeditionView() : CModalWindow(false) {
    showInMiddle(m_frame);
    listenToControls();
    // LEFT_RESET_CHANGE is sent only when the number differs, so the text needs this first fill
    // from what the model holds.
    showResets();
    keep(expedition().getMessage(ExpeditionEvent::LEFT_RESET_CHANGE, [this] { showResets(); }));
    // Count and button stay hidden until an info notice has come, as the number held may be out of
    // date. REQUEST_INFO_COMPLETE reveals them, since it also comes when the number is unchanged.
    showReset(false);
    keep(expedition().getMessage(ExpeditionEvent::REQUEST_INFO_COMPLETE, [this] { showReset(true); }));
    // Sent last, when the listeners above are in place for the answer.
    sendAndWait(ReqExpeditionInfo(), {MSG_NOTIFY_EXPEDITION_INFO});
}

void ExpeditionView::release() {
    // The menu proxy was made from a part of `m_frame`, so it is released before the window.
    m_menu.release();
    CModalWindow::release();
}

void ExpeditionView::listenToControls() {
    const auto on = [this](const std::shared_ptr<Node>& control, auto action) {
        keep(control->on(EventType::TAP, std::move(action)));
    };
    // A tap anywhere else on the window puts the tip away. Taps on steps don't get here, because
    // the map stops them.
    on(m_frame, [this] { m_frame->frmChestTip->setVisible(false); });
    on(m_frame->btnBack, [this] { closeSelf(); });
    on(m_frame->btnShop,
       [] { CWindowManager::getInstance().openWindow(WindowId::UI_SHOP, STORE_TYPE::STORE_PVPARENA); });
    on(m_frame->btnRule, [] { CWindowManager::getInstance().openWindow(WindowId::EXPEDITION_RULE); });
    on(m_frame->btnReset, &ExpeditionView::reset);
    keep(m_frame->map->chestClick.listen([this](i32 step) { showChest(step); }));
}

void ExpeditionView::showReset(bool isKnown) {
    m_frame->lblLeftReset->setVisible(isKnown);
    m_frame->btnReset->setVisible(isKnown);
}

void ExpeditionView::showResets() {
    m_frame->lblLeftReset->setText(
        fill(GameText::UI_TEXT_57, {{GameText::WILDCARD_NUM_1, expedition().leftResetCount()}}));
}

void ExpeditionView::showChest(i32 step) {
    const u32 level = CharModel::getInstance().level;
    // Chests are the odd steps and numbered from 0: step 5 is chest 2, step 29 is chest 14.
    const auto* chest = ExpeditionData::getTemplet(u32(step / 2), level);
    // Without a row for this chest and level the tip stays as it was, rather than showing a wrong
    // amount.
    if (!chest)
        return CLog::log(fmt::format("找不到对应的远征宝箱奖励：{}  角色等级：{}", step, level),
                         "ExpeditionView");
    const auto* vip = VipData::getTemplet(VipTool::getSelfVipLevel());
    // The extra is half as much again, rounded down: 1001 becomes 3003 / 2 = 1501. Widening to 64
    // bits before the multiplication keeps a large amount from overflowing. A VIP level without a
    // row gets the plain amount.
    const u64 gold = vip && vip->isExpeditionExtra ? u64{chest->nGold} * 3 / 2 : chest->nGold;
    m_frame->frmGold->lblPrice->setText(std::to_string(gold));
    m_frame->frmChestTip->setVisible(true);
    comeIn({m_frame->frmChestTip}, FROM_ABOVE);
}

/// Without resets, the next VIP level that brings one is recommended.
void ExpeditionView::reset() {
    constexpr u32 LOWER_LEVEL = 9, HIGHER_LEVEL = 14;
    const u32 vip = VipTool::getSelfVipLevel();
    // A reset that is left is offered first, whatever the VIP level.
    if (expedition().leftResetCount() > 0) {
        Send::sendMessage(MsgType::SHOW_ASK_BOX, {GameText::EXPEDITION_TIP2, [] {
                                                      sendAndWait(RequestResetExpedition(),
                                                                  {MSG_NOTIFY_EXPEDITION_INFO});
                                                      // `survivors()` reads this list, so after a reset
                                                      // the choice of tanks starts empty instead of with
                                                      // the last team.
                                                      expedition().onBattleTankUuidList.clear();
                                                  }});
    } else if (vip >= HIGHER_LEVEL) {
        tellPlayer(GameText::TIP_411);
    } else {
        // VIP 3 is pointed to level 9, VIP 9 to 14. From 14 on there is no higher level to
        // recommend, so the branch above gives just a tip.
        const u32 level = vip < LOWER_LEVEL ? LOWER_LEVEL : HIGHER_LEVEL;
        Send::sendMessage(MsgType::SHOW_ASK_BOX,
                          {GameText::EXPEDITION_TIP1, [level] { VipTool::gotoSpecVipPrivilege(level); }});
    }
}

// ---- the rules

ExpeditionRuleView::ExpeditionRuleView() : CModalWindow(false) {
    std::string rules;
    int number = 0;
    // The blank line is put before each rule but the first, so the text neither begins nor ends
    // with one. The count is raised before use and starts at 1.
    for (const std::string* rule :
         {&GameText::EXPEDITION_RULE1, &GameText::EXPEDITION_RULE2, &GameText::EXPEDITION_RULE3,
          &GameText::EXPEDITION_RULE4, &GameText::EXPEDITION_RULE5})
        rules += fmt::format("{}{}. {}", rules.empty() ? "" : "\n\n", ++number, *rule);
    // Held in a variable because the button is needed twice: as a child of the layout and, once
    // the window is shown, for its tap listener.
    const auto close = part<C2DButton>(BtnClose).anchored(CLOSE_CORNER);
    close.node()->setName("btnClose");
    showInMiddle(part<Node>()
                     .sized(1200, 660)
                     .with({
                         part<DialogBackground>(dialog31).filling(),
                         part<DialogTitle>(GameText::EXPEDITION_RULES),
                         turningRays({930, 340}, 500).set(&Node::setAlpha, 0.6),
                         part<C2DImage>(ui("expedition/chest_03k.png")).at(780, 200).sized(340, 322),
                         part<ReadingText>(rules)
                             .at(60, 110)
                             .sized(710, 490)
                             .set(&ReadingText::setFontSize, 34.0)
                             .set(&ReadingText::setColour, FontDefine::FONT_COLOR_WHITE),
                         close,
                     })
                     .node());
    keep(close.node()->on(EventType::TAP, [this] { closeSelf(); }));
}

}  // namespace kv
