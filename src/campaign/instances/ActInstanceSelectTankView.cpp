#include "campaign/instances/ActInstanceSelectTankView.h"

#include "core/GameText.h"
#include "core/Tip.h"
#include "net/NetMsg.h"
#include "platform/motion/Clock.h"
#include "player/TankInstanceTool.h"
#include "protocol/ChapterMessages.h"
#include "protocol/TankCodes.h"

namespace kv {

void ActInstanceSelectTankView::onSureClick() {
    if (!chosenTank()) return tellPlayer(GameText::UI_TEXT_92);
    if (isUsed(*chosenTank())) return tellPlayer(GameText::UI_TEXT_82);
    TankInstanceTool::setOnBattleTank(chosenTank(), TANK_EXT_FLAG_BIT::TEF_SOLO);
    enterBattleHandle();
}

/// The battle closes this window. A server that refuses says nothing: then the player may try again.
void ActInstanceSelectTankView::enterBattleHandle() {
    constexpr i64 PATIENCE = 5000;
    const auto& button = m_frmSelectTank->btnSure;
    button->setEnabled(false);
    m_patience = clock().after(PATIENCE, [button] { button->setEnabled(true); });
    NetMsg::send(RequestSelectTutorMap{.m_nMapId = m_mapId});
}

}  // namespace kv
