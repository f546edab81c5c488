/*
 * Registers the windows for tanks: their details, upgrades, new arrivals and selection. It also
 * answers one question from the player layer, namely which new tank is on show right now, by
 * looking at the open windows instead of keeping a record.
 */
#include "app/features/Features.h"
#include "core/CWindowManager.h"
#include "garage/GetNewTankView.h"
#include "garage/SelectTankViews.h"
#include "garage/TankInfoView.h"
#include "garage/TankRiseViews.h"
#include "garage/TankSkillInfoView.h"
#include "garage/TankUseExpView.h"
#include "garage/TankView.h"
#include "player/PlayerNeeds.h"

namespace kv {

void plugInGarage(Feature& feature) {
    feature.window<TankView>(WindowId::UI_TANK, FILLS_SCREEN);
    feature.window<TankInfoView>(WindowId::UI_TANK_INFO);
    feature.window<TankUseExpView>(WindowId::TANK_USE_EXP);
    feature.window<TankSkillInfoView>(WindowId::UI_SKILL_INFO);
    feature.window<TankAddStarSuccessView>(WindowId::TANK_ADD_STAR_SUCCESS);
    feature.window<TankUpgradeSuccessView>(WindowId::TANK_UPGRADE_SUCCESS);
    feature.window<GetNewTankView>(WindowId::GET_NEW_TANK);
    feature.window<RoomSelectTankView>(WindowId::UI_ROOM_SELECT_TANK);
    feature.window<SelectAssistTankView>(WindowId::SELECT_ASSIST_TANK);

    playerNeeds().getShownNewTank = []() -> std::optional<u32> {
        // The local smart pointer holds the window while its tank id is read.
        const auto window = CWindowManager::getInstance().getWindow(WindowId::GET_NEW_TANK);
        // A dynamic_cast of null gives null, so a single test covers both a window that isn't
        // there and one of another type. Either way the answer is nullopt, which differs from a
        // tank id of 0.
        const auto* shown = dynamic_cast<const GetNewTankView*>(window.get());
        return shown ? std::optional(shown->showTankId()) : std::nullopt;
    };
}

}  // namespace kv
