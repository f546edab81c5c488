#include "app/features/Features.h"

namespace kv {

void plugInGarage(Feature& feature) {
    feature.notBuilt(WindowId::UI_TANK, "TankView");
    feature.notBuilt(WindowId::UI_SKILL_INFO, "TankSkillInfoView");
    feature.notBuilt(WindowId::UI_ROOM_SELECT_TANK, "RoomSelectTankView");
    feature.notBuilt(WindowId::UI_TANK_INFO, "TankInfoView");
    feature.notBuilt(WindowId::TANK_USE_EXP, "TankUseExpView");
    feature.notBuilt(WindowId::TANK_ADD_STAR_SUCCESS, "TankAddStarSuccessView");
    feature.notBuilt(WindowId::TANK_UPGRADE_SUCCESS, "TankUpgradeSuccessView");
    feature.notBuilt(WindowId::GET_NEW_TANK, "GetNewTankView");
    feature.notBuilt(WindowId::SELECT_ASSIST_TANK, "SelectAssistTankView");
}

}  // namespace kv
