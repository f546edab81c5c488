/*
 * Registers the windows and the manager of the sign-in and activity features and feeds the red
 * dots of the home screen. Home asks through function slots and learns through one shared signal
 * that an answer may have changed. Events of the character and of the activities both end in that
 * signal.
 */
#include "app/features/Features.h"
#include "player/CharModel.h"
#include "progress/activities/ActAwardView.h"
#include "progress/activities/ActivityTool.h"
#include "progress/activities/InvestActView.h"
#include "progress/activities/OpenServerActView.h"
#include "progress/sign_in/SigninAwardViews.h"
#include "progress/sign_in/SigninView.h"
#include "shell/home/HomeNeeds.h"

namespace kv {

void plugInActivities(Feature& feature) {
    feature.window<SigninView>(WindowId::UI_SIGNIN_VIEW);
    feature.window<SigninAwardInfoView>(WindowId::SIGNIN_AWARD_INFO_VIEW);
    feature.window<SigninAwardTipView>(WindowId::SIGNIN_AWARD_TIP_VIEW);
    feature.window<SigninRuleView>(WindowId::SIGNIN_RULE);
    feature.window<OpenServerActView>(WindowId::UI_OPENSERVER_ACTIVITY);
    feature.window<InvestActView>(WindowId::UI_INVEST_ACTIVITY);
    feature.window<ActAwardView>(WindowId::UI_ACT_AWARD);
    feature.manager<ActivityManager>();

    CharModel& character = CharModel::getInstance();
    ActivityModel& activities = ActivityModel::getInstance();
    // The lambda outlives this function, yet the capture by reference holds: activities is itself
    // a reference, bound to the singleton and not to a local object.
    feature.onAnotherCharacter([&] { activities.reset(); });

    // The red dot of a button: what answers, and what the answer follows.
    homeNeeds().checkInvestActAward = &ActivityTool::checkInvestActAward;
    homeNeeds().checkOpenServreActLevelAward = &ActivityTool::checkOpenServreActLevelAward;
    homeNeeds().hasOpenActivities = [&] { return !activities.openActList().empty(); };
    // An event that alters one of the answers above belongs in these lists; otherwise its dot
    // keeps the old state until another event comes.
    for (const auto& change :
         {CharEvent::LEVEL_UP, CharEvent::INVESTTIME_CHANGE, CharEvent::INVESTMENT_FLAG_CHANGE})
        feature.keep(character.getMessage(change, [] { homeNeeds().changed.send(); }));
    for (const auto& change : {ActEvent::ACT_OPEN_LIST_CHANGE, ActEvent::ACT_GIFT_DRAWED_IDX_CHANGE})
        feature.keep(activities.getMessage(change, [] { homeNeeds().changed.send(); }));
}

}  // namespace kv
