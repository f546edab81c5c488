/*
 * Fills the cells of the loading screen from a player's brief and keeps their progress up to date.
 * Both kinds of cell take the same path: a lookup by index, show(), the parts shared through
 * fillCell(), and last the load figure the room already holds, which goes through
 * updatePlayerDelayAndLoad() like any other. Small cells display a percentage and pop at 100; the
 * large one only changes its state. Neither reacts to figures for the player's own account.
 */
#include "battle/loading/PlayerLoadingProxy.h"

#include <fmt/format.h>

#include "battle/model/BattleModel.h"
#include "match/PvpReadyModel.h"
#include "match/RoomModel.h"
#include "platform/motion/Motion.h"
#include "player/CharModel.h"
#include "player/TankInstanceTool.h"

namespace kv {

namespace {

constexpr u32 ALL = 100;

/// What both kinds of cells have. True for the player.
bool fillCell(auto& cell, const CHAR_BRIEF& player, bool isFoe = false) {
    cell.setVisible(true);
    cell.lblPlayerName->setText(player.charData.szName);
    const std::string card = TankInstanceTool::getTankAvatarByBrief(player.otherData);
    cell.animTankAvatar->setSource(isFoe ? TankInstanceTool::getFoeAvatar(card) : card);
    return player.charData.nAcctId == CharModel::getInstance().charOid;
}

/// What the room has heard last of how far a player has loaded.
void showKnownLoad(auto& proxy, const CHAR_BRIEF& player) {
    if (const auto* rate = RoomModel::getInstance().getPlayerLoadAndDelay(player.charData.nAcctId))
        proxy.updatePlayerDelayAndLoad(rate->m_nDelay, rate->m_nLoaded);
}

}  // namespace

PlayerLoadingProxy::PlayerLoadingProxy(std::shared_ptr<BattleLoadingHexagonFrame> frmPlayer)
    : m_frmPlayer(std::move(frmPlayer)) {
    showLoading(false);
}

void PlayerLoadingProxy::updatePlayerFrame(u32 index) {
    show(PvpReadyModel::getInstance().getCharInfoByIndex(index));
}

void PlayerLoadingProxy::initPlayerFrame(i32 camp, i32 index) {
    const CHAR_BRIEF* player = BattleModel::getInstance().getPlayerInfoByIndex(camp, index);
    show(player);
    // When the room had no figure for this player the bar is still hidden, and the cell starts at
    // 0%. For the player's own cell the call changes nothing.
    if (player && !m_frmPlayer->frmLoading->isVisible()) updatePlayerDelayAndLoad(0, 0);
}

void PlayerLoadingProxy::show(const CHAR_BRIEF* player) {
    if (!player) return m_frmPlayer->setVisible(false);
    showLoading(false);
    // Has to come before showKnownLoad(), which ends in updatePlayerDelayAndLoad() and there reads
    // m_isSelf.
    m_isSelf = fillCell(*m_frmPlayer, *player, m_frmPlayer->isFoe);
    showKnownLoad(*this, *player);
}

void PlayerLoadingProxy::showLoading(bool isShown) {
    m_frmPlayer->frmLoading->setVisible(isShown);
    m_frmPlayer->lblProgress->setVisible(isShown);
}

void PlayerLoadingProxy::updatePlayerDelayAndLoad(u32, u32 loaded) {
    // Without the check for COMPLETE, a second 100 would start the pop again and a late smaller
    // number would set the bar back.
    if (m_isSelf || m_frmPlayer->state() == BattleLoadingHexagonFrame::COMPLETE) return;
    showLoading(true);
    m_frmPlayer->frmLoading->setPercent(i32(loaded));
    m_frmPlayer->lblProgress->setText(fmt::format("{}%", loaded));
    if (loaded != ALL) return;
    m_frmPlayer->setState(BattleLoadingHexagonFrame::COMPLETE);
    // Relative to the present scale: a cell at 0.5 goes to 0.53. m_pop holds the motion so that
    // release() can end it.
    m_pop = play(scaleTo(m_frmPlayer, 1.06 * m_frmPlayer->scaleX(), {0.1, Ease::QUAD_OUT, true}));
}

ReadySelfProxy::ReadySelfProxy(std::shared_ptr<BattleLoadingHexagon2Frame> frmPlayer)
    : m_frmPlayer(std::move(frmPlayer)) {}

void ReadySelfProxy::updatePlayerFrame(u32 index) {
    show(PvpReadyModel::getInstance().getCharInfoByIndex(index));
}

void ReadySelfProxy::initPlayerFrame(i32 camp, i32 index) {
    show(BattleModel::getInstance().getPlayerInfoByIndex(camp, index));
}

void ReadySelfProxy::show(const CHAR_BRIEF* player) {
    if (!player) return m_frmPlayer->setVisible(false);
    m_isSelf = fillCell(*m_frmPlayer, *player);
    m_frmPlayer->lblLevel->setText(fmt::format("LV.{}", player->otherData.tankLevel));
    showKnownLoad(*this, *player);
}

void ReadySelfProxy::updatePlayerDelayAndLoad(u32, u32 loaded) {
    if (!m_isSelf && loaded == ALL) m_frmPlayer->setState(BattleLoadingHexagon2Frame::COMPLETE);
}

}  // namespace kv
