/*
 * Shows how a campaign battle ended, one thing after the other. The constructor reads the
 * settlement into the frame and the members, hides what is to appear later and starts the chain:
 * title, counting numbers, stars or sliding plates, items, continue button. `m_step` holds the
 * running step, whose end starts the next. A tap goes to `showAll`, which stops the chain and sets
 * the final state; `m_isOver` keeps the ending from running twice.
 */
#include "battle/result/PveResultWindow.h"

#include <algorithm>
#include <fmt/format.h>

#include "battle/BattleTool.h"
#include "battle/model/BattleModel.h"
#include "battle/model/BattleResultModel.h"
#include "core/CWindowManager.h"
#include "core/GUITools.h"
#include "core/ResPath.h"
#include "core/Send.h"
#include "platform/base/Whole.h"
#include "platform/motion/Ambience.h"
#include "platform/motion/Motion.h"
#include "player/CharModel.h"
#include "player/CharTool.h"
#include "player/VipTool.h"
#include "shell/GameTool.h"
#include "shell/SoundTool.h"
#include "theme/Celebration.h"

namespace kv {

namespace {

const BattleResultModel& settlement() {
    return BattleResultModel::getInstance();
}

u32 self() {
    return CharModel::getInstance().charOid;
}

// A statistic beyond the end of the data counts as 0. So does a negative one, which becomes a huge
// index in the conversion.
i32 statisticOf(const CharSettleInfo& tank, i32 statistic) {
    return std::size_t(statistic) < tank.m_iStatData.size() ? tank.m_iStatData[std::size_t(statistic)] : 0;
}

}  // namespace

// The outcome is read first because the frame is built from it. `m_panels` notes where the two
// plates were built (776 and 1168), since sliding in moves them away from there.
PveResultWindow::PveResultWindow()
    : m_isWon(settlement().hasWon()),
      m_frame(std::make_shared<PveResultFrame>(m_isWon)),
      m_panels{{{m_frame->gpExp, m_frame->gpExp->x()}, {m_frame->gpCoin, m_frame->gpCoin->x()}}} {
    GUITools::windowScale(*this);
    add(m_frame);
    readSettlement();
    keep(m_frame->btnContinue->on(
        EventType::TAP, [this] { GameTool::battleBackToPveHandler(BattleModel::getInstance().mapId); }));
    const auto leads = [this](const std::shared_ptr<C2DButton>& button, WindowOf<> window) {
        // These three buttons are null after a won battle.
        if (!button) return;
        keep(button->on(EventType::TAP, [window] {
            // The change of state is sent before the window is opened.
            Send::sendMessage(MsgType::CHANGE_GAME_STATE, GameState::MAIN);
            CWindowManager::getInstance().openWindow(window);
        }));
    };
    leads(m_frame->btnTanks, WindowId::UI_TANK);
    leads(m_frame->btnResearch, WindowId::BATTLE_RESEARCH);
    leads(m_frame->btnChests, WindowId::UI_CHEST);
    // Skipping works by a tap on the window as a whole.
    keep(on(EventType::TAP, [this] { showAll(); }));
    begin();
}

void PveResultWindow::release() {
    // Stops the running step before the nodes it moves are released.
    m_step.end();
    Node::release();
    if (m_frame->imgStar) m_frame->imgStar->release();
    GUITools::releaseChild(m_frame);
    BattleTool::releaseBattleModel();
}

// ---- what the server has told

void PveResultWindow::readSettlement() {
    // May be null, when the player has no tank in the settlement; experience then isn't read, and
    // the first tank frame is marked as not present.
    const CharSettleInfo* own = settlement().getCharOnBattleTankSettleInfo(self());
    showTanks(own);
    const auto& result = settlement().battleResult;
    // Without a result the deaths count as 0.
    const i32 deaths =
        result ? BattleTool::analyzeBattleTechData(result->m_tankVec, DATA_STAT_TYPE::STAT_DEAD, self()) : 0;
    m_frame->lblDead->setText(std::to_string(deaths));
    // Each death takes a star from MOST_STARS, but a won battle keeps at least one. The sum is
    // signed, so more deaths than stars give a negative number that is raised to 1, not a huge
    // one.
    m_stars = m_isWon ? u32(std::clamp(i32(ResultStarFrame::MOST_STARS) - deaths, 1, 3)) : 0;
    if (own) m_exp = own->m_iCharExp + settlement().vipExp;
    readRewards();
}

void PveResultWindow::showTanks(const CharSettleInfo* own) {
    // The player's own entry comes first even if it is null, so helpers begin at the second frame
    // and never move up into the first.
    std::vector<const CharSettleInfo*> tanks{own};
    for (const CharSettleInfo* helper : settlement().getCharAssistTankSettleInfos(self()))
        tanks.push_back(helper);
    std::size_t i = 0;
    for (const auto& frame : {m_frame->frmTank1, m_frame->frmTank2, m_frame->frmTank3}) {
        const CharSettleInfo* entry = i < tanks.size() ? tanks[i] : nullptr;
        ++i;
        const TankPtr tank =
            entry ? TankInstanceModel::getInstance().getTankInstanceById(entry->m_nTankId) : nullptr;
        frame->setPresent(tank != nullptr);
        if (!tank) continue;
        m_tanks.emplace_back(frame->frmTank).setTank(*tank);
        frame->lblExp->setText(fmt::format("EXP+{}", statisticOf(*entry, DATA_STAT_TYPE::STAT_EXP)));
    }
}

void PveResultWindow::readRewards() {
    const CharSettleInfo* first = settlement().getCharSettleInfo(self());
    if (!first) return;
    for (const SettleGroup& coins : first->m_coinVec)
        m_coin += coins.m_value;
    // A copy, because the extra rewards are appended to it.
    std::vector<SettleItemInfo> items = settlement().rewardItemList;
    // Without ordinary rewards the extra ones aren't shown either.
    if (items.empty()) return;
    std::ranges::copy(settlement().plusRewardItemList, std::back_inserter(items));
    // The frame has five places: four rewards and three extra ones make seven, of which the last
    // two are left out.
    m_itemCount = std::min(items.size(), PveResultFrame::ITEMS);
    m_frame->arrangeItems(m_itemCount);
    for (std::size_t i = 0; i < m_itemCount; ++i) {
        auto& cell =
            m_items.emplace_back(m_frame->frmItem[i], BagItemNumFrameProxy::Options{.isShowEquipTip = true});
        // An entry without a positive id still takes its place in the row, but its cell isn't
        // filled.
        if (items[i].m_itemId > 0) cell.setItem(items[i].m_itemId, items[i].m_count);
    }
}

// ---- one after the other

void PveResultWindow::begin() {
    m_frame->btnContinue->setVisible(false);
    for (const auto& item : m_frame->frmItem)
        item->setVisible(false);
    // Each branch touches what its outcome has built. The plates are hidden after a loss alone,
    // because there they slide in later; after a victory they are visible while the numbers run.
    if (m_isWon) {
        m_frame->imgRays->setVisible(false);
        m_frame->imgStar->setVisible(false);
    } else {
        m_frame->gpStronger->setVisible(false);
        for (const Panel& panel : m_panels)
            panel.node->setVisible(false);
    }
    showTitle();
}

void PveResultWindow::showTitle() {
    constexpr f64 SECONDS = 0.5, SHAKE = 6;
    if (!m_isWon) {
        m_frame->imgLose->setAlpha(0);
        m_step = play(fadeTo(m_frame->imgLose, 1, SECONDS), [this] { countUp(); });
        return;
    }
    m_step = play(fall(m_frame->imgWin), [this] {
        // The shake is held by `m_light`, so `m_step` is free for the counting that starts at the
        // same moment.
        m_light = play(moveToY(m_frame, SHAKE, {0.04, Ease::LINEAR, true}));
        countUp();
    });
}

void PveResultWindow::countUp() {
    constexpr f64 SECONDS = 1;
    // The share runs from 0 to 1 within a second, and `showNumbers` sets the texts anew for each
    // value.
    m_step =
        play(change(0, 1, SECONDS, [this](f64 part) { showNumbers(part); }), [this] { showStarsOrPanels(); });
}

// `part` is the share of the final numbers, 0 to 1: with 250 coins, 0.5 shows 125. `showAll`
// passes 1 to get the end values.
void PveResultWindow::showNumbers(f64 part) {
    const u32 vip = VipTool::getSelfVipLevel();
    m_frame->lblVipExpPlus->setText(vip < 8 ? "VIP4+50%" : "VIP8+100%");
    // Grey marks a bonus the player doesn't have yet. Level 2 sees "VIP4+50%" in grey, level 5 the
    // same in colour, level 8 the higher one.
    m_frame->lblVipExpPlus->setColour(vip < 4 ? 0x8f8f8f : 0xfdbf2d);
    m_frame->lblCoin->setText(std::to_string(whole<i32>(m_coin * part)));
    m_frame->lblExp->setText(std::to_string(whole<i32>(m_exp * part)));
}

void PveResultWindow::showStarsOrPanels() {
    if (m_isWon) {
        m_frame->imgStar->setVisible(true);
        // Set before the stars start, so the items follow when they are over.
        m_frame->imgStar->showOverCallback([this] { showItem(0); });
        m_frame->imgStar->playStars(m_stars);
        shine();
        return;
    }
    const auto slideIn = [](const Panel& panel, f64 seconds) {
        // The plate is shown and put at the right edge when its own turn comes, so the second
        // stays hidden while the first slides. The panel is captured by copy, because the motion
        // outlives this call.
        return inOrder({call([=] {
                            panel.node->setVisible(true);
                            panel.node->setX(GameDefine::GAME_WIDTH);
                        }),
                        moveToX(panel.node, panel.place, {seconds, Ease::QUINT_OUT})});
    };
    m_step = play(inOrder({slideIn(m_panels[0], 0.4), slideIn(m_panels[1], 0.3)}), [this] { showItem(0); });
}

/// Light comes up behind the stars, and turns as long as somebody looks at it.
void PveResultWindow::shine() {
    const auto& rays = m_frame->imgRays;
    rays->setVisible(true);
    rays->setAlpha(0);
    m_light = play(fadeTo(rays, 1, 0.4));
    // One turn takes 60 seconds, 6 degrees each. Since 360 looks like 0, the repeat shows no jump.
    m_turning =
        play(repeat(change(0, 360, {60, Ease::LINEAR}, [rays](f64 turn) { rays->setRotation(turn); })), {},
             ambience());
}

void PveResultWindow::showItem(std::size_t index) {
    // Tested before the end of the row, so a battle with all stars is celebrated even when there
    // are no items. Stars are 0 after a loss, so the rays exist here.
    if (index == 0 && m_stars == ResultStarFrame::MOST_STARS) celebrate();
    if (index == m_itemCount) return showContinue();
    const auto& item = m_frame->frmItem[index];
    item->setVisible(true);
    item->setScale(2);
    SoundTool::playUISoundEffect(ResPath::MP3_CHEST_ITEM);
    // Each item lands faster than the one before: 0.5, 0.4, 0.3, 0.2 and 0.1 seconds. The lower
    // bound keeps the time positive.
    m_step = play(scaleTo(item, 1, {std::max(0.1, 0.5 - 0.1 * f64(index)), Ease::BOUNCE_OUT}),
                  [this, index] { showItem(index + 1); });
}

/// For a battle without a loss.
void PveResultWindow::celebrate() {
    throwConfetti(*m_frame->grpScene);
    const auto& rays = m_frame->imgRays;
    rays->setScale(1.25);
    // Kept apart from `m_light` and `m_turning`, which fade and turn the same rays at the same
    // time.
    m_flare = play(scaleTo(rays, 1, 0.4));
}

void PveResultWindow::showContinue() {
    // From here on a tap changes nothing.
    m_isOver = true;
    const auto& button = m_frame->btnContinue;
    button->setVisible(true);
    button->setAlpha(0);
    m_step = play(fadeTo(button, 1, 0.5));
    // The ways to become stronger lie where the items are, so they appear only if there are none.
    // The group is null after a victory.
    if (m_frame->gpStronger) m_frame->gpStronger->setVisible(m_itemCount == 0);
    // Reading the flag also clears it, so the level-up window opens once for it. The check for the
    // other movie is made only without a level up.
    if (std::exchange(CharModel::getInstance().isLevelUpInBattle, false))
        CWindowManager::getInstance().openWindow(WindowId::CHAR_LEVEL_UP);
    else
        CharTool::checkIsNeedShowMilExpMovie();
}

void PveResultWindow::showAll() {
    if (m_isOver) return;
    // The running step has to stop first, or it would go on changing the values set below.
    m_step.end();
    showNumbers(1);
    if (m_isWon) {
        // The title may have been caught in the middle of its fall, so scale and alpha are both
        // set.
        m_frame->imgWin->setScale(1);
        m_frame->imgWin->setAlpha(1);
        m_frame->imgStar->setVisible(true);
        m_frame->imgStar->showStars(m_stars);
        // Visible rays are already shining; starting again would make them fade in a second time.
        if (!m_frame->imgRays->isVisible()) shine();
    } else {
        m_frame->imgLose->setAlpha(1);
        for (const auto& [panel, place] : m_panels) {
            panel->setVisible(true);
            panel->setX(place);
        }
    }
    for (std::size_t i = 0; i < m_itemCount; ++i) {
        m_frame->frmItem[i]->setVisible(true);
        m_frame->frmItem[i]->setScale(1);
    }
    showContinue();
    // `showContinue` has just started to fade the button in; after a tap it is to be there at
    // once, so the fade is ended and the alpha set.
    m_step.end();
    m_frame->btnContinue->setAlpha(1);
}

}  // namespace kv
