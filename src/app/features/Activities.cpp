#include "app/features/Features.h"
#include "player/CharModel.h"
#include "progress/ActivityTool.h"
#include "shell/home/HomeNeeds.h"

namespace kv {

void plugInActivities(Feature& feature) {
    feature.notBuilt(WindowId::UI_SIGNIN_VIEW, "SigninView");
    feature.notBuilt(WindowId::SIGNIN_AWARD_TIP_VIEW, "SigninAwardTipView");
    feature.notBuilt(WindowId::SIGNIN_AWARD_INFO_VIEW, "SigninAwardInfoView");
    feature.notBuilt(WindowId::UI_ACT_AWARD, "ActAwardView");
    feature.notBuilt(WindowId::SIGNIN_RULE, "SigninRuleView");
    feature.notBuilt(WindowId::UI_OPENSERVER_ACTIVITY, "OpenServerActView");
    feature.notBuilt(WindowId::UI_INVEST_ACTIVITY, "InvestActView");

    // The red dot of a button: what answers, and what the answer follows.
    homeNeeds().checkInvestActAward = &ActivityTool::checkInvestActAward;
    CharModel& character = CharModel::getInstance();
    for (const auto& change :
         {CharEvent::LEVEL_UP, CharEvent::INVESTTIME_CHANGE, CharEvent::INVESTMENT_FLAG_CHANGE})
        feature.keep(character.getMessage(change, [] { homeNeeds().changed.send(); }));
}

}  // namespace kv
