/*
 * Starts the building of a tank in three steps: enough drawings, the player's consent, enough
 * gold. A failing first step leads to the window about the item, a failing last one to the
 * handling of missing money; the request goes out when all three hold.
 */
#include "garage/TankBuilding.h"

#include "core/CWindowManager.h"
#include "core/GameText.h"
#include "core/MessageBoxes.h"
#include "core/Send.h"
#include "player/CharModel.h"
#include "player/CharTool.h"
#include "player/ItemStructs.h"
#include "player/ItemTool.h"
#include "player/PendingAnswer.h"
#include "protocol/EconomyCodes.h"
#include "protocol/TankMessages.h"

namespace kv {

void buildTank(const TankBaseTemplet& tank) {
    // Exactly enough will do: with a need of 30, 29 drawings open the window and 30 lead to the
    // question.
    if (ItemTool::getMeterialItemNum(tank.nItemId) < tank.iItemCount) {
        CWindowManager::getInstance().openWindow(WindowId::ITEM_CHANNEL,
                                                 {tank.nItemId, tank.iItemCount, GameText::UI_TEXT_79});
        return;
    }
    const std::string question =
        fill(GameText::UI_TEXT_10, {{GameText::WILDCARD_MONEY, tank.iCoin},
                                    {GameText::WILDCARD_NUM_1, tank.iItemCount},
                                    {GameText::WILDCARD_ITEM, ItemTool::getItemName(tank.nItemId)},
                                    {GameText::WILDCARD_NAME, tank.szName}});
    // The answer may come when the list has long changed: it knows by itself what it is about.
    Send::sendMessage(MsgType::SHOW_ASK_BOX,
                      {question, [id = tank.nTankId, price = tank.iCoin] {
                           // Gold is checked at the answer, because it may change while the box is
                           // open. The request names two possible answers, the tank list or a
                           // failure.
                           if (CharTool::checkCurrencyEnough(COIN_TYPE::COIN_GOLDEN, price))
                               sendAndWait(RequestTankCreate{.m_tankId = id},
                                           {MSG_NOTIFY_TANK_LIST, MSG_NOTIFY_TANK_OP_FAIL});
                           else
                               CharTool::dealCashNotEnough(COIN_TYPE::COIN_GOLDEN);
                       }});
}

}  // namespace kv
