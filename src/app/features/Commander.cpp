#include "app/features/Features.h"

namespace kv {

void plugInCommander(Feature& feature) {
    feature.notBuilt(GameState::SELF_INFO, "SelfInfoView");
    feature.notBuilt(WindowId::CHAR_LEVEL_UP, "CharLevelUpView");
    feature.notBuilt(WindowId::UPDATE_CHAR_EQUIP, "UpdateCharEquipView");
    feature.notBuilt(WindowId::METERIAL_CONVERT, "MeterialConvertView");
    feature.notBuilt(WindowId::CHAR_EQUIP_RULE, "CharEquipRuleView");
    feature.notBuilt(WindowId::TECH_CENTER, "TechCenterView");
    feature.notBuilt(WindowId::BATTLE_RESEARCH, "ResearchView");
    feature.notBuilt(WindowId::SET_PRODUCT_NUM, "SetProductNumView");
    feature.notBuilt(WindowId::TECH_RULE, "TechRuleView");
    feature.notBuilt(WindowId::CHAR_POWER_INFO, "CharPowerInfoView");
}

}  // namespace kv
