#include "app/features/Features.h"
#include "core/GameModel.h"
#include "match/RoomModel.h"
#include "player/PlayerNeeds.h"

namespace kv {

void plugInRooms(Feature& feature) {
    feature.notBuilt(GameState::PVP_ROOM_LIST, "PvpRoomListView");
    feature.notBuilt(GameState::LADDER_ROOM, "LadderRoomView");
    feature.notBuilt(GameState::FREE_ROOM, "FreeRoomView");
    feature.notBuilt(GameState::PVP_CHOISE_TANK, "PvpReadyWindow");
    feature.notBuilt(WindowId::UI_SELECT_MAP, "RoomInstanceView");
    feature.notBuilt(WindowId::UI_PVP_SELECT_TANK, "PvpReadyWindow");
    feature.notBuilt(WindowId::UI_PVP_PAIR, "PvpPairView");
    feature.notBuilt(WindowId::UI_PVP_CREATE_ROOM, "CreatePvpRoomView");
    feature.notBuilt(WindowId::UI_SET_ROOM_PASSWORD, "SetRoomPasswordView");
    feature.notBuilt(WindowId::UI_ENTER_ROOM_PASSWORD, "EnterRoomPasswordView");
    feature.notBuilt(WindowId::UI_PVP_SELECT_MAP, "PvpSelectMapView");
    feature.notBuilt(WindowId::UI_FIND_ROOM, "FindRoomView");

    feature.onReset([] { RoomModel::getInstance().setNoRoomInfo(); });
    feature.onReset([] { GameModel::getInstance().setPairing(false); });
    playerNeeds().updateCharElo = [](const std::string& uuid, u32 elo) {
        RoomModel::getInstance().updateCharElo(uuid, elo);
    };
}

}  // namespace kv
