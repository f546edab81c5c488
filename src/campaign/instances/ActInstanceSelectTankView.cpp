#include "campaign/instances/ActInstanceSelectTankView.h"

#include "core/GameText.h"
#include "core/Tip.h"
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

/// The battle closes this window. If there is none, the player may try again.
void ActInstanceSelectTankView::enterBattleHandle() {
    const auto& button = m_frmSelectTank->btnSure;
    const auto tryAgain = [button] { button->setEnabled(true); };
    button->setEnabled(!m_battle.ask(RequestSelectTutorMap{.m_nMapId = m_mapId}, {}, tryAgain));
}

}  // namespace kv
