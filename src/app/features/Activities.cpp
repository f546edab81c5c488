#include "app/features/Features.h"
#include "player/CharModel.h"
#include "progress/activities/ActivityTool.h"
#include "progress/sign_in/SigninAwardViews.h"
#include "progress/sign_in/SigninView.h"
#include "shell/home/HomeNeeds.h"

namespace kv {

void plugInActivities(Feature& feature) {
    feature.window<SigninView>(WindowId::UI_SIGNIN_VIEW);
    feature.window<SigninAwardInfoView>(WindowId::SIGNIN_AWARD_INFO_VIEW);
    feature.window<SigninAwardTipView>(WindowId::SIGNIN_AWARD_TIP_VIEW);
    feature.window<SigninRuleView>(WindowId::SIGNIN_RULE);
    feature.notBuilt(WindowId::UI_ACT_AWARD, "ActAwardView");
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
