/*
 * Shows the steps of the investment plan in a list, with a group for buying the plan beside it.
 * Each row works out its state from the character's data when it is shown, and checks again when
 * its button is tapped. Purchases and claims only send requests; the view changes when the
 * character's data does, through two events that lead to refresh(), which hands the list its rows
 * anew.
 */
#include "progress/activities/InvestActView.h"

#include "core/GUITools.h"
#include "core/GameDefine.h"
#include "core/GameText.h"
#include "core/MessageBoxes.h"
#include "core/Send.h"
#include "core/Tip.h"
#include "player/CharModel.h"
#include "player/CharTool.h"
#include "player/VipTool.h"
#include "progress/activities/ActivityTool.h"
#include "protocol/EconomyCodes.h"
#include "theme/DialogBackground.h"
#include "theme/Lights.h"
#include "theme/TextLine.h"

namespace kv {

// ---- a step

InvestActRender::InvestActRender() : RowOf(597, 110) {
    build({
        part<RowPlate>().as(NAMED(m_ground)).at(0, 4).sized(597, 102),
        part<C2DImage>(ui("act/level_plate.png")).as(NAMED(m_plate)).at(8, 10).sized(166, 90),
        textLine({18, 10, 128, 88}, 30, 0xffffff)
            .as(NAMED(lblLevel))
            .set(&Label::setOutline, 0x0a3a50, 2)
            .set(&Label::setAlign, TextAlign::CENTRE),
        part<C2DImage>(ui("icon/i0_diamond2.png")).as(NAMED(m_diamond)).at(180, 26).sized(58, 58),
        textLine({232, 0, 126, 110}, 36, 0xffffff).as(NAMED(lblCash)),
        part<C2DButton>(Btn_4_5).as(NAMED(btnGetAward)).at(361, 13),
    });
    // The handler stays in place in every state of the row, so claim() has to sort out the taps
    // that can't succeed.
    keep(btnGetAward->on(EventType::TAP, [this] { claim(); }));
}

// Sets each look in both directions, claimed or not, because the same row may be shown again after
// its state has changed.
void InvestActRender::show(const InvestmentTemplet* const& step) {
    // Kept for claim(), which runs later. The row doesn't own the step, so the table entry must
    // outlive it.
    m_step = step;
    const bool isClaimed = CharTool::checkHadGetInvestBack(step->nId);
    // With the plan bought and the commander at level 20, an unclaimed step for level 20 is
    // waiting and one for 21 is not.
    const bool isWaiting =
        CharTool::checkHadBuyInvestment() && !isClaimed && CharModel::getInstance().level >= step->nLevel;
    lblLevel->setText(kv::fill(GameText::CONTROL_TEXT410, {{GameText::WILDCARD_NUM_1, step->nLevel}}));
    lblCash->setText(GameText::COLON + step->nCash);
    lblCash->setColour(isClaimed ? Tone::QUIET : Tone::GOLD);
    m_plate->setFilters(isClaimed ? Filters{GUITools::getRemoveColorFiler()} : Filters{});
    m_diamond->setAlpha(isClaimed ? 0.5 : 1);
    m_ground->setGolden(isWaiting);
    btnGetAward->caption()->setText(isClaimed ? GameText::CONTROL_TEXT414 : GameText::CONTROL_TEXT416);
    // Only the look fades. A tap still reaches claim(), which tells the player what is lacking.
    btnGetAward->setFilters(isWaiting ? Filters{} : fadedFilters(Face::GOLD));
}

// The first condition that fails picks the tip: without the plan and below the level, the player
// hears of the plan. The level is checked before the claim, the reverse of the order in show(),
// but the request needs all three either way.
void InvestActRender::claim() const {
    if (!CharTool::checkHadBuyInvestment()) return tellPlayer(GameText::TIP_435);
    if (CharModel::getInstance().level < m_step->nLevel)
        return tellPlayer(kv::fill(GameText::TIP_433, {{GameText::WILDCARD_NUM_1, m_step->nLevel}}));
    if (CharTool::checkHadGetInvestBack(m_step->nId)) return tellPlayer(GameText::TIP_434);
    // Nothing is redrawn here; the row keeps its look until an event of the character makes the
    // window refresh.
    ActivityTool::requestGetbackInvestCash(m_step->nId);
}

// ---- the window

InvestActivityFrame::InvestActivityFrame() : Layout(1326, 807) {
    // The buying parts share one node, so that refresh() can hide them together. The list is as
    // wide as a row, 597, and its height of 660 equals six rows of 110. Its rows can't be
    // selected, as claiming goes through their buttons.
    build({
        part<DialogBackground>(dialog3).filling(),
        part<DialogTitle>(GameText::TOWN_INVEST),
        part<C2DImage>(ui("act/invest_scene.png")).at(60, 84),
        part<Node>()
            .as(NAMED(grpBuy))
            .touch(Touch::CHILDREN)
            .with({
                part<C2DImage>(ui("act/invest_shade.png")).at(64, 466),
                part<TextLabel>(GameText::INVEST_DESC)
                    .at(84, 540)
                    .sized(512, 52)
                    .set(&Label::setFontSize, 38)
                    .set(&Label::setFadingColour, 0xfffbd0, Tone::GOLD)
                    .set(&Label::setOutline, 0x04161e, 4)
                    .set(&Label::setAlign, TextAlign::CENTRE)
                    .set(&Label::setShrinking, true),
                part<C2DImage>(ui("icon/i0_diamond2.png")).at(88, 624).sized(76, 76),
                textLine<NumLabel>({168, 624, 140, 76}, 50, 0xffffff,
                                   fmt::to_string(InvestActView::INVEST_COST))
                    .set(&Label::setOutline, 0x0a2234, 4),
                part<C2DButton>(Btn_2_2, GameText::CONTROL_TEXT150).as(NAMED(btnBuy)).at(316, 610),
            }),
        part<List>().as(NAMED(lstItem)).at(669, 84).sized(597, 660).set(&List::setSelectable, false),
        part<C2DButton>(BtnClose).as(NAMED(btnClose)).anchored(CLOSE_CORNER),
    });
    // Set while the frame is built, so the row class is known before the window's constructor
    // gives the list its first items.
    lstItem->setRow<InvestActRender>();
}

InvestActView::InvestActView() : CModalWindow(false) {
    showInMiddle(m_frame);
    // The points are in the frame's coordinates and run down the scene picture from upper right to
    // lower left.
    glitter(*m_frame, {{560, 200}, {456, 268}, {350, 330}, {244, 396}, {140, 448}}, 0.6);
    keep(m_frame->btnClose->on(EventType::TAP, [this] { closeSelf(); }));
    keep(m_frame->btnBuy->on(EventType::TAP, [this] { buy(); }));
    CharModel& character = CharModel::getInstance();
    // This event brings a tip besides the refresh, while the change of a flag below only
    // refreshes.
    keep(character.getMessage(CharEvent::INVESTTIME_CHANGE, [this] {
        tellPlayer(GameText::TIP_19);
        refresh();
    }));
    keep(character.getMessage(CharEvent::INVESTMENT_FLAG_CHANGE, [this] { refresh(); }));
    // The events tell of changes only, so the first state has to be drawn here.
    refresh();
}

void InvestActView::refresh() {
    m_frame->grpBuy->setVisible(!CharTool::checkHadBuyInvestment());
    // The table rows are the same each time; handing them over again is what makes the list show
    // the character's new state.
    m_frame->lstItem->setItems(InvestmentData::getAllTemplet());
}

void InvestActView::buy() const {
    // The order decides what the player hears. Someone below the VIP level, or with the plan
    // already bought, gets a tip and isn't led to the handling of missing diamonds, even when they
    // don't suffice.
    if (VipTool::getSelfVipLevel() < BuildOpenDefine::VIP_LEVEL_INVESTMENT)
        return tellPlayer(GameText::TIP_431);
    if (CharTool::checkHadBuyInvestment()) return tellPlayer(GameText::TIP_432);
    if (!CharTool::checkCurrencyEnough(COIN_TYPE::COIN_CASH, INVEST_COST))
        return CharTool::dealCashNotEnough(COIN_TYPE::COIN_CASH);
    // The request is sent from the callback given to the box, not from here. That callback
    // captures nothing, so it doesn't depend on this window still being open.
    Send::sendMessage(MsgType::SHOW_ASK_BOX,
                      {GameText::TIP_436, [] { ActivityTool::requestBuyInvestItem(); }});
}

}  // namespace kv
