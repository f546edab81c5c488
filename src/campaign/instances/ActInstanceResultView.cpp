/*
 * Shows the result of an activity's battle as a chain of motions. The constructor first takes
 * everything from the settlement, then hides what is to appear later and starts the chain: title,
 * time and deaths, items one by one, the multiplier if there is one, and at last the button to
 * leave. Each step starts the next when its motion ends, and m_step holds the one that is running.
 * Motions that go on beside the chain have members of their own.
 */
#include "campaign/instances/ActInstanceResultView.h"

#include <algorithm>
#include <fmt/format.h>

#include "battle/BattleTool.h"
#include "battle/model/BattleModel.h"
#include "battle/model/BattleResultModel.h"
#include "campaign/instances/ActInstanceTool.h"
#include "core/CTime.h"
#include "core/CWindowManager.h"
#include "core/GUITools.h"
#include "core/ResPath.h"
#include "core/Send.h"
#include "platform/base/Whole.h"
#include "platform/motion/Ambience.h"
#include "platform/motion/Clock.h"
#include "platform/motion/Motion.h"
#include "player/CharModel.h"
#include "player/TankInstanceTool.h"
#include "shell/SoundTool.h"
#include "theme/Celebration.h"

namespace kv {

namespace {

const BattleResultModel& settlement() {
    return BattleResultModel::getInstance();
}

}  // namespace

// The frame is built for a win or a loss, so m_isWon has to be declared before m_frame in the
// class.
ActInstanceResultView::ActInstanceResultView()
    : m_isWon(settlement().hasWon()), m_frame(std::make_shared<HeroResultFrame>(m_isWon)) {
    GUITools::windowScale(*this);
    add(m_frame);
    initResult();
    // Windows can open once this is the screen.
    if (std::exchange(CharModel::getInstance().isLevelUpInBattle, false))
        m_news = clock().after(0, [] { CWindowManager::getInstance().openWindow(WindowId::CHAR_LEVEL_UP); });
    keep(m_frame->btnContinue->on(EventType::TAP, [] {
        BattleTool::releaseBattleModel();
        Send::sendMessage(MsgType::CHANGE_GAME_STATE, GameState::MAIN);
    }));
    // Comes after initResult(), because the chain reads the numbers, m_items and m_isMultiplied
    // that it has set.
    initAnimation();
}

// ---- what the server has told

void ActInstanceResultView::initResult() {
    // Without a tank the picture is hidden rather than left empty.
    const TankPtr tank = TankInstanceTool::getSoloOnBattleTank();
    m_frame->frmLargeTank->setVisible(tank != nullptr);
    if (tank) m_frame->frmLargeTank->setCard(TankInstanceTool::getTankAvatarByInstance(*tank));
    // Without a result both numbers keep their initial values, and the chain runs all the same.
    if (const auto& result = settlement().battleResult) {
        m_seconds = result->m_battleTime;
        m_deaths = BattleTool::analyzeBattleTechData(result->m_tankVec, DATA_STAT_TYPE::STAT_DEAD,
                                                     CharModel::getInstance().charOid);
    }
    initItemReward();
    initMultipleTip();
}

/// What came on top is only shown with what there was anyway.
void ActInstanceResultView::initItemReward() {
    // A copy, so that appending and cutting leave the lists of the model as they are.
    std::vector<SettleItemInfo> items = settlement().rewardItemList;
    if (!items.empty()) std::ranges::copy(settlement().plusRewardItemList, std::back_inserter(items));
    // Cuts to the cells that the frame has. The usual items come first, so those on top are the
    // first to be dropped.
    items.resize(std::min(items.size(), HeroResultFrame::ITEMS));
    // The size is read before the element is added, so the first item gets cell 0 and the next
    // cell 1. How many there are in the end tells showItems() when to stop.
    for (const SettleItemInfo& item : items)
        m_items.emplace_back(m_frame->frmItems[m_items.size()]).setItem(item.m_itemId, item.m_count);
    m_frame->arrangeItems(items.size());
}

// Without a result or its stage it returns early, and the multiplier isn't touched.
void ActInstanceResultView::initMultipleTip() {
    const auto& result = settlement().battleResult;
    const CityTemplete* stage = result ? CityTempleteData::getTemplete(result->m_nMapId) : nullptr;
    if (!stage) return;
    const ActInstanceStruct chapter{stage->nCityType, stage->nChapterId};
    const u32 multiple = ActInstanceTool::getChapterMulitple(chapter);
    // Both are needed: a multiple of 2 in a chapter that takes cards is shown as X2 later, a
    // multiple of 1 is left out.
    m_isMultiplied = ActInstanceTool::canUseMultipleCard(chapter) && multiple != 1;
    m_frame->lblMultiTimes->setText(fmt::format("X{}", multiple));
}

// ---- one after the other

void ActInstanceResultView::initAnimation() {
    m_frame->btnContinue->setVisible(false);
    m_frame->grpState->setVisible(false);
    for (const auto& item : m_frame->frmItems)
        item->setVisible(false);
    showTitle();
}

// A loss only fades its picture in and goes on to the numbers; the jolt, the confetti and the rays
// belong to a win.
void ActInstanceResultView::showTitle() {
    constexpr f64 SECONDS = 0.5, JOLT = 6;
    if (!m_isWon) {
        m_frame->imgLose->setAlpha(0);
        m_step = play(fadeTo(m_frame->imgLose, 1, SECONDS), [this] { showNumValue(); });
        return;
    }
    // Transparent until shine() fades them in, after the title has landed.
    m_frame->imgRays->setAlpha(0);
    m_step = play(fall(m_frame->imgWin), [this] {
        // Kept apart from m_step, which showNumValue() assigns again a moment later while the jolt
        // is still to play.
        m_jolt = play(moveToY(m_frame, JOLT, {0.04, Ease::LINEAR, true}));
        throwConfetti(*m_frame->grpScene);
        shine();
        showNumValue();
    });
}

/// Light comes up behind the tank, and turns as long as somebody looks at it.
void ActInstanceResultView::shine() {
    const auto& rays = m_frame->imgRays;
    // The turn takes 60 seconds and repeats without end, so nothing in the chain waits for it. It
    // runs on ambience() instead of the default clock.
    m_turning =
        play(together({repeat(turnTo(rays, 360, {60, Ease::LINEAR})), fadeTo(rays, 1, 0.4)}), {}, ambience());
}

void ActInstanceResultView::showNumValue() {
    constexpr f64 SECONDS = 1;
    // Runs from 0 to 1 within a second, and runValue() turns each value on the way into both
    // texts.
    m_step = play(change(0, 1, SECONDS, [this](f64 part) { runValue(part); }), [this] { showItems(0); });
}

// One fraction drives both numbers, so they arrive together: at 0.5, 90 seconds show as 45 and 4
// deaths as 2.
void ActInstanceResultView::runValue(f64 part) {
    m_frame->lblPassTime->setText(CTime::secondToMinuteAndSecond(whole<i32>(m_seconds * part)));
    m_frame->lblDead->setText(std::to_string(whole<i32>(m_deaths * part)));
}

void ActInstanceResultView::showItems(std::size_t index) {
    // Also ends the chain at once when there are no items, since index 0 then equals the size.
    if (index == m_items.size()) return m_isMultiplied ? showMultiple() : showQuitButton();
    const auto& item = m_frame->frmItems[index];
    item->setVisible(true);
    item->setScale(2);
    SoundTool::playUISoundEffect(ResPath::MP3_CHEST_ITEM);
    // Each item lands faster than the one before: 0.5 seconds, then 0.4, 0.3, 0.2 and 0.1. The
    // lower limit holds it there; the sixth would otherwise get 0 and the seventh less than that.
    m_step = play(scaleTo(item, 1, {std::max(0.1, 0.5 - 0.1 * f64(index)), Ease::BOUNCE_OUT}),
                  [this, index] { showItems(index + 1); });
}

/// Lands beside the things, and they jump.
void ActInstanceResultView::showMultiple() {
    constexpr f64 SECONDS = 0.25;
    const auto& state = m_frame->grpState;
    state->setVisible(true);
    state->setScale(2);
    m_step = play(scaleTo(state, 1, SECONDS), [this] { showQuitButton(); });
}

// The end of every path through the chain. The button has been hidden since initAnimation(), so it
// can't be seen before all results have been shown.
void ActInstanceResultView::showQuitButton() {
    const auto& button = m_frame->btnContinue;
    button->setVisible(true);
    button->setAlpha(0);
    m_step = play(fadeTo(button, 1, 0.5));
}

}  // namespace kv
