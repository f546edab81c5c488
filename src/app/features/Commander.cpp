/*
 * Registers the screen and windows for the commander, his equipment and power, and the tech
 * centre. No manager and no reset are added here. One slot lets the shell show the power movie
 * without knowing its class.
 */
#include "app/features/Features.h"
#include "commander/CharLevelUpView.h"
#include "commander/CharPowerInfoView.h"
#include "commander/CharPowerMovieView.h"
#include "commander/MeterialConvertView.h"
#include "commander/ResearchView.h"
#include "commander/RuleViews.h"
#include "commander/SelfInfoView.h"
#include "commander/SetProductNumView.h"
#include "commander/TechCenterView.h"
#include "commander/UpdateCharEquipView.h"

namespace kv {

void plugInCommander(Feature& feature) {
    feature.screen<SelfInfoView>(GameState::SELF_INFO);
    feature.window<UpdateCharEquipView>(WindowId::UPDATE_CHAR_EQUIP);
    feature.window<MeterialConvertView>(WindowId::METERIAL_CONVERT);
    feature.window<CharEquipRuleView>(WindowId::CHAR_EQUIP_RULE);
    feature.window<CharPowerInfoView>(WindowId::CHAR_POWER_INFO);
    feature.window<CharLevelUpView>(WindowId::CHAR_LEVEL_UP);
    // The change is passed straight to the new view, one view for each call. The shared_ptr leaves
    // the view's lifetime to whoever asked for it, and the feature keeps no copy.
    shellNeeds().makeCharPowerMovieView = [](const MilExpChangeStruct& change) {
        return std::make_shared<CharPowerMovieView>(change);
    };
    // The tech centre
    feature.window<TechCenterView>(WindowId::TECH_CENTER);
    feature.window<TechRuleView>(WindowId::TECH_RULE);
    feature.window<SetProductNumView>(WindowId::SET_PRODUCT_NUM);
    feature.window<ResearchView>(WindowId::BATTLE_RESEARCH);
}

}  // namespace kv
