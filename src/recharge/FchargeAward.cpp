/*
 * Presents the gift for the first payment and offers one button that either claims it or leads to
 * the recharge tiers, depending on whether the character has paid. The gift comes from the first
 * reward stage of its type. Its contents take the four hidden cells from left to right, in the
 * order cash, gold, items, tanks; whatever finds no free cell is not shown.
 */
#include "recharge/FchargeAward.h"

#include "core/GameText.h"
#include "platform/motion/Clock.h"
#include "platform/motion/SmallMotions.h"
#include "player/CharModel.h"
#include "player/CharTool.h"
#include "player/ItemTool.h"
#include "player/VipTool.h"
#include "player/tables/StageRewardData.h"
#include "protocol/EconomyCodes.h"
#include "theme/Celebration.h"
#include "theme/Lights.h"
#include "theme/StageBackground.h"
#include "theme/TextLine.h"
#include "theme/TitleRibbon.h"

namespace kv {

namespace {

auto line(const std::string& text, f64 y, f64 height, f64 size) {
    return textLine({1017, y, 820, height}, size, 0xffffff, text)
        .set(&Label::setFadingColour, 0xffffff, 0xffe6a0)
        .set(&Label::setOutline, 0x4a0a22, 5)
        .set(&Label::setAlign, TextAlign::CENTRE);
}

// Hidden until nextCell() hands it out, so a gift of two things leaves no empty frames.
auto cell(f64 x) {
    return part<BagItemNumFrame>(BagItemNumFrame::UP).at(x, 512).scaled(1.13).set(&Node::setVisible, false);
}

}  // namespace

FirstTopupActivityFrame::FirstTopupActivityFrame() : Layout(1920, 1080) {
    build({
        part<StageBackground>(ui("vip/first_gift.jpg")).as(NAMED(imgBg)),
        part<C2DImage>(ui("vip/gift_box.png")).at(94, 60).sized(873, 931),
        part<C2DImage>(ui("hero/rhino.png")).as(NAMED(imgTankAvatar)).at(130, 60),
        part<C2DImage>(ui("vip/gift_bow.png")).at(370, 830).sized(320, 231),
        part<Node>().as(NAMED(grpConfetti)).filling(),
        part<TitleRibbon>(GameText::UI_TEXT_88).at(977, 70),
        line(GameText::FIRST_CHARGE_TANK, 318, 76, 62),
        line(GameText::FIRST_CHARGE_ALL, 404, 52, 40),
        cell(1017).as(NAMED(frmItem0)),
        cell(1227).as(NAMED(frmItem1)),
        cell(1437).as(NAMED(frmItem2)),
        cell(1647).as(NAMED(frmItem3)),
        part<C2DButton>(Btn_2_3)
            .as(NAMED(btnConfirm))
            .at(1216, 786)
            .with({part<ButtonLabel1>().as(NAMED(lblConfirm))}),
        part<C2DButton>(BtnClose).as(NAMED(btnClose)).at(1760, 10),
    });
}

FchargeAward::FchargeAward() : CModalWindow(false) {
    showInMiddle(m_frame);
    keep(m_frame->btnClose->on(EventType::TAP, [this] { closeSelf(); }));
    keep(m_frame->btnConfirm->on(EventType::TAP, [this] { confirm(); }));
    m_frame->lblConfirm->setText(CharModel::getInstance().hasFirstPay() ? GameText::UI_TEXT_89
                                                                        : GameText::UI_TEXT_90);
    // The stage list may be empty and the present may not be found. In either case the cells stay
    // hidden and the rest of the window works as usual.
    const auto stages = StageRewardData::getAllTemplet(CSTAGE_TYPE::CSTAGE_FIRST_CHARGE);
    if (!stages.empty())
        if (const auto gift = ItemTool::getItemListByPresentId(stages.front()->nReward)) showGift(*gift);
    comeIn({m_frame->frmItem0, m_frame->frmItem1, m_frame->frmItem2, m_frame->frmItem3});
    land(m_frame->imgTankAvatar, 0.8);
    throwConfetti(*m_frame->grpConfetti);
    glitter(*m_frame, {{348, 204}, {762, 320}, {560, 470}, {296, 640}, {742, 800}, {548, 160}});
    // One member holds first the wait and then the motion: the callback replaces the timer with
    // the breathing it starts. Both use this window, so neither should be started without being
    // kept here.
    m_breathing = clock().after(300, [this] { m_breathing = breathe(m_frame->imgTankAvatar, 1.02); });
}

void FchargeAward::showGift(const RewardListStruct& gift) {
    const auto showMoney = [this](i32 coinType, i32 amount) {
        // nextCell() uses up a cell with each successful call, so it must not be called for a zero
        // amount; that would leave a visible cell with nothing in it.
        auto* place = amount != 0 ? nextCell() : nullptr;
        if (place) place->setCurrency(coinType, amount);
    };
    const auto showItem = [this](u32 itemId, i32 count) {
        if (auto* place = nextCell()) place->setItem(itemId, count);
    };
    showMoney(COIN_TYPE::COIN_CASH, gift.m_cash);
    showMoney(COIN_TYPE::COIN_GOLDEN, gift.m_gold);
    // The two arrays run in parallel: the count at i belongs to the id at i.
    for (std::size_t i = 0; i < gift.m_arrItemId.size(); ++i)
        showItem(gift.m_arrItemId[i], gift.m_arrItemCount[i]);
    // Tanks carry no count of their own, so each entry takes a cell as one piece.
    for (const u32 tankId : gift.m_arrTankId)
        showItem(tankId, 1);
}

BagItemNumFrameProxy* FchargeAward::nextCell() {
    const std::shared_ptr<BagItemNumFrame> frames[] = {m_frame->frmItem0, m_frame->frmItem1,
                                                       m_frame->frmItem2, m_frame->frmItem3};
    // The number of cells in use is also the index of the next frame: with two taken, frmItem2
    // follows. With four taken the callers get null and skip the entry.
    if (m_cells.size() == std::size(frames)) return nullptr;
    const auto& frame = frames[m_cells.size()];
    frame->setVisible(true);
    // A deque does not move its elements when it grows at the end, so pointers handed out earlier
    // stay valid.
    return &m_cells.emplace_back(frame);
}

void FchargeAward::confirm() {
    // Asked anew at the tap, so the state at that moment decides.
    if (CharModel::getInstance().hasFirstPay())
        CharTool::reqGetRewardByType(CSTAGE_TYPE::CSTAGE_FIRST_CHARGE);
    else
        VipTool::gotoVipCharge();
    // Closes either way, without waiting for the answer to a claim.
    closeSelf();
}

}  // namespace kv
