/*
 * Sends the claim and purchase requests of the activities, and works out whether an award is
 * waiting. The checks compare table rows with the commander's level and with the record of what is
 * claimed. The requests make no such checks and change no local data.
 */
#include "progress/activities/ActivityTool.h"

#include <algorithm>

#include "player/CharModel.h"
#include "player/CharTool.h"
#include "player/PendingAnswer.h"
#include "progress/activities/ActivityModel.h"
#include "progress/tables/RewardTables.h"
#include "protocol/CurrencyMessages.h"
#include "protocol/ProgressCodes.h"

namespace kv {

void ActivityTool::requestLevelAward(u32 award) {
    sendAndWait(RequestOpenSvrActAward{.m_nIdx = award}, {MSG_ACTIVITY_NOTIFY_GIFT_DRAWED});
}
void ActivityTool::requestBuyInvestItem() {
    sendAndWait(RequestBuyInvestment{}, {MSG_NOTIFY_UPDATE_CHAR_DATA});
}
void ActivityTool::requestGetbackInvestCash(u32 step) {
    // The step is the nId of an investment row, not its place in the table.
    sendAndWait(RequestInvestmentBack{.m_nId = step}, {MSG_NOTIFY_UPDATE_CHAR_DATA});
}

bool ActivityTool::checkOpenServreActLevelAward() {
    const auto steps = OpenServiceActivityData::getTypeActs(OPEN_SERVICE_ACTIVITY_TYPE::OS_ACTIVITY_LEVEL);
    // At level 10 a row with nAwardCond 10 counts, unless its nIdIndex is among the claimed ones.
    // Without rows the answer is false.
    return std::ranges::any_of(steps, [](const OpenServiceActivityTemplet* step) {
        return step->nAwardCond <= CharModel::getInstance().level &&
               !ActivityModel::getInstance().isDrawed(step->nIdIndex);
    });
}

bool ActivityTool::checkInvestActAward() {
    // The purchase is tested first, so without the plan no step is looked at.
    return CharTool::checkHadBuyInvestment() &&
           std::ranges::any_of(InvestmentData::getAllTemplet(), [](const InvestmentTemplet* step) {
               return step->nLevel <= CharModel::getInstance().level &&
                      !CharTool::checkHadGetInvestBack(step->nId);
           });
}

}  // namespace kv
