#include "progress/activities/ActivityTool.h"

#include <algorithm>

#include "player/CharModel.h"
#include "player/CharTool.h"
#include "progress/tables/RewardTables.h"

namespace kv {

bool ActivityTool::checkInvestActAward() {
    return CharTool::checkHadBuyInvestment() &&
           std::ranges::any_of(InvestmentData::getAllTemplet(), [](const InvestmentTemplet* step) {
               return step->nLevel <= CharModel::getInstance().level &&
                      !CharTool::checkHadGetInvestBack(step->nId);
           });
}

}  // namespace kv
