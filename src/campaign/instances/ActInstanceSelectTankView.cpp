/*
 * Takes the tank the player confirms through two checks, sets it as the solo battle tank and then
 * asks for the battle on this map.
 */
#include "campaign/instances/ActInstanceSelectTankView.h"

#include "core/GameText.h"
#include "core/Tip.h"
#include "player/TankInstanceTool.h"
#include "protocol/ChapterMessages.h"
#include "protocol/TankCodes.h"

namespace kv {

void ActInstanceSelectTankView::onSureClick() {
    // Has to stay first, because the next line dereferences the choice.
    if (!chosenTank()) return tellPlayer(GameText::UI_TEXT_92);
    if (isUsed(*chosenTank())) return tellPlayer(GameText::UI_TEXT_82);
    TankInstanceTool::setOnBattleTank(chosenTank(), TANK_EXT_FLAG_BIT::TEF_SOLO);
    enterBattleHandle();
}

void ActInstanceSelectTankView::enterBattleHandle() {
    m_battle.askBy(m_frmSelectTank->btnSure, RequestSelectTutorMap{.m_nMapId = m_mapId},
                   {MSG_REJECT_SELECT_SCENE});
}

}  // namespace kv
