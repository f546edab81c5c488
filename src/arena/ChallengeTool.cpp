/*
 * Lets the player buy challenges, clear the cooldown and change the opponents. The two paid
 * actions look at the VIP level first, then ask in a box, and payWithDiamonds() checks the cash
 * before it sends the request. ChallengeModel is only read here; new values come with the notices
 * that the requests wait for.
 */
#include "arena/ChallengeTool.h"

#include <algorithm>

#include "arena/ChallengeModel.h"
#include "core/GameText.h"
#include "core/GlobalData.h"
#include "core/MessageBoxes.h"
#include "core/Send.h"
#include "core/Tip.h"
#include "player/CharModel.h"
#include "player/CharTool.h"
#include "player/PendingAnswer.h"
#include "player/VipTool.h"
#include "player/tables/LevelTables.h"
#include "protocol/EconomyCodes.h"

namespace kv {

namespace {

/// Below it, nobody clears the cooldown, and no level is recommended to anybody.
constexpr u32 FIRST_VIP_LEVEL = 2;

/// Five purchases at each price.
i32 priceOfChallenge() {
    // The division rounds down: with 4 bought the next costs 50, with 5 it costs 100.
    return 50 * (ChallengeModel::getInstance().buyCount / 5 + 1);
}

template <IsNetMessage Request>
void payWithDiamonds(i64 price, const Request& request) {
    if (CharModel::getInstance().cash < price) return CharTool::dealCashNotEnough(COIN_TYPE::COIN_CASH);
    sendAndWait(request, {MSG_NOTIFY_SELF_CHALLENGE_INFO});
}

/// There is nothing more to be had at the player's VIP level.
void offerHigherLevel(u32 ownLevel) {
    if (!VipData::getTemplet(ownLevel + 1) || GlobalData::isBlockFunc()) return tellPlayer(GameText::TIP_403);
    // From level 0 this recommends 2 and not 1; from level 3 it recommends 4.
    const u32 level = std::max(ownLevel + 1, FIRST_VIP_LEVEL);
    VipTool::showLookVipConfirm(fill(GameText::TIP_402, {{GameText::WILDCARD_NUM_1, level}}), level);
}

}  // namespace

void ChallengeTool::showResetCountAsk() {
    const u32 level = VipTool::getSelfVipLevel();
    const VipTemplet* row = VipData::getTemplet(level);
    const i32 bought = ChallengeModel::getInstance().buyCount;
    // Without a row for the level the limit is 0, so even the first purchase is refused.
    if (bought >= (row ? i64{row->nBuyChallenge} : 0)) return offerHigherLevel(level);
    const i32 price = priceOfChallenge();
    Send::sendMessage(
        MsgType::SHOW_ASK_BOX,
        {fill(GameText::UI_TEXT_51, {{GameText::WILDCARD_NUM_1, price}, {GameText::WILDCARD_NUM_2, bought}}),
         [price] {
             // The price was fixed when the box opened and is worked out again here, as buyCount
             // may have grown meanwhile: a box opened at 4 purchases says 50, but after the fifth
             // the price is 100.
             if (CharTool::checkPriceIsSame(price, priceOfChallenge()))
                 payWithDiamonds(price, RequestBuyChallengeEnter());
         }});
}

void ChallengeTool::showClearCoolAsk() {
    if (VipTool::getSelfVipLevel() < FIRST_VIP_LEVEL) {
        if (GlobalData::isBlockFunc()) return tellPlayer(GameText::TIP_414);
        return VipTool::showLookVipConfirm(
            fill(GameText::TIP_407, {{GameText::WILDCARD_NUM_1, FIRST_VIP_LEVEL}}), FIRST_VIP_LEVEL);
    }
    // This cost is a constant, so there is no price to compare again when the box is answered.
    Send::sendMessage(MsgType::SHOW_ASK_BOX, {GameText::UI_TEXT_50, [] {
                                                  payWithDiamonds(CLEAR_COOL_COST, RequestClearChallengeCD());
                                              }});
}

void ChallengeTool::reqChangeEnemy() {
    sendAndWait(RequestChangeEnemyList(), {MSG_NOTIFY_CHALLENGE_ENEMY_LIST});
}

}  // namespace kv
