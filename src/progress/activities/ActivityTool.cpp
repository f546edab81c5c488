#include "progress/activities/ActivityTool.h"

#include <algorithm>

#include "net/NetMsg.h"
#include "player/CharModel.h"
#include "player/CharTool.h"
#include "progress/activities/ActivityModel.h"
#include "progress/tables/RewardTables.h"
#include "protocol/CurrencyMessages.h"
#include "protocol/ProgressCodes.h"

namespace kv {

void ActivityTool::requestLevelAward(u32 award) {
    NetMsg::send(RequestOpenSvrActAward{.m_nIdx = award});
}
void ActivityTool::requestBuyInvestItem() {
    NetMsg::send(RequestBuyInvestment{});
}
void ActivityTool::requestGetbackInvestCash(u32 step) {
    NetMsg::send(RequestInvestmentBack{.m_nId = step});
}

bool ActivityTool::checkOpenServreActLevelAward() {
    const auto steps = OpenServiceActivityData::getTypeActs(OPEN_SERVICE_ACTIVITY_TYPE::OS_ACTIVITY_LEVEL);
    return std::ranges::any_of(steps, [](const OpenServiceActivityTemplet* step) {
        return step->nAwardCond <= CharModel::getInstance().level &&
               !ActivityModel::getInstance().isDrawed(step->nIdIndex);
    });
}

bool ActivityTool::checkInvestActAward() {
    return CharTool::checkHadBuyInvestment() &&
           std::ranges::any_of(InvestmentData::getAllTemplet(), [](const InvestmentTemplet* step) {
               return step->nLevel <= CharModel::getInstance().level &&
                      !CharTool::checkHadGetInvestBack(step->nId);
           });
}

}  // namespace kv
